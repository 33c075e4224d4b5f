import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { Guide } from '../core/guide.service';
import { LanguageService } from '../core/language.service';
import { Latest } from '../core/latest';
import { Loading } from '../core/loading.service';
import { PatientAccount } from '../core/patient-account.service';
import { personal, stillHere } from '../core/personal';
import { PopUps } from '../core/pop-ups.service';
import { type Quiet, Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { SuccessAlerts } from '../core/success-alert.service';
import { underWay } from '../core/under-way';
import { VisitorAppointments } from '../core/visitor-appointments.service';
import { DeviceStore } from '../device/store';
import { DoctorProfiles } from '../doctors/doctor-profiles.service';
import type { DoctorDetailsRecord } from '../records/doctor-details';
import type { FollowEvent, FollowRecord } from '../records/follow';
import type { FollowLink } from './follow-link';
import { orderFollows } from './follow-record';
import { FollowScan } from './follow-scan.service';
import { MuteTimes } from './mute-times.service';

/** `failed`: the request did not get through, which has been said. */
export type FollowOutcome = 'added' | 'exist' | 'error' | 'failed';

/** Following doctors. Every change is announced on `favoris`. */
@Service()
export class VantuLinkService {
  private readonly patientAccount = inject(PatientAccount);
  private readonly alerts = inject(SuccessAlerts);
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly guide = inject(Guide);
  private readonly language = inject(LanguageService);
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();
  private readonly loading = inject(Loading);
  private readonly muteTimes = inject(MuteTimes);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  private readonly followScan = inject(FollowScan);
  private readonly scanning = underWay();
  private readonly texts = this.language.section('vantulink-alert');
  private readonly visitorAppointments = inject(VisitorAppointments);

  /** The doctors whom the patient follows, in the order of the home. */
  readonly favorisList = personal<readonly FollowRecord[]>(() => []);
  /** Whether the followed doctors are known: undefined as long as they are being asked for, false when they couldn't be had. */
  readonly loaded = personal<boolean | undefined>(() => undefined);
  readonly favoris = new Subject<FollowEvent>();

  private get patient(): string {
    return this.patientAccount.id ?? '';
  }

  /** Follows the doctor whose QR code the patient scans, after a log-in when nobody is signed in. True when that has led home, with another doctor there. */
  async scan(): Promise<boolean> {
    if (!this.auth.medecin()) {
      await this.navigation.navigateForward('/new-login', { queryParams: { from: 'vantulink' } });
      return false;
    }
    const outcome = await this.scanning.run(async () => {
      const text = await this.followScan.scan('Scannez le code QR de votre médecin.');
      const link = text && (await this.followScan.read(text));
      return link && this.loading.during(() => this.addFavoris(link.doctor, link.src));
    });
    return outcome === 'added';
  }

  /** Reads whom the signed-in patient follows, for every screen that shows it; null when a quiet request has failed, or the reply is no longer asked for. */
  async getFollowers(options?: Quiet): Promise<FollowRecord[] | null> {
    const current = this.latest.start();
    if (!this.loaded()) this.loaded.set(undefined);
    const follows = await this.requests
      .list<FollowRecord>('patientFollows/', { id_patient: this.patient, action: 'get' }, options)
      .catch((error: unknown) => {
        if (current() && !this.loaded()) this.loaded.set(false);
        throw error;
      });
    const first = await this.device.get('Premium-follower');
    if (!current() || !follows) return null;
    this.loaded.set(true);
    const doctors = orderFollows(
      follows.flatMap((one) => (one.id_doctor ? { ...one, id_doctor: String(one.id_doctor) } : [])),
      first,
    );
    this.favorisList.set(doctors);
    void this.endMutes();
    return doctors;
  }

  /** Follows a doctor: from the doctor's profile (source "app"), where the patient stays, or from anywhere else, which leads home. */
  async addFavoris(doctor: string, src?: string): Promise<FollowOutcome> {
    const outcome = await this.follow({ doctor, src });
    // The home may have read its list before another phone added this doctor.
    if (outcome === 'exist') this.favoris.next({ doctor });
    if (outcome !== 'added') return outcome;
    void this.congratulate(doctor);
    if (src !== 'app') await this.navigation.navigateRoot('/user-dashbord');
    this.favoris.next({ doctor });
    return outcome;
  }

  /** Follows the doctor of a link that was opened, and leads home; a doctor is shown how that works. False when the request did not get through. */
  async followLink(link: FollowLink): Promise<boolean> {
    const { doctor } = link;
    if (this.auth.isAuthenticatedMedecin()) {
      await this.navigation.navigateRoot('/doctor-dash');
      void this.ShowVantulinkInfo(doctor);
      return true;
    }
    const outcome = await this.follow(link);
    if (outcome === 'failed') return false;
    await this.navigation.navigateRoot('/user-dashbord');
    if (outcome === 'error') return true;
    void this.congratulate(doctor, outcome === 'added');
    this.favoris.next({ doctor });
    return true;
  }

  /** Follows a doctor, who comes first on the patient's home from then on, also where the cards had been put away; says why when that is not possible. The appointment of a link becomes the patient's. */
  private async follow({ doctor, src, id }: FollowLink): Promise<FollowOutcome> {
    const reply = await this.change('add', doctor, { src }).catch(() => null);
    if (!reply) return 'failed';
    if ('error' in reply) {
      await this.alerts.showSuccessAlert('refused', this.texts().text_no_valid);
      return 'error';
    }
    if ('exist' in reply) {
      await this.alerts.showSuccessAlert('known', this.texts().text_existe);
      return 'exist';
    }
    await Promise.all([this.device.set('Premium-follower', { id_doctor: doctor }), this.device.set('hideVantulink', false)]);
    if (id) void this.visitorAppointments.addOpened(id);
    return 'added';
  }

  /** The first time the service presents itself, later a short alert will do for a doctor who is new. */
  private async congratulate(doctor: string, isNew = true): Promise<void> {
    if (!(await this.language.stored())) return;
    if (!(await this.device.get('vantulink-activated')) && (await this.ShowVantulinkInfo(doctor)))
      await this.device.set('vantulink-activated', true);
    else if (isNew) await this.alerts.showSuccessAlert('added', this.texts().text_add, this.language.direction());
  }

  async removeFavoris(idDoctor: string): Promise<void> {
    await this.change('remove', idDoctor);
    const first = await this.device.get('Premium-follower');
    if (first && Number(first.id_doctor) === Number(idDoctor)) await this.device.remove('Premium-follower');
    this.favoris.next({ doctor: idDoctor });
    if (await this.language.stored()) await this.alerts.showSuccessAlert('removed', this.texts().text_supp, this.language.direction());
  }

  /** Silences (1) or allows (0) what a followed doctor sends; after these hours the doctor is heard again. */
  async MuteNotifications(idDoctor: string, mute: 0 | 1, hours?: number): Promise<void> {
    const patient = this.patient;
    await this.mute(idDoctor, mute);
    await this.muteTimes.note(patient, idDoctor, hours);
    this.favoris.next({ doctor: idDoctor });
  }

  /** Lets the doctors be heard again who were silenced for a while. What fails, or is left when the patient signs out, is tried at the next load. */
  private async endMutes(): Promise<void> {
    const here = stillHere();
    for (const time of await this.muteTimes.takeEnded(this.patient)) {
      const ended =
        here()
        && (await this.mute(time.doctor, 0).then(
          () => true,
          () => false,
        ));
      if (!ended) await this.muteTimes.putBack(time);
    }
  }

  private async mute(doctor: string, mute: 0 | 1): Promise<void> {
    await this.change('update', doctor, { mute });
    this.favorisList.update((follows) =>
      follows.map((follow) => (follow.id_doctor === doctor ? { ...follow, mute: String(mute) } : follow)),
    );
  }

  /** Presents the follow service with a doctor's card, and opens the profile when asked to; false without such a doctor, or when the patient has gone on. */
  private async ShowVantulinkInfo(doctorId: string): Promise<boolean> {
    const atSamePlace = this.guide.atSamePlace();
    // A patient hears in another way that following has worked.
    const doctor = await this.profiles.read(doctorId, this.auth.isAuthenticatedMedecin() ? undefined : { quiet: true }).catch(() => null);
    if (!doctor || !atSamePlace()) return false;
    const slides = await this.popUps.modal(
      () => import('./vantulink-slides/vantulink-slides.component').then((m) => m.VantulinkSlidesComponent),
      { followedDoctor: followRecord(doctor) },
    );
    void slides.closed.then((result) => result?.doctor && this.profiles.open(doctor.id));
    return true;
  }

  private change(action: 'add' | 'remove' | 'update', doctor: string, more: { src?: string; mute?: 0 | 1 } = {}): Promise<object> {
    return this.requests.write('patientFollows/', { i_doctor: doctor, id_patient: this.patient, action, ...more });
  }
}

/** A followed doctor's record, made from the public one. */
export function followRecord(doctor: DoctorDetailsRecord): FollowRecord {
  const { id, name, name_ar, gender, has_telemed, speciality, speciality_ar, phones, imgx2 } = doctor;
  return {
    appointments: [],
    firstname: name,
    firstname_ar: name_ar ?? '',
    lastname: '',
    lastname_ar: '',
    gender,
    has_telemed,
    speciality,
    speciality_ar: speciality_ar ?? undefined,
    id_doctor: id,
    mute: '0',
    phone: phones?.[0] ?? '',
    photo: imgx2?.split('/').at(-1) ?? '',
  };
}
