/*
 * Carries out what is tapped on a doctor's profile, by passing the doctor on show to the services
 * that keep favourites, follow doctors, open chats or give directions. The doctor comes from the
 * signal in DoctorContent, read at the moment of the call, so there is no copy here to keep in
 * step. Neither service provides itself, so DoctorContent must be provided wherever this one is.
 */
import { computed, inject, Service, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Favourites } from '../../core/favourites.service';
import { LanguageService } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { DirectionsService } from '../../doctors/directions.service';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { VantuLinkService } from '../../follow/vantu-link.service';
import { DoctorContent } from './doctor-content';
import { photosOf } from './profile';

/** What a patient or a visitor can do from a doctor's profile, besides booking. */
@Service({ autoProvided: false })
export class ProfileActions {
  private readonly auth = inject(Session);
  private readonly directions = inject(DirectionsService);
  private readonly favourites = inject(Favourites);
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  /**
   * Null when the profile isn't in a pop-up, so there is nothing to close before the sign-in.
   */
  private readonly popUp = inject(PopUp, { optional: true });
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  private readonly vantuLink = inject(VantuLinkService);
  /**
   * The signal itself, not its value at creation, so a change of doctor reaches the computed
   * values below.
   */
  private readonly doctor = inject(DoctorContent).doctor;

  readonly favoris = computed(() => {
    const doctor = this.doctor();
    return !!doctor && this.favourites.has('docFavoris', doctor);
  });
  /** The doctor whom the patient has followed from here; the app's list of followed doctors may be older. */
  private readonly justFollowed = signal<string | null>(null);
  readonly followed = computed(() => {
    const id = this.doctor()?.id;
    // Either source is enough. Ids are compared strictly, so both sides must hold the same type:
    // '12' and 12 don't match.
    return id !== undefined && (this.justFollowed() === id || this.vantuLink.favorisList().some(({ id_doctor }) => id_doctor === id));
  });

  async setFavoirs(message: string): Promise<void> {
    const doctor = this.doctor();
    if (!doctor) return;
    // The message comes from the caller and appears only when toggle answers with a truthy value.
    if (await this.favourites.toggle('docFavoris', doctor)) await this.popUps.toast(message);
  }

  /** Shown as followed at once; taken back when the server did not agree. */
  async followIt(): Promise<void> {
    const doctor = this.doctor();
    // justFollowed is set before the request is awaited, so a second tap finds followed() true and
    // sends nothing.
    if (!doctor || this.followed()) return;
    this.justFollowed.set(doctor.id);
    const outcome = await this.vantuLink.addFavoris(doctor.id, 'app');
    // 'exist' counts as success, since the doctor is followed either way. The mark is cleared only
    // if it is still this doctor's: when A is refused after B has been followed, B's mark stays.
    if (outcome !== 'added' && outcome !== 'exist') this.justFollowed.update((id) => (id === doctor.id ? null : id));
  }

  shareProfil(): void {
    const doctor = this.doctor();
    if (doctor) void this.profiles.share(doctor);
  }

  /** The chat with the doctor; a visitor signs in first and comes back to it. */
  async chating(): Promise<void> {
    const doctor = this.doctor();
    if (!doctor) return;
    // Read before anything is awaited, so the chat or the sign-in concerns the doctor who was on
    // show at the tap.
    const { id, img, loginid } = doctor;
    const { local } = this.language;
    if (!this.auth.medecin()) {
      await this.popUp?.close();
      // Only the id travels through the sign-in, as JSON in a query parameter, together with the
      // name of the page to come back to.
      const room = JSON.stringify({ id });
      await this.navigation.navigateForward('/new-login', {
        queryParams: { from: 'user-doctor-detais', route: 'user-doctor-detais', room },
      });
      return;
    }
    // The chat is opened with loginid, while the way through the sign-in carries the record's id;
    // the two must not be swapped.
    await this.panels.chat({ id: loginid ?? '', nom: local(doctor, 'name'), specialite: local(doctor, 'speciality'), img: img ?? '' });
  }

  /** The phone numbers; true when the patient would rather book. */
  async showTel(): Promise<boolean> {
    const doctor = this.doctor();
    if (!doctor) return false;
    // The dialog's code is imported at the call, so it isn't loaded for those who never ask for a
    // number.
    const dialog = await this.popUps.modal(
      () => import('../user-doctor-tel/user-doctor-tel.component').then((m) => m.UserDoctorTelComponent),
      { doctor, tel: doctor.phones ?? [], isNotDoctor: !this.auth.isAuthenticatedMedecin() },
    );
    // Waits until the dialog has been closed. Closing it without a result gives undefined, and so
    // false.
    return !!(await dialog.closed)?.call;
  }

  guide(): void {
    const doctor = this.doctor();
    if (doctor) void this.directions.checkGPSPermission(doctor);
  }

  view(index: number): void {
    // index counts within the list that photosOf returns, not within the raw photos field.
    void this.popUps.pictures(photosOf(this.doctor()?.photos), { index });
  }
}
