import { execFileSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { refuse } from '../sandbox/options.ts';

// The first has no windows to draw: it takes a third less of the processor.
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

function runs(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function find(): string | undefined {
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(runs);
}

/** The browser for the browser tests: $CHROMIUM, one on the PATH, or the system's package, installed now. */
export function browserPath(): string {
  const named = process.env['CHROMIUM'];
  if (named && !runs(named)) refuse(`The variable CHROMIUM names «${named}», which is no program.`);
  const known = named || find();
  if (known) return known;
  console.log('No Chromium found: installing the system package …');
  try {
    const apt = (...args: string[]) =>
      execFileSync('apt-get', args, { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } });
    apt('update');
    apt('install', '-y', 'chromium-headless-shell');
  } catch {
    // answered below: what counts is whether a browser is there now
  }
  return find() ?? refuse('The browser tests need Chromium: install it, or name it in the variable CHROMIUM.');
}
