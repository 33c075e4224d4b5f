import type { Type, WritableSignal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import countries from '../../assets/data/country.json';
import { doctor, formOf, openedPanel, settled, TestApp } from '../../testing/test-app';
import { DataFiles } from '../core/data-files.service';
import { PopUp, PopUps } from '../core/pop-ups.service';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { AppointmentEditor } from '../appointments/appointment-editor.service';
import { EventReminderComponent } from './event-reminder/event-reminder.component';
import { HolidayComponent } from './holiday/holiday.component';
import { splitHolidays } from './holiday/holidays';

async function open<T>(component: Type<T>, inputs: object, popUps: object = {}) {
  const close = vi.fn(() => Promise.resolve());
  const toast = vi.fn((_text: string) => Promise.resolve());
  const app = new TestApp([], [
    { provide: PopUp, useValue: { close } }, { provide: PopUps, useValue: { toast, ask: () => Promise.resolve(true), ...popUps } },
    { provide: DataFiles, useValue: { getAllCountry: () => Promise.resolve(countries) } },
  ]);
  await app.signedIn(doctor);
  const auth = TestBed.inject(Session);
  await auth.checkToken(true);
  auth.medecinData.set({ pays_doc: null });
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const stable = async () => {
    await settled();
    await fixture.whenStable();
  };
  await stable();
  const fields = (endpoint: string) => app.requests(endpoint).map((request) => ({ request, sent: formOf(request) }));
  const element = fixture.nativeElement as HTMLElement;
  const submit = async () => {
    element.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }));
    await stable();
  };
  const type = async (field: string, text: string) => {
    const box = element.querySelector<HTMLInputElement>(`${field} input`)!;
    box.value = text;
    box.dispatchEvent(new Event('input'));
    await stable();
  };
  const pieces = (piece: string) => fixture.debugElement.queryAll(By.css(piece)) as { componentInstance: { value: WritableSignal<unknown> } }[];
  return { close, toast, fields, submit, type, element, stable, pieces };
}

it('a leave is sent once however often it is confirmed, as the clock shows it, and the record follows', async () => {
  const { fields, submit, type, close, toast, stable } = await open(HolidayComponent, { selectedTime: new Date(2026, 11, 20, 14), duree: 30, new: true });
  fields('doctorInfos/')[0]!.request.flush([{ conge: [] }]);
  await submit();
  expect([toast.mock.lastCall, fields('doctorInfos/')]).toEqual([['Champ est obligatoire...'], []]);
  await type('app-text-field', 'Congrès');
  await submit();
  await submit();
  const [only, ...more] = fields('doctorInfos/');
  expect([only?.sent, more]).toEqual([expect.objectContaining({ action: 'conges', do: 'new', title: 'Congrès', start: '20/12/2026 14:00', end: '20/12/2026 14:30' }), []]);
  only!.request.flush({ error: 'x' });
  await stable();
  expect([close.mock.calls, TestBed.inject(StatusMessages).PopUpShow.value]).toEqual([[], true]);
  await submit();
  fields('doctorInfos/')[0]!.request.flush({ response: 'success' });
  await stable();
  expect([close.mock.calls, fields('doctorInfos/').map(({ sent }) => sent['action'])]).toEqual([[[{ refreshConfig: true }]], ['view']]);
});

it('the end of a leave follows a start that passes it, and one before the start is named', async () => {
  const start = new Date(2026, 11, 20, 14);
  const { fields, submit, type, toast, pieces } = await open(HolidayComponent, { selectedTime: start, duree: 30, new: true });
  fields('doctorInfos/')[0]!.request.flush([{ conge: [] }]);
  await type('app-text-field', 'Congrès');
  pieces('app-date-line')[0]!.componentInstance.value.set(new Date(2026, 11, 24, 8));
  await submit();
  const [first] = fields('doctorInfos/');
  expect(first!.sent).toMatchObject({ start: '24/12/2026 08:00', end: '24/12/2026 08:30' });
  first!.request.flush('', { status: 500, statusText: 'x' });
  pieces('app-date-line')[1]!.componentInstance.value.set(start);
  await submit();
  expect([toast.mock.lastCall, fields('doctorInfos/')]).toEqual([['La date de fin doit suivre la date de début'], []]);
});

it('a leave that has begun is history', () => {
  const leave = (id_off: string, start_date: string) => ({ id_off, title: '', start_date, end_date: '2027-12-31 00:00:00' });
  const reply = [{ conge: [leave('1', '2026-12-21 08:00:00'), leave('2', '2026-12-20 09:00:00'), leave('3', '2026-12-20 08:59:00'), leave('4', '2026-01-01 08:00:00')] }];
  const { holidays, histo } = splitHolidays(reply, new Date(2026, 11, 20, 9));
  expect([holidays, histo].map((list) => list.map(({ id_off }) => id_off))).toEqual([['2', '1'], ['3', '4']]);
  expect(splitHolidays({ response: 'x' }, new Date())).toEqual({ holidays: [], histo: [] });
});

it("a reminder needs a number of the country's length, in Tunisia unless the doctor's record says otherwise", async () => {
  let country = 'ma';
  const { fields, submit, type, element, toast, stable } = await open(EventReminderComponent, { selectedTime: new Date(2026, 11, 20, 14) }, { modal: () => openedPanel(country) });
  fields('doctorsReminders/')[0]!.request.flush([{ id_remind: '1', remname: 'Mona', remphone: '20', remdatetime: '2026-12-24 08:00', remstatus: 'P' }]);
  await stable();
  expect(element.textContent).toContain('Le 2026-12-24');
  await type('app-text-field', 'Ali');
  for (const [next, number] of [['ma', '2012345'], ['ma', '']] as const) {
    await type('app-phone-field', number);
    await submit();
    expect([fields('doctorsReminders/'), toast.mock.lastCall]).toEqual([[], ['Champ est obligatoire...']]);
    country = next;
    element.querySelector<HTMLButtonElement>('app-phone-field button')!.click();
    await stable();
  }
  await type('app-phone-field', '0650123456');
  await submit();
  fields('doctorsReminders/')[0]!.request.flush({ error: 'x' });
  await stable();
  expect([TestBed.inject(StatusMessages).PopUpShow.value, element.querySelector<HTMLInputElement>('app-phone-field input')!.value]).toEqual([true, '0650123456']);
  await submit();
  const [added] = fields('doctorsReminders/');
  expect(added?.sent).toMatchObject({ action: 'add', id_doctor: '4', remname: 'Ali', remphone: '0650123456', remlang: 'fr', remdatetime: '2026-12-20' });
  added!.request.flush({ response: 'success' });
  await stable();
  fields('doctorsReminders/')[0]!.request.flush([]);
  await stable();
  expect(element.textContent).toContain("vous n'avez pas de rappel");
});

it('an appointment opens without a word from the server', async () => {
  const app = new TestApp();
  await app.signedIn(doctor);
  await TestBed.inject(Session).checkToken(true);
  void TestBed.inject(AppointmentEditor).open({ data: { disabled: false } });
  await settled();
  expect([app.panels.length, app.requests('patients/')]).toEqual([1, []]);
});
