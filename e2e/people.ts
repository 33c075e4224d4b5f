import type { Page } from '@playwright/test';

/** Starts the app on its home, with the language chosen before, and signed in if an e-mail is given. */
export async function openHome(page: Page, { email, lang = 'fr' }: { email?: string; lang?: 'fr' | 'ar' } = {}): Promise<void> {
  const reply = email && (await page.request.post('/api/login/', { multipart: { email, password: 'vantu123', api_key: 'sandbox' } }));
  const token = reply ? ((await reply.json()) as { response: { jwt: string } }).response.jwt : null;
  await page.addInitScript((stored) => {
    if (localStorage.length) return;
    for (const [key, value] of Object.entries(stored)) if (value) localStorage.setItem(`CapacitorStorage.${key}`, JSON.stringify(value));
  }, { lang, pays: 'tn', access_token: token });
  await page.goto('/');
  await page.locator('app-user-dashbord ion-content').waitFor();
}
