import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { broken, doctor, formOf, TestApp } from '../../../testing/test-app';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { DeviceStore } from '../../device/store';
import { TelemedFichePatientComponent } from './telemed-fiche-patient.component';

const record = {
  id: '8',
  report: null,
  antecedents: null,
  raison: 'Contrôle',
  remarques: 'null',
  patient: { id_patient: '7', name: null, phone: null, birthdate: '' },
  files: { patient: ['https://x/a.PDF', 'https://x/b.jpg'], doctor: [] },
};

async function open() {
  const [ask, close] = [vi.fn(() => Promise.resolve(false)), vi.fn(() => Promise.resolve())];
  const app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close } },
      { provide: PopUps, useValue: { ask, toast: () => Promise.resolve() } },
    ],
  );
  await app.signIn(doctor);
  return { app, ask, close, screen: await show(TelemedFichePatientComponent, { id: '8' }) };
}

it('has no field before it knows the record, and tells the patient of a change that was saved', async () => {
  const { app, screen } = await open();
  app.requests('teleconsult/')[0]!.flush('', broken);
  await screen.rest();
  expect(screen.element.textContent).not.toContain('Aucun fichier');
  expect(screen.all('textarea')).toEqual([]);

  await screen.tap('Réessayer');
  app.requests('teleconsult/')[0]!.flush([record]);
  await screen.rest();
  expect(screen.element.textContent).toContain('a.PDF');
  // Only a birth date that is missing hides its line.
  expect(screen.element.textContent).toContain('-- ans');
  expect(screen.all('textarea')).toHaveLength(4);

  for (const [reply, told] of [
    [{ error: 'x' }, 0],
    [{ response: 'success' }, 1],
  ] as const) {
    await screen.tap('Modifier');
    app.requests('teleconsult/')[0]!.flush([record]);
    await screen.rest();
    const [request] = app.requests('teleconsult/');
    expect(formOf(request!)).toMatchObject({ id_patient: '7', antecedents: '', raison: 'Contrôle', remarques: '', files: '[]' });
    request!.flush(reply);
    await screen.rest();
    expect((await TestBed.inject(DeviceStore).get('pt7')) ?? []).toEqual(
      Array(told).fill({ from: 'dr4', to: 'pt7', msg: 'Modifie votre fiche' }),
    );
  }
});

it('a private note that a colleague has changed too waits until its writer has seen both, and isn’t left unsaved without a word', async () => {
  const { app, ask, close, screen } = await open();
  const answer = async (reply: object) => {
    const [request] = app.requests('teleconsult/');
    request!.flush(reply);
    await screen.rest();
    return formOf(request!);
  };
  await answer([{ ...record, report: 'Suivi à 3 mois' }]);
  await screen.type('Notes privées', 'Suivi à 3 mois. Allergie');
  await screen.tap('Retour');
  expect([ask.mock.calls.length, close.mock.calls.length]).toEqual([1, 0]);
  await screen.tap('Notes');
  await screen.tap('Enregistrer la note');
  await answer([{ ...record, report: 'Diabète' }]);
  expect(screen.find('Notes privées').value).toBe('Diabète\n\nSuivi à 3 mois. Allergie');
  // The second tap of a double tap sends nothing.
  await screen.tap('Enregistrer la note');
  expect(app.requests('teleconsult/')).toEqual([]);
  await screen.type('Notes privées', 'Diabète. Allergie');
  await vi.waitFor(() => expect(screen.all('app-floating-button button:disabled')).toEqual([]));
  await screen.tap('Enregistrer la note');
  await answer([{ ...record, report: 'Diabète' }]);
  expect(await answer({})).toMatchObject({ action: 'report', report: 'Diabète. Allergie' });
  await screen.tap('Retour');
  expect([ask.mock.calls.length, close.mock.calls.length]).toEqual([1, 1]);
});
