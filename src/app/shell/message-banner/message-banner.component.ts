/*
 * Draws whatever line the socket service currently holds and keeps no copy or timer. The banner
 * appears when that signal gets a value and leaves when it is emptied, which has to happen outside
 * this component. Touches pass through it to the page below.
 */
import { Component, inject } from '@angular/core';
import { chatbubbleEllipses } from 'ionicons/icons';
import { IonIcon } from '../../ui/ion-icon';
import { SocketGlobalService } from '../../live/socket-global.service';

/** The chat line that has just come in. */
@Component({
  selector: 'app-message-banner',
  imports: [IonIcon],
  template: `
    @if (line(); as line) {
      <div class="banner" role="status" dir="auto" animate.enter="msg-in" animate.leave="msg-out">
        <strong>{{ line.from_name }}</strong>
        <p><ion-icon [icon]="bubble" /><span>{{ line.message }}</span></p>
      </div>
    }
  `,
  styleUrl: '../../ui/floating.css',
  styles: `
    .banner {
      position: fixed;
      z-index: var(--layer-banner);
      inset-inline: var(--space-4);
      inset-block-end: calc(8% + 76px);
      max-inline-size: 480px;
      margin-inline: auto;
      padding: var(--space-3) var(--space-4);
      border-radius: var(--radius);
      background: var(--vantu-card);
      box-shadow: var(--shadow-high);
      pointer-events: none;
    }
    strong { display: block; font-size: 0.875rem; text-align: center }
    p { display: flex; align-items: flex-start; gap: var(--space-2); margin-block-start: var(--space-2); padding: var(--space-3); border-radius: var(--radius-small); background: var(--vantu-accent-soft); overflow-wrap: anywhere }
    p span { display: -webkit-box; overflow: hidden; -webkit-box-orient: vertical; -webkit-line-clamp: 3 }
    ion-icon { flex: none; margin-block-start: 2px; color: var(--vantu-accent); font-size: 20px }
  `,
})
export class MessageBannerComponent {
  protected readonly bubble = chatbubbleEllipses;
  private readonly socket = inject(SocketGlobalService);
  /**
   * The service's own signal, not a copy, so writing to it here would change it for its other
   * readers. If one line directly replaces another, the same element stays and the entry animation
   * does not run again. Must stay below socket, since fields are initialised in order.
   */
  protected readonly line = this.socket.doctor_new_msg;
}
