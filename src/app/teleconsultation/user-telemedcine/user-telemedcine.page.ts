/*
 * Hosts the wizard that takes a patient from a key in the address to the waiting room. The page
 * provides JoinVisit itself, so its step components share one instance that lives and ends with
 * the page. The page's own work is to tell that instance when to begin, check again, renew or
 * leave, driven by Ionic's entry and leave events, the route, the network and changes to the
 * agenda. Its handlers check `onShow`, since Ionic can keep a page alive underneath another.
 */
import { afterRenderEffect, Component, DestroyRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { arrowUp } from 'ionicons/icons';
import { changes } from '../../core/changes';
import { FirstScreen } from '../../core/first-screen.service';
import { texts } from '../../core/language.service';
import { Occupied } from '../../core/occupied.service';
import { Session } from '../../core/session.service';
import { stopCaptures } from '../../device/capture';
import { Connectivity } from '../../device/network';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { DrawerState } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { DeviceCheck } from '../device-check';
import { UserTelemedPaymentComponent } from '../user-telemed-payment/user-telemed-payment.component';
import { ChecklistStepComponent } from './checklist-step.component';
import { DeviceTestStepComponent } from './device-test-step.component';
import { IdentityStepComponent } from './identity-step.component';
import { InvitationStepComponent } from './invitation-step.component';
import { JoinStepsComponent } from './join-steps.component';
import { JoinVisit, Step } from './join-visit';
import { KeyStepComponent } from './key-step.component';
import { MedicalFileStepComponent } from './medical-file-step.component';
import { PaymentSheetComponent } from './payment-sheet.component';
import { PermissionsStepComponent } from './permissions-step.component';
import { SignInSheetComponent } from './sign-in-sheet.component';
import { SmsCodeStepComponent } from './sms-code-step.component';

/** Leads a patient from the key of a teleconsultation to its waiting room. */
@Component({
  selector: 'app-user-telemedcine',
  imports: [
    ChecklistStepComponent,
    DeviceTestStepComponent,
    FloatingButtonComponent,
    IdentityStepComponent,
    InvitationStepComponent,
    IonContent,
    JoinStepsComponent,
    KeyStepComponent,
    MedicalFileStepComponent,
    PageHeaderComponent,
    PaymentSheetComponent,
    PermissionsStepComponent,
    SignInSheetComponent,
    SmsCodeStepComponent,
    UserTelemedPaymentComponent,
  ],
  providers: [DeviceCheck, JoinVisit],
  templateUrl: './user-telemedcine.page.html',
  styles: `
    /* A docked sheet hides nothing of the page. */
    .above-sheet {
      --padding-bottom: calc(200px + 7rem);
    }
    .skeleton {
      block-size: 240px;
      border-radius: var(--radius);
    }
  `,
})
export class UserTelemedcinePage implements ViewWillEnter, ViewWillLeave {
  private readonly firstScreen = inject(FirstScreen);
  protected readonly visit = inject(JoinVisit);
  protected readonly texts = texts('user-telemed');
  /**
   * Enums are put on the class because a template sees only its members.
   */
  protected readonly Step = Step;
  protected readonly DrawerState = DrawerState;
  protected readonly up = arrowUp;
  private readonly content = viewChild.required(IonContent);
  /**
   * True between entering and leaving. The subscriptions below outlive a leave, and would
   * otherwise work on a visit that nobody is looking at.
   */
  private onShow = false;
  /**
   * Kept from the route until the page is entered, because the parameters arrive first.
   */
  private key = '';

  constructor() {
    inject(Occupied).byConsultation();
    // A patient whose session has ended signs in again over the page, which then checks the key.
    inject(DestroyRef).onDestroy(inject(Session).hold());
    // Back online, the key is checked again only if no record has been found yet; a visit that is
    // already loaded isn't disturbed.
    inject(Connectivity)
      .regained.pipe(takeUntilDestroyed())
      .subscribe(() => this.onShow && !this.visit.record() && void this.visit.Verif());
    // Each step begins at its top.
    afterRenderEffect(() => {
      // Read for its dependency alone: without this call the effect would not run again when the
      // step changes.
      this.visit.step();
      void this.content().scrollToTop(0);
    });
    // Skipped while the page is hidden; entering it calls `begin` anyway.
    changes('/user-agenda').subscribe(() => this.onShow && void this.visit.renew());
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => {
        // The route emits its current parameters on subscribing, while `onShow` is still false. So
        // the first key is only stored here, and `begin` runs once, on entry. A missing `room`
        // becomes an empty key.
        this.key = query.get('room') ?? '';
        // Another link while the wizard is on show brings no entry event.
        if (this.onShow) void this.visit.begin(this.key);
      });
  }

  ionViewWillEnter(): void {
    // Set before `begin`, so that events arriving during its work already find the page on show.
    this.onShow = true;
    void this.visit.begin(this.key);
  }

  /**
   * The flag falls first, then the visit is told, and cameras and microphones are stopped last.
   * The component may live on after this, so cleaning up on destruction would come too late.
   */
  ionViewWillLeave(): void {
    this.onShow = false;
    this.visit.leave();
    // A page that is left is not drawn any more: what is on it would go on filming.
    stopCaptures();
  }

  protected async back(): Promise<void> {
    // The visit goes back a step itself if it can. A false answer means there is nothing to go
    // back to within the wizard, and the page leads home.
    if (!this.visit.back()) await this.firstScreen.home();
  }

  /**
   * Writes the same signal to which the sheets are bound, so whichever of them is open moves.
   */
  protected dock(): void {
    this.visit.drawerState.set(DrawerState.Docked);
  }
}
