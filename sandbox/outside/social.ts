import type { Hono } from 'hono';
import { signAccount } from '../world/provider-tokens.ts';

/** Test accounts of Google and Facebook, as each describes them after its sign-in. */
const accounts: Record<string, Record<string, string>[]> = {
  google: [
    {
      userId: '108200000000000000001',
      email: 'patient@vantu.tn',
      displayName: 'Amira Trabelsi',
      familyName: 'Trabelsi',
      givenName: 'Amira',
    },
    {
      userId: '108200000000000000002',
      email: 'ines.google@example.com',
      displayName: 'Ines Khelifi',
      familyName: 'Khelifi',
      givenName: 'Ines',
    },
    {
      userId: '108200000000000000003',
      email: 'docteur@vantu.tn',
      displayName: 'Salma Ben Youssef',
      familyName: 'Ben Youssef',
      givenName: 'Salma',
    },
  ],
  facebook: [
    { id: '10220000000000001', email: 'sami.facebook@example.com', name: 'Sami Ayari', first_name: 'Sami' },
    { id: '10220000000000002', name: 'Rim Zouari', first_name: 'Rim' },
  ],
};

/** What a simulated phone offers when a person signs in with another account, each with the firm's signed token. */
export function registerSocial(app: Hono): void {
  app.get('/outside/social/:firm/accounts', (context) => {
    const firm = context.req.param('firm');
    return context.json(
      (accounts[firm] ?? []).map((one) => ({
        ...one,
        token: signAccount({ firm, userId: one['userId'] ?? one['id'] ?? '', email: one['email'] ?? null }),
        // Google's token also opens the account's calendar.
        ...(firm === 'google' && { accessToken: crypto.randomUUID() }),
      })),
    );
  });
}
