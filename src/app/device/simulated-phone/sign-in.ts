import type { FacebookProfile, GoogleAccount } from '../social-sign-in';
import { ask } from './screen';

/** The same account keeps its number. */
async function numberOf(account: string): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(account.toLowerCase()));
  return String(new DataView(digest).getBigUint64(0)).slice(0, 17).padStart(17, '1');
}

async function account(service: string): Promise<{ given: string; family: string; email: string; id: string }> {
  const key = `simulated-phone.${service}`;
  const last = JSON.parse(localStorage.getItem(key) ?? '["Sami", "Gharbi", "sami.gharbi@example.com"]') as string[];
  const fields = { Prénom: last[0] ?? '', Nom: last[1] ?? '', 'E-mail': last[2] ?? '' };
  const answer = await ask(`Compte ${service}`, ['Ce compte simulé ne quitte pas cet ordinateur.'], 'Continuer', 'Annuler', fields);
  if (!answer) throw new Error('Cancelled');
  localStorage.setItem(key, JSON.stringify(answer));
  const [given = '', family = '', email = ''] = answer;
  return { given, family, email, id: await numberOf(`${service} ${email || `${given} ${family}`}`) };
}

export async function facebookProfile(): Promise<FacebookProfile> {
  const { id, given, family, email } = await account('Facebook');
  return { id, name: `${given} ${family}`.trim(), first_name: given, ...(email ? { email } : {}) };
}

export async function googleAccount(): Promise<GoogleAccount> {
  const { id, given, family, email } = await account('Google');
  if (!email) throw new Error('A Google account has an e-mail address');
  return { userId: id, email, displayName: `${given} ${family}`.trim(), familyName: family, givenName: given };
}
