/*
 * Takes the patient's name and shows how the check of it goes on. Submitting calls
 * `JoinVisit.Verif`, whose result comes back through signals and not as a return value: `erreur`
 * for a name that isn't found, `nameMissing` for an empty one, and `sms` for the wait and its
 * countdown. The name is bound straight to the visit, so it outlives this component. Once the
 * countdown stands at 0, the message can be asked for again.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { texts } from '../../core/language.service';
import { termsPage } from '../../core/platform-pages';
import { PageBrowser } from '../../device/page-browser';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { JoinVisit } from './join-visit';

/** The patient gives his name, and waits for the text message that proves it. */
@Component({
  selector: 'app-identity-step',
  imports: [IonButton, IonSpinner, TextFieldComponent],
  template: `
    <form class="column card" novalidate (submit)="$event.preventDefault(); verify()">
      <h1>{{ texts().checkname }}</h1>
      <img src="assets/telemed/identity.svg" alt="" width="140" height="112" />
      <p>{{ texts().id_verif }}</p>
      <fieldset [disabled]="sms.CodeLister()">
        <app-text-field
          autocomplete="name"
          enterkeyhint="go"
          [label]="texts().tapeznom"
          [(value)]="visit.name"
          [wrong]="missing()"
          [error]="missing() && texts().tapeznom"
        />
      </fieldset>
      <ion-button type="submit" expand="block" [disabled]="disabled()">
        @if (sms.CodeLister() && sms.timer$()) {
          <ion-spinner name="crescent" [attr.aria-label]="texts().attends" />&nbsp;{{ sms.timer$() }}
        } @else {
          {{ controls().valider }}
        }
      </ion-button>
      @if (sms.CodeLister()) {
        <p role="status"
          ><strong>{{ texts().attends }}</strong></p
        >
      }
      @if (sms.timer$() === 0) {
        <button type="button" class="plain link" (click)="visit.sendCode(true)">{{ codeTexts().renvoyer }}</button>
      }
      @if (visit.erreur()) {
        <p class="field-error" role="alert">{{ texts().noRecord }}</p>
      }
      <p class="small soft">
        {{ texts().cliquant }} <a class="link" [href]="termsPage" (click)="openTermes($event)">{{ texts().condition }}</a>{{
          texts().notamment
        }}
      </p>
      @if (sms.timer$()) {
        <p class="small"
          ><strong
            >{{ texts().SmscountDur }} <bdi dir="ltr">00:{{ sms.timer$() }}</bdi></strong
          ></p
        >
      }
    </form>
  `,
  styleUrl: './steps.css',
  styles: `
    fieldset {
      min-inline-size: 0;
      margin: 0;
      padding: 0;
      border: 0;
    }
    /* Easy to hit, without moving the lines apart. */
    .small a {
      padding-block: 12px;
    }
  `,
})
export class IdentityStepComponent {
  private readonly pages = inject(PageBrowser);
  protected readonly visit = inject(JoinVisit);
  protected readonly sms = this.visit.sms;
  protected readonly termsPage = termsPage;
  protected readonly texts = texts('user-telemed');
  protected readonly codeTexts = texts('code');
  protected readonly controls = texts('controls');
  /**
   * `Verif` sets `nameMissing` and nothing here resets it. Looking at the name as well takes the
   * error away with the first letter typed, without another tap.
   */
  protected readonly missing = computed(() => this.visit.nameMissing() && !this.visit.name().trim());
  /**
   * While the countdown isn't at 0, a name is needed and no message may be awaited. At exactly 0
   * the button is free whatever the name is: an empty one then reaches `Verif`, which is how
   * `missing` can come to show.
   */
  protected readonly disabled = computed(() => this.sms.timer$() !== 0 && (!this.visit.name().trim() || this.sms.CodeLister()));

  protected verify(): void {
    // The form calls this on its submit event, so the state of the button is checked here again.
    if (this.disabled()) return;
    // The keyboard would hide what comes next.
    (document.activeElement as HTMLElement | null)?.blur();
    void this.visit.Verif();
  }

  /** Over the app, which keeps the patient's place. */
  protected openTermes(event: Event): void {
    // Otherwise the browser would follow the link's `href` too, and leave the app's page.
    event.preventDefault();
    this.pages.open(termsPage);
  }
}
