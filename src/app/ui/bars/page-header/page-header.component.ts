/*
 * Shows a screen's header and decides what leaving the screen means. The arrow's tap and the
 * handler registered through `ownWayBack` both end in `leave()`, so they share one set of rules.
 * `leave()` first asks the guide, then takes exactly one way: the host's own, closing the panel,
 * home, or back. Inputs are read at the time of leaving, so a host may change them while the
 * screen is open.
 */
import { booleanAttribute, Component, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { arrowBack } from 'ionicons/icons';
import { FirstScreen } from '../../../core/first-screen.service';
import { Guide } from '../../../core/guide.service';
import { texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import { ownWayBack } from '../../../core/way-back';
import { FallbackPictureDirective } from '../../pictures/fallback-picture.directive';
import { IonIcon } from '../../pictures/ion-icon';

/** The top of a screen: the way back, which closes a panel, the title, and whatever stands at its end. */
@Component({
  selector: 'app-page-header',
  imports: [FallbackPictureDirective, IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button (click)="leave()" [attr.aria-label]="label() ? null : texts().retour">
            <ion-icon [slot]="label() ? 'start' : 'icon-only'" class="mirror" [icon]="arrow" />{{ label() }}
          </ion-button>
        </ion-buttons>
        <ion-title>
          <span class="row">
            @if (picture(); as picture) {
              <img [src]="picture" alt="" width="32" height="32" appFallbackPicture />
            }
            @if (title()) {
              <h1 dir="auto">{{ title() }}</h1>
            }
          </span>
        </ion-title>
        <ion-buttons slot="end"><ng-content /></ion-buttons>
      </ion-toolbar>
      <ng-content select="[below]" />
    </ion-header>
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-header {
      background: var(--vantu-card);
    }
    ion-title {
      padding-inline: var(--space-1);
    }
    /* Large letters take room from the picture before they break. */
    img {
      flex-shrink: 99;
      min-inline-size: 20px;
    }
    h1 {
      display: -webkit-box;
      overflow: hidden;
      font-size: inherit;
      line-height: 1.25;
      text-wrap: wrap;
      white-space: normal;
      overflow-wrap: break-word;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
    /* Arabic has dots under its last letters. */
    h1:lang(ar) {
      line-height: 1.6;
    }
    /* A picture alone stands in the middle, as wide as the way back on both sides. */
    .row:not(:has(h1)) {
      justify-content: center;
      padding-inline-end: 48px;
    }
  `,
})
export class PageHeaderComponent {
  private readonly firstScreen = inject(FirstScreen);
  /**
   * Null unless a pop-up provides itself to this header, which is how `leave()` tells a panel from
   * a page.
   */
  private readonly popUp = inject(PopUp, { optional: true });
  private readonly guide = inject(Guide);
  readonly title = input('');
  /** Stands beside the arrow, of a screen whose title is its own. */
  readonly label = input('');
  /** Stands before the title. */
  readonly picture = input<string | null>();
  /** The way back leads home, from wherever the page was opened. */
  readonly home = input(false, { transform: booleanAttribute });
  /** Take over the way back: `(back)="…"` together with `[ownBack]="true"`. */
  readonly ownBack = input(false);
  /**
   * Emitted only with `ownBack` set, and only once the guide has agreed.
   */
  readonly back = output();
  /** Something on the screen isn't saved: leaving it asks first. */
  readonly unsaved = input(false);
  /**
   * `retour` names the button only while no label stands beside the arrow; otherwise the visible
   * label does.
   */
  protected readonly texts = texts('controls');
  protected readonly arrow = arrowBack;

  /**
   * Both arguments are functions, so the inputs are read when they are called: in the constructor
   * the inputs still have their defaults. The second one is true while the host handles the way
   * back or something is unsaved.
   */
  constructor() {
    ownWayBack(
      () => this.leave(),
      () => this.ownBack() || this.unsaved(),
    );
  }

  protected async leave(): Promise<void> {
    // Comes before every way out, so `ownBack` doesn't skip the question. A refusal leaves the
    // screen as it is, and nothing is emitted.
    if (!(await this.guide.agrees(this.unsaved()))) return;
    // The order is the precedence: a panel with `ownBack` only emits and stays open until its host
    // closes it, and a panel with `home` closes without going home.
    if (this.ownBack()) this.back.emit();
    else if (this.popUp) await this.popUp.close();
    else if (this.home()) await this.firstScreen.backHome();
    else await this.firstScreen.back();
  }
}
