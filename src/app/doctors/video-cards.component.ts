/*
 * Shows a picture button for each video it is given and hands the id of the tapped one to the
 * `Videos` service, which opens the player. It loads nothing itself: titles and pictures must
 * already be in the items. The picture has an empty `alt`, so the button's label, built from a
 * translated word and the title, is what a screen reader speaks.
 */
import { Component, inject, input } from '@angular/core';
import { play } from 'ionicons/icons';
import { texts } from '../core/language.service';
import type { VideoItem } from '../records/video';
import { IonIcon } from '../ui/pictures/ion-icon';
import { Videos } from './videos.service';

/** Doctors' videos: a tap plays one. */
@Component({
  selector: 'app-video-cards',
  imports: [IonIcon],
  template: `
    @for (video of videos(); track $index) {
      <button
        type="button"
        class="plain"
        [attr.aria-label]="texts().lire + ' : ' + video.title"
        (click)="videoService.startVideo(video.id)"
      >
        <img [src]="video.img" alt="" loading="lazy" /><ion-icon [icon]="play" />
      </button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    button {
      position: relative;
      display: grid;
      overflow: hidden;
      border-radius: var(--radius);
      background: var(--vantu-line);
      box-shadow: var(--shadow);
    }
    img {
      display: block;
      inline-size: 100%;
      aspect-ratio: 16 / 9;
      object-fit: cover;
    }
    ion-icon {
      position: absolute;
      place-self: center;
      padding: 16px 14px 16px 18px;
      border-radius: 50%;
      background: rgb(16 24 31 / 70%);
      color: #fff;
      font-size: 30px;
    }
  `,
})
export class VideoCardsComponent {
  protected readonly videoService = inject(Videos);
  /**
   * Has no room for the nulls that `Videos.items` can give; they must be dropped before the list
   * comes here.
   */
  readonly videos = input.required<readonly VideoItem[]>();
  protected readonly texts = texts('doc-detais');
  protected readonly play = play;
}
