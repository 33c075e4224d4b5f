import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { MotifsComponent } from './motifs.component';

it('offers the motives that the doctor accepts, in the speciality’s order, then the patient’s own words', async () => {
  const close = vi.fn(() => Promise.resolve());
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  const fixture = TestBed.createComponent(MotifsComponent);
  fixture.componentRef.setInput('doctor', { id: '4', speciality_id: '17' });
  fixture.componentRef.setInput('selectedMotif', { id_motif: 0, motif: 'Vertiges', motif_ar: 'Vertiges' });
  fixture.detectChanges();
  app.requests('getmotifs/')[0]?.flush(['1', '3', '5', '7'].map((id_motif) => ({ id_motif, motif: `Motif ${id_motif}`, motif_ar: null })));
  await settled();
  // The id of another type is no match.
  app.requests('motifConfig/')[0]?.flush([{ i_motif: '7' }, { i_motif: '3' }, { i_motif: 5 }]);
  await settled();
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  expect([...page.querySelectorAll('.chips button')].map((chip) => [chip.textContent, chip.getAttribute('aria-pressed')])).toEqual([
    ['Motif 3', 'false'], ['Motif 7', 'false'], ['Autre', 'true'],
  ]);
  page.querySelector('form')?.requestSubmit();
  expect(close).toHaveBeenCalledWith({ id_motif: 0, motif: 'Vertiges', motif_ar: 'Vertiges' });
});
