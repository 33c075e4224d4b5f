import { TestBed } from '@angular/core/testing';
import { giveFile, show } from '../../../testing/screen';
import { broken, doctor, formOf, TestApp } from '../../../testing/test-app';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUp } from '../../core/pop-ups.service';
import { StatusMessages } from '../../core/status-messages';
import { DoctorSendOrdonnanceComponent } from './doctor-send-ordonnance.component';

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
    return app.requests('uploadfile/')[0]!;
  };
  return { app, screen, close, choose, strip: () => screen.texts('figure') };
}

it('waits for an upload that is under way, and tells the patient once the documents are there', async () => {
  const { app, screen, close, choose } = await open();
  (await choose('a.pdf', 'Ordonnance')).flush(['stored-a.pdf']);
  const slow = await choose('b.pdf', '');
  await screen.tap('Envoyer');
  expect(app.requests('teleconsult/')).toEqual([]);
  slow.flush(['stored-b.pdf']);
  await screen.rest();
  app.requests('teleconsult/')[0]!.flush('', broken);
  await screen.rest();
  expect(app.requests('inbox/')).toEqual([]);
  expect(close).not.toHaveBeenCalled();

  await Promise.all([screen.tap('Envoyer'), screen.tap('Envoyer')]);
  const [docs, ...more] = app.requests('teleconsult/');
  const documents = [
    { name: 'Ordonnance', src: 'stored-a.pdf' },
    { name: '', src: 'stored-b.pdf' },
  ];
  expect(JSON.parse(formOf(docs!)['files']!)).toEqual(documents);
  expect(more).toEqual([]);
  docs!.flush({ response: 'success' });
  await screen.rest();
  const messages = app.requests('inbox/');
  expect(messages.map((message) => formOf(message)['msg'])).toEqual(['ordonnance#8']);
  expect(close).toHaveBeenCalledWith(documents);
  messages[0]!.flush({ id: 5 });
  await screen.rest();
  expect(formOf(app.requests('sendnotif/')[0]!)).toMatchObject({
    i_login: '31',
    title: 'Dr Salma Ben Youssef',
    desc: 'vous a envoyé un ficher médical',
    option: '{"speciality":"Cardiologue","img":"x.jpg","name":"Dr Salma Ben Youssef"}',
  });
});

it('marks a file that was not stored, whatever succeeds beside it, and sends nothing until it is there', async () => {
  const { app, screen, choose, strip } = await open();
  const first = await choose('a.pdf', 'Ordonnance');
  const second = await choose('b.pdf', 'Echography');
  await screen.tap('Envoyer');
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
  const [again, ...more] = app.requests('uploadfile/');
  again!.flush(['stored-a.pdf']);
  await screen.rest();
  expect({ strip: strip(), more, failed: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({
    strip: ['Ordonnance', 'Echography'],
    more: [],
    failed: false,
  });
  expect(JSON.parse(formOf(app.requests('teleconsult/')[0]!)['files']!)).toEqual([
    { name: 'Ordonnance', src: 'stored-a.pdf' },
    { name: 'Echography', src: 'stored-b.pdf' },
  ]);
});

it('sends nothing that was taken away again, whether it had arrived or not', async () => {
  const { app, screen, choose } = await open();
  for (const [name, kind] of [
    ['wrong.pdf', 'Echography'],
    ['right.pdf', 'Ordonnance'],
  ] as const)
    (await choose(name, kind)).flush([name]);
  const coming = await choose('late.pdf', '');
  await screen.tap('Supprimer Echography');
  await screen.tap('Supprimer late.pdf');
  coming.flush(['late.pdf']);
  await screen.rest();
  await screen.tap('Envoyer');
  expect(JSON.parse(formOf(app.requests('teleconsult/')[0]!)['files']!)).toEqual([{ name: 'Ordonnance', src: 'right.pdf' }]);
});
