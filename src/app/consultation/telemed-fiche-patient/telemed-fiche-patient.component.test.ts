import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { broken, doctor, formOf, TestApp } from '../../../testing/test-app';
import { DeviceStore } from '../../device/store';
import { TelemedFichePatientComponent } from './telemed-fiche-patient.component';

const record = {
  id: '8', report: null, antecedents: null, raison: 'Contrôle', remarques: 'null', patient: { id_patient: '7', name: null, phone: null, birthdate: '' },
  files: { patient: ['https://x/a.PDF', 'https://x/b.jpg'], doctor: [] },
};

it('has no field before it knows the record, and tells the patient of a change that was saved', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  const screen = await show(TelemedFichePatientComponent, { id: '8' });
  app.requests('teleconsult/')[0]!.flush('', broken);
  await screen.rest();
  expect(screen.element.textContent).not.toContain('Aucun fichier');
  expect(screen.all('textarea')).toEqual([]);

  await screen.tap('Réessayer');
  app.requests('teleconsult/')[0]!.flush([record]);
  await screen.rest();
  expect(screen.element.textContent).toContain('a.PDF');
  expect(screen.all('textarea')).toHaveLength(4);

  for (const [reply, told] of [[{ error: 'x' }, 0], [{ response: 'success' }, 1]] as const) {
    await screen.tap('Modifier');
    app.requests('teleconsult/')[0]!.flush([record]);
    await screen.rest();
    const [request] = app.requests('teleconsult/');
    expect(formOf(request!)).toMatchObject({ antecedents: '', raison: 'Contrôle', remarques: '', files: '[]' });
    request!.flush(reply);
    await screen.rest();
    expect(await TestBed.inject(DeviceStore).get('pt7') ?? []).toEqual(Array(told).fill({ from: 'dr4', to: 'pt7', msg: 'Modifie votre fiche' }));
  }
});
