import { generateKeyPairSync, sign, verify } from 'node:crypto';

/** Whom another firm has signed in, as its token says. */
export interface OutsideAccount {
  /** "google" or "facebook" */
  firm: string;
  userId: string;
  email: string | null;
}

const AUDIENCE = 'vantu';
const LIFE = 3600;

// Google and Facebook sign with keys of their own; here one key plays both, new at every start.
const { privateKey, publicKey } = generateKeyPairSync('ed25519');

const encode = (value: object): string => Buffer.from(JSON.stringify(value)).toString('base64url');
const now = (): number => Math.floor(Date.now() / 1000);

/** The signed text that a firm gives the app after its sign-in. */
export function signAccount({ firm, userId, email }: OutsideAccount, life = LIFE): string {
  const claims = { iss: firm, aud: AUDIENCE, sub: userId, ...(email ? { email } : {}), exp: now() + life };
  const text = `${encode({ typ: 'JWT', alg: 'EdDSA' })}.${encode(claims)}`;
  return `${text}.${sign(null, Buffer.from(text), privateKey).toString('base64url')}`;
}

/** Whose token this is; undefined unless the firm signed it, for this platform, and not too long ago. */
export function readAccount(firm: string, token: string): OutsideAccount | undefined {
  const [head = '', body = '', signature = ''] = token.split('.');
  if (!verify(null, Buffer.from(`${head}.${body}`), publicKey, Buffer.from(signature, 'base64url'))) return undefined;
  const claims = JSON.parse(Buffer.from(body, 'base64url').toString()) as {
    iss: string;
    aud: string;
    sub: string;
    email?: string;
    exp: number;
  };
  return claims.iss === firm && claims.aud === AUDIENCE && claims.exp > now()
    ? { firm, userId: claims.sub, email: claims.email?.toLowerCase() ?? null }
    : undefined;
}
