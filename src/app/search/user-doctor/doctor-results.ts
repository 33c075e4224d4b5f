import { computed, inject, signal } from '@angular/core';
import { Position } from '../../device/position';
import { DeviceStore } from '../../device/store';
import type { DoctorListRecord, LocationRecord } from '../../records/doctor-search';
import { DoctorSearchService } from '../doctor-search.service';
import { DrivingDistances } from '../../doctors/driving-distances.service';
import { EndpointService } from '../../core/endpoint.service';
import { listOf, recordOf } from '../../core/form';
import { Locating } from '../../doctors/locating.service';
import { RecentChoices } from '../../core/recent-choices.service';
import { byDistance } from '../../doctors/doctor-distance';
import { DoctorList } from './doctor-list';
import { doctorFields, hasNameWord, Place } from './doctor-query';

export type Chip = Pick<LocationRecord, 'id_location' | 'name' | 'name_ar'>;

/** What the screen was opened for. */
export interface Wanted {
  spec: string;
  gouv: LocationRecord;
  /** Words of a doctor's name. */
  search: string | null;
}

const everywhere: Chip = { id_location: '-1', name: 'Tous', name_ar: 'الكل' };
/** Several taps, or scrolls, in a row ask once. */
const pause = () => new Promise((resolve) => setTimeout(resolve, 500));
/** At most so many doctors of an answer are measured and shown around the phone. */
const nearest = 15;
/** Pages looked through for a doctor's name in one go. */
const pagesForName = 10;
const rowsOnScreen = 5;

/** The query behind the doctor list and the list that answers it. Created by the page, in its injection context. */
export class DoctorResults {
  private readonly auth = inject(EndpointService);
  private readonly device = inject(DeviceStore);
  private readonly distances = inject(DrivingDistances);
  private readonly locating = inject(Locating);
  private readonly places = inject(DoctorSearchService);
  private readonly position = inject(Position);
  private readonly recent = inject(RecentChoices);

  private readonly randomis = 1 + Math.floor(Math.random() * 99);
  private wanted: Wanted | null = null;
  private place: Place | null = null;
  private looked = 0;

  readonly pays = signal('tn');
  /** Near-me mode is on. */
  readonly autore = signal(false);
  /** The position, or the first answer around it, is awaited. */
  readonly loading = signal(false);
  /** The phone's place, as its own maps name it. */
  readonly located = signal('');
  readonly deleg = signal<readonly Chip[]>([]);
  readonly idlocation = signal(everywhere.id_location);
  readonly villeSelected = computed(() => !this.autore() && this.deleg().length > 0);
  readonly homeVist = signal(false);
  readonly cnam = signal(false);
  readonly list = new DoctorList((page) => this.load(page));

  /** Begins with a new speciality or place. */
  async begin(wanted: Wanted): Promise<void> {
    this.wanted = wanted;
    const current = this.list.change();
    this.autore.set(false);
    this.loading.set(false);
    this.deleg.set([]);
    const country = await this.places.country();
    if (!current()) return;
    this.pays.set(country);
    await (wanted.gouv.id_location === '0' ? this.getGeolocation() : this.getDelegation());
  }

  /** The delegations of the governorate, those chosen before first; then the doctors of all of them. */
  async getDelegation(): Promise<void> {
    if (!this.wanted) return;
    const { gouv, spec } = this.wanted;
    const current = this.list.change();
    this.deleg.set([]);
    this.idlocation.set(everywhere.id_location);
    const [offered, history] = await Promise.all([
      this.places.places(this.pays(), gouv.id_location, spec).catch(() => null),
      this.recent.read('deleg'),
    ]);
    if (!current()) return;
    if (!offered?.length) {
      this.list[offered ? 'data' : 'failed'].set(true);
      return;
    }
    const chosen = history.map(({ data }) => data).filter(({ parent, id_speciality }) => parent === gouv.id_location && id_speciality === spec);
    const known = new Set(chosen.map(({ id_location }) => id_location));
    if (gouv.id_location !== '0') this.deleg.set([everywhere, ...chosen, ...offered.filter(({ id_location }) => !known.has(id_location))]);
    await this.getDoctors();
  }

  async setDelegation(chip: Chip): Promise<void> {
    if (chip !== everywhere) void this.recent.add('deleg', { id: chip.id_location, data: chip });
    this.idlocation.set(chip.id_location);
    const current = this.list.change();
    await pause();
    if (current()) await this.getDoctors();
  }

  /** Switches the search around the phone on or off. Without a position the governorate's list comes back. */
  async getGeolocation(): Promise<void> {
    const on = !this.autore();
    this.autore.set(on);
    this.loading.set(on);
    this.place = null;
    if (!on) return this.again();
    const current = this.list.change(true);
    const place = await this.locating.locate();
    if (!current()) return;
    if (!place) {
      this.autore.set(false);
      this.loading.set(false);
      return this.getDelegation();
    }
    this.place = place;
    void this.namePlace(place);
    await this.getDoctors();
  }

  private async namePlace({ latitude, longitude }: Place): Promise<void> {
    const [place] = await this.position.place(latitude, longitude).catch(() => []);
    if (!place) return;
    const { area = '', locality = '' } = place;
    this.located.set([...new Set([area, locality])].filter(Boolean).join(', '));
    await this.device.set('location', `${area},${locality}`);
  }

  async isVistHome(on: boolean): Promise<void> {
    this.homeVist.set(on);
    await this.filter();
  }

  async isCnam(on: boolean): Promise<void> {
    this.cnam.set(on);
    await this.filter();
  }

  private async filter(): Promise<void> {
    // The question that waits for the position takes the filters as they then are.
    if (!this.autore() || this.place) await this.again();
  }

  /** Begins anew with the query as it is now, and with the delegations where they are still missing. */
  async again(): Promise<void> {
    if (!this.autore() && !this.deleg().length) return this.getDelegation();
    this.list.change();
    await this.getDoctors();
  }

  async loadData(): Promise<void> {
    const { current } = this.list;
    await pause();
    if (current() && !this.loading()) await this.getDoctors();
  }

  /** The next page; in a search for a name, as many as fill a screen with it. */
  private async getDoctors(): Promise<void> {
    const { current, doctors, failed } = this.list;
    const enough = doctors().length + rowsOnScreen;
    this.looked = 0;
    do await this.list.getDoctors();
    while (current() && !failed() && this.looked > 0 && this.looked < pagesForName && doctors().length < enough);
    if (current()) this.loading.set(false);
  }

  private async load(page: number): Promise<DoctorListRecord[]> {
    if (!this.wanted) return [];
    const { spec, gouv, search } = this.wanted;
    const position = (this.autore() && this.place) || undefined;
    const delegation = this.idlocation();
    const reply = await this.auth.send('doctors/', doctorFields({
      country: this.pays(),
      seed: this.randomis,
      speciality: spec,
      governorate: gouv.id_location,
      delegation: delegation === everywhere.id_location ? undefined : delegation,
      position,
      homeVisit: this.homeVist(),
      cnam: this.cnam(),
    }, page));
    const doctors = listOf<DoctorListRecord>(recordOf<{ doctors?: unknown }>(reply)?.doctors);
    if (position) {
      const kept = doctors.slice(0, nearest);
      return byDistance(kept, position, await this.distances.from(position, kept));
    }
    if (!search) return doctors;
    this.looked = doctors.length ? this.looked + 1 : 0;
    return doctors.filter((doctor) => hasNameWord(doctor, search));
  }
}
