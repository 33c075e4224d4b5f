/*
 * Drives the sending of documents to a patient through the screen, while each test answers the
 * requests by hand. The order they rely on is the uploads, a read of the conversation with
 * `newget`, the documents with `docs`, and last the message with `send`. The tests follow this
 * path to its end and also break it: by a failed request, by leaving the screen, by a lost upload
 * and by files that are taken away.
 */
import { TestBed } from '@angular/core/testing';
import { giveFile, show } from '../../../testing/screen';
import { broken, doctor, formOf, settled, TestApp } from '../../../testing/test-app';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUp } from '../../core/pop-ups.service';
import { StatusMessages } from '../../core/status-messages';
import { DeviceStore } from '../../device/store';
import { DoctorSendOrdonnanceComponent } from './doctor-send-ordonnance.component';

/**
 * Signs the doctor in before the screen is shown and fills `medecinData`, whose name, speciality
 * and image are expected in the notification. The pop-up is replaced by a spy, which tells whether
 * the component has closed and with which documents.
 */
async function open() {
  const close = vi.fn(() => Promise.resolve());
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  await app.signIn(doctor);
  TestBed.inject(DoctorAccount).medecinData.set({
    type: 'Dr',
    firstname: 'Salma',
    lastname: 'Ben Youssef',
    image: 'x.jpg',
    speciality: { id_speciality: '1', title: 'Cardiologue' },
  });
  const screen = await show(DoctorSendOrdonnanceComponent, { id: '8', patient: { id_login: '31' } });
  /** Chooses a file, and gives its upload. */
  const choose = async (name: string, kind: string) => {
    await screen.choose('Type de document', kind);
    giveFile(name);
    await screen.tap('Choisir un fichier');
    // The upload is handed over unanswered: the test decides when it arrives, and in which order.
    return app.requests('uploadfile/')[0]!;
  };
  /** Answers the only request that waits, and gives what it had asked. */
  const answer = async (endpoint: string, action: string, reply: object | string, how?: typeof broken) => {
    const requests = app.requests(endpoint);
    // Comparing with a list of one also fails if a second request to this endpoint waits, so a
    // doubled sending would show here.
    expect(requests.map((one) => formOf(one)['action'])).toEqual([action]);
    requests[0]!.flush(reply, how);
    await screen.rest();
    return formOf(requests[0]!);
  };
  return { app, screen, close, choose, answer, strip: () => screen.texts('figure') };
}

it('waits for an upload that is under way, and is done once the patient has all documents and knows of them', async () => {
  const { app, screen, close, choose, answer } = await open();
  (await choose('a.pdf', 'Ordonnance')).flush(['stored-a.pdf']);
  // Left open on purpose while `Envoyer` is tapped: the conversation may not be read before this
  // upload is answered.
  const slow = await choose('b.pdf', '');
  await screen.tap('Envoyer');
  expect(app.requests('inbox/')).toEqual([]);
  slow.flush(['stored-b.pdf']);
  await screen.rest();
  // From here on the phone may close the app.
  expect((await TestBed.inject(DeviceStore).get('sent-documents'))?.[0]?.documents).toHaveLength(2);
  // An earlier message with the very text that will be sent, `ordonnance#8`. It is in both reads
  // of the conversation, so it must not pass for the new message, and `send` is still expected
  // below.
  const earlier = { message: 'ordonnance#8', from_i_login: '12', id_inbox: 4 };
  await answer('inbox/', 'newget', [{ message: [earlier] }]);
  const documents = [
    { name: 'Ordonnance', src: 'stored-a.pdf' },
    { name: '', src: 'stored-b.pdf' },
  ];
  // The first `docs` carries both documents and breaks: neither a message nor the closing may
  // follow.
  expect(JSON.parse((await answer('teleconsult/', 'docs', '', broken))['files']!)).toEqual(documents);
  expect({ said: app.requests('inbox/'), closed: close.mock.calls }).toEqual({ said: [], closed: [] });

  // Only what is missing goes out again.
  await Promise.all([screen.tap('Envoyer'), screen.tap('Envoyer')]);
  // The server has a.pdf under a full address, though it was sent as `stored-a.pdf`. It must still
  // be recognised, so that the next `docs` holds b.pdf alone.
  const stored = [{ name: 'Ordonnance', src: 'https://vantu.example/uploads/telemed/stored-a.pdf' }];
  // There were two taps, but `answer` accepts one `detail` request: the second tap must not start
  // a sending of its own.
  await answer('teleconsult/', 'detail', [{ id: 8, patient: {}, files: { patient: [], doctor: stored } }]);
  expect(JSON.parse((await answer('teleconsult/', 'docs', {}))['files']!)).toEqual(documents.slice(1));
  await answer('inbox/', 'newget', [{ message: [earlier] }]);
  // Delivered documents aren't enough: closing waits for the reply to `send`. It then gets both
  // documents, although the last `docs` carried one.
  expect(close).not.toHaveBeenCalled();
  expect(await answer('inbox/', 'send', { id: 5 })).toMatchObject({ to: '31', msg: 'ordonnance#8' });
  expect(close).toHaveBeenCalledWith(documents);
  expect(formOf(app.requests('sendnotif/')[0]!)).toMatchObject({
    i_login: '31',
    title: 'Dr Salma Ben Youssef',
    desc: 'vous a envoyé un ficher médical',
    option: '{"speciality":"Cardiologue","img":"x.jpg","name":"Dr Salma Ben Youssef"}',
  });
});

// Each row names the request that fails and what the device still holds after the screen is
// destroyed. After a failed `docs` that is nothing; after a failed `send` an entry stays with
// `documents: []`, as just the message is due.
it.each([
  ['the documents', 'docs', []],
  // The patient has them, and will be told.
  ['the message', 'send', [{ id: '8', to: '31', documents: [], before: [] }]],
])('keeps nothing to send of what the doctor has given up after %s didn’t arrive', async (_, failed, kept) => {
  const { app, screen, choose, answer } = await open();
  (await choose('a.pdf', '')).flush(['stored-a.pdf']);
  await screen.rest();
  await screen.tap('Envoyer');
  await answer('inbox/', 'newget', []);
  if (failed === 'send') await answer('teleconsult/', 'docs', {});
  // This failure is an error in the body of the reply, where the other tests flush with `broken`.
  app.requests(failed === 'send' ? 'inbox/' : 'teleconsult/')[0]!.flush({ error: 'x' });
  await screen.rest();
  screen.fixture.destroy();
  await settled();
  expect(await TestBed.inject(DeviceStore).get('sent-documents')).toEqual(kept);
});

it('marks a file that was not stored, whatever succeeds beside it, and sends nothing until it is there', async () => {
  const { app, screen, choose, strip, answer } = await open();
  const first = await choose('a.pdf', 'Ordonnance');
  const second = await choose('b.pdf', 'Echography');
  await screen.tap('Envoyer');
  // The failure comes before the other file's success, which must not clear the failure flag.
  first.flush('', broken);
  await screen.rest();
  second.flush(['stored-b.pdf']);
  await screen.rest();
  expect({ strip: strip(), sent: app.requests('teleconsult/'), failed: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({
    strip: ['OrdonnanceNon envoyé', 'Echography'],
    sent: [],
    failed: true,
  });
  await screen.tap('Envoyer');
  // The second tap uploads a.pdf again and nothing else: `more` stays empty because b.pdf is
  // stored.
  const [again, ...more] = app.requests('uploadfile/');
  again!.flush(['stored-a.pdf']);
  await screen.rest();
  expect({ strip: strip(), more, failed: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({
    strip: ['Ordonnance', 'Echography'],
    more: [],
    failed: false,
  });
  await answer('inbox/', 'newget', []);
  // The documents keep the order in which they were chosen, although b.pdf was stored first.
  expect(JSON.parse(formOf(app.requests('teleconsult/')[0]!)['files']!)).toEqual([
    { name: 'Ordonnance', src: 'stored-a.pdf' },
    { name: 'Echography', src: 'stored-b.pdf' },
  ]);
});

it('sends nothing that was taken away again, whether it had arrived or not', async () => {
  const { app, screen, choose, answer } = await open();
  for (const [name, kind] of [
    ['wrong.pdf', 'Echography'],
    ['right.pdf', 'Ordonnance'],
  ] as const)
    (await choose(name, kind)).flush([name]);
  // Chosen without a kind, so its delete button bears the file's name instead.
  const coming = await choose('late.pdf', '');
  await screen.tap('Supprimer Echography');
  await screen.tap('Supprimer late.pdf');
  // This reply comes after the file was taken away and must not bring it back; wrong.pdf had been
  // stored before its removal.
  coming.flush(['late.pdf']);
  await screen.rest();
  await screen.tap('Envoyer');
  await answer('inbox/', 'newget', []);
  expect(JSON.parse(formOf(app.requests('teleconsult/')[0]!)['files']!)).toEqual([{ name: 'Ordonnance', src: 'right.pdf' }]);
});
