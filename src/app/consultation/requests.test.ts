import { TestBed } from '@angular/core/testing';
import { broken, doctor, formOf, settled, TestApp } from '../../testing/test-app';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import type { TeleconsultRecord } from '../records/teleconsult';
import { ConsultationRequests } from './requests';

/** Some servers send a phone number as a number. */
const patient = { name: 'Amal', phone: 20111222 as unknown as string };
const record = (id: string) => ({ id, datetime: '2026-12-23 09:00', status: 'pending', patient }) as TeleconsultRecord;
const [one, other] = [record('1'), record('2')];

async function open() {
  const app = new TestApp();
  TestBed.inject(Session).medecin.set({ data: doctor });
  const list = TestBed.runInInjectionContext(() => new ConsultationRequests(() => true));
  const asked = () =>
    app.requests('Teleconsult/').map((request) => ({
      action: formOf(request)['action'],
      reply: async (reply: object | null) => {
        if (reply) request.flush(reply);
        else request.flush('', broken);
        await settled();
      },
    }));
  const shown = () => ({ ids: list.records.rows().map(({ id }) => id), busy: [...list.busy()] });
  return { list, asked, shown };
}

it('sends one answer for a double tap, and its buttons wait for the latest list', async () => {
  const { list, asked, shown } = await open();
  await asked()[0]!.reply([one, other, { response: 'No Record Find!' }]);
  void list.setStat('confirm', one);
  void list.setStat('cancel', one);
  void list.setStat('cancel', other);
  for (const look of asked()) await look.reply([one, other]);
  const answers = asked();
  expect(answers.map(({ action }) => action)).toEqual(['confirm', 'cancel']);
  await answers[0]!.reply({});
  const [early] = asked();
  await answers[1]!.reply({});
  const [late] = asked();
  await late!.reply([other]);
  await early!.reply([one, other]);
  expect(shown()).toEqual({ ids: ['2'], busy: [] });
});

it('follows what colleagues answer, and says so to whoever comes second', async () => {
  const { list, asked, shown } = await open();
  await asked()[0]!.reply([one, other]);
  document.dispatchEvent(new Event('visibilitychange'));
  await asked()[0]!.reply([other]);
  expect(shown()).toEqual({ ids: ['2'], busy: [] });
  const { dialogServiceData, PopUpShow } = TestBed.inject(StatusMessages);
  const said: string[] = [];
  // The last time only the reply was lost.
  for (const rows of [[other], [], [{ ...other, status: 'confirm' }]]) {
    void list.setStat('confirm', other);
    for (const reply of [[other], { error: 'x' }, rows, rows]) await asked()[0]!.reply(reply);
    said.push(PopUpShow.value ? dialogServiceData().color : 'done');
  }
  expect(said).toEqual(['danger', 'warning', 'done']);
});

it('sends a refusal also when the list read before comes back empty', async () => {
  const { list, asked } = await open();
  await asked()[0]!.reply([one]);
  void list.setStat('cancel', one);
  await asked()[0]!.reply([]);
  expect(asked().map(({ action }) => action)).toEqual(['cancel']);
});

it('refuses nothing that a colleague has accepted since the list was read', async () => {
  const { list, asked, shown } = await open();
  await asked()[0]!.reply([one]);
  void list.setStat('cancel', one);
  for (let turn = 0; turn < 2; turn++) {
    const [look, ...more] = asked();
    expect({ action: look?.action, more }).toEqual({ action: 'listconsult', more: [] });
    await look!.reply([{ ...one, status: 'confirm' }]);
  }
  expect({ asked: asked(), busy: shown().busy }).toEqual({ asked: [], busy: [] });
  expect(TestBed.inject(StatusMessages).dialogServiceData().color).toBe('warning');
});

it.each([
  ['the server refuses it', [[one, other], { error: 'x' }, [one, other], [one, other]]],
  ['the list can’t be read', [null, [one, other]]],
])('still says that one answer failed when the next one works: %s', async (_, failing) => {
  const { list, asked } = await open();
  await asked()[0]!.reply([one, other]);
  const failed: boolean[] = [];
  for (const [record, replies] of [
    [one, failing],
    [other, [[one, other], {}, [one]]],
    [one, [[one], {}, []]],
  ] as const) {
    void list.setStat('confirm', record);
    for (const reply of replies) await asked()[0]!.reply(reply);
    failed.push(TestBed.inject(StatusMessages).PopUpShow.value);
  }
  expect(failed).toEqual([true, true, false]);
});

it('says that a refusal failed for which the list could not be read', async () => {
  const { list, asked, shown } = await open();
  await asked()[0]!.reply([one]);
  void list.setStat('cancel', one);
  await asked()[0]!.reply(null);
  await asked()[0]!.reply([one]);
  expect({ asked: asked(), ...shown() }).toEqual({ asked: [], ids: ['1'], busy: [] });
  const { PopUpShow, dialogServiceData } = TestBed.inject(StatusMessages);
  expect([PopUpShow.value, dialogServiceData().color]).toEqual([true, 'danger']);
});

it('can be asked for again after a failure; a later failure keeps the list', async () => {
  const { list, asked, shown } = await open();
  await asked()[0]!.reply(null);
  expect(list.records.state()).toBe('failed');
  void list.records.more();
  await asked()[0]!.reply([one]);
  void list.setStat('confirm', one);
  for (const reply of [[one], { error: 'x' }, [one], null]) await asked()[0]!.reply(reply);
  expect(shown()).toEqual({ ids: ['1'], busy: [] });
  expect(list.records.state()).toBe('failed');
});
