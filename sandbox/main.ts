import { parseArgs } from 'node:util';
import { startSandbox } from './server.ts';

const { values } = parseArgs({ options: { port: { type: 'string' }, app: { type: 'string' } } });
const port = Number(values.port ?? 0);
if (!Number.isInteger(port) || port < 0 || port > 65535) {
  console.error(`--port must be a number from 0 to 65535, not «${values.port}».`);
  process.exit(1);
}

try {
  const sandbox = await startSandbox({ port, appFolder: values.app });
  console.log(sandbox.url);
} catch (error) {
  const taken = error instanceof Error && 'code' in error && error.code === 'EADDRINUSE';
  console.error(taken ? `Port ${port} is taken: choose another with --port.` : error);
  process.exit(1);
}
