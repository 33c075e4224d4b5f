/*
 * Plays the doctor's side of the follow service on its real screens: the follower list, the notice
 * form and the activation by QR code. `open` signs the doctor in, puts fakes in place of pop-ups
 * and camera, and shows one screen. Requests then wait until the test calls `answer`, so the tests
 * go step by step: act, answer what was asked, look at the result. The fakes and the scanned text
 * are shared between tests.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { show } from '../../testing/screen';
import { doctor, formOf, settled, TestApp } from '../../testing/test-app';
import { DoctorAccount } from '../core/doctor-account.service';
import { PopUp, PopUps } from '../core/pop-ups.service';
import { StatusMessages } from '../core/status-messages';
import { QrScanner } from '../device/qr-scanner';
import { VantulinkBroadcastComponent } from './vantulink-broadcast/vantulink-broadcast.component';
import { VantulinkFollowersComponent } from './vantulink-followers/vantulink-followers.component';
import { VantulinkPreviewComponent } from './vantulink-preview/vantulink-preview.component';

const toast = vi.fn(() => Promise.resolve());
const popover = vi.fn(() => Promise.resolve({}));
/** What the camera sees. */
let code = '';

/** A screen of the doctor with the id 4. */
async function open<T>(component: Type<T>) {
  // The fakes outlive a test, so their calls are wiped here; otherwise counts such as
  // `popover.mock.calls.length` would include those of earlier tests.
  vi.clearAllMocks();
  const app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close: vi.fn() } },
      { provide: PopUps, useValue: { toast, popover } },
      { provide: QrScanner, useValue: { scan: () => Promise.resolve(code) } },
    ],
  );
  await app.signIn(doctor);
  const account = TestBed.inject(DoctorAccount);
  // Set before the screen is shown. The null stands for a service that is off, unlike a field that
  // is missing altogether.
  account.medecinData.set({ firstname: 'Salma', lastname: 'Ben Youssef', is_vantu_link: null });
  const { element: screen } = await show(component);
  return {
    account,
    screen,
    requests: (endpoint: string) => app.requests(endpoint),
    // Gives the same reply to every request found for the endpoint, lets the screen settle, and
    // returns the forms that were sent. One call thus both checks what was asked and moves the
    // screen on.
    answer: async (endpoint: string, reply: object | string | null, status = 200) => {
      const requests = app.requests(endpoint);
      for (const request of requests) request.flush(reply, { status, statusText: 'x' });
      await settled();
      return requests.map(formOf);
    },
  };
}

describe('the followers', () => {
  // Goes through three states in turn: no answer yet, a failed answer, and an answer of null. Only
  // the last may show the empty text, and null counts as an empty list.
  it('are an empty list only once the server has said so', async () => {
    const { screen, answer } = await open(VantulinkFollowersComponent);
    expect(screen.textContent).not.toContain('Votre liste est vide');
    await answer('patientFollows/', '', 500);
    expect(screen.textContent).not.toContain('Votre liste est vide');
    screen.querySelector<HTMLElement>('app-load-failed button')!.click();
    await settled();
    await answer('patientFollows/', null);
    expect(screen.textContent).toContain('Votre liste est vide');
    screen.querySelector<HTMLElement>('app-empty-state button')!.click();
    await settled();
    await answer('patientFollows/', [
      { name: 'Amira', lname: 'Trabelsi' },
      { name: '', lname: 'Gharbi' },
    ]);
    // The second follower has no first name: his row shows the last name alone, without the extra
    // letter that stands before "Amira".
    expect([...screen.querySelectorAll('app-follower-row')].map(({ textContent }) => textContent.trim())).toEqual([
      'AAmira Trabelsi',
      'Gharbi',
    ]);
  });
});

describe('a notice to the followers', () => {
  async function write(title: string, body: string) {
    const panel = await open(VantulinkBroadcastComponent);
    // Answers the list that the screen loads at its start, so that later answers meet only what
    // sending asks for.
    await panel.answer('patientFollows/', { response: [] });
    const fields = [...panel.screen.querySelectorAll<HTMLInputElement>('input, textarea')];
    for (const [index, text] of [title, body].entries()) {
      fields[index]!.value = text;
      // Setting `value` from code fires no event, so the form would not notice the text without
      // this one.
      fields[index]!.dispatchEvent(new Event('input'));
    }
    await settled();
    // Submits twice in a row, like an impatient double tap. The tests expect a single request from
    // it all the same.
    const send = async () => {
      for (let tap = 0; tap < 2; tap++) panel.screen.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }));
      await settled();
    };
    return { ...panel, send, typed: () => fields.map(({ value }) => value) };
  }

  it('is sent once, and stays as typed until the server has taken it', async () => {
    const { answer, send, typed } = await write(' Congés', 'Fermé\nlundi');
    // The server's copy differs from what was typed: the title has lost its leading blank and the
    // line break has become "\r\n". A notice must be recognised in spite of that.
    const [title, body] = ['Congés', 'Fermé\r\nlundi'];
    // This notice has been sent this morning, too.
    const morning = { title, body, date_create: '2026-12-22 09:05:00' };
    // Two kinds of failure: a refusal with status 200, then a 500 that leaves the outcome unknown.
    // After the refusal `look` starts at 1 and one more request is answered; after the 500 it
    // starts at 0 and there are two.
    for (const reply of [{ error: 'x' }, '']) {
      await send();
      expect(await answer('patientFollows/', { response: [morning] })).toEqual([expect.objectContaining({ action: 'GetBroadcasts' })]);
      expect(await answer('patientFollows/', reply, reply ? 200 : 500)).toEqual([
        expect.objectContaining({ action: 'BroadcastNotification', i_doctor: '4', title: ' Congés', body: 'Fermé\nlundi' }),
      ]);
      // After a try without an answer, the app looks first whether the notice is there.
      for (let look = reply ? 1 : 0; look < 2; look++) await answer('patientFollows/', { response: [morning] });
    }
    // Both tries have failed, so the message is up, no pop-up has told of success, and the fields
    // keep even the leading blank.
    expect({ failed: TestBed.inject(StatusMessages).PopUpShow.value, done: popover.mock.calls.length, typed: typed() }).toEqual({
      failed: true,
      done: 0,
      typed: [' Congés', 'Fermé\nlundi'],
    });
    // The third try finds the same words twice, at 09:05 and at 15:30. The morning's copy was
    // there before, so the new one shows that the lost try did arrive: it counts as done and
    // nothing is sent again.
    await send();
    const arrived = { ...morning, date_create: '2026-12-22 15:30:00' };
    expect(await answer('patientFollows/', { response: [arrived, morning] })).toEqual([
      expect.objectContaining({ action: 'GetBroadcasts' }),
    ]);
    expect({ done: popover.mock.calls.length, typed: typed() }).toEqual({ done: 1, typed: ['', ''] });
    expect(await answer('patientFollows/', { response: [] })).toEqual([expect.objectContaining({ action: 'GetBroadcasts' })]);
  });

  it('is not sent a second time while nobody knows whether the first one has arrived', async () => {
    const { answer, requests, send } = await write('Congés', 'Fermé');
    await send();
    await answer('patientFollows/', { response: [] });
    // The notice, the look whether it has arrived, and the list beneath.
    for (let request = 0; request < 3; request++) await answer('patientFollows/', '', 500);
    // The second try begins with a look at the list. When that fails as well, the outcome is still
    // unknown, so no `BroadcastNotification` may follow; the one request left is another
    // `GetBroadcasts`.
    await send();
    expect(await answer('patientFollows/', '', 500)).toEqual([expect.objectContaining({ action: 'GetBroadcasts' })]);
    expect(requests('patientFollows/').map((request) => formOf(request)['action'])).toEqual(['GetBroadcasts']);
  });

  // An empty title or text stops the notice, while a single blank in both lets it go out.
  it.each([
    ['Congés', '', 0],
    ['', 'Fermé', 0],
    [' ', ' ', 1],
  ])('of %j and %j goes out %i times', async (title, body, times) => {
    const { answer, requests, send } = await write(title, body);
    await send();
    await answer('patientFollows/', { response: [] });
    // With 0 times the expected array is empty, so the same line also proves that nothing was
    // sent.
    expect(requests('patientFollows/').map(formOf)).toEqual(Array(times).fill(expect.objectContaining({ title, body })));
  });
});

describe('the follow service', () => {
  const own = `${location.origin}/profile/18qb6mkk`;

  async function scan(text: string) {
    code = text;
    const panel = await open(VantulinkPreviewComponent);
    // Tells the screen which link is the doctor's own; the scanned text is held against it.
    await panel.answer('deeplinkGenerator/', { shortLink: own });
    const activate = async () => {
      panel.screen.querySelector<HTMLElement>('.activation')!.click();
      await settled();
    };
    await activate();
    return { ...panel, activate, active: () => panel.screen.querySelector('.drawing path') !== null };
  }

  it("is on for a doctor of whom the server doesn't say it", async () => {
    const { account, answer, screen } = await open(VantulinkPreviewComponent);
    // Replaces the null from `open` with a record that lacks the field, which has to count as
    // switched on.
    account.medecinData.set({ firstname: 'Salma', lastname: 'Ben Youssef' });
    await answer('deeplinkGenerator/', { shortLink: own });
    expect(screen.querySelector('.drawing path')).not.toBeNull();
  });

  it('is on once the server has agreed', async () => {
    const { account, activate, active, answer } = await scan(own);
    // A refusal must leave the drawing inactive and raise the message, even though the scanned
    // code was right.
    expect(await answer('doctorInfos/', { error: 'x' })).toEqual([expect.objectContaining({ action: 'edit', id: '4', vantulink: '1' })]);
    expect({ active: active(), failed: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ active: false, failed: true });
    await activate();
    await answer('doctorInfos/', { response: 'success' });
    expect({ active: active(), stored: account.medecinData()?.is_vantu_link }).toEqual({ active: true, stored: '1' });
  });

  // Another doctor's code on the same site, a foreign address that merely mentions this host, and
  // an empty text: each gives the toast and no request.
  it.each([[`${location.origin}/profile/18qb6mAp`], [`https://elsewhere.example/?${location.host}/`], ['']])(
    'is not turned on by the text %j',
    async (text) => {
      const { requests } = await scan(text);
      expect(toast.mock.calls).toEqual([["C'est n'est-ce pas votre code QR"]]);
      expect(requests('doctorInfos/')).toEqual([]);
    },
  );
});
