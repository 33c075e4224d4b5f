import { TestBed } from '@angular/core/testing';
import { doctor, formOf, liveAt, settled, TestApp } from '../../testing/test-app';
import { AgendaWorkerService } from '../appointments/agenda-worker.service';
import { DoctorAccount } from '../core/doctor-account.service';
import { PopUps } from '../core/pop-ups.service';
import { StatusMessages } from '../core/status-messages';
import { SuccessAlerts } from '../core/success-alert.service';
import { OutsideRequests } from '../device/outside-requests';
import { SocialSignIn } from '../device/social-sign-in';
import type { RdvRecord, RdvStatus } from '../records/agenda';
import { GoogleCalendarApiService } from './google-calendar-api.service';

const rdv = (id_appointment: string, date_time: string, status: RdvStatus = 'Confirmé', google: unknown = null): RdvRecord => ({
  id_appointment,
  date_time,
  status,
  google,
  telemed: 0,
  paid: 0,
  duration: '2',
  instructions: ['À jeun'],
  infos: 'Asthme',
  patient: { name: 'Ali', phone: '20' },
});

liveAt('2026-12-15T09:00:00Z');

async function setUp(reply: () => Promise<unknown>, googleCalendar = () => Promise.resolve({ email: 'a@b.tn', accessToken: 'secret' })) {
  // Asks `reply` anew at each call, so a test can answer the first and the second copy
  // differently. The parameters are there for their types, which the tests need to look into the
  // calls.
  const post = vi.fn((_url: string, _data: { events: { id_appointment: string; event: Record<string, unknown> }[] }) => reply());
  const [alert, success] = [vi.fn(() => Promise.resolve()), vi.fn(() => Promise.resolve())];
  const app = new TestApp(
    [],
    [
      { provide: OutsideRequests, useValue: { post } },
      { provide: SocialSignIn, useValue: { googleCalendar } },
      { provide: PopUps, useValue: { success } },
      { provide: SuccessAlerts, useValue: { showSuccessAlert: alert } },
    ],
  );
  await app.signIn(doctor);
  TestBed.inject(DoctorAccount).medecinData.set({ duration: '30' });
  // Not awaited: it can't end before `agenda` has answered its request.
  void TestBed.inject(AgendaWorkerService).getAllEventInit();
  await settled();
  // Appointment 1 is over at the set time but still belongs to today, so it counts; 2 has '0',
  // which means no copy; 3 is yesterday's. Whether 4 counts depends on `copied`: with null three
  // are to be copied, with 'known' only 1 and 2.
  const agenda = async (copied: unknown) => {
    const appointment = [
      rdv('1', '2026-12-15 08:00'),
      rdv('2', '2026-12-20 10:00', 'Noshow', '0'),
      rdv('3', '2026-12-14 10:00'),
      rdv('4', '2026-12-20 11:00', 'Confirmé', copied),
    ];
    app.requests('appointments/')[0]!.flush({ appointment });
    await settled();
  };
  await agenda(null);
  const service = TestBed.inject(GoogleCalendarApiService);
  /** Twice, as by a double tap; another phone has copied one meanwhile. */
  const sync = async () => {
    // Both calls start before either is awaited, so the second meets the first one still running.
    const both = [service.GoogleSynth(), service.GoogleSynth()];
    // Gives `GoogleSynth` time to send its own reading of the agenda, which `agenda` then answers.
    await settled();
    await agenda('known');
    await Promise.all(both);
  };
  const imported = async () => {
    // Holds the requests open at this moment. The reading of the agenda that follows an import is
    // sent only after the flush and so isn't among them.
    const requests = app.requests('appointments/');
    for (const request of requests) request.flush({ response: 'success' });
    await settled();
    return requests.map((request) => formOf(request)['google']);
  };
  return { service, sync, post, alert, imported, success };
}

/**
 * The shape that `readLinks` looks for: the appointment's id lies in the private properties, the
 * calendar's own id beside them.
 */
const made = (id: string) => ({ data: { id: `g${id}`, extendedProperties: { private: { eventId: id } } } });

it("copies today's and later appointments, once however often it is asked, and says what Google refused", async () => {
  const { sync, post, imported, success } = await setUp(() => Promise.resolve([{ errors: [{}] }, made('1')]));
  // Not awaited, because the sync ends only after `imported` has answered its request.
  void sync();
  await settled();
  expect(post).toHaveBeenCalledTimes(1);
  const [noShow, today] = post.mock.calls[0]![1].events;
  expect(post.mock.calls[0]![1].events).toHaveLength(2);
  expect(noShow?.id_appointment).toBe('2');
  expect(today?.id_appointment).toBe('1');
  expect(noShow?.event['colorId']).toBeUndefined();
  expect(today?.event['colorId']).toBe('10');
  // The event lasts the practice's slot of 30 minutes, from 08:00 to 08:30; the record's own
  // `duration` of '2' has no part in it.
  expect(today?.event).toMatchObject({
    summary: 'Vantu, Patient:Ali, Tel:20',
    description: 'Instructions : ["À jeun"] \n Information supplémentaire : Asthme',
    extendedProperties: { private: { eventId: '1' } },
    start: { dateTime: '2026-12-15T08:00:00+01:00' },
    end: { dateTime: '2026-12-15T08:30:00+01:00' },
  });
  expect(await imported()).toEqual(['[{"id_appointment":"1","id_google":"g1"}]']);
  expect(TestBed.inject(StatusMessages).dialogServiceData().text).toBe('Erreur lors de la synchronisation avec google calendar.');
  // One link for two events makes `all` false: the link is imported, but no success is shown.
  expect(success).not.toHaveBeenCalled();
});

it.each([
  ['no answer', () => Promise.reject(new Error('offline')), undefined, 'Erreur lors de la synchronisation avec google calendar.'],
  ['a page in place of the answer', () => Promise.resolve('<html>'), undefined, 'Erreur lors de la synchronisation avec google calendar.'],
  [
    'a failed sign-in',
    () => Promise.resolve([]),
    () => Promise.reject(new Error('offline')),
    'Erreur lors de la connexion avec google account.',
  ],
])('imports nothing after %s', async (_what, reply, account, text) => {
  // An undefined account picks the default of `setUp`, a sign-in that works.
  const { service, sync, imported } = await setUp(reply, account);
  // Can be awaited here, as without links no import is sent that would need an answer.
  await sync();
  expect({ imported: await imported(), text: TestBed.inject(StatusMessages).dialogServiceData().text, syncing: service.syncing() }).toEqual(
    {
      imported: [],
      text,
      syncing: false,
    },
  );
});

it('once all are copied, the failure before is off the screen', async () => {
  // The first reply, null, is no list and leaves no links behind, so the second sync sends both
  // events again.
  const replies = [null, [made('1'), made('2')]];
  const { sync, imported, success } = await setUp(() => Promise.resolve(replies.shift()));
  const shown = TestBed.inject(StatusMessages).PopUpShow;
  await sync();
  // Read before the second sync, which takes the message off the screen.
  const failed = shown.value;
  void sync();
  await settled();
  await imported();
  expect([failed, shown.value, success.mock.calls]).toEqual([true, false, [['Rdvs synchronisés avec succès']]]);
});
