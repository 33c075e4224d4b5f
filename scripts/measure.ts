// `npm run measure [part …]`: builds the app and measures it as a mid-range phone would run it. The parts are named below; without one, all.
import { execFileSync } from 'node:child_process';
import { readFileSync, statSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { refuse } from '../sandbox/options.ts';
import { startSandbox } from '../sandbox/server.ts';
import { browserPath } from './browser.ts';
import { measureAgenda } from './measure/agenda.ts';
import type { Figure } from './measure/app.ts';
import { measureScreens } from './measure/screens.ts';

/** What the first screen loads at once: the files that the start page names, and what those import. */
function firstBundle(): Figure {
  const seen = new Set<string>();
  const follow = (file: string) => {
    if (seen.has(file)) return;
    seen.add(file);
    if (!file.endsWith('.js')) return;
    for (const [, next] of readFileSync(`www/${file}`, 'utf8').matchAll(/(?:from|import)\s*"\.\/([^"]+\.js)"/g)) follow(next as string);
  };
  for (const [, file] of readFileSync('www/index.html', 'utf8').matchAll(/(?:src|href)="([^":]+\.(?:js|css))"/g)) follow(file as string);
  const size = [...seen].reduce((sum, file) => sum + statSync(`www/${file}`).size, 0);
  return { of: 'first screen', what: 'script and style', value: size / 1e6, goal: 0.9, unit: 'MB' };
}

/** A line for each screen: what was measured, and ✗ before what misses its goal. */
function print(figures: Figure[]): void {
  for (const of of new Set(figures.map((figure) => figure.of))) {
    const cells = figures
      .filter((figure) => figure.of === of)
      .map(({ what, value, goal, unit }) =>
        `${value <= goal ? '✓' : '✗'} ${what} ${value.toFixed(unit ? 2 : 0)} ${unit}`.trim().padEnd(28),
      );
    console.log(`${of.padEnd(36)}${cells.join(' ')}`.trim());
  }
}

const parts = {
  size: () => Promise.resolve([firstBundle()]),
  visitor: () => measureScreens(browser, sandbox, bare, 'visitor'),
  patient: () => measureScreens(browser, sandbox, bare, 'patient'),
  doctor: () => measureScreens(browser, sandbox, bare, 'doctor'),
  secretary: () => measureScreens(browser, sandbox, bare, 'secretary'),
  // Last: it fills the doctor's agenda.
  agenda: () => measureAgenda(browser, sandbox, bare),
};
const wanted = process.argv.slice(2);
const unknown = wanted.find((part) => !(part in parts));
if (unknown) refuse(`«${unknown}» can't be measured, only ${Object.keys(parts).join(', ')}.`);

for (const configuration of ['production', 'production,bare'])
  execFileSync('ng', ['build', '--configuration', configuration], { stdio: 'ignore' });
const sandbox = await startSandbox({ appFolder: 'www' });
const bare = await startSandbox({ appFolder: '.cache/bare' });
// The browser's inspector asks for the place in the code of each request. Found afterwards, it costs a start a fifth of its time.
const browser = await chromium.launch({ executablePath: browserPath(), args: ['--js-flags=--no-enable-lazy-source-positions'] });

const all: Figure[] = [];
for (const [name, measure] of Object.entries(parts)) {
  if (wanted.length && !wanted.includes(name)) continue;
  const figures = await measure();
  print(figures);
  all.push(...figures);
}
await browser.close();
await sandbox.close();
await bare.close();
const missed = all.filter(({ value, goal }) => !(value <= goal));
console.log(missed.length ? `${missed.length} of ${all.length} figures miss their goal.` : `All ${all.length} figures meet their goal.`);
process.exit(missed.length ? 1 : 0);
