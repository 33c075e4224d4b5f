/*
 * Draws the component with a made-up doctor, clock and agenda, taps its cells and buttons as a
 * person would, and compares the parsed reports and the warning with what is expected. `open`
 * builds the screen and hands back the helpers that tap and read it. With its defaults the clock
 * stands at 10:35 on 15 May 2026 and the appointment is on 20 May at 09:00.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GestureController } from '@ionic/angular/gesture-controller';
import { DoctorAccount } from '../../core/doctor-account.service';
import type { AgendaEvent } from '../../records/agenda';
import { AgendaWorkerService } from '../agenda-worker.service';
import { DatepikerComponent } from './datepicker.component';

const event = (hour: number, minute: number) => ({ startTime: new Date(2026, 4, 20, hour, minute) }) as AgendaEvent;
/**
 * The day must be written as `slashDate` writes it, or `isBooked` finds no events for it. With
 * steps of 30 minutes, 11:10 marks the hour 11:00 but no minute cell.
 */
const taken = [{ day: '20/05/2026', event: [event(10, 30), event(11, 10)] }];

/**
 * Opening hours as JSON text: days 1 to 7, Monday first, with two sessions each, the second left
 * empty. A null first session makes a day without work.
 */
const week = (sessionOf: (day: number) => object | null) =>
  JSON.stringify(Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((day) => [day, [sessionOf(day), null]])));

/** The picker of a doctor who works from 8 to 19, on 15 May 2026. */
async function open({ date = new Date(2026, 4, 20, 9), now = new Date(2026, 4, 15, 10, 35), no_app_time = '0', doctor = {} } = {}) {
  const reports: unknown[] = [];
  TestBed.configureTestingModule({
    providers: [
      {
        provide: DoctorAccount,
        useValue: {
          medecinData: signal({
            duration: '30',
            no_app_time,
            opening: { winter: week(() => ({ start: '08:00', end: '19:00' })) },
            ...doctor,
          }),
        },
      },
      { provide: AgendaWorkerService, useValue: { now: () => now, loadedAt: () => now, eventBydateInit: () => taken } },
      { provide: GestureController, useValue: { create: () => ({ enable: () => undefined, destroy: () => undefined }) } },
    ],
  });
  const fixture = TestBed.createComponent(DatepikerComponent);
  const inputs = { show: true, date };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.componentInstance.SetSelectedate.subscribe((text) => reports.push(JSON.parse(text)));
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // A selector that is passed in replaces the default one, so `texts('.off')` counts disabled
  // cells too.
  const cells = (which = ':not(.drill-picker-disabled)') => [...element.querySelectorAll<HTMLElement>(`[role=gridcell]${which}`)];
  const tap = async (...names: string[]) => {
    // Cells are looked up anew for each name, since a tap may have drawn another view.
    for (const name of names) {
      const found = [
        ...cells(),
        ...element.querySelectorAll<HTMLElement>('ion-button, .drill-picker-up-button, .drill-picker-right-button'),
      ];
      // A name with a leading dot is a selector, any other is the exact text of a cell or button.
      // '#none' stands in for plain names because `matches('20')` would throw. When nothing fits,
      // `click` on undefined fails the test.
      found.find((one) => one.textContent.trim() === name || one.matches(name.startsWith('.') ? name : '#none'))!.click();
      await fixture.whenStable();
    }
  };
  const texts = (which?: string) => cells(which).map(({ textContent }) => textContent.trim());
  return { element, reports, tap, texts, warned: () => !!element.querySelector('[role=alert]') };
}

const chosen = (date: Date) => ({ CloseWithData: true, data: date.toISOString() });
const [up, next] = ['.drill-picker-up-button', '.drill-picker-right-button'];

it('counts each tap on an arrow, also one that comes before the next month is drawn', async () => {
  const { element } = await open();
  // Both clicks come without a wait between them. If the second started from the month still
  // drawn, May would lead to June twice and never to July.
  for (let taps = 0; taps < 2; taps++) element.querySelector<HTMLElement>(next)!.click();
  await vi.waitFor(() => expect(element.querySelector(up)?.textContent).toContain('juillet 2026'));
});

it.each([
  [['20', '10:00', '10:30'], chosen(new Date(2026, 4, 20, 10, 30))],
  // An hour alone is its full hour.
  [['20', '10:00', 'Confirmer'], chosen(new Date(2026, 4, 20, 10))],
  // The time that the appointment has already is no choice, but can be confirmed.
  [['20', '09:00', '09:00', 'Confirmer'], chosen(new Date(2026, 4, 20, 9))],
  [['Confirmer'], { CloseWithData: true, data: null }],
  [['Annuler'], { CloseWithData: false }],
])('%j reports %j', async (taps, report) => {
  const { reports, tap, warned } = await open();
  await tap(...taps);
  expect({ reports, warned: warned() }).toEqual({ reports: [report], warned: false });
});

// The extra brackets keep the taps together as one argument; `it.each` would otherwise spread
// them.
it.each([[[up, 'juin']], [['20']], [['20', up]], [['20', '10:00', next]], [['20', '10:00', up]]])('%j is no time yet', async (taps) => {
  const { reports, tap, warned } = await open();
  await tap(...taps, 'Confirmer');
  expect({ reports, warned: warned() }).toEqual({ reports: [], warned: true });
});

it('a day that came without its hour is no time yet', async () => {
  const { reports, tap, warned } = await open({ date: new Date(2026, 4, 20) });
  await tap('Confirmer');
  expect({ reports, warned: warned() }).toEqual({ reports: [], warned: true });
});

it('offers the hours still ahead, and shows taken times in red', async () => {
  const { tap, texts } = await open();
  // The 15th is today: at 10:35 the hour 10:00 has begun, so 11:00 comes first, and 18:00 is the
  // last full hour before 19:00. The 20th starts at 08:00 again.
  await tap('15');
  expect({ first: texts()[0], last: texts().at(-1) }).toEqual({ first: '11:00', last: '18:00' });
  await tap(up, '20');
  expect({ first: texts()[0], booked: texts('.booked') }).toEqual({ first: '08:00', booked: ['10:00', '11:00'] });
  await tap('10:00');
  expect(texts('.booked')).toEqual(['10:30']);
});

it('shows when the doctor is away, which hinders nobody', async () => {
  const winter = week((day) => (day === 1 ? { start: '08:00', end: '19:00' } : day < 6 ? { start: '09:00', end: '12:00' } : null));
  const { tap, texts } = await open({ doctor: { opening: { winter }, holiday: [{ start: '2026-05-21 00:00', end: '2026-05-21 23:59' }] } });
  // The 21st is the holiday and the 23rd a Saturday without a session.
  expect(['20', '21', '22', '23'].filter((day) => texts('.off').includes(day))).toEqual(['21', '23']);
  await tap('20');
  // On Wednesday work runs from 9 to 12, so 08:00 and 12:00 are hatched, yet `isSelectable` looks
  // at the start and end hour alone and leaves them open.
  expect(texts('.off:not(.drill-picker-disabled)').slice(0, 2)).toEqual(['08:00', '12:00']);
});

it('without appointment times a day is the choice', async () => {
  const { reports, tap, warned } = await open({ no_app_time: '1' });
  // A month is no day, so confirming it warns; the tap on the 12th then reports by itself.
  await tap(up, 'juin', 'Confirmer');
  expect({ reports, warned: warned() }).toEqual({ reports: [], warned: true });
  await tap('12');
  expect(reports).toEqual([chosen(new Date(2026, 5, 12))]);
});
