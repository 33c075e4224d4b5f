// Runs the project's checks side by side and sums them up: `node scripts/checks.ts [quick]`.
import { spawn } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { browserPath } from './browser.ts';

/**
 * One check's tally, or in totals the sum over the checks that have ended.
 */
interface Outcome {
  passed: number;
  failed: number;
}

const quick = process.argv[2] === 'quick';
const reports = '.cache/reports';
// Reports of an earlier run must go first: a check that dies before it writes its own would
// otherwise be counted by the old one.
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });
const totals: Outcome = { passed: 0, failed: 0 };

/** Counts of a JSON report, as Vitest and Playwright write them; without one the check itself is the count. */
function counts(report: string | undefined, ok: boolean): Outcome {
  const whole = ok ? { passed: 1, failed: 0 } : { passed: 0, failed: 1 };
  if (!report) return whole;
  try {
    const json = JSON.parse(readFileSync(`${reports}/${report}`, 'utf8')) as {
      numPassedTests?: number;
      numFailedTests?: number;
      stats?: { expected: number; unexpected: number };
    };
    const passed = json.stats?.expected ?? json.numPassedTests ?? 0;
    const failed = json.stats?.unexpected ?? json.numFailedTests ?? 0;
    // A tool may exit with an error though no test failed, say 12 passed, 0 failed and code 1.
    // That counts as 12 and 1, so the final exit code still tells of it.
    return { passed, failed: ok ? failed : Math.max(failed, 1) };
  } catch {
    // The report is missing or no valid JSON: the exit code alone decides, as one pass or one
    // failure.
    return whole;
  }
}

/**
 * Resolves to whether the command exited with 0, and doesn't reject when it fails, so that the
 * Promise.all below waits for the other checks too. Variables in env win over those of this
 * process.
 */
function run(name: string, command: string, report?: string, env: NodeJS.ProcessEnv = {}): Promise<boolean> {
  const started = Date.now();
  return new Promise((resolve) => {
    const child = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'], env: { ...process.env, FORCE_COLOR: '0', ...env } });
    let output = '';
    child.stdout.on('data', (data: Buffer) => (output += data.toString()));
    child.stderr.on('data', (data: Buffer) => (output += data.toString()));
    // Unlike exit, close comes after both pipes have ended, so output is complete. A child killed
    // by a signal has the code null and counts as failed.
    child.on('close', (code) => {
      const ok = code === 0;
      const { passed, failed } = counts(report, ok);
      totals.passed += passed;
      totals.failed += failed;
      console.log(
        `${ok ? '✓' : '✗'} ${name} (${((Date.now() - started) / 1000).toFixed(1)} s)${report ? `: ${passed} passed, ${failed} failed` : ''}`,
      );
      // The names of the tests as they ran would push out what went wrong.
      if (!ok)
        console.log(
          output
            .replace(/^\[\d+\/\d+\].*\n?/gm, '')
            .trim()
            .split('\n')
            .slice(-120)
            .join('\n'),
        );
      resolve(ok);
    });
  });
}

/**
 * Looked up before the first check is spawned, as it may block this process while it installs a
 * package.
 */
const chromium = quick ? '' : browserPath();
/**
 * The browser tests need both builds; if one fails, they are skipped and add nothing to the
 * totals.
 */
const screens = quick
  ? run('types of the app', 'ngc -p tsconfig.app.json --noEmit')
  : Promise.all([run('production build', 'ng build'), run('build for phones', 'ng build --configuration phone')]).then(
      (built) => built.every(Boolean) && run('browser tests', 'playwright test', 'e2e.json', { CHROMIUM: chromium }),
    );

await Promise.all([
  run('lint', 'eslint .'),
  run('format', 'prettier --check . --cache --cache-location .cache/prettier'),
  run('styles', 'stylelint "src/**/*.css"'),
  run('who imports whom', 'depcruise src sandbox e2e --output-type err'),
  run('types of sandbox, scripts and browser tests', 'tsc -p tsconfig.node.json'),
  run('unit tests', `ng test --reporters=default --reporters=json --output-file=${reports}/unit.json`, 'unit.json'),
  run('sandbox tests', `vitest run --reporter=default --reporter=json --outputFile=${reports}/sandbox.json`, 'sandbox.json'),
  screens,
]);

console.log(`${totals.passed} passed, ${totals.failed} failed`);
process.exit(totals.failed ? 1 : 0);
