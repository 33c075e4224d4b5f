/*
 * Admits the patient from the session stored on the phone and shows how long it is until his
 * appointment. Each entry into the view reads `User_telemed`, enters the shared `WaitingRoom` with
 * its record, then fetches the doctor's profile, whose country sets the clock. The texts on screen
 * are computed from the record and that clock. Leaving the view ends the work of the current visit
 * but doesn't call `room.leave`; `leaveWaitingRoom` does that.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { chatbubbleEllipses, chevronForward, documentTextOutline, hourglassOutline } from 'ionicons/icons';
import { clockTime, dateFormat, numberedDay } from '../../core/dates';
import { FirstScreen } from '../../core/first-screen.service';
import { readJson } from '../../core/form';
import { LanguageService, texts } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { Occupied } from '../../core/occupied.service';
import { Awake } from '../../device/awake';
import { DeviceStore } from '../../device/store';
import { doctorPicture } from '../../doctors/doctor-picture';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { TelemedService } from '../../live/telemed.service';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { MovableDirective } from '../../ui/bars/movable.directive';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { ConsultationLanguage } from '../consultation-language.service';
import { minuteClock } from '../minute-clock';
import { isCancelled, isClosed, isFarAhead } from '../waiting-time';
import { WaitingRoom } from './waiting-room.service';

/** Where a patient waits until his doctor calls him. Going back keeps his place. */
@Component({
  selector: 'app-user-salle-attente',
  imports: [FallbackPictureDirective, IonButton, IonContent, IonIcon, MovableDirective, PageHeaderComponent],
  templateUrl: './user-salle-attente.page.html',
  styleUrls: ['../when.css', './user-salle-attente.page.css'],
})
export class UserSalleAttentePage implements ViewWillEnter, ViewWillLeave {
  private readonly awake = inject(Awake);
  private readonly device = inject(DeviceStore);
  private readonly firstScreen = inject(FirstScreen);
  private readonly profiles = inject(DoctorProfiles);
  protected readonly room = inject(WaitingRoom);
  private readonly spoken = inject(ConsultationLanguage);
  private readonly telemed = inject(TelemedService);

  protected readonly texts = texts('salle');
  protected readonly file = texts('telemed-rdv-detail');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly local = inject(LanguageService).local;
  protected readonly icons = { chatbubbleEllipses, chevronForward, documentTextOutline, hourglassOutline };
  /** The stored record, until the server sends its own; it stays when the session ends elsewhere. */
  private readonly stored = signal<TeleconsultRecord | null>(null);
  /**
   * The room's record wins as soon as there is one, and the stored one steps in whenever it is
   * null.
   */
  protected readonly record = computed(() => this.room.record() ?? this.stored());
  /**
   * Looks at the room's record alone: while that is null the app's icon is shown, even if the
   * stored record names a picture.
   */
  protected readonly picture = computed(() => (this.room.record() ? doctorPicture(this.room.record()?.image) : 'assets/img/icon.svg'));
  protected readonly day = computed(() => numberedDay(this.record()?.datetime));
  protected readonly time = computed(() => clockTime(this.record()?.datetime));
  /**
   * Gets the signal itself and not its value, so that setting the country in `enter` also moves
   * `reste` and `early`. An appointment at 11:00 can change from “in 2 hours” to “now” that way.
   */
  private readonly now = minuteClock(this.telemed.country);
  protected readonly reste = computed(() => dateFormat(this.record()?.datetime, this.now()));
  protected readonly early = computed(() => isFarAhead(this.record()?.datetime ?? '', this.now()));
  protected readonly isClosed = isClosed;
  protected readonly isCancelled = isCancelled;
  /**
   * Marks which visit is the current one, so that answers for an earlier visit can be told apart
   * and ignored.
   */
  private readonly visit = new Latest();
  /** The screen may go out again. */
  private rest?: () => void;

  constructor() {
    // In the constructor because `inject` works only in an injection context, which the Ionic
    // hooks below don't have.
    inject(Occupied).byConsultation();
  }

  /**
   * Ionic keeps pages alive, so this can run many times for one instance; work for each visit
   * belongs here and not in the constructor.
   */
  ionViewWillEnter(): void {
    // Gives back an earlier hold before taking a new one, otherwise that one could no longer be
    // released. `rest` isn't cleared on leaving, so the function must bear a second call.
    this.rest?.();
    this.rest = this.awake.stay({ call: false });
    void this.enter();
  }

  ionViewWillLeave(): void {
    this.rest?.();
    // Makes the checks in `enter` fail from here on, so a visit still waiting for the store or the
    // profile can't act on a page that was left.
    this.visit.drop();
    // Passes the same `this` as `speak` did, which names the page that is leaving.
    void this.spoken.leave(this);
  }

  /**
   * Has two waits, for the store and for the profile, and after each it checks that the visit is
   * still the current one before it changes anything.
   */
  private async enter(): Promise<void> {
    const current = this.visit.start();
    // One read for two users: the promise goes to `speak`, which needs the key, and is awaited
    // below for the record.
    const session = this.device.get('User_telemed');
    void this.spoken.speak(
      this,
      session.then((stored) => stored?.telekey),
    );
    const { telekey, data } = (await session) ?? {};
    const admitted = readJson<TeleconsultRecord>(data);
    // Comes before the test of the record, because an outdated visit must not send the user home
    // from another page.
    if (!current()) return;
    // No session, or a record without a patient, can't be admitted: the user goes to the home
    // screen and the room isn't entered.
    if (!admitted?.patient) return this.leave();
    // A server needn't repeat the key that it was asked with.
    const record = { ...admitted, key: telekey ?? admitted.key };
    this.stored.set(record);
    // Doesn't wait for the profile, so the patient takes his place even if that is slow.
    this.room.enter(record);
    const doctor = await this.profiles.read(record.id_doctor, { quiet: true });
    if (!current()) return;
    // A missing profile sets undefined, so no country stays behind from an earlier doctor.
    this.telemed.country.set(doctor?.pays_doc);
    // Follows `country.set`, so the call is remembered with the practice's clock already in place.
    this.telemed.remember();
  }

  protected doctorProfil(): void {
    // Without a record, or with an empty id, the tap does nothing.
    const id = this.record()?.id_doctor;
    if (id) void this.profiles.open(id);
  }

  /**
   * The deliberate way out: gives up the place first, then goes home.
   */
  protected async leaveWaitingRoom(): Promise<void> {
    this.room.leave();
    await this.leave();
  }

  /**
   * Navigates only and leaves the room untouched, so on its own it doesn't give up a place.
   */
  protected async leave(): Promise<void> {
    await this.firstScreen.home();
  }
}
