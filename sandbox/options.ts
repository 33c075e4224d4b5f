import { parseArgs } from 'node:util';

/** Ends the command with one sentence. */
export function refuse(sentence: string): never {
  console.error(sentence);
  process.exit(1);
}

/** The command's options, `--port 4300` and `--app www`; the port is `usual` when none is given. */
export function readOptions(usual: number): { port: number; app?: string } {
  try {
    const { values } = parseArgs({ options: { port: { type: 'string', default: String(usual) }, app: { type: 'string' } } });
    const port = Number(values.port);
    if (Number.isInteger(port) && port >= 0 && port <= 65535) return { port, app: values.app };
    return refuse(`--port must be a number up to 65535, not «${values.port}».`);
  } catch (error) {
    return refuse(`${(error as Error).message.split('. ')[0]}. A port is given as «--port 4300».`);
  }
}
