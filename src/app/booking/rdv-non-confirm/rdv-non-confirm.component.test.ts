import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { liveAt, TestApp } from '../../../testing/test-app';
import type { BookingDraft } from '../../records/booking-draft';
import { BookingDrafts } from '../booking-draft.service';
import { RdvNonConfirmComponent } from './rdv-non-confirm.component';

const draft: BookingDraft = {
  doctor: { id: '4', name: 'Salma', speciality: 'Cardiologue', img: '', no_app_time: '1' },
  date: '05-03-2024',
  time: '00:00',
};

liveAt('2024-03-04T08:00:00Z');

it('shows an unfinished booking, opens its form on the same day and drops it', async () => {
  const app = new TestApp();
  const drafts = TestBed.inject(BookingDrafts);
  await drafts.write(draft);
  const screen = await show(RdvNonConfirmComponent);
  expect(screen.element.textContent).toContain('05/03/2024');
  expect(screen.element.textContent).not.toContain('00:00');

  await screen.tap('Confirmer ce RDV');
  expect(app.panels).toEqual([{ date: new Date(2024, 2, 5), time: '00:00', doctor: draft.doctor, type: 0, toProfile: true }]);
  await screen.tap('Annuler ce RDV');
  expect({ draft: drafts.current(), text: screen.element.textContent }).toEqual({ draft: null, text: '' });
});
