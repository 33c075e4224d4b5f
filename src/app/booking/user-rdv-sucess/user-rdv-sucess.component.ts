/*
 * Ends the booking: it drops the stored draft, lets a visitor log in and then lets him write to
 * the doctor. A single index decides which step shows; it starts from the parent's input and moves
 * to 2 once somebody has signed in. Signing in also reports the new appointment, so that it can be
 * tied to that person. Logging in with a password and sending a message share one busy state, and
 * sending closes the panel when it succeeds.
 */
import { Component, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { SocialButtonsComponent } from '../../account/social-buttons/social-buttons.component';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { Messages } from '../../chat/messages.service';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { underWay } from '../../core/under-way';
import { VisitorAppointments } from '../../core/visitor-appointments.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { BookingDrafts } from '../booking-draft.service';

/** The booking waits for the doctor's answer. A visitor may log in here; then a first message can go to the doctor. */
@Component({
  selector: 'app-user-rdv-sucess',
  imports: [FallbackPictureDirective, IonButton, IonContent, SocialButtonsComponent, TextFieldComponent],
  templateUrl: './user-rdv-sucess.component.html',
  styleUrl: './user-rdv-sucess.component.css',
})
export class UserRdvSucessComponent implements OnInit {
  private readonly auth = inject(Session);
  private readonly drafts = inject(BookingDrafts);
  private readonly inbox = inject(Messages);
  protected readonly popUp = inject(PopUp);
  private readonly statusBar = inject(StatusMessages);
  private readonly thirdParty = inject(ThirdPartyApiService);
  private readonly visitorAppointments = inject(VisitorAppointments);

  readonly doctor = input.required<DoctorDetailsRecord>();
  /** The new appointment. */
  readonly id = input.required<string | number>();
  /** 0: the log-in comes first; 2: the message to the doctor. */
  readonly activeTabIndex = input(0);

  protected readonly texts = texts('login');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly local = inject(LanguageService).local;
  /**
   * Follows the input but can also be set from within, as signedIn() does. A plain computed could
   * not be set, and a new value from the parent would still replace the local one.
   */
  protected readonly index = linkedSignal(() => this.activeTabIndex());
  protected readonly email = signal('');
  protected readonly pwd = signal('');
  protected readonly msg = signal('');
  /** A log-in or a message is on its way. */
  protected readonly busy = underWay({ cover: true });

  ngOnInit(): void {
    // The booking has been made, so its draft must go, or the card of an unfinished booking would
    // keep offering it.
    void this.drafts.clear();
  }

  protected onSubmit(): Promise<void> {
    return this.busy.run(async () => {
      // Everything below depends on this: if the log-in is refused, the await throws, the step
      // stays where it is and the appointment is not reported.
      await this.auth.login({ email: this.email().trim(), password: this.pwd().trim() });
      this.signedIn();
      this.statusBar.PopUpShow.next(false);
      await this.thirdParty.rediraction();
    });
  }

  /** Whoever signs in here is the one who has booked. */
  protected signedIn(): void {
    // The step changes at once and doesn't wait for the appointment to be reported.
    this.index.set(2);
    // The id may come as a number or as text, so 900 and '900' are both passed on as '900'.
    void this.visitorAppointments.signedInFor(String(this.id()));
  }

  protected sendMsg(): Promise<void> {
    return this.busy.run(async () => {
      // The appointment's id goes along with the text, so that the message belongs to this
      // booking.
      await this.inbox.send(this.doctor().loginid ?? '', this.msg(), { appid: this.id() }, 'to be read');
      // Reached only when send() has succeeded. After a failure the panel stays open and msg still
      // holds the text for another try.
      await this.popUp.close();
    });
  }
}
