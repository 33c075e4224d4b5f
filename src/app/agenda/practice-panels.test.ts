/*
 * Runs the panels for leaves, reminders and opening hours against a fake server and fake pop-ups,
 * and checks what they send, when they close and what they tell the user. Each panel test starts
 * with `open`, which signs a doctor in and renders one component. From there a test alternates
 * between taps on the screen and answers to the requests these cause, and the order of the answers
 * has to match the order in which the panel asks. Many expectations concern failed or lost
 * answers: nothing may be sent twice and nothing typed may vanish.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import countries from '../../assets/data/country.json';
import { show } from '../../testing/screen';
import { doctor, formOf, openedPanel, settled, TestApp } from '../../testing/test-app';
import { AppointmentEditor } from '../appointments/appointment-editor.service';
import { DataFiles } from '../core/data-files.service';
import { DoctorAccount } from '../core/doctor-account.service';
import { PopUp, PopUps } from '../core/pop-ups.service';
import { StatusMessages } from '../core/status-messages';
import { ConfigScheduleComponent } from './config-schedule/config-schedule.component';
import { EventReminderComponent } from './event-reminder/event-reminder.component';
import { HolidayComponent } from './holiday/holiday.component';
import { splitHolidays } from './holiday/holidays';

/**
 * Renders one panel for a signed-in doctor. Questions are answered with yes unless `popUps` brings
 * its own `ask`, since its entries are spread last and replace the defaults. The returned `close`
 * and `toast` are spies for what the panel did.
 */
async function open<T>(component: Type<T>, inputs: object, popUps: object = {}) {
  const close = vi.fn(() => Promise.resolve());
  const toast = vi.fn((_text: string) => Promise.resolve());
  const app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close } },
      { provide: PopUps, useValue: { toast, ask: () => Promise.resolve(true), ...popUps } },
      { provide: DataFiles, useValue: { getAllCountry: () => Promise.resolve(countries) } },
    ],
  );
  await app.signIn(doctor);
  // Replaces the doctor's record after the sign-in by one without a country and without opening
  // hours. The reminder test relies on the first, the one about the secretary on the second.
  TestBed.inject(DoctorAccount).medecinData.set({ pays_doc: null });
  const screen = await show(component, inputs);
  /** Answers the request that waits. */
  const answer = async (endpoint: string, reply: object) => {
    // Throws if no such request waits, so each call also proves that the panel has asked. Resting
    // afterwards lets the screen take the answer in before the next step.
    app.requests(endpoint)[0]!.flush(reply);
    await screen.rest();
  };
  return { app, screen, close, toast, answer };
}

// Goes through a missing title, a double tap, a refused request and a second try that succeeds.
it('a leave is sent once however often it is confirmed, as the clock shows it, and the record follows', async () => {
  const { app, screen, answer, close, toast } = await open(HolidayComponent, {
    selectedTime: new Date(2026, 11, 20, 14),
    duree: 30,
    new: true,
  });
  await answer('doctorInfos/', [{ conge: [] }]);
  await screen.tap('Confirmer');
  expect(toast).toHaveBeenLastCalledWith('Champ est obligatoire...');
  // Without a title the panel only shows the message; nothing may reach the server.
  expect(app.requests('doctorInfos/')).toEqual([]);
  await screen.type('Titre', 'Congrès');
  // Both taps start before either has settled, as with an impatient finger. The rest of the
  // destructuring below must stay empty, which proves that the second tap sent nothing.
  await Promise.all([screen.tap('Confirmer'), screen.tap('Confirmer')]);
  const [only, ...more] = app.requests('doctorInfos/');
  // The end comes from the length of the slot: 14:00 and a `duree` of 30 give 14:30. The times go
  // out as local day/month/year text, not as UTC.
  expect(formOf(only!)).toMatchObject({
    action: 'conges',
    do: 'new',
    title: 'Congrès',
    start: '20/12/2026 14:00',
    end: '20/12/2026 14:30',
  });
  expect(more).toEqual([]);
  only!.flush({ error: 'x' });
  await screen.rest();
  // A refusal raises the shared failure message and keeps the panel open, so the title isn't lost.
  expect({ closed: close.mock.calls, failed: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ closed: [], failed: true });
  // What has arrived all the same shows beneath, and in every calendar.
  const refreshed = app.requests('doctorInfos/');
  // Requests taken earlier don't come back here: these two are the ones that the refusal set off,
  // the list of leaves and the doctor's record.
  expect(refreshed.map((request) => formOf(request)['action'])).toEqual(['conges', 'view']);
  expect(app.requests('appointments/')).toHaveLength(1);
  // The list now holds the leave although its request was answered with an error, and the panel
  // shows what the server has.
  refreshed[0]!.flush([{ conge: [{ id_off: '3', title: 'Congrès', start_date: '2026-12-20 14:00:00', end_date: '2026-12-20 14:30:00' }] }]);
  await screen.rest();
  expect(screen.texts('article')).toEqual([expect.stringContaining('Congrès')]);
  await screen.tap('Confirmer');
  await answer('doctorInfos/', {});
  // Only the successful try closes the panel, and it tells its opener to refresh.
  expect(close.mock.calls).toEqual([[{ refreshConfig: true }]]);
});

// Calling off one leave must not close the panel while a title for another is typed in.
it('a leave that is only written down stays when another one is called off', async () => {
  const { app, screen, answer, close } = await open(HolidayComponent, { new: true });
  // The far year keeps both leaves among those still to come, whenever the test runs.
  const leave = { id_off: '3', title: 'Congrès', start_date: '2100-12-20 14:00:00', end_date: '2100-12-21 14:00:00' };
  await answer('doctorInfos/', [{ conge: [leave, { ...leave, id_off: '4' }] }]);
  await screen.type('Titre', 'Vacances');
  await screen.tap('Annuler congé');
  await answer('doctorInfos/', {});
  const refreshed = app.requests('doctorInfos/');
  // Picked by its action, because the calling off may set off other requests to the same endpoint.
  refreshed.find((request) => formOf(request)['action'] === 'conges')!.flush([{ conge: [leave] }]);
  await screen.rest();
  // One of the two leaves is gone, the typed title is still in its field, and the panel is open.
  expect({ written: screen.find('Titre').value, leaves: screen.texts('article').length, closed: close.mock.calls }).toEqual({
    written: 'Vacances',
    leaves: 1,
    closed: [],
  });
  // With nothing to lose the panel has done its work.
  await screen.type('Titre', '');
  await screen.tap('Annuler congé');
  await answer('doctorInfos/', {});
  expect(close).toHaveBeenCalledOnce();
});

// Moves the start behind the end, then the end before the start; only the first is put right
// silently.
it('the end of a leave follows a start that passes it, and one before the start is named', async () => {
  let chosen = '2026-12-24T08:00';
  // Reads `chosen` at the moment a picker opens, so changing the variable changes the next pick.
  const popover = () => openedPanel(chosen);
  const { app, screen, answer, toast } = await open(
    HolidayComponent,
    { selectedTime: new Date(2026, 11, 20, 14), duree: 30, new: true },
    { popover },
  );
  await answer('doctorInfos/', [{ conge: [] }]);
  await screen.type('Titre', 'Congrès');
  await screen.tap('Date debut');
  await screen.tap('Confirmer');
  const [first] = app.requests('doctorInfos/');
  // The leave ran from 14:00 to 14:30 on the 20th. A start on the 24th at 08:00 lies past that
  // end, so the end moves to 08:30 and the half hour is kept.
  expect(formOf(first!)).toMatchObject({ start: '24/12/2026 08:00', end: '24/12/2026 08:30' });
  first!.flush({ error: 'x' });
  await screen.rest();
  // Takes away what the refusal set off, so that the empty list expected at the end speaks of the
  // last tap alone.
  app.requests('doctorInfos/');
  // An end on the 20th at 14:00 lies before the start, by now the 24th at 08:00.
  chosen = '2026-12-20T14:00';
  await screen.tap('Date fin');
  await screen.tap('Confirmer');
  expect(toast).toHaveBeenLastCalledWith('La date de fin doit suivre la date de début');
  expect(app.requests('doctorInfos/')).toEqual([]);
});

// Checks the border between the two lists and the order within each.
it('a leave that has begun is history', () => {
  const leave = (id_off: string, start_date: string) => ({ id_off, title: '', start_date, end_date: '2027-12-31 00:00:00' });
  const reply = [
    {
      conge: [
        leave('1', '2026-12-21 08:00:00'),
        leave('2', '2026-12-20 09:00:00'),
        leave('3', '2026-12-20 08:59:00'),
        leave('4', '2026-01-01 08:00:00'),
      ],
    },
  ];
  // Now is 09:00 on the 20th. Leave 2 starts at that very minute and still counts as to come;
  // leave 3 started at 08:59 and is history. The reply lists 1 before 2, so the expected order
  // also proves the sorting.
  const { holidays, histo } = splitHolidays(reply, new Date(2026, 11, 20, 9));
  expect(holidays.map(({ id_off }) => id_off)).toEqual(['2', '1']);
  expect(histo.map(({ id_off }) => id_off)).toEqual(['3', '4']);
  // A reply without a list of leaves gives two empty lists instead of an error.
  expect(splitHolidays({ response: 'x' }, new Date())).toEqual({ holidays: [], histo: [] });
});

// Covers the check of the number first, then a refused reminder, then one that was stored although
// its answer failed.
it("a reminder needs a number of the country's length, in Tunisia unless the doctor's record says otherwise", async () => {
  let country = 'ma';
  const { app, screen, answer, toast } = await open(
    EventReminderComponent,
    { selectedTime: new Date(2026, 11, 20, 14) },
    { modal: () => openedPanel(country) },
  );
  await answer('doctorsReminders/', [{ id_remind: '1', remname: 'Mona', remphone: '20', remdatetime: '2026-12-24 08:00', remstatus: 'P' }]);
  expect(screen.element.textContent).toContain('Le 2026-12-24');
  await screen.type('Nom complet', 'Ali');
  // The first round tries ten digits under Tunisia, the second an empty number under the country
  // picked at the end of the first. Both are rejected before any request goes out.
  for (const [next, number] of [
    ['ma', '091 234 5678'],
    ['ma', ''],
  ] as const) {
    // Cleared in each round, because the expectation counts exactly one message.
    toast.mockClear();
    await screen.type('Numéro mobile', number);
    await screen.tap('Confirmer');
    expect(toast).toHaveBeenCalledExactlyOnceWith('Champ est obligatoire...');
    expect(app.requests('doctorsReminders/')).toEqual([]);
    country = next;
    await screen.tap('Choisir le pays');
  }
  await screen.type('Numéro mobile', '0650123456');
  await screen.tap('Confirmer');
  // Confirming first reads the stored reminders and only then adds the new one, so the empty list
  // answers the reading and the error answers the adding.
  await answer('doctorsReminders/', []);
  await answer('doctorsReminders/', { error: 'x' });
  expect({ failed: TestBed.inject(StatusMessages).PopUpShow.value, typed: screen.find('Numéro mobile').value }).toEqual({
    failed: true,
    typed: '0650123456',
  });
  // The first one hasn't arrived.
  await answer('doctorsReminders/', []);
  // The reading after the error found nothing stored, so this tap may add the reminder again.
  await screen.tap('Confirmer');
  await answer('doctorsReminders/', []);
  const [added] = app.requests('doctorsReminders/');
  expect(formOf(added!)).toMatchObject({
    action: 'add',
    id_doctor: '4',
    remname: 'Ali',
    remphone: '0650123456',
    remlang: 'fr',
    remdatetime: '2026-12-20',
  });
  // A gateway error leaves open whether the reminder was stored, so the panel has to read the list
  // to find out.
  added!.flush('', { status: 502, statusText: 'Bad Gateway' });
  await screen.rest();
  // Only its answer got lost: added again, the patient would get two text messages.
  const stored = [{ id_remind: '2', remname: 'Ali', remphone: '0650123456', remdatetime: '2026-12-20 00:00', remstatus: 'P' }];
  // The list now holds the same name, number and day, which counts as success: no failure message
  // appears.
  await answer('doctorsReminders/', stored);
  await answer('doctorsReminders/', []);
  expect(TestBed.inject(StatusMessages).PopUpShow.value).toBe(false);
  expect(screen.element.textContent).toContain("vous n'avez pas de rappel");
});

// The question is answered with no here, so a panel that asks must stay open. Both halves share
// one `ask`, which is why its count runs on from 1 to 2.
it('an arrow takes away no leave and no reminder that is only written down without asking, and asks nothing once it was added', async () => {
  const ask = vi.fn(() => Promise.resolve(false));
  const leave = await open(HolidayComponent, {}, { ask });
  await leave.screen.tap('Retour');
  expect({ asked: ask.mock.calls.length, closed: leave.close.mock.calls.length }).toEqual({ asked: 0, closed: 1 });
  await leave.screen.tap('Ajouter');
  await leave.screen.type('Titre', 'Congrès');
  await leave.screen.tap('Retour');
  expect({ asked: ask.mock.calls.length, closed: leave.close.mock.calls.length }).toEqual({ asked: 1, closed: 1 });

  // TestBed can't be configured again once it has created something, so the second panel needs a
  // fresh one.
  TestBed.resetTestingModule();
  const { app, screen, answer, close } = await open(EventReminderComponent, {}, { ask });
  await answer('doctorsReminders/', []);
  await screen.type('Nom complet', 'Ali');
  await screen.type('Numéro mobile', '20123456');
  await screen.tap('Retour');
  expect({ asked: ask.mock.calls.length, closed: close.mock.calls.length }).toEqual({ asked: 2, closed: 0 });
  await screen.tap('Confirmer');
  await answer('doctorsReminders/', []);
  await answer('doctorsReminders/', { response: 'ok' });
  // The list is read once more after the adding. With the reminder sent, the arrow below closes
  // without a further question.
  expect(app.requests('doctorsReminders/')).toHaveLength(1);
  await screen.tap('Retour');
  expect({ asked: ask.mock.calls.length, closed: close.mock.calls.length }).toEqual({ asked: 2, closed: 1 });
});

// The editor must show its panel without first asking for the patients; no request is answered
// here, so waiting for one would leave it closed.
it('an appointment opens without a word from the server', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  void TestBed.inject(AppointmentEditor).open({ data: { disabled: false } });
  await settled();
  expect({ panels: app.panels.length, asked: app.requests('patients/') }).toEqual({ panels: 1, asked: [] });
});

// Starts without hours in the record, so the request to the secretary is shown.
it('what asks a secretary to remind her doctor of his hours goes once they are there', async () => {
  const { screen, close } = await open(ConfigScheduleComponent, { secretary: true });
  expect({ asks: screen.texts('h1'), closed: close.mock.calls.length }).toEqual({
    asks: ['Veuillez demander à votre médecin de configurer vos horaires'],
    closed: 0,
  });
  // One morning on day 1 is enough. Winter and summer get the same week, so the result doesn't
  // depend on the month of the run.
  const week = JSON.stringify({ 1: [{ start: '08:00', end: '12:00' }, null] });
  TestBed.inject(DoctorAccount).medecinData.set({ opening: { winter: week, summer: week } });
  await screen.rest();
  expect(close).toHaveBeenCalledOnce();
});
