// `npm start`: the app with its sandbox at one address, reloading when a source file changes.
import { spawn } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { accounts } from '../sandbox/data/accounts.ts';
import { readOptions, refuse } from '../sandbox/options.ts';
import { startSandbox } from '../sandbox/server.ts';

const { port } = readOptions(4200);
/**
 * Whoever accepts a connection holds the port; an error, such as a refused connection, counts as
 * free.
 */
const taken = await new Promise<boolean>((resolve) => {
  const probe = connect(port, 'localhost', () => {
    probe.destroy();
    resolve(true);
  });
  probe.once('error', () => resolve(false));
});
if (taken) refuse(`Port ${port} is taken: stop what runs there, or choose another with «npm start -- --port 4300».`);
console.log('Building the app: this takes about a minute.');

/**
 * Started before the proxy file is written, because the file needs the sandbox's address.
 */
const sandbox = await startSandbox();
const outside = ['/api', '/web', '/socket.io', '/pusher', '/meet', '/outside', '/sandbox'];
mkdirSync('.cache', { recursive: true });
// The host of the page is kept, so that the sandbox names itself by the one address.
writeFileSync(
  '.cache/proxy.json',
  JSON.stringify(Object.fromEntries(outside.map((path) => [path, { target: sandbox.url, ws: true, changeOrigin: false }]))),
);

const server = spawn('ng', ['serve', '--port', String(port), '--proxy-config', '.cache/proxy.json'], {
  stdio: ['ignore', 'pipe', 'inherit'],
});
/**
 * Accounts and addresses are printed a single time, even if `ng` names its address again.
 */
let announced = false;
server.stdout.on('data', (data: Buffer) => {
  const text = data.toString();
  // Of the server's normal output just the chunks that mention an error are passed on. Its error
  // stream goes to the terminal directly.
  if (/error/i.test(text)) process.stdout.write(text);
  const address = /Local:\s+(http\S+\/)/.exec(text)?.[1];
  if (announced || !address) return;
  announced = true;
  console.log(`
  Vantu           ${address}
  Outbox          ${address}sandbox/   (text messages, e-mails, pushes)

  Accounts to try
${accounts.map(({ email, password, who }) => `    ${email.padEnd(24)} ${password}   ${who}`).join('\n')}
`);
});
// The code is null when a signal ended the server; that counts as a failure, 1.
server.on('exit', (code) => process.exit(code ?? 1));
// The signal is handed on to the server before this process leaves, so that it doesn't stay behind
// and hold the port.
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    server.kill(signal);
    process.exit(0);
  });
}
