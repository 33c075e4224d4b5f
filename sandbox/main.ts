/*
 * Starts the sandbox and prints its address; a taken port ends it with one sentence, other errors
 * pass through.
 */
import { readOptions, refuse } from './options.ts';
import { startSandbox } from './server.ts';

const { port, app: appFolder } = readOptions(0);
try {
  console.log((await startSandbox({ port, appFolder })).url);
} catch (error) {
  if (!(error instanceof Error && 'code' in error && error.code === 'EADDRINUSE')) throw error;
  refuse(`Port ${port} is taken: choose another with --port.`);
}
