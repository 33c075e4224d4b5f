/*
 * Checks that a fresh answer with one record fewer does not shorten a history that scrolling has
 * already lengthened.
 */
import { show } from '../../../testing/screen';
import { doctor, TestApp } from '../../../testing/test-app';
import { DoctorTelemedAgendaComponent } from './doctor-telemed-agenda.component';

it('leaves a doctor who reads far down in the history there, whatever is new', async () => {
  let reachEnd: () => void = () => undefined;
  // Has to be in place before the component is shown, so that reachEnd holds the callback of the
  // observer made for this screen.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(tell: (changes: object[]) => void) {
        reachEnd = () => tell([{ isIntersecting: true }]);
      }
      observe = () => undefined;
      disconnect = () => undefined;
    },
  );
  const app = new TestApp();
  await app.signIn(doctor);
  const screen = await show(DoctorTelemedAgendaComponent);
  // One consultation a day, from 10 to 29 May 2024: eight days therefore mean eight cards.
  const past = Array.from({ length: 20 }, (_, day) => ({
    id: day,
    datetime: `2024-05-${day + 10} 09:00`,
    status: 'confirm',
    payed: 1,
    duree: 12,
    patient: { name: 'Amal' },
  }));
  const cards = async (records: object[]) => {
    app.requests('Teleconsult/')[0]!.flush(records);
    await screen.rest();
    return screen.all('app-consultation-card').length;
  };
  expect(await cards(past)).toBe(8);
  reachEnd();
  await screen.rest();
  document.dispatchEvent(new Event('visibilitychange'));
  // A list that began again at its first portion would show 8 here.
  expect(await cards(past.slice(0, 19))).toBe(16);
});
