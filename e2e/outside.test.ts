/*
 * Tries two pages of the sandbox without the app around them: the video room, embedded in a frame,
 * and the page that lists the people and what is sent to them. For the room, `enter` plays the
 * embedding page: it answers the handshake and collects the names of the events, which the test
 * compares for two people side by side.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './sandbox.ts';

/** Opens the room in a frame, as the app does, and keeps the names of its events. */
async function enter(page: Page, name: string): Promise<() => Promise<string[]>> {
  await page.goto('/web/inscription');
  await page.evaluate(
    (address) => {
      // This function runs in the browser, so the list hangs on `window`, where the function
      // returned at the end can read it.
      const names: string[] = [];
      Object.assign(window, { names });
      window.addEventListener('message', ({ data, source }: MessageEvent<string>) => {
        const { method, params } = JSON.parse(data) as { method: string; params: { data?: { name: string } } };
        // An event has its own name in `params.data`; a message without one, such as the
        // handshake, is kept under its method.
        names.push(params.data?.name ?? method);
        // The room's greeting is sent back unchanged to the frame it came from, as the answer to
        // the handshake.
        if (method === '__ready__') (source as Window).postMessage(data);
      });
      const frame = document.createElement('iframe');
      frame.title = 'Consultation';
      frame.src = address;
      document.body.append(frame);
    },
    `/meet/room-1#userInfo.displayName=${encodeURIComponent(JSON.stringify(name))}`,
  );
  return () => page.evaluate(() => (window as unknown as { names: string[] }).names);
}

const destroy = (page: Page) => page.evaluate(() => document.querySelector('iframe')?.contentWindow?.postMessage('destroy'));

test('two people meet in a video room, and each leaves it once', async ({ page, context }) => {
  const doctor = await enter(page, 'Dr Salma');
  await expect.poll(doctor).toEqual(['__ready__', 'video-conference-joined']);
  const other = await context.newPage();
  const patient = await enter(other, 'Amira');
  await expect.poll(patient).toEqual(['__ready__', 'video-conference-joined', 'participant-joined']);
  await expect(page.frameLocator('iframe').getByText('Amira')).toBeVisible();
  await destroy(other);
  // The second order must change nothing: one 'participant-left' reaches the doctor, and one
  // 'video-conference-left' the patient.
  await destroy(other);
  await expect.poll(doctor).toEqual(['__ready__', 'video-conference-joined', 'participant-joined', 'participant-left']);
  // The first three names were compared above, so only what came after them is looked at.
  expect((await patient()).slice(3)).toEqual(['video-conference-left']);
});

test('the people’s page shows what goes out, without being reloaded', async ({ page, sandbox }) => {
  await page.goto('/sandbox/');
  await expect(page.getByText('docteur@vantu.tn')).toBeVisible();
  sandbox.world.sendText('20111222', 'Votre code est 4321 <b>http://localhost/app</b>');
  // The tag has to show as plain characters; read as markup, it would vanish from the text.
  await expect(page.getByText('Votre code est 4321 <b>')).toBeVisible();
  await page.getByRole('button', { name: 'Ouvrir le lien sur le téléphone' }).click();
  await expect(page.getByText('Aucun téléphone n’est ouvert')).toBeVisible();
});
