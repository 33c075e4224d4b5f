/*
 * Checks how the pieces that show appointments and patients behave on screen: the cards, an agenda
 * cell, a patient's history and the two ways to find or add a patient. Each test makes records
 * with rdv, turns them into events with the real prepareEventData, and has open render a component
 * over stubbed services. What a piece does is then read from the page, from the mocks of its
 * parent, or from the close mock of its pop-up. Searches stay pending until a test answers them,
 * which lets it choose the order of the replies.
 */
import { signal, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { show } from '../../testing/screen';
import { DoctorAccount } from '../core/doctor-account.service';
import { PopUp } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import type { PatientRecord, RdvRecord } from '../records/agenda';
import { Generaterdvbydate, prepareEventData } from './agenda-events';
import { AgendaWorkerService } from './agenda-worker.service';
import { ListeventComponent } from './listevent/listevent.component';
import { PatientTimelineComponent } from './patient-timeline/patient-timeline.component';
import { SearchpageComponent } from './searchpage/searchpage.component';
import { EventComponent } from './unopened/event/event.component';
import { PatientsComponent } from './unopened/patients/patients.component';

/**
 * Months count from 0, so this is 15 May 2026 at 10:00. The dates in the records below are past or
 * present relative to it.
 */
const now = new Date(2026, 4, 15, 10);

/** A piece of the agenda in the page of a signed-in doctor. `answers` are the open searches, by what was typed. */
async function open<T>(component: Type<T>, inputs: object = {}) {
  const close = vi.fn();
  // Holds the resolver of each search under its keyword. A keyword sent twice keeps only the later
  // resolver, so the tests type different texts.
  const answers = new Map<string, (rows: PatientRecord[]) => void>();
  const list = (_endpoint: string, { keyword }: { keyword: string }) =>
    new Promise<PatientRecord[]>((resolve) => answers.set(keyword, resolve));
  // The providers must be in place before show creates the component. The doctor has a single
  // reason, id 7, so any other id has no title to be found.
  TestBed.configureTestingModule({
    providers: [
      { provide: DoctorAccount, useValue: { medecinData: signal({ motifs: [{ id: '7', title: 'Contrôle' }] }) } },
      { provide: Session, useValue: { medecin: signal(null) } },
      { provide: Requests, useValue: { list } },
      { provide: AgendaWorkerService, useValue: { loadedAt: signal(now) } },
      { provide: PopUp, useValue: { close } },
    ],
  });
  return { screen: await show(component, inputs), close, answers };
}

/**
 * Shared by all tests of the file and never reset, so generated ids don't repeat, and a patient's
 * number depends on how many records came before. That is why taps look for "Ali" without the
 * number.
 */
let number = 0;
/**
 * The id is counted up first and the name reads the same number, so record 4 belongs to "Ali 4".
 * The overrides come last and are shallow: giving a patient replaces the whole patient, country
 * included.
 */
const rdv = (more: Partial<RdvRecord> = {}): RdvRecord => ({
  id_appointment: String(++number),
  date_time: '2026-05-20 09:00',
  status: 'Confirmé',
  telemed: 0,
  paid: 0,
  patient: { name: `Ali ${number}`, phone: '20123456', country: 'tn' },
  ...more,
});
const eventsOf = (...records: RdvRecord[]) => prepareEventData(records, { ConsultationDur: 20, allDay: false }).events;

describe('the cards', () => {
  it('come three at a time, stay open when they are read again, and other ones begin anew', async () => {
    const records = Array.from({ length: 7 }, () => rdv());
    const { screen } = await open(ListeventComponent, { EventsData: eventsOf(...records) });
    const cards = () => screen.all('article');
    // Hands the mounted component a new list, as a fresh reading of the agenda would, instead of
    // mounting it again.
    const read = async (...again: RdvRecord[]) => {
      screen.fixture.componentRef.setInput('EventsData', eventsOf(...again));
      await screen.rest();
    };
    expect(cards()).toHaveLength(3);
    await screen.tap('afficher plus');
    expect(cards()).toHaveLength(6);
    await screen.tap('afficher plus');
    expect(cards()).toHaveLength(7);
    const [first] = cards();
    // The same seven ids plus a new one: all eight cards show without another tap, so what was
    // unfolded is kept.
    await read(...records, rdv());
    expect(cards()).toHaveLength(8);
    // toBe compares the DOM element itself: the first card was kept, not drawn again.
    expect(cards()[0]).toBe(first);
    // Four records with new ids count as another list, so it folds back to three.
    await read(rdv(), rdv(), rdv(), rdv());
    expect(cards()).toHaveLength(3);
  });

  it('tell status, payment and reason', async () => {
    const EventsData = eventsOf(
      rdv({ status: 'Noshow', motif: '0' }),
      rdv({ telemed: 1, paid: 0, teleprice: null, motif: '7' }),
      rdv({ telemed: 1, paid: 1, motif: '17' }),
    );
    const { screen } = await open(ListeventComponent, { EventsData });
    // Chips in card order. The first has its status and none for reason "0"; the second is an
    // unpaid video appointment whose reason 7 finds its title; the third is paid, and its reason
    // 17, unknown to the doctor, shows as the bare id. "Confirmé" gets no chip.
    expect(screen.texts('.chip')).toEqual(["Patient ne s'est pas présenté", 'Impayée', 'Motif: Contrôle', 'payé', 'Motif: 17']);
  });

  it('act through their page, once for each tap, and call nobody without a number', async () => {
    const parent = { presentModal: vi.fn(), Confirmer: vi.fn(), CallNumber: vi.fn() };
    // The request was due on 14 May, a day before the stubbed loading time, hence ExpireEv below.
    // The second patient has an empty phone, hence a single call button for two cards.
    const [request, silent] = eventsOf(
      rdv({ id_appointment: 'TC5', status: 'En cours', date_time: '2026-05-14 09:00' }),
      rdv({ patient: { name: 'Mona', phone: '' } }),
    );
    const { screen } = await open(ListeventComponent, { EventsData: [request, silent], parent });
    expect(screen.all('article')[0]!.className).toContain('ExpireEv');
    expect(screen.all('.call')).toHaveLength(1);
    await screen.tap('Confirmer');
    // The whole list of calls is compared, so a second call for the same tap would fail the test.
    expect(parent.Confirmer.mock.calls).toMatchObject([[{ id_appointment: 'TC5' }]]);
    screen.all('.call')[0]!.click();
    expect(parent.CallNumber.mock.calls).toEqual([[request!.patient]]);
    await screen.tap('Gérer');
    await screen.tap('Mona');
    // Exactly two entries: neither the confirmation nor the phone call before them opened the
    // modal as well.
    expect(parent.presentModal.mock.calls).toEqual([[request], [silent]]);
  });

  it("open their details in a patient's history, and have no button that changes anything", async () => {
    const parent = { presentModal: vi.fn(), Confirmer: vi.fn() };
    const EventsData = eventsOf(rdv({ status: 'En cours', instructions: ['À jeun'] }));
    const { screen } = await open(ListeventComponent, { EventsData, parent, router: 'PatientTimelineComponent' });
    // Reads the class anew each time it is called, as the tap in between changes it.
    const details = () => !screen.all('app-expandable .wrapper')[0]!.classList.contains('collapsed');
    expect(details()).toBe(false);
    await screen.tap('Ali');
    expect(details()).toBe(true);
    expect(screen.texts('.details p')).toEqual(['Aucune informations à afficher', 'À jeun']);
    // The record is still a pending request and the parent offers Confirmer, yet the history draws
    // no button.
    expect(screen.all('ion-button')).toEqual([]);
    expect(parent.presentModal).not.toHaveBeenCalled();
  });
});

it('a cell tells of a request whose time has passed, and of what was booked today on the platform', async () => {
  const parent = { presentModal: vi.fn(), CallNumber: vi.fn() };
  // Due the day before the stubbed present, and entered at 08:00 on that very day: one record
  // yields both the expired class and the mark for new bookings.
  const [event] = eventsOf(rdv({ status: 'En cours', date_time: '2026-05-14 09:00', date_insert: '2026-05-15 08:00:00', online: true }));
  const { screen } = await open(EventComponent, { displayEvent: { event }, parent });
  expect(screen.element.className).toBe('Expire');
  expect(screen.all('.new, .logo')).toHaveLength(2);
  screen.all('.call')[0]!.click();
  expect(parent.CallNumber.mock.calls).toEqual([[event!.patient]]);
  // The button lies within the cell, and its click must not open the appointment too.
  expect(parent.presentModal).not.toHaveBeenCalled();
});

it("a patient's history shows every day, one, or what he booked himself", async () => {
  // Two records fall on 20 May, one of them booked online, and one on 21 May. The headings come
  // latest day first.
  const days = Generaterdvbydate(eventsOf(rdv({ online: true }), rdv(), rdv({ date_time: '2026-05-21 09:00' })));
  const { screen } = await open(PatientTimelineComponent, { dataHisPatient: days });
  expect(screen.texts('h2')).toEqual(['Le 21/05/2026', 'Le 20/05/2026']);
  await screen.choose('Filtrer par date', 'vantu');
  // The 21st has no online booking, so its heading goes too, and one of the two cards of the 20th
  // remains.
  expect(screen.texts('h2')).toEqual(['Le 20/05/2026']);
  expect(screen.all('article')).toHaveLength(1);
  await screen.choose('Filtrer par date', '21/05/2026');
  expect(screen.texts('h2')).toEqual(['Le 21/05/2026']);
});

it('only the patients found for the latest text are shown, and none after it was cleared', async () => {
  const { screen, answers, close } = await open(SearchpageComponent);
  const search = async (...texts: string[]) => {
    for (const text of texts) await screen.type('Rechercher un patient', text);
  };
  const found = async (text: string, name: string) => {
    // The resolver is there only if the search was sent under exactly this text; otherwise the
    // call throws and the test fails.
    answers.get(text)!([{ name, phone: null }]);
    await screen.rest();
    return screen.texts('.patient');
  };
  await search('al', ' ali ');
  expect(await found('ali', 'Ali')).toEqual(['Ali']);
  // The reply to the older text arrives last and must not replace the newer result.
  expect(await found('al', 'Alma')).toEqual(['Ali']);
  await screen.tap('Ali');
  expect(close).toHaveBeenCalledWith({ action: true, patient: { name: 'Ali', phone: null } });
  await search('a', '');
  // The search for "a" was still open when the field was emptied; its late reply shows nobody.
  expect(await found('a', 'Alma')).toEqual([]);
  await search('علي ٢', '\u202a+٢١٦ ٢٠');
  // A name keeps its Arabic digit, while a number loses the invisible direction mark and gets
  // Western digits. A Map keeps insertion order, so the last two keys are the last two searches.
  expect([...answers.keys()].slice(-2)).toEqual(['علي ٢', '+216 20']);
});

it('who is not found is taken down with what was typed in the search', async () => {
  const { screen, close } = await open(SearchpageComponent, { mode: 'Event' });
  // The second text holds only digits and becomes the phone, while the name typed before it is
  // kept.
  for (const text of ['Ali', '22 33']) await screen.type('Rechercher un patient', text);
  await screen.tap('Valider');
  expect(close).toHaveBeenCalledWith({ action: true, patient: { name: 'Ali', phone: '22 33' } });
});

it('who is not found in the list of patients is taken down once his name and number are there', async () => {
  const { screen, close } = await open(PatientsComponent);
  // This text counts as a number, so the first tap lacks a name and closes nothing. Once "Mona" is
  // typed, both are handed over, the number with its leading space as typed.
  await screen.type('Chercher', ' 0');
  await screen.tap('Ajouter un nouveau patient');
  expect(close).not.toHaveBeenCalled();
  await screen.type('Chercher', 'Mona');
  await screen.tap('Ajouter un nouveau patient');
  expect(close).toHaveBeenCalledWith({ name: 'Mona', phone: ' 0', phone2: null });
});
