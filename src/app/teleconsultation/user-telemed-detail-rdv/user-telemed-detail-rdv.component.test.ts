import { TestBed } from '@angular/core/testing';
import { environment } from '../../../environments/environment';
import { PopUp } from '../../core/pop-ups.service';
import { patient, settled, TestApp } from '../../../testing/test-app';
import type { TeleconsultListItem } from '../../records/teleconsult';
import { UserTelemedDetailRdvComponent } from './user-telemed-detail-rdv.component';

const record = {
  id: '8', id_doctor: '4', datetime: '2026-12-23 10:00', doctor: 'Dr Ben Salah', antecedents: 'Hypertension', raison: 'null', remarques: null, patient: { id_patient: '7' },
  files: { patient: [], doctor: [{ name: 'Ordonnance', src: 'x.pdf' }] },
};

/** The medical file of an entry; `answer` gives the next reply of an endpoint. */
async function open(entry: TeleconsultListItem) {
  const close = vi.fn(() => Promise.resolve());
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  await app.signedIn(patient);
  const fixture = TestBed.createComponent(UserTelemedDetailRdvComponent);
  fixture.componentRef.setInput('rdv', entry);
  fixture.detectChanges();
  await settled();
  const answer = async (endpoint: string, reply: object | null) => {
    const [request] = app.requests(endpoint);
    if (reply) request!.flush(reply);
    else request!.flush('', { status: 500, statusText: 'broken' });
    await settled();
    return request!.request.body as FormData;
  };
  return { app, screen: fixture.componentInstance, answer, close };
}

it('saves what was typed beside what the server has by then, also if it could not be read before', async () => {
  const { app, screen, answer } = await open({ id: '8', id_doctor: '4' });
  await answer('teleconsult/', null);
  screen['form'].type('remarques', 'Allergie');
  void screen['saveForm']();
  await settled();
  await answer('teleconsult/', null);
  expect([screen['failed'](), app.requests('teleconsult/'), screen['edit']()]).toEqual([true, [], false]);
  void screen['saveForm']();
  await settled();
  await answer('teleconsult/', [record]);
  const form = await answer('teleconsult/', { response: 'success' });
  expect(['antecedents', 'raison', 'remarques', 'files'].map((field) => form.get(field))).toEqual(['Hypertension', '', 'Allergie', '[]']);
});

it('sends the file once its documents are stored; after a failure it uploads only what is missing', async () => {
  const entry: TeleconsultListItem = { id: '8', id_doctor: '4', date: '2026-12-23', files: [] };
  const { app, screen, answer, close } = await open(entry);
  await answer('teleconsult/', [record]);
  screen['files'].list.set([{ view: 'assets/telemed/file.svg', file: new File(['a'], 'a.pdf') }]);
  void screen['saveForm']();
  await settled();
  await answer('uploadfile/', null);
  expect([app.requests('teleconsult/'), close.mock.calls, screen['edit'](), screen['files'].list().length]).toEqual([[], [], false, 1]);
  void screen['saveForm']();
  await settled();
  expect(app.requests('teleconsult/')).toEqual([]);
  await answer('uploadfile/', ['stored.pdf']);
  await answer('teleconsult/', [record]);
  const form = await answer('teleconsult/', { response: 'success' });
  expect([form.get('files'), close.mock.calls.length]).toEqual(['["stored.pdf"]', 1]);
  expect(entry).toMatchObject({ antecedents: 'Hypertension', date: '2026-12-23', files: [`${environment.webHost}/uploads/telemed/stored.pdf`] });
});
