import { Component, inject } from '@angular/core';
import { StoreService } from '../../core/store.service';
import { FallbackPictureDirective } from '../../ui/fallback-picture.directive';
import { CnxComponent } from '../cnx/cnx.component';
import { texts } from '../../core/language.service';

/** A chat message that arrived while the app is open: a strip, and a card with the sender. */
@Component({
  selector: 'app-new-message-strip',
  imports: [FallbackPictureDirective, CnxComponent],
  template: `
    @if (bus.newMsg.value; as message) {
      <app-cnx [msg]="texts().message" colors="var(--vantu-success)" />
      <div class="card" animate.enter="msg-in" animate.leave="msg-out">
        <p class="small soft"><i></i>{{ texts().message }}</p>
        <div class="row">
          <img appFallbackPicture="assets/telemed/noimg.svg" class="avatar" [src]="message.img" alt="" />
          <div class="grow"><strong dir="auto">{{ message.name }}</strong><p dir="auto">{{ message.txt }}</p></div>
        </div>
      </div>
    }
  `,
  styleUrl: '../../ui/floating.css',
  styles: `
    app-cnx { position: fixed; z-index: var(--layer-news); inset-inline: 0; inset-block-start: 0; padding-block-start: calc(var(--space-2) + env(safe-area-inset-top)) }
    .card { position: fixed; z-index: var(--layer-news); inset-inline: 3%; inset-block-start: calc(44px + env(safe-area-inset-top)); box-shadow: var(--shadow-high) }
    .row { margin-block-start: var(--space-2) }
    .row p { display: -webkit-box; overflow: hidden; -webkit-box-orient: vertical; -webkit-line-clamp: 3 }
    i { display: inline-block; inline-size: 8px; block-size: 8px; margin-inline-end: 8px; border-radius: 50%; background: var(--vantu-success) }
  `,
})
export class NewMessageStripComponent {
  protected readonly texts = texts('controls');
  protected readonly bus = inject(StoreService);
}
