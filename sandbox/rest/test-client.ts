import { PASSWORD } from '../data/accounts.ts';
import { type Sandbox, type SandboxOptions, startSandbox } from '../server.ts';

export interface Caller {
  token: string;
  /** The claims of the token. */
  me: { id_login: string; id_token: string; id_doctor: string; id_patient: string; id_secretary: string };
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- replies are looked into by the tests
export type Reply = { status: number; body: any };

/** A sandbox of its own for a test file, and forms posted to it as the app posts them. */
export async function testClient(options?: SandboxOptions) {
  const sandbox: Sandbox = await startSandbox(options);

  async function post(endpoint: string, fields: Record<string, string | number | Blob> = {}, caller?: Caller): Promise<Reply> {
    const body = new FormData();
    for (const [name, value] of Object.entries(fields)) body.append(name, typeof value === 'number' ? String(value) : value);
    const reply = await fetch(`${sandbox.url}/api/${endpoint}`, {
      method: 'POST',
      body,
      headers: caller ? { authorization: `Bearer ${caller.token}` } : {},
    });
    return { status: reply.status, body: await reply.json() };
  }

  async function logIn(email: string, password = PASSWORD): Promise<Caller> {
    const { body } = await post('login/', { email, password });
    const token = body.response.jwt as string;
    return { token, me: JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString()).data };
  }

  /** The digits at the beginning of the last message to a phone number or address. */
  const code = (to: string): string => /^\d+/.exec(sandbox.world.outbox.where((item) => item.to === to).at(-1)?.text ?? '')?.[0] ?? '';

  return { sandbox, world: sandbox.world, post, logIn, code };
}
