import { Component, inject, input, output } from '@angular/core';
import { logoFacebook } from 'ionicons/icons';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { ThirdPartyApiService } from '../third-party-api.service';

/** Signs in, or up, with an account of another service. A failure has been said by the time it ends. */
@Component({
  selector: 'app-social-buttons',
  imports: [IonIcon],
  template: `
    <button type="button" class="facebook" [disabled]="busy()" (click)="facebookLoginApi()">
      <ion-icon [icon]="logo" /><span>{{ facebook() }}</span>
    </button>
    <button type="button" class="google" [class.first]="googleFirst()" [disabled]="busy()" (click)="GoogleLoginApi()">
      <img src="assets/telemed/g.svg" alt="" width="22" height="22" /><span>{{ google() }}</span>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    button {
      min-block-size: 52px;
      padding: 6px var(--space-4);
      border: 1px solid transparent;
      border-radius: var(--radius-full);
      font: inherit;
      font-weight: 500;
      text-transform: inherit;
      cursor: pointer;
    }
    /* The sign stands in the line: it stays beside the first word of a text in two lines. */
    ion-icon,
    img {
      margin-inline-end: var(--space-3);
      font-size: 24px;
      vertical-align: -6px;
    }
    .facebook {
      background: #1566d6;
      color: #fff;
    }
    .google {
      border-color: #b8c6d0;
      background: #fff;
      color: var(--vantu-ink);
    }
    .first {
      order: -1;
    }
  `,
})
export class SocialButtonsComponent {
  private readonly auth = inject(Session);
  private readonly thirdParty = inject(ThirdPartyApiService);
  readonly facebook = input.required<string>();
  readonly google = input.required<string>();
  readonly googleFirst = input(false);
  protected readonly logo = logoFacebook;
  /** One of the two accounts is asked for. */
  protected readonly busy = underWay();
  /** The session is open. */
  readonly signedIn = output();

  protected facebookLoginApi(): Promise<void> {
    return this.enter(() => this.thirdParty.facebookLogin());
  }

  protected GoogleLoginApi(): Promise<void> {
    return this.enter(() => this.thirdParty.GoogleLogin());
  }

  /** Somebody who is signed in by now needs no second log-in: what came after the first one has failed. */
  private async enter(logIn: () => Promise<boolean>): Promise<void> {
    if ((this.auth.isAuthenticated() && !this.auth.expired) || (await this.busy.run(logIn))) this.signedIn.emit();
  }
}
