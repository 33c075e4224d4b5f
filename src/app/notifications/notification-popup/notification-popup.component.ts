/*
 * Shows one support message with a single button, whose look and effect both follow from the
 * message. The message comes in as `data`; `action` derives from it a kind, an icon and a label,
 * the template draws them, and `act` branches on the same kind when the button is tapped. Because
 * both read one computed value, the button can't promise something other than what it does.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { closeOutline, cloudDownloadOutline, logoYoutube, openOutline } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { AppStore } from '../../device/app-store';
import { PageBrowser } from '../../device/page-browser';
import { extratId, Videos } from '../../doctors/videos.service';
import type { SupportMessage } from '../../records/notification';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';

/** A message of the platform's technical support, with the one thing to do about it. */
@Component({
  selector: 'app-notification-popup',
  imports: [FallbackPictureDirective, FloatingButtonComponent, IonContent, PageHeaderComponent],
  template: `
    <app-page-header title="Vantu" picture="assets/img/icon.svg" />
    <ion-content>
      <div class="column">
        <img [src]="data().image || picture" alt="" [class.own]="!data().image" [appFallbackPicture]="picture" />
        <h1 dir="auto">{{ data().title }}</h1>
        <p dir="auto">{{ data().text }}</p>
      </div>
      <app-floating-button slot="fixed" [class]="action().kind" [icon]="action().icon" [label]="action().label" (click)="act()" />
    </ion-content>
  `,
  styles: `
    .column {
      align-items: center;
      justify-content: center;
      min-block-size: 100%;
      padding-block-end: 100px;
      text-align: center;
    }
    img {
      inline-size: 100%;
      max-block-size: 45vh;
      object-fit: contain;
    }
    .own {
      inline-size: 35%;
    }
    p {
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
    app-floating-button {
      --ground: var(--vantu-accent);
      --ink: #fff;
    }
    .update {
      --ground: var(--vantu-yellow);
      --ink: var(--vantu-ink);
    }
    .update,
    .open,
    .video {
      animation: beat 1.6s ease-in-out infinite;
    }
    @keyframes beat {
      50% {
        scale: 1.05;
      }
    }
  `,
})
export class NotificationPopupComponent {
  readonly popUp = inject<PopUp<undefined>>(PopUp);
  private readonly pages = inject(PageBrowser);
  private readonly appStore = inject(AppStore);
  private readonly videoService = inject(Videos);
  protected readonly texts = texts('staff');
  /**
   * Shown where the message has no image. The template then adds the class "own" as well, which
   * narrows the picture to 35% of the width.
   */
  protected readonly picture = 'assets/telemed/assistance.svg';
  /**
   * The empty default has neither title nor link, so a pop-up opened without a message still gets
   * a button that closes it.
   */
  readonly data = input<SupportMessage>({});

  /**
   * The kind is also the CSS class of the button: "update" changes its colours, and "update",
   * "open" and "video" make it pulse, while "close" stays still.
   */
  protected readonly action = computed(() => {
    const { title, link, link_button: label = '', video } = this.data();
    // The exact French title decides, and it is tested before the link: an update message leads to
    // the store page even when it carries a link or a video.
    if (title === 'Mise à jour') return { kind: 'update', icon: cloudDownloadOutline, label: this.texts().miseajour };
    // From here on a link is certain to be there, so "open" and "video" never occur without one.
    if (!link) return { kind: 'close', icon: closeOutline, label: this.texts().quitter };
    // The label is the message's own link_button, and an empty text when it brings none.
    return video ? { kind: 'video', icon: logoYoutube, label } : { kind: 'open', icon: openOutline, label };
  });

  protected act(): void {
    // The empty default only satisfies the type: the two branches that use the link are reached
    // only when it isn't empty.
    const { link = '' } = this.data();
    switch (this.action().kind) {
      case 'update':
        return this.appStore.openPage();
      case 'open':
        this.pages.open(link, { bars: false, fresh: true });
        return;
      case 'video': {
        const id = extratId(link);
        // Without an id nothing starts, and the pop-up stays as it is.
        if (id) this.videoService.startVideo(id);
        return;
      }
      // Takes the kind "close", the only one that closes the pop-up from here.
      default:
        void this.popUp.close();
    }
  }
}
