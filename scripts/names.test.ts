/*
 * Gathers the `name = inject(Service);` lines of the app as a set of pairs and fails when one name
 * stands for two services or one service goes by two names.
 */
import { globSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';

it('a service bears the same name wherever it is injected, and no other service bears it', () => {
  const pairs = new Map<string, string>();
  for (const file of globSync('src/app/**/*.ts')) {
    for (const [, name, service] of readFileSync(file, 'utf8').matchAll(/(\w+) = inject\((\w+)\);/g))
      pairs.set(`${name} = ${service}`, file);
  }
  const twice = [...pairs].filter(([pair]) => {
    const [name, service] = pair.split(' = ');
    return [...pairs.keys()].some((other) => other !== pair && (other.startsWith(`${name} = `) || other.endsWith(` = ${service}`)));
  });
  expect(twice).toEqual([]);
  // A search that matched nothing would pass the check above.
  expect(pairs.size).toBeGreaterThan(100);
});
