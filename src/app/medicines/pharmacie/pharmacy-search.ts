import { computed, inject, Service, signal } from '@angular/core';
import { comesBackLater } from '../../core/comes-back';
import { CountryService } from '../../core/country.service';
import { Latest } from '../../core/latest';
import { Requests } from '../../core/requests.service';
import { byDistance } from '../../doctors/by-distance';
import { distance } from '../../doctors/distance';
import { DrivingDistances } from '../../doctors/driving-distances.service';
import { Locating } from '../../doctors/locating.service';
import type { PharmacyPlace, PharmacyRecord } from '../../records/pharmacy';
import type { Place } from '../../records/place';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import type { PharmacyType } from '../pharmacy-texts';

/** The countries with pharmacies. */
export const served = ['tn', 'ma', 'eg', 'tr'];

/** What the filter bar shows, and every search sends. */
interface Filters {
  country: string;
  /** The governorate; without one the search is around the phone, or in the whole country if nobody knows where that is. */
  place: PharmacyPlace | null;
  delegation: string | null;
  type: PharmacyType['val'] | null;
}

/** At most so many pharmacies of an answer are measured and shown around the phone. */
const nearest = 10;
/** After fewer kilometres the pharmacies around the phone are still those that are listed. */
const walk = 0.1;

/** The query behind the list of pharmacies and the list that answers it. Created by the page, in its injection context. */
@Service({ autoProvided: false })
export class PharmacySearch {
  private readonly countries = inject(CountryService);
  private readonly distances = inject(DrivingDistances);
  private readonly locator = inject(Locating);
  private readonly requests = inject(Requests);
  private readonly latestPlaces = new Latest();
  /** The page is on show. */
  private shown = false;
  /** The search for the phone's position, while it is under way. */
  private finding: Promise<void> | null = null;

  readonly filters = signal<Filters>({ country: 'tn', place: null, delegation: null, type: null });
  readonly position = signal<Place | null>(null);
  /** False where the user chooses something first. */
  readonly asked = signal(true);
  readonly governorates = signal<readonly PharmacyPlace[]>([]);
  /** The delegations of the chosen governorate. */
  readonly delegations = signal<readonly PharmacyPlace[]>([]);
  private readonly finds = signal(false);
  readonly locating = computed(() => this.finds() && !this.filters().place);
  readonly list = new PagedList<PharmacyRecord>((page, current) => this.load(page, current));

  constructor() {
    this.countries.whenChanged(() => this.shown && this.enter());
    // Another pharmacy is on duty each night.
    comesBackLater().subscribe(() => this.shown && this.asked() && void this.refresh());
  }

  /** The page is entered: what was chosen on it stays, unless the user now looks in another country. */
  async enter(): Promise<void> {
    this.shown = true;
    const stored = await this.countries.chosen();
    const country = served.includes(stored) ? stored : 'tn';
    const changed = country !== this.filters().country;
    if (changed) this.begin(country);
    else if (!this.governorates().length) void this.getGovernorates();
    if (country === 'tn' && !this.filters().place) await this.setAround();
    else if (changed || !this.asked()) this.asked.set(false);
    else await this.search();
  }

  /** What is still on its way counts no more. */
  leave(): void {
    this.shown = false;
    this.list.drop();
  }

  async setCountry(country: string): Promise<void> {
    this.begin(country);
    await this.search();
  }

  private begin(country: string): void {
    this.filters.set({ country, place: null, delegation: null, type: null });
    this.delegations.set([]);
    this.governorates.set([]);
    void this.getGovernorates();
  }

  async setType(type: PharmacyType['val'] | null): Promise<void> {
    this.filters.update((filters) => ({ ...filters, type }));
    await this.search();
  }

  /** Looks anew where the phone is. Where it was last time serves until that is known. Unless `quiet`, a refusal is explained. */
  async setAround({ quiet = true } = {}): Promise<void> {
    const before = this.position();
    this.setPlace(null);
    const finding = this.locate(quiet);
    await this.search();
    await finding;
    if (before && before !== this.position() && this.shown && !this.filters().place) await this.list.refresh();
  }

  async setGovernorate(place: PharmacyPlace): Promise<void> {
    this.setPlace(place);
    const current = this.latestPlaces.start();
    void this.places(place.id_location).then((places) => current() && this.delegations.set(places));
    await this.search();
  }

  private setPlace(place: PharmacyPlace | null): void {
    this.latestPlaces.drop();
    this.delegations.set([]);
    this.filters.update((filters) => ({ ...filters, place, delegation: null }));
  }

  async setDelegation(delegation: string): Promise<void> {
    this.filters.update((filters) => ({ ...filters, delegation, type: null }));
    await this.search();
  }

  async refresh(): Promise<void> {
    this.asked.set(true);
    // The pharmacies around the phone are those around where it is by now.
    if (this.position() && !this.filters().place) await this.locate();
    await this.list.renew();
  }

  /** The governorates, asked for again if they have not come yet. */
  async getGovernorates(): Promise<readonly PharmacyPlace[]> {
    const { country } = this.filters();
    const places = await this.places('0');
    if (country === this.filters().country) this.governorates.set(places);
    return places;
  }

  private async places(parent: string): Promise<PharmacyPlace[]> {
    const places = await this.requests
      .list<PharmacyPlace>('locations/', { country: this.filters().country, parent, haspha: '1' })
      .catch(() => []);
    return places.filter(({ id_location }) => id_location);
  }

  private async search(): Promise<void> {
    this.asked.set(true);
    await this.list.restart();
  }

  private locate(quiet = true): Promise<void> {
    return (this.finding ??= this.find(quiet).finally(() => (this.finding = null)));
  }

  private async find(quiet: boolean): Promise<void> {
    this.finds.set(true);
    const [before, now] = [this.position(), await this.locator.locate({ quiet })];
    const moved = !before || (now && distance(before.latitude, before.longitude, now.latitude, now.longitude, 'K') > walk);
    if (now && moved) this.position.set(now);
    this.finds.set(false);
  }

  private async load(page: number, current: () => boolean): Promise<PharmacyRecord[]> {
    if (!this.filters().place && !this.position()) await this.finding;
    if (!current()) return [];
    const { country, place, delegation, type } = this.filters();
    const position = place ? null : this.position();
    const found = await this.requests.list<PharmacyRecord>('pharmacy/', {
      latlng: position && `${position.latitude},${position.longitude}`,
      gov: place?.id_location,
      del: delegation,
      type,
      page,
      pays: country,
    });
    if (!position || !current()) return found;
    const kept = found.slice(0, nearest);
    const places = kept.map(({ location }) => location);
    // Cards that changed places later would have another pharmacy called than the one that was tapped.
    return byDistance(kept, ({ location }) => location, position, await this.distances.from(position, places));
  }
}
