/*
 * Runs the agenda's store against a simulated server and a set clock, and checks what stays on
 * show when answers fail, come late, come empty or overlap. setUp signs a doctor in and answers
 * the first full load; after that a test starts a load, a range or a search, and answers the open
 * requests in the order it wants to try. A request goes out only after settled(), and a load ends
 * only once it is answered, so loads are started without being awaited. The planning list is
 * tested on top of the same store, because the two decide together how far back a load begins.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { broken, doctor, liveAt, settled, TestApp } from '../../testing/test-app';
import { DoctorAccount } from '../core/doctor-account.service';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { Connectivity } from '../device/network';
import type { AgendaDay, RdvRecord } from '../records/agenda';
import { AgendaWorkerService } from './agenda-worker.service';
import { PlanningDays } from './listrdv/planning-days';

/**
 * The caller gives the number, because the tests follow an appointment by it from one answer to
 * the next.
 */
function rdv(id_appointment: string, date_time: string, more: Partial<RdvRecord> = {}): RdvRecord {
  return { id_appointment, date_time, status: 'Confirmé', telemed: 0, paid: 0, patient: { name: 'Ali', phone: '20123456' }, ...more };
}

liveAt('2026-05-15T09:00:00Z');

/** A doctor who has opened his agenda. `answer` replies to the oldest open request for appointments, and gives its days. */
async function setUp(first: RdvRecord[] = []) {
  const online = new Subject<boolean>();
  const app = new TestApp([], [{ provide: Connectivity, useValue: { changes: online } }]);
  const auth = TestBed.inject(Session);
  await app.signIn(doctor);
  TestBed.inject(DoctorAccount).medecinData.set({ duration: '20' });
  const worker = TestBed.inject(AgendaWorkerService);
  const open = () => app.requests('appointments/');
  // An array is sent as the server's usual list under `appointment`; any other object goes out as
  // it is, for failures. The dates that the request asked for come back, so that a test can check
  // its range.
  const answer = async (request: ReturnType<typeof open>[number] | undefined, reply: RdvRecord[] | object) => {
    const form = request!.request.body as FormData;
    request!.flush(Array.isArray(reply) ? { appointment: reply } : reply);
    await settled();
    return [form.get('start'), form.get('end')];
  };
  const load = async (reply: RdvRecord[] | object) => {
    void worker.getAllEventInit();
    await settled();
    return answer(open()[0], reply);
  };
  // A full load has no end. It begins on the Monday on or before the last day of the previous
  // month: for 15 May that day is 30 April, a Thursday, which gives 27 April.
  expect(await load(first)).toEqual(['27/04/2026', null]);
  const ids = () => worker.eventSource().map(({ id_appointment }) => id_appointment);
  return { app, auth, worker, open, answer, load, ids, online };
}

it('keeps what is on show when an answer is none, and says that it failed', async () => {
  const { worker, load, ids } = await setUp([rdv('1', '2026-05-20 09:00')]);
  // An answer with an error leaves the records alone and only raises `failed`.
  await load({ error: 'x' });
  expect({ ids: ids(), failed: worker.failed(), loading: worker.loading() }).toEqual({ ids: ['1'], failed: true, loading: false });
  // Both are requests, but 3 was due at 09:30, before the moment of the load on the practice's
  // clock. Judged by UTC, where it is 09:00, it would still wait.
  await load([rdv('2', '2026-05-21 09:00', { status: 'En cours' }), rdv('3', '2026-05-15 09:30', { status: 'En cours' })]);
  // Ten in the morning in Tunis.
  expect({ ids: ids(), failed: worker.failed(), waiting: worker.EventsDataEnCours().map(({ id_appointment }) => id_appointment) }).toEqual({
    ids: ['2', '3'],
    failed: false,
    waiting: ['2'],
  });
});

it.each([[{ response: 'No Record Find!' }], [{ appointment: null }], [{ appointment: [] }], [[]], [null]])(
  'a practice whose server answers %j has no appointments, unless it had some a minute ago',
  async (reply) => {
    const { worker, open, ids } = await setUp([rdv('1', '2026-05-20 09:00')]);
    // The quiet load has to come first: it distrusts an empty answer only while appointments are
    // on show. The load that the doctor asked for is believed, and empties the agenda.
    for (const [quiet, left] of [
      [true, ['1']],
      [false, []],
    ] as const) {
      void worker.getAllEventInit(quiet ? { quiet } : undefined);
      await settled();
      open()[0]!.flush(reply);
      await settled();
      expect({ ids: ids(), failed: worker.failed() }).toEqual({ ids: left, failed: quiet });
    }
  },
);

it('reads everything again when the network or the person comes back, and says nothing when that fails', async () => {
  const { worker, open, answer, load, ids, online } = await setUp([rdv('1', '2026-05-20 09:00')]);
  online.next(false);
  // Who comes back before the network does asks for nothing.
  const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  document.dispatchEvent(new Event('visibilitychange'));
  network.mockRestore();
  await settled();
  expect(open()).toEqual([]);
  for (const comeBack of [() => online.next(true), () => document.dispatchEvent(new Event('visibilitychange'))]) {
    // Raises `failed` first, so that the next answer shows that coming back also clears it.
    await load({ error: 'x' });
    comeBack();
    await settled();
    await answer(open()[0], [rdv('2', '2026-05-20 09:00')]);
    expect({ ids: ids(), failed: worker.failed() }).toEqual({ ids: ['2'], failed: false });
    comeBack();
    await settled();
    // This second load fails, but it was quiet: the appointments stay and no message pops up.
    open()[0]!.flush('', broken);
    await settled();
    expect({ ids: ids(), said: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ ids: ['2'], said: false });
  }
});

it('reads an earlier month when the calendar shows it, only for the latest days on show, and anew after each change', async () => {
  const { worker, open, answer, load, ids } = await setUp([rdv('1', '2026-05-20 09:00')]);
  // Months are counted from 1 here, while Date counts them from 0. The end is the first day that
  // no longer belongs to the range.
  const month = (number: number) => ({ startTime: new Date(2026, number - 1, 1), endTime: new Date(2026, number, 1) });
  worker.onRangeChanged(month(4));
  worker.onRangeChanged(month(3));
  await settled();
  const [april, march] = open();
  // March is answered before April, which was asked for first. The calendar has moved on to March,
  // so April's late answer is thrown away.
  await answer(march, [rdv('3', '2026-03-02 09:00')]);
  await answer(april, [rdv('4', '2026-04-02 09:00')]);
  expect(ids()).toEqual(['1', '3']);
  await load([rdv('1', '2026-05-21 09:00')]);
  // March lies before the full load, which therefore doesn't bring it. Its appointment stays on
  // show until its own second reading is answered.
  expect(ids()).toEqual(['1', '3']);
  // That reading replaces the older days instead of adding to them, so an empty answer takes 3
  // away.
  expect(await answer(open()[0], [])).toEqual(['01/03/2026', '01/04/2026']);
  expect(ids()).toEqual(['1']);
  // June begins after the first day of the full load, which has no end and so covers it already.
  worker.onRangeChanged(month(6));
  await settled();
  expect(open()).toEqual([]);
});

it('leaves nothing of a practice behind, also not by an answer that comes after the log-out', async () => {
  const { auth, worker, open, answer, ids } = await setUp([
    rdv('1', '2026-05-20 09:00'),
    rdv('2', '2026-05-20 09:00', { status: 'Supprimé' }),
  ]);
  // Makes sure that there is a deleted appointment to forget; otherwise the empty list at the end
  // would prove nothing.
  expect(worker.DeletedRdv()).toHaveLength(1);
  void worker.getAllEventInit();
  await settled();
  const [late] = open();
  await auth.logout();
  await answer(late, [rdv('1', '2026-05-20 09:00')]);
  expect({ ids: ids(), deleted: worker.DeletedRdv() }).toEqual({ ids: [], deleted: [] });
});

// The replies answer the requests of one look in turn: its old day, its number, then everything
// from today on. An empty list, a list without it and an error all lead on to the next request;
// the last answer decides.
it.each<[string, string | undefined, (RdvRecord[] | object)[]]>([
  ['on its day, before anything else is asked', '2026-05-20 09:00', [[rdv('2', '2026-05-20 08:00'), rdv('1', '2026-05-20 09:00')]]],
  ['by its number on another one', '2026-06-20 09:00', [[], [rdv('1', '2026-06-20 09:00')]]],
  [
    'among all that is to come, where a server knows none by its number',
    '2026-06-20 09:00',
    [{ response: 'Nothing' }, { error: 'x' }, [rdv('2', '2026-05-20 08:00'), rdv('1', '2026-06-20 09:00')]],
  ],
  ['nowhere when it has gone', undefined, [[], [rdv('2', '2026-05-20 08:00')], []]],
])('finds an appointment as it is now %s', async (_, time, replies) => {
  const { worker, open, answer } = await setUp();
  const found = worker.look({ id_appointment: '1', startTime: new Date(2026, 4, 20, 9) });
  for (const reply of replies) {
    await settled();
    await answer(open()[0], reply);
  }
  expect((await found)?.startTime).toEqual(time && new Date(time));
  // As soon as one request has found it, no other may follow.
  expect(open()).toEqual([]);
});

describe('the planning list', () => {
  async function planning(count: number) {
    // d0 is the latest day and the last one is 1 May: with 3 days, d0 is 3 May and d2 is 1 May.
    // Every second appointment is still a request, for the filter test below.
    const start = await setUp(
      Array.from({ length: count }, (_, day) =>
        rdv(`d${day}`, `2026-05-${String(count - day).padStart(2, '0')} 09:00`, { status: day % 2 ? 'En cours' : 'Confirmé' }),
      ),
    );
    // One patient's days, or null while the list shows the whole practice.
    const data = signal<AgendaDay[] | null>(null);
    const list = TestBed.runInInjectionContext(
      () =>
        new PlanningDays(
          start.worker.eventBydateInit,
          data,
          signal('Tous'),
          () => data.set(null),
          () => 100,
        ),
    );
    const more = async () => {
      list.more();
      await settled();
      return list.rows().length;
    };
    return { ...start, data, list, more };
  }

  it('draws its days a few at a time, lets those far above go, and stays where it is when they are read again', async () => {
    const { list, more, load } = await planning(31);
    // Ten days at first and five more each time, up to 30. The next step reaches the 31st and lets
    // the first 25 go, which leaves 6 May to 1 May.
    expect([list.rows().length, await more(), await more(), await more(), await more(), await more()]).toEqual([10, 15, 20, 25, 30, 6]);
    await load(Array.from({ length: 31 }, (_, day) => rdv(`d${day}`, `2026-05-${String(31 - day).padStart(2, '0')} 10:00`)));
    expect({ first: list.rows()[0]?.day, cut: list.cut() }).toEqual({ first: '06/05/2026', cut: true });
    list.restart();
    expect({ first: list.rows()[0]?.day, cut: list.cut() }).toEqual({ first: '31/05/2026', cut: false });
  });

  it('reads the fortnights before the oldest day, goes on after one that shows nothing, ends with an empty one, and keeps them all over a load', async () => {
    const { list, more, open, answer, load, worker } = await planning(3);
    // The three loaded days are all drawn already, so going on means asking the server: 14 days
    // back from 1 May is 17 April.
    await more();
    // The state is read before the answer is given, as properties are evaluated in order. The
    // visit of 1 May falls on the range's end day, and must not make that day appear twice.
    expect({ state: list.state(), range: await answer(open()[0], [rdv('x', '2026-04-20 09:00'), rdv('y', '2026-05-01 09:00')]) }).toEqual({
      state: 'loading',
      range: ['17/04/2026', '01/05/2026'],
    });
    expect(list.rows().map(({ day }) => day)).toEqual(['03/05/2026', '02/05/2026', '01/05/2026', '20/04/2026']);
    await more();
    // Only a deleted appointment comes: no row is added, but the fortnight wasn't empty, so the
    // list can go on.
    expect(await answer(open()[0], [rdv('z', '2026-04-10 09:00', { status: 'Supprimé' })])).toEqual(['06/04/2026', '20/04/2026']);
    expect(worker.DeletedRdv().length).toBe(1);
    expect(list.state()).toBe('more');
    await more();
    open()[0]!.flush('', broken);
    await settled();
    expect(list.state()).toBe('failed');
    // After a failure the same fortnight is asked for again, and none is skipped.
    await more();
    // A server that only repeats what it has sent already.
    expect(await answer(open()[0], [rdv('x', '2026-04-20 09:00')])).toEqual(['23/03/2026', '06/04/2026']);
    expect({ state: list.state(), rows: await more(), asked: open() }).toEqual({ state: 'end', rows: 4, asked: [] });
    // The full load now begins on 23 March, as far back as the list has gone, and its answer
    // replaces the older days: x moves to 19 April and leaves no copy on the 20th.
    expect(await load([rdv('d0', '2026-05-03 09:00'), rdv('x', '2026-04-19 09:00')])).toEqual(['23/03/2026', null]);
    expect(list.rows().map(({ day }) => day)).toEqual(['03/05/2026', '19/04/2026']);
  });

  it('shows what a colleague has noted among the loaded days, and never asks for the same fortnight again', async () => {
    const { list, more, open, answer } = await planning(3);
    const days = ['03/05/2026', '02/05/2026', '01/05/2026', '28/04/2026'];
    // The first fortnight ends at 1 May, the next at 28 April, the oldest day by then. d0 is
    // already known on 3 May, so its copy adds no row; the list must still move on to the
    // fortnight before 14 April, or it would ask for the same one forever.
    for (const [visit, range] of [
      [rdv('x', '2026-04-28 09:00'), ['17/04/2026', '01/05/2026']],
      // Moved since the days were loaded.
      [rdv('d0', '2026-04-20 09:00'), ['14/04/2026', '28/04/2026']],
      [rdv('y', '2026-04-13 09:00'), ['31/03/2026', '14/04/2026']],
    ] as const) {
      await more();
      expect(await answer(open()[0], [visit])).toEqual(range);
      expect(list.rows().map(({ day }) => day)).toEqual(visit.id_appointment === 'y' ? [...days, '13/04/2026'] : days);
    }
  });

  it('keeps the older days when a load ends that went out before them', async () => {
    const { list, more, open, answer, worker } = await planning(1);
    void worker.getAllEventInit();
    await settled();
    await more();
    const [load, fortnight] = open();
    await answer(fortnight, [rdv('x', '2026-04-20 09:00')]);
    // This load went out from 27 April, before the list had gone further back. Its answer renews
    // the recent days but must not clear the older ones, which it never asked for.
    await answer(load, [rdv('d0', '2026-05-02 09:00')]);
    expect(list.rows().map(({ day }) => day)).toEqual(['02/05/2026', '20/04/2026']);
  });

  it('keeps filter and search over a reload, and shows a patient alone, also one without appointments', async () => {
    const { list, load, data, more, open } = await planning(20);
    list.onChange('En cours', 'select');
    // Ten of the twenty days hold a request. With a filter on, reaching the end of the rows
    // doesn't ask the server for older days.
    expect({ rows: list.rows().length, more: await more(), asked: open() }).toEqual({ rows: 10, more: 10, asked: [] });
    await load([rdv('1', '2026-05-20 09:00', { status: 'En cours' }), rdv('2', '2026-05-21 09:00')]);
    expect(list.rows().map(({ day }) => day)).toEqual(['20/05/2026']);
    list.all();
    // An empty list is a patient without appointments, unlike null: nothing is shown and there is
    // nothing more to read.
    data.set([]);
    expect({ rows: list.rows().length, state: list.state(), filtered: list.filtered() }).toEqual({ rows: 0, state: 'end', filtered: true });
    // A search leaves the single patient and looks through the whole practice again. Both days are
    // found, as all() has lifted the filter 'En cours'.
    list.onChange('ali', 'search');
    expect({ rows: list.rows().length, alone: data() }).toEqual({ rows: 2, alone: null });
  });
});
