// `npm start`: the app with its sandbox at one address, reloading when a source file changes.
import { spawn } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { parseArgs } from 'node:util';
import { accounts } from '../sandbox/data/accounts.ts';
import { startSandbox } from '../sandbox/server.ts';

const { values } = parseArgs({ options: { port: { type: 'string', default: '4200' } } });
const port = Number(values.port);
if (!Number.isInteger(port) || port < 1 || port > 65535) {
  console.error(`--port must be a number from 1 to 65535, not «${values.port}».`);
  process.exit(1);
}
const taken = await new Promise<boolean>((resolve) => {
  const probe = connect(port, '127.0.0.1', () => { probe.destroy(); resolve(true); });
  probe.once('error', () => resolve(false));
});
if (taken) {
  console.error(`Port ${port} is taken: stop what runs there, or choose another with «npm start -- --port 4300».`);
  process.exit(1);
}

const sandbox = await startSandbox();
const outside = ['/api', '/web', '/socket.io', '/pusher', '/meet', '/outside', '/sandbox'];
mkdirSync('.cache', { recursive: true });
// The host of the page is kept, so that the sandbox names itself by the one address.
writeFileSync('.cache/proxy.json', JSON.stringify(Object.fromEntries(outside.map((path) => [path, { target: sandbox.url, ws: true, changeOrigin: false }]))));

const server = spawn('ng', ['serve', '--port', String(port), '--proxy-config', '.cache/proxy.json'], { stdio: ['ignore', 'pipe', 'inherit'] });
let announced = false;
server.stdout.on('data', (data: Buffer) => {
  const text = data.toString();
  if (/error/i.test(text)) process.stdout.write(text);
  if (announced || !text.includes('Local:')) return;
  announced = true;
  console.log(`
  Vantu           http://localhost:${port}/
  Outbox          http://localhost:${port}/sandbox/   (text messages, e-mails, pushes)

  Accounts to try
${accounts.map(({ email, password, who }) => `    ${email.padEnd(24)} ${password}   ${who}`).join('\n')}
`);
});
server.on('exit', (code) => process.exit(code ?? 1));
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    server.kill(signal);
    process.exit(0);
  });
}
