/*
 * Shows the message held by MessageNotices as a card and turns a tap into an open chat. The signal
 * newMsg is shared state: the card stands while it has a value, and open empties it before handing
 * over to Guide and Panels. The element with the status role stays in the page without a message,
 * so that screen readers already watch it when a card is put in.
 */
import { Component, inject } from '@angular/core';
import { Guide } from '../../core/guide.service';
import { texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { type ChatBanner, MessageNotices } from '../../live/message-notices.service';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';

/** A message that arrived while the app is open. A tap leads to its conversation. */
@Component({
  selector: 'app-new-message-card',
  imports: [FallbackPictureDirective],
  template: `
    <div role="status">
      @if (messageNotices.newMsg(); as message) {
        <button type="button" class="plain card" animate.enter="from-above" animate.leave="to-above" (click)="open(message)">
          <span class="small soft"><i></i>{{ texts().message }}</span>
          <span class="row">
            <img
              appFallbackPicture="assets/telemed/icon-user.svg"
              class="avatar"
              [src]="message.img || 'assets/telemed/icon-user.svg'"
              alt=""
            />
            <span class="grow"
              ><strong dir="auto">{{ message.name }}</strong
              ><span class="text" dir="auto">{{ message.txt }}</span></span
            >
          </span>
        </button>
      }
    </div>
  `,
  styles: `
    /* Under the header: the way back stays free, and so does what is being written below. */
    .card {
      position: fixed;
      z-index: var(--layer-news);
      inset-inline: 3%;
      inset-block-start: calc(64px + env(safe-area-inset-top));
      max-inline-size: 480px;
      margin-inline: auto;
      box-shadow: var(--shadow-high);
    }
    .row {
      margin-block-start: var(--space-2);
    }
    strong {
      display: block;
    }
    .text {
      display: -webkit-box;
      overflow: hidden;
      overflow-wrap: anywhere;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 3;
    }
    i {
      display: inline-block;
      inline-size: 8px;
      block-size: 8px;
      margin-inline-end: 8px;
      border-radius: 50%;
      background: var(--vantu-success);
    }
    .from-above {
      animation: drop 300ms ease-out;
    }
    .to-above {
      animation: drop 200ms ease-in reverse forwards;
      pointer-events: none;
    }
    @keyframes drop {
      from {
        opacity: 0;
        transform: translateY(-24px);
      }
    }
  `,
})
export class NewMessageCardComponent {
  private readonly guide = inject(Guide);
  private readonly panels = inject(Panels);
  protected readonly messageNotices = inject(MessageNotices);
  protected readonly texts = texts('controls');

  /**
   * Takes the banner's fields apart at the call, so they outlive the clearing of the signal. The
   * defaults stand in for undefined only: a banner with just id and name opens the chat with img
   * '' and specialite ''.
   */
  protected async open({ id, name, img = '', speciality = '' }: ChatBanner): Promise<void> {
    // First, so that the card leaves at once instead of staying over the chat, and tappable a
    // second time, while the steps below are awaited.
    this.messageNotices.newMsg.set(null);
    // The chat is passed as a function, which leaves it to Guide when to open it. Here the names
    // change to those the panel takes: name becomes nom, speciality becomes specialite.
    await this.guide.go(() => this.panels.chat({ id, nom: name, specialite: speciality, img }));
  }
}
