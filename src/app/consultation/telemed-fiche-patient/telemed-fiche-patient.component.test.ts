import { TestBed } from '@angular/core/testing';
import { doctor, settled, TestApp } from '../../../testing/test-app';
import { Session } from '../../core/session.service';
import { DeviceStore } from '../../device/store';
import { TelemedFichePatientComponent } from './telemed-fiche-patient.component';

const record = {
  id: '8', report: null, antecedents: null, raison: 'Contrôle', remarques: 'null', patient: { id_patient: '7', name: null, phone: null, birthdate: '' },
  files: { patient: ['https://x/a.PDF', 'https://x/b.jpg'], doctor: [] },
};

it('has no field before it knows the record, and tells the patient of a change that was saved', async () => {
  vi.stubGlobal('ResizeObserver', undefined);
  const app = new TestApp();
  TestBed.inject(Session).medecin.set({ data: doctor });
  const fixture = TestBed.createComponent(TelemedFichePatientComponent);
  fixture.componentRef.setInput('id', '8');
  const text = async () => {
    await settled();
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).textContent;
  };
  const fields = () => (fixture.nativeElement as HTMLElement).querySelectorAll('textarea').length;
  await text();
  app.requests('teleconsult/')[0]!.flush('', { status: 500, statusText: 'broken' });
  expect(await text()).not.toContain('Aucun fichier');
  expect(fields()).toBe(0);

  const screen = fixture.componentInstance;
  void screen['getData']();
  app.requests('teleconsult/')[0]!.flush([record]);
  expect(await text()).toContain('a.PDF');
  expect(fields()).toBe(4);

  for (const [reply, told] of [[{ error: 'x' }, 0], [{ response: 'success' }, 1]] as const) {
    void screen['update'](screen['rdv']()!);
    await settled();
    app.requests('teleconsult/')[0]!.flush([record]);
    await settled();
    const [request] = app.requests('teleconsult/');
    expect(['antecedents', 'raison', 'remarques', 'files'].map((name) => (request!.request.body as FormData).get(name))).toEqual(['', 'Contrôle', '', '[]']);
    request!.flush(reply);
    await settled();
    expect(await TestBed.inject(DeviceStore).get('pt7') ?? []).toEqual(Array(told).fill({ from: 'dr4', to: 'pt7', msg: 'Modifie votre fiche' }));
  }
});
