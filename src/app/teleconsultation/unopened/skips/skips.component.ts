/*
 * Plays short films in a row of slides that the user swipes through. One signal, `currentSlide`,
 * holds the place in view: the swipe directive reports a new index, the signal takes it, and from
 * there it decides which slide has a video element and which dot is lit, and goes back into the
 * directive. The button under the slides closes the pop-up at any slide.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { PopUp } from '../../../core/pop-ups.service';
import { SwipePanelsDirective } from '../../../ui/panels/swipe-panels.directive';

/** Shows in four short films how a teleconsultation goes. */
@Component({
  selector: 'app-skips',
  imports: [IonButton, SwipePanelsDirective],
  template: `
    <div class="slides" [appSwipePanels]="currentSlide()" [count]="videos.length" (swiped)="currentSlide.set($event)">
      @for (video of videos; track video) {
        <div class="slide">
          <!-- Only the slide in view holds its film: it starts anew each time. Without the property it would not start by itself. -->
          @if (currentSlide() === $index) {
            <video [src]="'assets/videos/' + video + '.mp4'" [muted]="true" autoplay loop playsinline></video>
          }
        </div>
      }
    </div>
    <div class="dots" aria-hidden="true">
      @for (video of videos; track video) {
        <i [class.on]="currentSlide() === $index"></i>
      }
    </div>
    <ion-button fill="clear" (click)="popUp.close()">Passer</ion-button>
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      block-size: 100%;
      background: #fff;
    }
    .slides {
      position: relative;
      display: flex;
      block-size: 100%;
      overflow: auto hidden;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    .slide {
      display: flex;
      flex: 0 0 100%;
      align-items: center;
      justify-content: center;
      scroll-snap-align: start;
      scroll-snap-stop: always;
    }
    video {
      inline-size: 100%;
      max-block-size: 100%;
      animation: fade-from-nothing 1s ease-out;
    }
    .dots {
      position: absolute;
      inset-inline: 0;
      inset-block-end: calc(28px + env(safe-area-inset-bottom));
      display: flex;
      justify-content: center;
      gap: var(--space-2);
    }
    i {
      inline-size: 8px;
      block-size: 8px;
      border-radius: 50%;
      background: #000;
      opacity: 0.2;
    }
    .on {
      opacity: 1;
    }
    ion-button {
      position: absolute;
      inset-inline-end: 20px;
      inset-block-end: calc(8px + env(safe-area-inset-bottom));
    }
  `,
})
export class SkipsComponent {
  /**
   * Not optional, so the component can be created only where a `PopUp` is provided. The template
   * calls it directly, hence `protected` and not `private`.
   */
  protected readonly popUp = inject(PopUp);
  /**
   * File names without folder and ending, in the order shown: `v2` becomes `assets/videos/v2.mp4`
   * and comes first. The slides, the dots and the directive's count all follow from this list, so
   * a film is added here alone. The names must differ, because both loops track by them.
   */
  protected readonly videos = ['v2', 'v1', 'v3', 'v4'];
  /**
   * Counts from 0, like `$index`. Going from 0 to 1 removes the element for `v2` and creates the
   * one for `v1`.
   */
  protected readonly currentSlide = signal(0);
}
