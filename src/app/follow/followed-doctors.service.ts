import { inject, Service } from '@angular/core';
import { LanguageService } from '../core/language.service';
import { Panels } from '../core/panels';
import { OpenPopUp, PopUps } from '../core/pop-ups.service';
import { Dialer } from '../device/dialer';
import { DoctorProfiles } from '../doctors/doctor-profiles.service';
import type { FollowRecord } from '../records/follow';
import { followName, followPhoto } from './follow-record';

/** What a patient does with the doctors whom he follows, wherever their cards stand. */
@Service()
export class FollowedDoctors {
  private readonly dialer = inject(Dialer);
  private readonly language = inject(LanguageService);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);

  /** The doctor's profile: on its first tab (0), or to book (1) a visit (type 0) or a teleconsultation (type 1). */
  async toDoctor(favori: FollowRecord, index: 0 | 1, type: 0 | 1 = 0): Promise<void> {
    if (favori.is_featured == null && index === 1) return;
    this.profiles.introduce(this.introduction(favori));
    await this.panels.doctor(favori.id_doctor, { name: favori.speciality, index, type });
  }

  /** The profile as a page of its own. */
  openPage(favori: FollowRecord): Promise<void> {
    return this.profiles.open(this.introduction(favori));
  }

  /** The profile, with directions to the practice. */
  async doctorLocalisation(favori: FollowRecord): Promise<void> {
    this.profiles.introduce(this.introduction(favori));
    await this.panels.doctor(favori.id_doctor, { name: favori.speciality, openMap: true });
  }

  private introduction(favori: FollowRecord) {
    const { id_doctor: id, speciality, speciality_ar } = favori;
    return { id, name: followName(favori, this.language.local), speciality: speciality ?? '', speciality_ar, img: followPhoto(favori) };
  }

  callFav({ id_doctor, phone }: FollowRecord): void {
    this.profiles.detectclick(id_doctor, 'call');
    const [first = ''] = (phone ?? '').split('/');
    this.dialer.call(first.trim());
  }

  async msgFav(favori: FollowRecord): Promise<void> {
    const { local } = this.language;
    await this.panels.chat({
      id: favori.id_login ?? '',
      nom: followName(favori, local),
      specialite: local(favori, 'speciality'),
      img: followPhoto(favori),
    });
  }

  /** Introduces the follow service with the card of a doctor who takes no appointments here. */
  async OpenDemoVantulinkSlide(doctor: FollowRecord): Promise<void> {
    await this.popUps.modal(() => import('./vantulink-slides/vantulink-slides.component').then((m) => m.VantulinkSlidesComponent), {
      followedDoctor: doctor,
    });
  }

  /** All followed doctors; `change`: another one leads from now on. */
  presentVantulinkListing(): Promise<OpenPopUp<{ change: boolean }>> {
    return this.popUps.modal(() => import('./vantulink/vantulink.component').then((m) => m.VantulinkComponent));
  }
}
