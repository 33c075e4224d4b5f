import { TestBed } from '@angular/core/testing';
import { doctor, formOf, settled, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { DoctorSendOrdonnanceComponent } from './doctor-send-ordonnance.component';

async function open() {
  const close = vi.fn(() => Promise.resolve());
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  await app.signedIn(doctor);
  const auth = TestBed.inject(Session);
  auth.medecin.set({ data: doctor });
  auth.authenticationState.next(true);
  auth.medecinData.set({ type: 'Dr', firstname: 'Salma', lastname: 'Ben Youssef', image: 'x.jpg', speciality: { title: 'Cardiologue' } });
  const fixture = TestBed.createComponent(DoctorSendOrdonnanceComponent);
  fixture.componentRef.setInput('id', '8');
  fixture.componentRef.setInput('patient', { id_login: '31' });
  await fixture.whenStable();
  const screen = fixture.componentInstance;
  const choose = async (name: string, kind: string) => {
    screen['nom'].set(kind);
    const input = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
      Object.defineProperty(this, 'files', { value: [new File(['a'], name, { type: 'application/pdf' })] });
      this.dispatchEvent(new Event('change'));
    });
    void screen['change']();
    await settled();
    input.mockRestore();
    return app.requests('uploadfile/')[0]!;
  };
  return { app, screen, close, choose };
}
const broken = { status: 500, statusText: 'broken' };

it('waits for an upload that is under way, and tells the patient once the documents are there', async () => {
  const { app, screen, close, choose } = await open();
  (await choose('a.pdf', 'Ordonnance')).flush(['stored-a.pdf']);
  const slow = await choose('b.pdf', '');
  void screen['sendOrdonnance']();
  await settled();
  expect(app.requests('teleconsult/')).toEqual([]);
  slow.flush(['stored-b.pdf']);
  await settled();
  app.requests('teleconsult/')[0]!.flush('', broken);
  await settled();
  expect([app.requests('inbox/'), close.mock.calls]).toEqual([[], []]);

  void screen['sendOrdonnance']();
  void screen['sendOrdonnance']();
  await settled();
  const [docs, ...more] = app.requests('teleconsult/');
  const documents = [{ name: 'Ordonnance', src: 'stored-a.pdf' }, { name: '', src: 'stored-b.pdf' }];
  expect([JSON.parse(String((docs!.request.body as FormData).get('files'))), more]).toEqual([documents, []]);
  docs!.flush({ response: 'success' });
  await settled();
  const messages = app.requests('inbox/');
  expect(messages.map(({ request }) => (request.body as FormData).get('msg'))).toEqual(['ordonnance#8']);
  expect(close).toHaveBeenCalledWith(documents);
  messages[0]!.flush({ id: 5 });
  await settled();
  const push = app.requests('sendnotif/')[0]!.request.body as FormData;
  expect(['i_login', 'title', 'desc', 'option'].map((name) => push.get(name))).toEqual([
    '31', 'Dr Salma Ben Youssef', 'vous a envoyé un ficher médical', '{"speciality":"Cardiologue","img":"x.jpg","name":"Dr Salma Ben Youssef"}',
  ]);
});

it('takes a file that was not stored out of the strip, and sends nothing yet', async () => {
  const { app, screen, choose } = await open();
  (await choose('a.pdf', 'Ordonnance')).flush(['stored-a.pdf']);
  const second = await choose('b.pdf', '');
  void screen['sendOrdonnance']();
  second.flush({ response: 'no_file' });
  await settled();
  expect([screen['files'].list().map(({ name }) => name), app.requests('teleconsult/'), screen['sending']()]).toEqual([['Ordonnance'], [], false]);
});

it('sends nothing that was taken away again, whether it had arrived or not', async () => {
  const { app, screen, choose } = await open();
  for (const name of ['wrong.pdf', 'right.pdf']) (await choose(name, 'Ordonnance')).flush([name]);
  const coming = await choose('late.pdf', '');
  await settled();
  screen['files'].remove(screen['files'].list()[0]!, screen['files'].list()[2]!);
  coming.flush(['late.pdf']);
  await settled();
  void screen['sendOrdonnance']();
  await settled();
  expect(JSON.parse(formOf(app.requests('teleconsult/')[0]!)['files']!)).toEqual([{ name: 'Ordonnance', src: 'right.pdf' }]);
});
