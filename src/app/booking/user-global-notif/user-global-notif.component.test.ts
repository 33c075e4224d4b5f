/*
 * Checks what the card of an unfinished booking shows for a stored draft, and what dropping that
 * draft leaves behind. Each case writes its draft into BookingDrafts before the component is
 * shown, because the card has no input for it and reads the service's current draft.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import type { BookingDraft } from '../../records/booking-draft';
import { BookingDrafts } from '../booking-draft.service';
import { UserGlobalNotifComponent } from './user-global-notif.component';

const doctor = { id: '4', name: 'Dr Ben Salah', speciality: 'Cardiologue' };

async function card(draft: BookingDraft, state: number) {
  new TestApp();
  await TestBed.inject(BookingDrafts).write(draft);
  return show(UserGlobalNotifComponent, { state });
}

// The ISO date of the first draft must come out as 24-12-2026, while the sentence about finishing
// waits for position 2. In the second draft the doctor has no_app_time set to 1, so its 00:00 must
// stay hidden.
it.each([
  [{ doctor, date: new Date(2026, 11, 24, 9).toISOString(), time: '09:00' }, 1, '24-12-2026', '09:00', 'Vous devez finir'],
  [{ doctor: { ...doctor, no_app_time: 1 }, date: '25-12-2026', time: '00:00', verif: 'x' }, 2, 'Vous devez finir', '25-12-2026', '00:00'],
])('shows the booking %j at position %i', async (draft, state, first, second, hidden) => {
  const { element } = await card(draft, state);
  // Runs of white space shrink to one space, so that line breaks in a template can't split an
  // expected phrase.
  for (const shown of ["votre RDV n'est pas encore confirmé", 'Dr Ben Salah', first, second])
    expect(element.textContent.replace(/\s+/g, ' ')).toContain(shown);
  expect(element.textContent).not.toContain(hidden);
});

it('forgets the booking when the person drops it', async () => {
  const screen = await card({ doctor, date: '25-12-2026', time: '10:00' }, 1);
  await screen.tap('Annuler');
  expect(TestBed.inject(BookingDrafts).current()).toBeNull();
  expect(TestBed.inject(BookingDrafts).NotifDetect.value).toBe(false);
});
