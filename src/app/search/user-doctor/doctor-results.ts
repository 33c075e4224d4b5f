import { computed, inject, Service, signal } from '@angular/core';
import { CountryService } from '../../core/country.service';
import { Requests } from '../../core/requests.service';
import { Position } from '../../device/position';
import { DeviceStore } from '../../device/store';
import { byDistance } from '../../doctors/by-distance';
import { DrivingDistances } from '../../doctors/driving-distances.service';
import { Locating } from '../../doctors/locating.service';
import type { DoctorListRecord, LocationRecord } from '../../records/doctor-search';
import type { Place } from '../../records/place';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { DoctorSearchService } from '../doctor-search.service';
import { RecentChoices } from '../recent-choices.service';
import { doctorFields, hasNameWord } from './doctor-query';

/** What the screen was opened for. */
export interface Wanted {
  spec: string;
  gouv: LocationRecord;
  /** Words of a doctor's name. */
  search: string | null;
}

const everywhere: LocationRecord = { id_location: '-1', name: 'Tous', name_ar: 'الكل' };
/** At most so many doctors of an answer are measured and shown around the phone. */
const nearest = 15;

/** The query behind the doctor list and the list that answers it. Created by the page, in its injection context. */
@Service({ autoProvided: false })
export class DoctorResults {
  private readonly countries = inject(CountryService);
  private readonly device = inject(DeviceStore);
  private readonly distances = inject(DrivingDistances);
  private readonly locator = inject(Locating);
  private readonly doctors = inject(DoctorSearchService);
  private readonly position = inject(Position);
  private readonly recent = inject(RecentChoices);
  private readonly requests = inject(Requests);

  private readonly randomis = 1 + Math.floor(Math.random() * 99);
  private wanted: Wanted | null = null;
  private place: Place | null = null;

  readonly pays = signal('tn');
  /** Near-me mode is on. */
  readonly autore = signal(false);
  /** The phone's place, as its own maps name it. */
  readonly located = signal('');
  readonly deleg = signal<readonly LocationRecord[]>([]);
  readonly idlocation = signal(everywhere.id_location);
  readonly villeSelected = computed(() => !this.autore() && this.deleg().length > 0);
  /** The governorate's delegations are on their way. */
  readonly placing = computed(() => !this.autore() && !this.deleg().length && this.list.state() === 'loading');
  readonly homeVist = signal(false);
  readonly cnam = signal(false);
  /** How many filters are on. */
  readonly filters = computed(() => Number(this.homeVist()) + Number(this.cnam()));
  readonly list = new PagedList<DoctorListRecord>((page, current) => this.load(page, current), { keep: (doctor) => this.isWanted(doctor) });
  /** The position, or the first answer around it, is awaited. */
  readonly loading = computed(() => this.autore() && this.list.state() === 'loading' && !this.list.rows().length);

  /** Begins with a new speciality or place. */
  async begin(wanted: Wanted): Promise<void> {
    this.wanted = wanted;
    this.place = null;
    this.autore.set(wanted.gouv.id_location === '0');
    await this.getDelegation();
  }

  /** All of the governorate, with its delegations to choose from. */
  private async getDelegation(): Promise<void> {
    this.deleg.set([]);
    this.idlocation.set(everywhere.id_location);
    await this.list.restart();
  }

  async setDelegation(id: string): Promise<void> {
    const chip = this.deleg().find(({ id_location }) => id_location === id);
    if (!chip) return;
    if (chip !== everywhere) void this.recent.add('deleg', { id: chip.id_location, data: chip });
    this.idlocation.set(chip.id_location);
    await this.list.restart();
  }

  /** Switches the search around the phone on or off. Without a position the governorate's list comes back. */
  async getGeolocation(): Promise<void> {
    this.autore.update((on) => !on);
    this.place = null;
    await this.list.restart();
  }

  async isVistHome(on: boolean): Promise<void> {
    this.homeVist.set(on);
    await this.filter();
  }

  async isCnam(on: boolean): Promise<void> {
    this.cnam.set(on);
    await this.filter();
  }

  async clearFilters(): Promise<void> {
    this.homeVist.set(false);
    this.cnam.set(false);
    await this.filter();
  }

  private async filter(): Promise<void> {
    // The question that waits for the position takes the filters as they then are.
    if (!this.autore() || this.place) await this.list.restart();
  }

  /** Reads the list anew. Around the phone they are the doctors around where it is by now. */
  async renew(): Promise<void> {
    const place = this.autore() && (await this.locator.locate({ quiet: true }));
    if (place) void this.takePlace(place);
    await this.list.renew();
  }

  private async load(page: number, current: () => boolean): Promise<DoctorListRecord[]> {
    if (!this.wanted || (page === 0 && !(await this.prepare(this.wanted, current)))) return [];
    const { spec, gouv } = this.wanted;
    const position = (this.autore() && this.place) || undefined;
    const delegation = this.idlocation();
    const doctors = await this.requests.list<DoctorListRecord>(
      'doctors/',
      doctorFields(
        {
          country: this.pays(),
          seed: this.randomis,
          speciality: spec,
          governorate: gouv.id_location,
          delegation: delegation === everywhere.id_location ? undefined : delegation,
          position,
          homeVisit: this.homeVist(),
          cnam: this.cnam(),
        },
        page,
      ),
      { under: 'doctors' },
    );
    if (!position) return doctors;
    const kept = doctors.slice(0, nearest);
    return byDistance(kept, (doctor) => doctor, position, await this.distances.from(position, kept));
  }

  /** Finds out what the first page depends on. False when there is no doctor to ask for, or nobody waits for the answer any more. */
  private async prepare({ gouv, spec }: Wanted, current: () => boolean): Promise<boolean> {
    const country = await this.countries.chosen();
    if (!current()) return false;
    this.pays.set(country);
    if (this.autore() && !this.place) {
      const place = await this.locator.locate();
      if (!current()) return false;
      this.autore.set(!!place);
      if (place) void this.takePlace(place);
    }
    if (this.autore() || this.deleg().length) return true;
    const [offered, history] = await Promise.all([this.doctors.places(gouv.id_location, spec), this.recent.read('deleg')]);
    if (!current() || !offered.length) return false;
    // Delegations that were chosen before come first.
    const chosen = history
      .map(({ data }) => data)
      .filter(({ parent, id_speciality }) => parent === gouv.id_location && id_speciality === spec);
    const known = new Set(chosen.map(({ id_location }) => id_location));
    if (gouv.id_location !== '0') this.deleg.set([everywhere, ...chosen, ...offered.filter(({ id_location }) => !known.has(id_location))]);
    return true;
  }

  /** The search is around this place from now on, and the heading names it. */
  private async takePlace(place: Place): Promise<void> {
    this.place = place;
    const [named] = await this.position.place(place.latitude, place.longitude).catch(() => []);
    if (!named) return;
    const { area = '', locality = '' } = named;
    this.located.set([...new Set([area, locality])].filter(Boolean).join(', '));
    await this.device.set('location', `${area},${locality}`);
  }

  /** Around the phone the nearest doctors count, whatever their names. */
  private isWanted(doctor: DoctorListRecord): boolean {
    const search = this.wanted?.search;
    return !search || this.autore() || hasNameWord(doctor, search);
  }
}
