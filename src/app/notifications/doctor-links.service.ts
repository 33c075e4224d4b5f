import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { DeviceStore } from '../device/store';
import { verifArabicLang } from '../core/letters';
import { slugify } from '../core/links';
import { DoctorProfiles } from '../core/doctor-profiles.service';
import { listOf, recordOf } from '../core/form';
import { Requests } from '../core/requests.service';
import { idOf, LinkMatch, namesDoctor } from './link-table';
import { StoreService } from '../core/store.service';

/** A speciality as a link names it. */
interface LinkedSpeciality {
  id: string;
  name: string;
  name_ar: string;
  icon: string;
  /** Its name in addresses. */
  root: string;
}

/** Opens doctors and lists of doctors that a link or a push names. */
@Service()
export class DoctorLinks {
  private readonly bus = inject(StoreService);
  private readonly device = inject(DeviceStore);
  private readonly navigation = inject(NavController);
  private readonly profiles = inject(DoctorProfiles);
  private readonly requests = inject(Requests);

  private get country(): string {
    return this.bus.Country() ?? 'tn';
  }

  /** A doctor's profile; one that the platform hides gives way to the list that its link named. */
  async openDoctordetail(id: string | null, match?: LinkMatch): Promise<void> {
    if (!id) return;
    this.bus.Routing.next(true);
    const doctor = await this.profiles.read(id);
    if (doctor && Number(doctor.is_hide_plus) === 0) {
      await this.profiles.open(id, { routing: true });
      return;
    }
    if (match) await this.openList(match);
  }

  /** A doctor whom the platform itself names, hidden or not. */
  async openDoctor(id: string | null): Promise<void> {
    if (!id) return;
    this.bus.Routing.next(true);
    if (await this.profiles.read(id)) await this.profiles.open(id, { routing: true });
  }

  /** A doctor's own page, or a town among the doctors of a speciality. */
  async openKey(key: string, match: LinkMatch): Promise<void> {
    if (namesDoctor(key)) await this.openDoctordetail(idOf(key), match);
    else await this.openList(match, key.replaceAll('-', ' '));
  }

  /** The doctors of a speciality in a governorate, or the doctor of a short address: "/medecin/salma-ben-youssef-12.html". */
  async openPlace(match: LinkMatch): Promise<void> {
    const { specialite, gouvernorat, ville } = match.args;
    // A doctor's own address names nothing but him.
    const last = gouvernorat ?? specialite ?? '';
    if (namesDoctor(last)) return this.openDoctordetail(idOf(last));
    if (!(await this.openList(match)) && ville?.includes('.html')) await this.openDoctordetail(idOf(ville));
  }

  /** False when the link names no governorate, or a speciality that has no doctors. */
  private async openList({ args: { specialite, gouvernorat } }: LinkMatch, search?: string): Promise<boolean> {
    if (!specialite || !gouvernorat) return false;
    const speciality = (await this.getSpecialities(verifArabicLang(specialite))).find(({ root }) => root === specialite);
    if (speciality) await this.openDoctorList(speciality, gouvernorat, search);
    return !!speciality;
  }

  private async getSpecialities(arabic: boolean): Promise<LinkedSpeciality[]> {
    const reply = await this.requests.read('specialities/', { hasdoc: '1', country: this.country });
    return listOf<{ id_speciality: string; title: string; title_ar: string }>(reply).map(({ id_speciality: id, title, title_ar }) => {
      const root = slugify(arabic ? title_ar : title);
      return { id, name: title, icon: `assets/sep/${root}.svg`, root, name_ar: title_ar };
    });
  }

  /** The doctors of a speciality in a governorate; the choice of a governorate when the link's has none. */
  private async openDoctorList(speciality: LinkedSpeciality, gouvernorat: string, search?: string): Promise<void> {
    const { id, name, icon } = speciality;
    await this.device.set('speciality', speciality);
    const reply = await this.requests.read('locations/', { country: this.country, parent: '0', hasdoc: '1', sep: id });
    if (recordOf(reply)) return;
    const place = listOf<{ name?: string; name_ar?: string }>(reply).find((one) => [one.name, one.name_ar].some((name) => slugify(name ?? '') === gouvernorat.toLowerCase()));
    if (!place) {
      await this.navigation.navigateForward('/user-gouv', { queryParams: { id, name, icon } });
      return;
    }
    const ville = JSON.stringify(place);
    await this.device.set('gouv', ville);
    await this.navigation.navigateForward('/user-doctor', { queryParams: { id, name, icon, ville, search } });
  }
}
