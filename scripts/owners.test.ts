import { globSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';

/** What calls and waiting rooms hold that is nobody's: connections and screens, which end with the session. */
const nobodys = [
  'live-socket.ts: handlers, creation, socket, wanted, failed',
  'phone-calls.service.ts: opening',
  'waiting-room.service.ts: ringing, screenGone',
  'consultation-language.service.ts: speaker',
];

const modifiers = '(?:(?:private|protected) )?';
const changes = `${modifiers}(?!readonly|async|get|set|abstract)(\\w+)\\??(?:: | = )`;
const holds = `${modifiers}readonly (\\w+)(?:: [^=\\n]+)? = (?:\\[|(?:signal|new (?:CurrentValue|BehaviorSubject|Map|Set))\\b)`;

it('what a service of the calls holds is `personal`: the next person finds nothing of it', () => {
  const others = globSync('src/app/{live,teleconsultation,consultation}/**/*.ts').flatMap((file) => {
    // A screen doesn't outlive the person, and an interface holds nothing.
    const services = readFileSync(file, 'utf8').match(/^(?:@Service\(\)\nexport|export abstract) class [^]*?^\}/gm) ?? [];
    const fields = [...services.join('').matchAll(new RegExp(`^ {2}(?:${changes}|${holds})`, 'gm'))].map(([, one, other]) => one ?? other);
    return fields.length ? [`${file.split('/').at(-1)}: ${fields.join(', ')}`] : [];
  });
  expect(others.sort()).toEqual(nobodys.sort());
});
