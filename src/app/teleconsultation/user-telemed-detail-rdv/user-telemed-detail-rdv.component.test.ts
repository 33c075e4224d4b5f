/*
 * Plays the server for one teleconsultation's medical file and checks the order of its requests:
 * missing documents are uploaded, the record is read afresh, then the file is written. The helper
 * signs a patient in, shows the component for an entry and hands back a function that settles one
 * pending request at a time. Each test can so walk through a save step by step and let it fail at
 * a chosen point.
 */
import { TestBed } from '@angular/core/testing';
import { environment } from '../../../environments/environment';
import { giveFile, show } from '../../../testing/screen';
import { broken, formOf, patient, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { Writing } from '../../core/writing.service';
import type { TeleconsultListItem } from '../../records/teleconsult';
import { UserTelemedDetailRdvComponent } from './user-telemed-detail-rdv.component';

/**
 * The texts cover a filled value, the word 'null' as text and a real null. The first test expects
 * raison to go back to the server as an empty string.
 */
const record = {
  id: '8',
  id_doctor: '4',
  datetime: '2026-12-23 10:00',
  doctor: 'Dr Ben Salah',
  antecedents: 'Hypertension',
  raison: 'null',
  remarques: null,
  // The patient has joined the teleconsultation for her mother.
  patient: { id_patient: '9' },
  files: { patient: [], doctor: [{ name: 'Ordonnance', src: 'x.pdf' }] },
};

/** The medical file of an entry; `answer` gives the next reply of an endpoint. */
async function open(entry: TeleconsultListItem) {
  const close = vi.fn(() => Promise.resolve());
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  await app.signIn(patient);
  const screen = await show(UserTelemedDetailRdvComponent, { rdv: entry });
  const answer = async (endpoint: string, reply: object | null) => {
    // Takes the first pending request of the endpoint; a null reply makes it fail. The screen
    // comes to rest before the sent form is returned, so the next step already sees the effects.
    const [request] = app.requests(endpoint);
    if (reply) request!.flush(reply);
    else request!.flush('', broken);
    await screen.rest();
    return formOf(request!);
  };
  return { app, screen, answer, close };
}

it('saves what was typed beside what the server has by then, also if it could not be read before', async () => {
  const { app, screen, answer } = await open({ id: '8', id_doctor: '4' });
  await answer('teleconsult/', null);
  await screen.type('Remarques', 'Allergie');
  await screen.tap('Enregistrer');
  await answer('teleconsult/', null);
  expect(screen.all('app-load-failed')).toHaveLength(1);
  // Saving begins with a new reading of the record. That reading failed too, so no write may
  // follow it.
  expect(app.requests('teleconsult/')).toEqual([]);
  await screen.tap('Enregistrer');
  await answer('teleconsult/', [record]);
  // The typed remark wins over the record, while the untouched antecedents come from it. The id is
  // that of the signed-in patient, not of the patient named in the record.
  expect(await answer('teleconsult/', { response: 'success' })).toMatchObject({
    id_patient: patient.id_patient,
    antecedents: 'Hypertension',
    raison: '',
    remarques: 'Allergie',
    files: '[]',
  });
});

it('sends the file once its documents are stored; after a failure it uploads only what is missing', async () => {
  const entry: TeleconsultListItem = { id: '8', id_doctor: '4', date: '2026-12-23', files: [] };
  const { app, screen, answer, close } = await open(entry);
  await answer('teleconsult/', [record]);
  giveFile('a.pdf');
  await screen.tap('Ajouter un fichier');
  await screen.tap('Enregistrer');
  await answer('uploadfile/', null);
  expect(app.requests('teleconsult/')).toEqual([]);
  expect(close).not.toHaveBeenCalled();
  expect(screen.texts('app-chosen-files .row')).toEqual(['a.pdfNon envoyé']);
  await screen.tap('Enregistrer');
  // The upload is still pending, so neither the reading nor the write may have begun.
  expect(app.requests('teleconsult/')).toEqual([]);
  const writing = TestBed.inject(Writing);
  expect(writing.isSending()).toBe(true);
  await answer('uploadfile/', ['stored.pdf']);
  await answer('teleconsult/', [record]);
  expect(await answer('teleconsult/', { response: 'success' })).toMatchObject({ files: '["stored.pdf"]' });
  expect(writing.isSending()).toBe(false);
  expect(close).toHaveBeenCalledOnce();
  // The very object passed in has changed: the stored name was added to its files as a full
  // address.
  expect(entry).toMatchObject({
    antecedents: 'Hypertension',
    date: '2026-12-23',
    files: [`${environment.webHost}/uploads/telemed/stored.pdf`],
  });
});
