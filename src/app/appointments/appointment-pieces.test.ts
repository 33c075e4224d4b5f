import { signal, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PopUp } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import type { AccountRecord } from '../records/session';
import type { PatientRecord, RdvRecord } from '../records/agenda';
import { Generaterdvbydate, prepareEventData } from './agenda-events';
import { AgendaWorkerService } from './agenda-worker.service';
import { EventComponent } from './unopened/event/event.component';
import { ListeventComponent } from './listevent/listevent.component';
import { PatientTimelineComponent } from './patient-timeline/patient-timeline.component';
import { PatientsComponent } from './unopened/patients/patients.component';
import { SearchpageComponent } from './searchpage/searchpage.component';

const now = new Date(2026, 4, 15, 10);

/** A piece of the agenda in the page of a signed-in doctor. `answers` are the open searches, by what was typed. */
function show<T>(component: Type<T>, inputs: Record<string, unknown> = {}, record: AccountRecord | null = { motifs: [{ id: '7', title: 'Contrôle' }] }) {
  const close = vi.fn();
  const answers = new Map<string, (rows: PatientRecord[]) => void>();
  const read = (_endpoint: string, { keyword }: { keyword: string }) => new Promise<PatientRecord[]>((resolve) => answers.set(keyword, resolve));
  TestBed.configureTestingModule({
    providers: [
      { provide: Session, useValue: { medecinData: signal(record), medecin: signal(null) } }, { provide: Requests, useValue: { read } },
      { provide: AgendaWorkerService, useValue: { loadedAt: signal(now) } }, { provide: PopUp, useValue: { close } },
    ],
  });
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const element = fixture.nativeElement as HTMLElement;
  const all = (selector: string) => [...element.querySelectorAll<HTMLElement>(selector)];
  const texts = (selector: string) => all(selector).map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim());
  const tap = async (text: string) => {
    all('button, ion-button').find((button) => button.textContent.includes(text))!.click();
    await fixture.whenStable();
  };
  return { fixture, piece: fixture.componentInstance, close, answers, all, texts, tap, stable: () => fixture.whenStable() };
}

let number = 0;
const rdv = (more: Partial<RdvRecord> = {}): RdvRecord => ({
  id_appointment: String(++number), date_time: '2026-05-20 09:00', status: 'Confirmé', telemed: 0, paid: 0, patient: { name: `Ali ${number}`, phone: '20123456', country: 'tn' }, ...more,
});
const eventsOf = (...records: RdvRecord[]) => prepareEventData(records, { ConsultationDur: 20, allDay: false }).events;

describe('the cards', () => {
  it('come three at a time, stay open when they are read again, and other ones begin anew', async () => {
    const records = Array.from({ length: 7 }, () => rdv());
    const { fixture, all, tap, stable } = show(ListeventComponent, { EventsData: eventsOf(...records) });
    await stable();
    const counts = [all('article').length];
    for (let taps = 0; taps < 2; taps++) {
      await tap('afficher plus');
      counts.push(all('article').length);
    }
    const [first] = all('article');
    fixture.componentRef.setInput('EventsData', eventsOf(...records, rdv()));
    await stable();
    expect([all('article').length, all('article')[0] === first]).toEqual([8, true]);
    fixture.componentRef.setInput('EventsData', eventsOf(rdv(), rdv(), rdv(), rdv()));
    await stable();
    expect([...counts, all('article').length]).toEqual([3, 6, 7, 3]);
  });

  it('tell status, payment and reason', async () => {
    const EventsData = eventsOf(
      rdv({ status: 'Noshow', motif: '0' }), rdv({ telemed: 1, paid: 0, motif: '7' }), rdv({ telemed: 1, paid: 1, motif: '17' }));
    const { texts, stable } = show(ListeventComponent, { EventsData });
    await stable();
    expect(texts('.chip')).toEqual(["Patient ne s'est pas présenté", 'Impayée', 'Motif: Contrôle', 'payé', 'Motif: 17']);
  });

  it('act through their page, once for each tap, and call nobody without a number', async () => {
    const parent = { presentModal: vi.fn(), Confirmer: vi.fn(), CallNumber: vi.fn() };
    const [request, silent] = eventsOf(rdv({ id_appointment: 'TC5', status: 'En cours', date_time: '2026-05-14 09:00' }), rdv({ patient: { name: 'Mona', phone: '' } }));
    const { all, tap, stable } = show(ListeventComponent, { EventsData: [request, silent], parent });
    await stable();
    expect(all('article')[0]!.className).toContain('ExpireEv');
    expect(all('.call')).toHaveLength(1);
    await tap('Confirmer');
    all('.call')[0]!.click();
    await tap('Gérer');
    await tap('Mona');
    expect([parent.Confirmer.mock.calls, parent.CallNumber.mock.calls, parent.presentModal.mock.calls]).toEqual([[['TC5']], [[request!.patient]], [[request], [silent]]]);
  });

  it("open their details in a patient's history, and have no button that changes anything", async () => {
    const parent = { presentModal: vi.fn(), Confirmer: vi.fn() };
    const EventsData = eventsOf(rdv({ status: 'En cours', instructions: ['À jeun'] }));
    const { all, texts, tap, stable } = show(ListeventComponent, { EventsData, parent, router: 'PatientTimelineComponent' });
    await stable();
    const open = () => !all('app-expandable .wrapper')[0]!.classList.contains('collapsed');
    const before = open();
    await tap('Ali');
    expect([before, open(), all('ion-button').length, texts('.details p')]).toEqual([false, true, 0, ['Aucune informations à afficher', 'À jeun']]);
    expect(parent.presentModal).not.toHaveBeenCalled();
  });
});

it('a cell tells of a request whose time has passed, and of what was booked today on the platform', async () => {
  const parent = { presentModal: vi.fn(), CallNumber: vi.fn() };
  const [event] = eventsOf(rdv({ status: 'En cours', date_time: '2026-05-14 09:00', date_insert: '2026-05-15 08:00:00', online: true }));
  const { fixture, all, stable } = show(EventComponent, { displayEvent: { event }, parent });
  await stable();
  expect([(fixture.nativeElement as HTMLElement).className, all('.new, .logo').length]).toEqual(['Expire', 2]);
  all('.call')[0]!.click();
  expect([parent.CallNumber.mock.calls, parent.presentModal.mock.calls]).toEqual([[[event!.patient]], []]);
});

it("a patient's history shows every day, one, or what he booked himself", async () => {
  const days = Generaterdvbydate(eventsOf(rdv({ online: true }), rdv(), rdv({ date_time: '2026-05-21 09:00' })));
  const { piece, texts, all, stable } = show(PatientTimelineComponent, { dataHisPatient: days });
  await stable();
  expect(texts('h2')).toEqual(['Le 21/05/2026', 'Le 20/05/2026']);
  piece['choice'].set('vantu');
  await stable();
  expect([texts('h2'), all('article').length]).toEqual([['Le 20/05/2026'], 1]);
  piece['choice'].set('21/05/2026');
  await stable();
  expect(texts('h2')).toEqual(['Le 21/05/2026']);
});

it('only the patients found for the latest text are shown, and none after it was cleared', async () => {
  const { piece, answers, texts, tap, close, stable } = show(SearchpageComponent);
  const type = (text: string) => piece['onSearchInputChanged'](text);
  type('al');
  type(' ali ');
  answers.get('ali')!([{ name: 'Ali', phone: null }]);
  answers.get('al')!([{ name: 'Alma', phone: null }]);
  await stable();
  expect(texts('.patient')).toEqual(['Ali']);
  await tap('Ali');
  expect(close).toHaveBeenCalledWith({ action: true, patient: { name: 'Ali', phone: null } });
  type('a');
  type('');
  answers.get('a')!([{ name: 'Alma', phone: null }]);
  await stable();
  expect(texts('.patient')).toEqual([]);
});

it('who is not found is taken down with what was typed in the search', async () => {
  const search = show(SearchpageComponent, { mode: 'Event' });
  search.piece['onSearchInputChanged']('Ali');
  search.piece['onSearchInputChanged']('22 33');
  await search.stable();
  search.all('form')[0]!.dispatchEvent(new Event('submit'));
  expect(search.close).toHaveBeenCalledWith({ action: true, patient: { name: 'Ali', phone: '22 33' } });

  TestBed.resetTestingModule();
  const picker = show(PatientsComponent);
  picker.piece['getItems'](' 0');
  await picker.stable();
  picker.all('form')[0]!.dispatchEvent(new Event('submit'));
  expect(picker.close).not.toHaveBeenCalled();
  picker.piece['getItems']('Mona');
  await picker.stable();
  picker.all('form')[0]!.dispatchEvent(new Event('submit'));
  expect(picker.close).toHaveBeenCalledWith({ name: 'Mona', phone: ' 0', phone2: null });
});
