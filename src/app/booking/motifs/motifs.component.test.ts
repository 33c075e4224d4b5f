import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { MotifsComponent } from './motifs.component';

it('offers the motives that the doctor accepts, in the speciality’s order, then the patient’s own words, which no arrow takes away unasked', async () => {
  const close = vi.fn(() => Promise.resolve());
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  const screen = await show(MotifsComponent, {
    doctor: { id: '4', speciality_id: '17' },
    selectedMotif: { id_motif: 0, motif: 'Vertiges', motif_ar: 'Vertiges' },
  });
  app.requests('getmotifs/')[0]?.flush(['1', '3', '5', '7'].map((id_motif) => ({ id_motif, motif: `Motif ${id_motif}`, motif_ar: null })));
  await screen.rest();
  // The id of another type is no match.
  app.requests('motifConfig/')[0]?.flush([{ i_motif: '7' }, { i_motif: '3' }, { i_motif: 5 }]);
  await screen.rest();
  expect(screen.texts('.chips button')).toEqual(['Motif 3', 'Motif 7', 'Autre']);
  expect(screen.texts('.chips [aria-pressed=true]')).toEqual(['Autre']);
  const ask = vi.spyOn(TestBed.inject(PopUps), 'ask').mockResolvedValue(false);
  await screen.type('Autre motif', 'Vertiges depuis lundi');
  await screen.tap('Fermer');
  expect({ asked: ask.mock.calls.length, closed: close.mock.calls }).toEqual({ asked: 1, closed: [] });
  (screen.all('form')[0] as HTMLFormElement).requestSubmit();
  expect(close).toHaveBeenCalledWith({ id_motif: 0, motif: 'Vertiges depuis lundi', motif_ar: 'Vertiges depuis lundi' });
});
