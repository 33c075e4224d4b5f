import type { TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import countries from '../../../assets/data/country.json';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { Sharing } from '../../device/sharing';
import type { AgendaEvent, PatientRecord, RdvRecord } from '../../records/agenda';
import type { AccountRecord } from '../../records/session';
import { broken, doctor, formOf, settled, TestApp } from '../../../testing/test-app';
import { prepareEventData } from '../agenda-events';
import { AgendaWorkerService } from '../agenda-worker.service';
import { callNumber } from './call-number';
import type { EditorOpening } from './editor-opening';
import { PatientSearch } from '../patient-search';
import { EditorState } from './editor-state';
import { EditorWrites } from './editor-writes.service';

const salma: AccountRecord = {
  id_doctor: '4', firstname: 'Salma', lastname: 'Ben Youssef', duration: '20', pays_doc: 'tn', has_telemed: 1, price_telemed: 50, price_telemed_euro: null, no_app_time: null,
};
const ali: PatientRecord = { id: '7', name: 'Ali', phone: '0612345678', country: 'MA', code: 'F12', naiss: '1975-04-02', email: 'ali@vantu.tn' };
const mona: PatientRecord = { id: '8', name: 'Mona', phone: '22333444', country: null, code: 'F20', naiss: null };

function eventOf(more: Partial<RdvRecord> = {}, allDay = false): AgendaEvent {
  const record: RdvRecord = { id_appointment: '57', date_time: '2050-05-11 10:20', status: 'Confirmé', telemed: 0, paid: 0, patient: ali, ...more };
  return prepareEventData([record], { ConsultationDur: 20, allDay }).events[0]!;
}

/** An open editor. `save` presses its main button and gives what was sent. */
async function edit(opening: EditorOpening, record: Partial<AccountRecord> = {}) {
  const close = vi.fn();
  const share = vi.fn();
  const app = new TestApp([], [EditorState, EditorWrites, PatientSearch, { provide: PopUp, useValue: { close } }, { provide: Sharing, useValue: { share } }]);
  await app.signedIn(doctor);
  const auth = TestBed.inject(Session);
  auth.medecin.set({ data: doctor });
  auth.medecinData.set({ ...salma, ...record });
  const editor = TestBed.inject(EditorState);
  const writes = TestBed.inject(EditorWrites);
  editor.loadPage(opening);
  const sent = (endpoint = 'appointments/') => app.requests(endpoint).map((request) => ({ form: formOf(request), request }));
  const save = async (endpoint?: string) => {
    void writes.OnSubmit();
    await settled();
    return sent(endpoint);
  };
  return { auth, editor, writes, close, share, sent, save };
}

const appointment = (data: AgendaEvent): EditorOpening => ({ data });
const day = new Date(2050, 4, 12, 9, 40);
/** The editor looks at the appointment before it does what can't be meant for any other state. */
const looked = async ([look]: { request: TestRequest }[]) => {
  look!.request.flush({ appointment: [] });
  await settled();
};
const notice = () => TestBed.inject(StatusMessages).PopUpShow.value && TestBed.inject(StatusMessages).dialogServiceData().text;

it('books a new appointment for a patient on file, and for one just typed in', async () => {
  const { editor, save, close } = await edit({ data: { disabled: false, selectedTime: day } });
  editor.SetRdvPatient(mona);
  const [first] = await save();
  expect(first!.form).toMatchObject({
    action: 'set', patient: '8', appname: 'Mona', apphone: '22333444', appcountry: 'tn', appcode: '', appduration: '1', date: '12/05/2050', time: '09:40',
    dateremind: '11/05/2050', timeremind: '19:00', rappelsmslang: '0', instructions: '[{"title":""}]', infos: '', id: '4',
  });
  for (const absent of ['naiss', 'motif', 'appid']) expect(first!.form).not.toHaveProperty(absent);
  first!.request.flush({ response: 'Appointment successfully created' });
  await settled();
  expect(close).toHaveBeenCalledWith({ action: true, currentDate: '2050-05-12 09:40', data: { type: 'success', title: 'Rendez-vous créé avec succès' } });

  TestBed.resetTestingModule();
  const next = await edit({ data: { disabled: false, selectedTime: day } });
  next.editor.SetRdvPatient({ ...mona, id: '998' });
  expect((await next.save())[0]!.form).not.toHaveProperty('patient');
});

it('a move is one write; with other changes they are saved first, and their failure stops it', async () => {
  const { editor, save, sent, close } = await edit(appointment(eventOf()));
  editor.setPickedDate(day);
  await looked(await save());
  const [move] = sent();
  expect(move!.form).toMatchObject({ action: 'change', appid: '57', date: '12/05/2050', time: '09:40', notifyPatient: '1' });
  move!.request.flush('', broken);
  await settled();
  sent()[0]!.request.flush(null);
  await settled();

  editor.SetDur.set(3);
  editor.changed(true);
  const [change] = await save();
  expect(change!.form).toMatchObject({ action: 'edit', appduration: '3', naiss: '02/04/1975', appcode: 'F12' });
  change!.request.flush({ response: 'success' });
  await settled();
  await looked(sent());
  const [moved] = sent();
  expect(moved!.form['action']).toBe('change');
  moved!.request.flush({ response: 'Appointment Reported successfully' });
  await settled();
  expect(close.mock.calls).toEqual([[{ action: true, currentDate: day.toISOString(), data: { type: 'success', title: 'Rendez-vous reporté avec succès' } }]]);
});

it('what was changed in a request is saved before it is confirmed', async () => {
  const { editor, writes, sent } = await edit(appointment(eventOf({ status: 'En cours' })));
  editor.SetDur.set(2);
  editor.changed(true);
  writes.run('confirm');
  await settled();
  const [change] = sent();
  expect(change!.form).toMatchObject({ action: 'edit', appduration: '2' });
  change!.request.flush({ response: 'success' });
  await settled();
  expect(sent().map(({ form }) => form['action'])).toEqual(['confirm']);
});

it.each([[{ error: 'x' }]])('the answer %j is a failure: the editor stays as it was, says who was quicker, and who leaves it finds a fresh agenda', async (reply) => {
  const { writes, sent, save, close } = await edit(appointment(eventOf()));
  const [write] = await save();
  write!.request.flush(reply);
  await settled();
  expect({ closed: close.mock.calls, failed: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ closed: [], failed: true });
  const [read] = sent();
  read!.request.flush({ appointment: [{ ...eventOf(), date_time: '2050-05-11 10:20', status: 'Annulé' }] });
  await settled();
  expect(notice()).toContain('modifié entre-temps');
  sent();
  writes.leave();
  writes.left();
  await settled();
  expect(sent().map(({ form }) => form['action'])).toEqual(['get']);
});

it('a step whose reply was lost is done all the same', async () => {
  const { writes, sent, close } = await edit(appointment(eventOf({ status: 'En cours' })));
  writes.run('confirm');
  await settled();
  sent()[0]!.request.flush('', broken);
  await settled();
  sent()[0]!.request.flush({ appointment: [{ ...eventOf(), date_time: '2050-05-11 10:20', status: 'Confirmé' }] });
  await settled();
  expect(close).toHaveBeenCalledOnce();
  expect(notice()).toBe(false);
});

it.each([
  ['refuses no request that a colleague has accepted', 'En cours', 'cancel', 'Confirmé'], ['deletes nothing that he has given another date', 'Annulé', 'delete', 'Confirmé'],
  ['moves nothing that the patient has cancelled', 'Confirmé', 'save', 'Annulé'],
] as const)('an old list %s', async (_what, status, task, now) => {
  const { editor, writes, sent, close } = await edit(appointment(eventOf({ status })));
  editor.setPickedDate(day);
  writes.run(task);
  const accepted = { appointment: [{ id_appointment: '57', date_time: '2050-05-11 10:20', status: now }] };
  const asked = [];
  for (let turn = 0; turn < 3; turn++) {
    await settled();
    for (const { form, request } of sent()) {
      asked.push(form['action']);
      request.flush(accepted);
    }
  }
  expect({ asked: new Set(asked), closed: close.mock.calls }).toEqual({ asked: new Set(['get']), closed: [] });
  expect(notice()).toContain('modifié entre-temps');
});

it("what can't be looked at first isn't done, and that is said", async () => {
  const { writes, sent, close } = await edit(appointment(eventOf()));
  void writes.Actions('57', 'cancel');
  await settled();
  sent()[0]!.request.flush('', broken);
  await settled();
  expect({ sent: sent(), closed: close.mock.calls, said: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ sent: [], closed: [], said: true });
});

it('a deletion that failed is none, however long ago the appointment was', async () => {
  const { writes, sent, close } = await edit(appointment(eventOf({ status: 'Annulé', date_time: '2020-05-11 10:20' })));
  void writes.Actions('57', 'delete');
  await settled();
  await looked(sent());
  sent()[0]!.request.flush('', broken);
  await settled();
  for (const { form, request } of sent()) request.flush({ appointment: form['appointement_id'] ? [{ id_appointment: '57', date_time: '2020-05-11 10:20', status: 'Annulé' }] : [] });
  await settled();
  expect({ closed: close.mock.calls, said: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ closed: [], said: true });
});

it('while something is saved nothing else is, and the editor stays', async () => {
  const { writes, save, sent, close } = await edit(appointment(eventOf()));
  const [write] = await save();
  void writes.OnSubmit();
  writes.run('complete');
  writes.leave();
  await settled();
  expect({ sent: sent(), closed: close.mock.calls }).toEqual({ sent: [], closed: [] });
  write!.request.flush({ response: 'success' });
  await settled();
  expect(close.mock.calls).toEqual([[expect.objectContaining({ action: true, data: null })]]);
});

it("another patient brings his own file number and birth date, and the opener's record names the former one again when nothing was saved", async () => {
  const event = eventOf();
  const { editor, writes, save, sent } = await edit(appointment(event));
  editor.SetRdvPatient({ ...ali, name: 'Ali B.', code: '' }, true);
  expect(editor.eventForm().value()).toMatchObject({ Code: 'F12', naiss: '1975-04-02', nom: 'Ali B.' });
  editor.SetRdvPatient(mona);
  expect(event.patient).toBe(mona);
  const [write] = await save();
  expect(write!.form).toMatchObject({ appcode: 'F20', appname: 'Mona' });
  expect(write!.form).not.toHaveProperty('naiss');
  write!.request.flush('', broken);
  await settled();
  sent()[0]!.request.flush(null);
  await settled();
  writes.leave();
  expect(event.patient).toBe(ali);
});

it('a follow-up keeps the patient, his country and the instructions, and wants a date', async () => {
  const event = eventOf({ date_time: '2020-05-11 10:20', instructions: ['À jeun'], duration: '3', motif: '5' });
  const { editor, save } = await edit({ data: event, type: 'planifier' });
  expect(await save()).toEqual([]);
  expect(notice()).toBe('les champs obligatoires sont indiqués par un astérisque rouge *');
  editor.setPickedDate(day);
  const [write] = await save();
  expect(write!.form).toMatchObject({ action: 'set', patient: '7', appname: 'Ali', appcountry: 'ma', appduration: '1', instructions: '[{"title":"À jeun"}]' });
  for (const absent of ['appcode', 'naiss', 'appid', 'motif']) expect(write!.form).not.toHaveProperty(absent);
});

it('a follow-up can be a teleconsultation, refused or not', async () => {
  const { editor, save, close } = await edit({ data: eventOf(), type: 'planifier' });
  editor.setType('video');
  editor.setPickedDate(day);
  const [refused] = await save('Teleconsult/');
  expect(refused!.form).toMatchObject({ action: 'newconsult', telename: 'Ali', telephone: '0612345678', teleprice: '50', telecurrency: '788', type_paiement: 'P', id: '4' });
  refused!.request.flush([{ response: 'not_available' }]);
  await settled();
  expect({ closed: close.mock.calls, failed: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ closed: [], failed: true });
  const [accepted] = await save('Teleconsult/');
  accepted!.request.flush([{ response: 'success', telekey: 'x' }]);
  await settled();
  expect(close).toHaveBeenCalledWith(expect.objectContaining({ action: true, data: null }));
});

it('a doctor abroad without a fee in euros types the price', async () => {
  const { editor, save } = await edit({ data: { disabled: false, selectedTime: day }, typeConsult: 'video' }, { pays_doc: 'fr' });
  editor.SetRdvPatient(mona);
  expect(editor.payment.type_payment()[0]).toMatchObject({ prix: '' });
  expect(await save('Teleconsult/')).toEqual([]);
  editor.payment.setPrice(30);
  const [write] = await save('Teleconsult/');
  expect(write!.form).toMatchObject({ teleprice_euro: '30', telecurrency: '978' });
  expect(write!.form).not.toHaveProperty('teleprice');
});

it('what is made into a teleconsultation and back is saved as before', async () => {
  const { editor, save } = await edit(appointment(eventOf()));
  editor.changed();
  editor.convetedTelemed.set(true);
  editor.setType('video');
  const [converted] = await save('Teleconsult/');
  expect(converted!.form).toMatchObject({ action: 'convertconsult', i_appointment: '57' });
  converted!.request.flush([{ response: 'no' }]);
  await settled();
  editor.convetedTelemed.set(false);
  editor.setType('personne');
  expect({ changed: editor.ChampChange(), action: (await save())[0]!.form['action'] }).toEqual({ changed: true, action: 'edit' });
});

it('a free teleconsultation costs nothing, whatever fee is on record', async () => {
  const { editor } = await edit(appointment(eventOf({ telemed: 1, paid: 2, teleprice: 50, telecurrency: '788' })));
  expect(editor.payment.typePaid()).toBe('F');
  expect(editor.payment.type_payment()[1]).toEqual({ name: 'Gratuite', value: 'F', prix: '0' });
});

it('without appointment times a teleconsultation keeps its hour, and wants one when a visit becomes it', async () => {
  const queue = { no_app_time: '1' };
  const event = eventOf({ date_time: '2050-05-10 18:20', telemed: 1, telekey: 'k' }, true);
  const { editor, writes, share } = await edit(appointment(event), queue);
  expect({ date: editor.eventForm.Date().value(), allDay: editor.allDayEvent() }).toEqual({ date: '10/05/2050 18:20', allDay: false });
  await writes.share(event);
  expect(share.mock.calls[0]![0].text).toContain('le 10/05/2050 à 18:20');

  TestBed.resetTestingModule();
  const visit = await edit(appointment(eventOf({ date_time: '2050-05-10 00:00' }, true)), queue);
  expect({ date: visit.editor.eventForm.Date().value(), allDay: visit.editor.allDayEvent() }).toEqual({ date: '10/05/2050 00:00', allDay: true });
  visit.editor.convetedTelemed.set(true);
  visit.editor.setType('video');
  expect(await visit.save('Teleconsult/')).toEqual([]);
  visit.editor.setPickedDate(new Date(2050, 4, 10, 18, 20));
  expect((await visit.save('Teleconsult/'))[0]!.form).toMatchObject({ action: 'convertconsult', teledate: '10/05/2050', teletime: '18:20' });
});

it("a patient's history is what the agenda holds of his number, and two without one don't share theirs", async () => {
  const nobody = { ...mona, phone: null };
  const { editor, sent } = await edit(appointment(eventOf()));
  void TestBed.inject(AgendaWorkerService).getAllEventInit();
  await settled();
  const record = { date_time: '2050-05-11 10:20', status: 'Confirmé', telemed: 0, paid: 0 };
  sent()[0]!.request.flush({ appointment: [ali, nobody, { ...nobody, id: '9' }].map((patient, index) => ({ ...record, id_appointment: String(index), patient })) });
  await settled();
  expect(editor.dataHisPatient().flatMap(({ event }) => event.map(({ name }) => name))).toEqual(['Ali']);
  editor.SetRdvPatient(nobody);
  expect(editor.dataHisPatient()).toEqual([]);
});

it.each([
  ['TN', '022333444', '+216022333444'], ['ma', '0612345678', '+212612345678'], ['DZ', '0551234567', '+213551234567'], ['fr', '0612345678', '+33612345678'],
  [null, '22333444', '22333444'], ['xx', '123', '123'], ['tn', '+21620123456', '+21620123456'], ['fr', '0033612345678', '0033612345678'],
])('a number of country %s is dialled with its code', (country, phone, number) => expect(callNumber({ name: 'A', phone, country }, countries)).toBe(number));
