import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { CountryService } from '../core/country.service';
import type { Destination } from '../core/guide.service';
import { verifArabicLang } from '../core/letters';
import { slugify } from '../core/links';
import { Requests } from '../core/requests.service';
import { DeviceStore } from '../device/store';
import { DoctorProfiles } from '../doctors/doctor-profiles.service';
import { idOf, LinkMatch, namesDoctor } from './link-table';

/** A speciality as a link names it. */
interface LinkedSpeciality {
  id: string;
  name: string;
  name_ar: string;
  icon: string;
  /** The speciality's name in addresses. */
  root: string;
}

/** Finds doctors and lists of doctors that a link names. What is found is opened by the function that comes back. */
@Service()
export class DoctorLinks {
  private readonly countries = inject(CountryService);
  private readonly device = inject(DeviceStore);
  private readonly navigation = inject(NavController);
  private readonly profiles = inject(DoctorProfiles);
  private readonly requests = inject(Requests);

  private get country(): string {
    return this.countries.Country() ?? 'tn';
  }

  /** What a link says of doctors: one of them, a speciality, a town among its doctors, or nothing. */
  async find(match: LinkMatch): Promise<Destination | undefined> {
    const { specialite, gouvernorat, keydoctor, ville } = match.args;
    // A doctor's own address may name nothing but the doctor: "/medecin/salma-ben-youssef-12.html".
    const last = keydoctor ?? gouvernorat ?? specialite;
    if (!last) return () => this.navigation.navigateForward('/user-speciality');
    if (namesDoctor(last)) return this.findDoctor(idOf(last), match);
    const named = ville?.includes('.html') ? idOf(ville) : null;
    const list = named && !gouvernorat ? undefined : await this.findList(match, keydoctor?.replaceAll('-', ' '));
    return list ?? this.findDoctor(named);
  }

  /** A doctor's profile; one that the platform hides gives way to the list that his link names. */
  async findDoctor(id: string | null, match?: LinkMatch): Promise<Destination | undefined> {
    const doctor = id && (await this.profiles.read(id));
    if (doctor && Number(doctor.is_hide_plus) === 0) return () => this.profiles.open(doctor.id, { routing: true });
    return match?.args['gouvernorat'] ? this.findList(match) : undefined;
  }

  /** The doctors of a speciality in a governorate; the choice of a governorate when the link names none that has any. */
  private async findList({ args: { specialite = '', gouvernorat } }: LinkMatch, search?: string): Promise<Destination | undefined> {
    const speciality = (await this.getSpecialities(verifArabicLang(specialite))).find(({ root }) => root === specialite);
    if (!speciality) return undefined;
    const { id, name, icon } = speciality;
    const place = gouvernorat && (await this.findPlace(id, gouvernorat));
    return async () => {
      await this.device.set('speciality', speciality);
      if (!place) return this.navigation.navigateForward('/user-gouv', { queryParams: { id, name, icon } });
      const ville = JSON.stringify(place);
      await this.device.set('gouv', ville);
      return this.navigation.navigateForward('/user-doctor', { queryParams: { id, name, icon, ville, search } });
    };
  }

  private async findPlace(sep: string, gouvernorat: string) {
    const places = await this.requests.list<{ name?: string; name_ar?: string }>('locations/', {
      country: this.country,
      parent: '0',
      hasdoc: '1',
      sep,
    });
    return places.find((one) => [one.name, one.name_ar].some((name) => slugify(name ?? '') === gouvernorat.toLowerCase()));
  }

  private async getSpecialities(arabic: boolean): Promise<LinkedSpeciality[]> {
    const found = await this.requests.list<{ id_speciality: string; title: string; title_ar: string }>('specialities/', {
      hasdoc: '1',
      country: this.country,
    });
    return found.map(({ id_speciality: id, title, title_ar }) => {
      const root = slugify(arabic ? title_ar : title);
      return { id, name: title, icon: `assets/sep/${root}.svg`, root, name_ar: title_ar };
    });
  }
}
