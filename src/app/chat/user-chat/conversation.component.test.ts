/*
 * Tests the conversation screen together with its composer, its drawer and the services behind
 * them, while each test plays the server. open signs somebody in and enters the conversation with
 * partner 12. look lets the work settle and collects new inbox requests in waiting, from which
 * next takes one by its action for the test to answer. So look has to run after each step, before
 * next or an expectation. Uploads, appointments and questions are taken straight from
 * app.requests.
 */
import { signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import french from '../../../assets/i18n/fr.json';
import { giveFile } from '../../../testing/screen';
import { broken, doctor, formOf, patient, settled, TestApp } from '../../../testing/test-app';
import { LanguageService } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { type Recording, VoiceRecorder } from '../../device/voice-recorder';
import { MessageNotices } from '../../live/message-notices.service';
import type { InboxMessageRecord } from '../../records/inbox';
import type { SessionIdentity } from '../../records/session';
import { RealtimeChatService } from '../realtime-chat.service';
import { ConversationComponent } from './conversation.component';

describe('ConversationComponent', () => {
  let app: TestApp;
  let fixture: ComponentFixture<ConversationComponent>;
  /** Each request to the inbox that waits for its answer, by action. */
  let waiting: { action: string; fields: Record<string, unknown>; flush(body: unknown): void; fail(): void }[];

  // By default a message comes from the partner and has been read, so it causes no setread. Tests
  // set is_read to null for a new one, and use sender 31 for the signed-in patient.
  const message = (id_inbox: string, text: string, from_i_login = '12'): InboxMessageRecord => ({
    id_inbox,
    from_i_login,
    message: text,
    is_attach: '',
    is_read: '1',
    qid: null,
    date_time: '2026-12-22 09:00:00',
  });
  const page = () => fixture.nativeElement as HTMLElement;
  // The texts in page order, which is oldest first.
  const shown = () => [...page().querySelectorAll('.bubble')].map((bubble) => bubble.textContent.trim());
  // The exclamation mark only quiets the type checker: the result is null when there is no such
  // button, and one test relies on that.
  const button = (name: string) => page().querySelector<HTMLButtonElement>(`[aria-label="${name}"]`)!;

  async function look(): Promise<void> {
    // Requests may start only after a few asynchronous steps, so these have to finish before
    // anything is collected.
    await settled();
    // The tests count on app.requests giving each request once; otherwise waiting would fill up
    // with repeats.
    for (const request of app.requests('inbox/')) {
      const fields = formOf(request);
      waiting.push({
        action: String(fields['action']),
        fields,
        flush: (body) => request.flush(body as object),
        fail: () => request.flush('', broken),
      });
    }
    await fixture.whenStable();
  }
  // Removes the first match, so two calls with the same action give two requests in the order in
  // which they went out.
  const next = (action: string) =>
    waiting.splice(
      waiting.findIndex((one) => one.action === action),
      1,
    )[0]!;

  async function open(identity: SessionIdentity = patient, more: { index?: number } = {}): Promise<void> {
    waiting = [];
    app = new TestApp();
    await app.signedIn(identity);
    // The French texts come straight from the asset file, so buttons can be found by their real
    // labels, such as Envoyer.
    vi.spyOn(TestBed.inject(LanguageService), 'section').mockImplementation((name) => signal(french[name]));
    await TestBed.inject(Session).checkToken();
    await enter(more);
  }

  // Apart from open, so that a test can leave the conversation and come back within the same app
  // and session.
  async function enter(more: { id?: string; index?: number } = {}): Promise<void> {
    fixture = TestBed.createComponent(ConversationComponent);
    fixture.componentRef.setInput('partner', { id: '12', nom: 'Dr Ben Salah', specialite: '', img: '', ...more });
    fixture.componentRef.setInput('picture', '');
    // Set after the partner, because it starts the loading, which reads the partner's id.
    fixture.componentRef.setInput('entered', true);
    await look();
  }

  async function write(text: string): Promise<void> {
    const field = page().querySelector('textarea')!;
    field.value = text;
    // Setting value from code fires no event, so the component would not notice the text without
    // this.
    field.dispatchEvent(new Event('input'));
    await look();
  }

  it('shows each message once, however it came', async () => {
    await open();
    const { chat } = TestBed.inject(RealtimeChatService);
    // Arrives live before any load has been answered, and is in both answers below as well.
    // Message 9 is from partner 99 and must not appear.
    chat.next(message('3', 'Êtes-vous là ?'));
    chat.next(message('9', 'Un autre', '99'));
    // The phone has joined the channel, and asks anew: what comes first is shown all the same.
    TestBed.inject(MessageNotices).missed.next();
    await look();
    // Answers the load begun on entering. The server lists the latest first and load reverses it;
    // message 3, already there from the live channel, is replaced rather than added.
    next('newget').flush([{ message: [message('3', 'Êtes-vous là ?'), message('2', 'Oui', '31'), message('1', 'Bonjour')] }]);
    await look();
    expect(shown()).toEqual(['Bonjour', 'Oui', 'Êtes-vous là ?']);
    chat.next(message('4', 'Répondez'));
    // The same id a second time must change nothing.
    chat.next(message('4', 'Répondez'));
    // Answers the load that missed had started. It doesn't know message 4 yet, which therefore has
    // to stay, behind the loaded ones.
    next('newget').flush([{ message: [message('3', 'Êtes-vous là ?'), message('2', 'Oui', '31'), message('1', 'Bonjour')] }]);
    await look();
    expect(shown()).toEqual(['Bonjour', 'Oui', 'Êtes-vous là ?', 'Répondez']);
  });

  it('waits for another try when the messages could not be had', async () => {
    await open();
    next('newget').fail();
    await look();
    await look();
    // Even after a second look no request has gone out: a failed load isn't repeated by itself.
    expect(waiting).toEqual([]);
    fixture.debugElement.query(By.css('app-load-failed')).triggerEventHandler('again');
    await look();
    next('newget').flush([{ message: [message('1', 'Bonjour')] }]);
    await look();
    expect(shown()).toEqual(['Bonjour']);
  });

  it('tells the server what has been read, also what comes while it is open', async () => {
    await open();
    next('newget').flush([{ message: [{ ...message('1', 'Bonjour'), is_read: null }] }]);
    await look();
    // 31 is the reader and 12 the partner whose messages count as read.
    expect(next('setread').fields).toMatchObject({ id: '31', from: '12' });
    TestBed.inject(RealtimeChatService).chat.next({ ...message('2', 'Encore'), is_read: null });
    await look();
    // The first setread is still unanswered here, and that must not hold back the one for the live
    // message.
    expect(next('setread').fields).toMatchObject({ from: '12' });
  });

  it('has read nothing that comes while the app is out of sight, until it is back', async () => {
    await open();
    next('newget').flush([]);
    await look();
    const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
    const news = { ...message('1', 'Bonjour'), is_read: null };
    TestBed.inject(RealtimeChatService).chat.next(news);
    await look();
    // The message was added, but read stops at the hidden page, so no setread went out.
    expect(waiting).toEqual([]);
    // Must come before missed, because visibilityState is looked at when the loaded messages are
    // about to be marked.
    visibility.mockRestore();
    TestBed.inject(MessageNotices).missed.next();
    await look();
    next('newget').flush([{ message: [news] }]);
    await look();
    expect(next('setread').fields).toMatchObject({ from: '12' });
  });

  it('looks once more without its page for a conversation that has moved', async () => {
    await open(doctor, { index: 22 });
    const first = next('newget');
    // Index 22 in the inbox is asked for as page 2.
    expect(first.fields).toMatchObject({ idu: '12', page: '2' });
    first.flush([]);
    await look();
    const second = next('newget');
    // The empty first answer leads to a second question, this time for the partner alone.
    expect(second.fields).not.toHaveProperty('page');
    second.flush([{ message: [message('1', 'Bonjour')] }]);
    await look();
    expect(shown()).toEqual(['Bonjour']);
  });

  it('sends a text once, keeps a refused one, and leaves what was typed since', async () => {
    await open();
    next('newget').flush([]);
    await look();
    await write(' Bonjour ');
    button('Envoyer').click();
    // Clicked with no look between, while the first sending is under way; the composer has to
    // ignore it.
    button('Envoyer').click();
    await look();
    const refused = next('send');
    expect(refused.fields['msg']).toBe(' Bonjour ');
    expect(waiting.filter(({ action }) => action === 'send')).toEqual([]);
    refused.fail();
    await look();
    // After the refusal the messages are asked for, in case the text had arrived after all. The
    // empty answer says that it had not, so the text stays in the field and no bubble appears.
    next('newget').flush([]);
    await look();
    expect({ typed: page().querySelector('textarea')!.value, shown: shown() }).toEqual({ typed: ' Bonjour ', shown: [] });
    button('Envoyer').click();
    await look();
    // The second try brings such a question too, and again the answer holds no copy of the text.
    next('newget').flush([]);
    await look();
    // Typed while the sending is still unanswered. The draft then differs from the text sent, so
    // the success must not clear it.
    await write(' Bonjour docteur');
    next('send').flush({ id: '7' });
    await look();
    // The bubble reads Bonjour without its spaces because shown trims.
    expect({ typed: page().querySelector('textarea')!.value, shown: shown() }).toEqual({ typed: ' Bonjour docteur', shown: ['Bonjour'] });
  });

  it('shows a message that had arrived although its answer got lost, instead of sending it again', async () => {
    await open();
    // An equal text is already there, so the text alone cannot prove that the new one arrived.
    next('newget').flush([{ message: [message('1', 'Merci', '31')] }]);
    await look();
    await write('Merci');
    button('Envoyer').click();
    await look();
    next('send').fail();
    await look();
    // Message 2 has an id that was unknown before the sending, so it counts as the lost one: no
    // second send goes out, both are shown and the field is emptied.
    next('newget').flush([{ message: [message('2', 'Merci', '31'), message('1', 'Merci', '31')] }]);
    await look();
    expect({
      sending: waiting.filter(({ action }) => action === 'send'),
      shown: shown(),
      typed: page().querySelector('textarea')!.value,
    }).toEqual({ sending: [], shown: ['Merci', 'Merci'], typed: '' });
    await write('  ');
    // Spaces alone count as nothing to send, so the button isn't there at all.
    expect(button('Envoyer')).toBeNull();
  });

  it('keeps what was typed for the next visit, unless it was sent meanwhile, and shows it to nobody else', async () => {
    await open();
    // Leaves the conversation, enters the one given, or that with partner 12, and tells what its
    // text field holds.
    const found = async (partner: { id?: string } = {}) => {
      fixture.destroy();
      await enter(partner);
      return page().querySelector('textarea')!.value;
    };
    await write('Bonjour');
    // The calls run in this order: partner 13 sees an empty field, and back with partner 12 the
    // text is there again.
    expect([await found({ id: '13' }), await found()]).toEqual(['', 'Bonjour']);
    button('Envoyer').click();
    await look();
    const sent = next('send');
    // Left and entered again while the sending is unanswered: until the server has it, the text
    // remains.
    expect(await found()).toBe('Bonjour');
    // The answer reaches the Conversation of the closed screen. It empties the draft, which is
    // kept per partner, and so also the field now on show.
    sent.flush({ id: '7' });
    await look();
    expect(page().querySelector('textarea')!.value).toBe('');
  });

  it('sends the address of each stored file once all have answered, also after it was closed', async () => {
    await open();
    next('newget').flush([]);
    await look();
    for (const name of ['bilan.pdf', 'radio.pdf']) {
      giveFile(name);
      button('Joindre un fichier').click();
      await look();
    }
    button('Envoyer').click();
    await look();
    // Both uploads are under way at once, in the order in which the files were chosen.
    const [first, second] = app.requests('uploadfile/');
    first!.flush(['a.pdf']);
    await look();
    // One upload is answered and the other is not, so no address may go out yet.
    expect(waiting.filter(({ action }) => action === 'send')).toEqual([]);
    second!.flush('', broken);
    await look();
    // Only bilan.pdf was stored, so just one address is sent.
    next('send').flush({ id: '8' });
    await look();
    expect(waiting.filter(({ action }) => action === 'send')).toEqual([]);
    // The file that was sent has left the list; the failed one stays and is marked as not sent.
    expect([...page().querySelectorAll('figure')].map((file) => file.textContent.trim())).toEqual(['radio.pdfNon envoyé']);
    expect(TestBed.inject(StatusMessages).PopUpShow.value).toBe(true);
    button('Envoyer').click();
    await look();
    // The second try uploads radio.pdf alone.
    const [again] = app.requests('uploadfile/');
    // Closed before the upload is answered. uploadFiles holds on to the conversation it began
    // with, so the address still goes out.
    fixture.destroy();
    again!.flush(['b.pdf']);
    // look collects the requests before it waits for the fixture, so an error from the destroyed
    // fixture can be passed over.
    await look().catch(() => undefined);
    expect(next('send').fields['msg']).toMatch(/\/uploads\/telemed_chat\/b\.pdf$/);
  });

  it('turns the microphone off when it is closed, also when it is allowed only then', async () => {
    const track = { stop: vi.fn() };
    // Replaced by the promise's resolve once getUserMedia is called, so the test decides when the
    // microphone is allowed.
    let allow = (_stream: object) => {};
    vi.stubGlobal(
      'navigator',
      Object.assign(Object.create(navigator) as object, {
        mediaDevices: { getUserMedia: () => new Promise((resolve) => (allow = resolve)) },
      }),
    );
    vi.stubGlobal(
      'AudioContext',
      class {
        audioWorklet = { addModule: () => Promise.resolve() };
        close = () => Promise.resolve();
      },
    );
    vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:');
    await open();
    next('newget').flush([]);
    await look();
    button('Message vocal').click();
    await look();
    // Permission is still pending here. The stream granted on the next line must be stopped
    // although nobody is there to use it.
    fixture.destroy();
    allow({ getTracks: () => [track] });
    await settled();
    expect(track.stop).toHaveBeenCalledOnce();
  });

  it('gives back a voice note that could not be sent, and shows that it records no more', async () => {
    await open();
    next('newget').flush([]);
    await look();
    // Without isOver the recording never ends by itself, so it runs until it is sent.
    const recording = { started: Promise.resolve(true), stop: vi.fn(), file: () => new File(['a'], '.wav') };
    vi.spyOn(TestBed.inject(VoiceRecorder), 'record').mockReturnValue(recording as unknown as Recording);
    button('Message vocal').click();
    await look();
    // Three results: undefined without a voice note, false while recording, and true for a note
    // that is kept with the microphone off.
    const pill = () => page().querySelector('.pill')?.classList.contains('still');
    expect(pill()).toBe(false);
    button('Envoyer').click();
    await look();
    expect({ pill: pill(), stopped: recording.stop.mock.calls.length > 0 }).toEqual({ pill: undefined, stopped: true });
    // The upload fails, so the message with the address is never sent and saveWav puts the note
    // back.
    app.requests('uploadfile/')[0]!.flush('', broken);
    await look();
    expect(pill()).toBe(true);
  });

  it('never shows the appointment of an earlier chip', async () => {
    await open(doctor);
    next('newget').flush([
      {
        message: [
          { ...message('2', 'Le mien'), appid: '62' },
          { ...message('1', 'Le sien'), appid: '61' },
        ],
      },
    ]);
    await look();
    const chips = [...page().querySelectorAll<HTMLButtonElement>('.visit')];
    HTMLElement.prototype.scrollIntoView = vi.fn();
    chips[0]!.click();
    await look();
    chips[1]!.click();
    await look();
    // Both appointments have been asked for and neither is answered, so the test can choose the
    // order.
    const [first, second] = app.requests('appointments/');
    const answer = (status: string) => ({ appointment: [{ id_appointment: '6', status, date_time: '2026-12-24 14:30' }] });
    // The chip clicked last is answered first. The older answer, which follows late, must not
    // replace it.
    second!.flush(answer('Annulé'));
    await look();
    first!.flush(answer('Confirmé'));
    await look();
    const drawer = () => page().querySelector('app-chip-drawer')!.textContent;
    expect(drawer()).toContain('Rendez-vous annulé');
    expect(drawer()).toContain('24/12/2026 à 14:30');
    chips[0]!.click();
    await look();
    app.requests('appointments/')[0]!.flush('', broken);
    await look();
    // The reading for the new chip failed, so the sheet offers another try instead of keeping the
    // earlier appointment.
    expect(drawer()).not.toContain('annulé');
    expect(page().querySelector('app-load-failed')).not.toBeNull();
  });

  it('shows what was changed in an appointment from here', async () => {
    await open(doctor);
    next('newget').flush([{ message: [{ ...message('1', 'Bonjour'), appid: '61' }] }]);
    await look();
    HTMLElement.prototype.scrollIntoView = vi.fn();
    // Stands for a user who did change something: true makes gerer read the appointment again.
    vi.spyOn(TestBed.inject(Panels), 'manageAppointment').mockResolvedValue(true);
    page().querySelector<HTMLElement>('.visit')!.click();
    await look();
    // Answers the one open appointment request, so it is called once after the chip is opened and
    // once after the change.
    const answer = (status: string) =>
      app.requests('appointments/')[0]!.flush({ appointment: [{ id_appointment: '61', status, date_time: '2026-12-24 00:00' }] });
    answer('Confirmé');
    await look();
    // A time of 00:00 is left out, and only the date appears.
    expect(page().querySelector('app-chip-drawer')!.textContent).toContain('Pour le 24/12/2026');
    page().querySelector<HTMLElement>('app-chip-drawer ion-button')!.click();
    await look();
    answer('Annulé');
    await look();
    expect(page().querySelector('app-chip-drawer h2')!.textContent).toBe('Rendez-vous annulé');
  });

  it('finds a patient’s question among her own', async () => {
    await open();
    next('newget').flush([{ message: [{ ...message('1', 'La suite'), qid: '62' }] }]);
    await look();
    HTMLElement.prototype.scrollIntoView = vi.fn();
    page().querySelector<HTMLElement>('.chip')!.click();
    await look();
    // The answer holds two questions, so the right one has to be picked by the message's qid, 62.
    app.requests('PatientQuestions/')[0]!.flush([
      { id: '61', title: 'Le dos' },
      { id: '62', title: 'La toux' },
    ]);
    await look();
    expect(page().querySelector('app-chip-drawer h2')!.textContent).toBe('La toux');
    // For a patient, her own list is enough; the other address is not asked.
    expect(app.requests('questions/')).toEqual([]);
  });
});
