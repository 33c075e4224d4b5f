/*
 * Shows a list of pictures in a swiper, with a button to close and, where the host allows it,
 * buttons to delete and share. The list and the position are kept here as writable signals that
 * start from the inputs. The swiper reports each slide change to `change()`, and deleting and
 * sharing both act on the picture at the position kept there. A deletion shortens the list,
 * corrects the position and closes the pop-up when nothing is left.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { closeOutline, shareSocialOutline, trashOutline } from 'ionicons/icons';
import { LanguageService, texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import { Files } from '../../../device/files';
import { IonIcon } from '../../pictures/ion-icon';
import { LazyImageDirective } from '../../pictures/lazy-image.directive';
import { SwiperComponent } from '../../pictures/swiper/swiper.component';

/** Pictures full screen, one after the other. */
@Component({
  selector: 'app-image-show',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonToolbar, LazyImageDirective, SwiperComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="end">
          @if (remove()) {
            <ion-button color="danger" [attr.aria-label]="texts().supprimerPhoto" (click)="delete()"
              ><ion-icon slot="icon-only" [icon]="trash"
            /></ion-button>
          }
          @if (share()) {
            <ion-button [attr.aria-label]="texts().partager" (click)="send()"><ion-icon slot="icon-only" [icon]="shareIcon" /></ion-button>
          }
          <ion-button [attr.aria-label]="texts().fermer" (click)="close()"><ion-icon slot="icon-only" [icon]="closeIcon" /></ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false">
      @if (entered()) {
        <app-swiper
          swiperClass="image-show"
          [swiperTimeout]="0"
          [direcrion]="direction()"
          [options]="options()"
          [SwiperTemplate]="pages"
          (beforeSlideChangeStart)="change($event.swiper.activeIndex)"
        />
      }
    </ion-content>
    <ng-template #pages>
      @for (image of shown(); track $index) {
        <div class="swiper-slide"><img [appLazy]="image" alt="image to show" /></div>
      }
    </ng-template>
  `,
  styles: `
    ion-content {
      --background: rgb(16 24 31 / 94%);
    }
    .swiper-slide {
      display: flex;
      align-items: center;
      block-size: calc(100dvh - 60px);
    }
    img {
      inline-size: 100%;
      max-block-size: 100%;
      object-fit: contain;
    }
  `,
})
export class ImageShowComponent {
  private readonly files = inject(Files);
  private readonly popUp = inject(PopUp);

  readonly images = input.required<readonly string[]>();
  /** The picture to begin with. */
  readonly index = input(0);
  /** Deletes a picture for good; false when it stays. Without this function there is no button for that. */
  readonly remove = input<(image: string) => Promise<boolean>>();
  /** Pictures that hold themselves can be handed to another app. */
  readonly share = input(false);

  /** Before the modal has its size, the first picture would seem to be in view, and be fetched. */
  protected readonly entered = signal(false);
  /**
   * Writable, so that a deletion shortens the list here while the host's array stays as it was. A
   * new array from the host replaces this list, local deletions included.
   */
  protected readonly shown = linkedSignal(() => this.images());
  protected readonly position = linkedSignal(() => this.index());
  /**
   * `initialSlide` follows the input and not `position`, because the swiper reads its options only
   * when it is created. `observer` makes Swiper update itself when a deletion takes a slide out of
   * the DOM.
   */
  protected readonly options = computed(() => ({ initialSlide: this.index(), observer: true }));
  protected readonly direction = inject(LanguageService).direction;
  protected readonly texts = texts('controls');
  protected readonly closeIcon = closeOutline;
  protected readonly trash = trashOutline;
  protected readonly shareIcon = shareSocialOutline;

  ionViewDidEnter(): void {
    this.entered.set(true);
  }

  protected change(position: number): void {
    this.position.set(position);
  }

  protected async delete(): Promise<void> {
    // The picture is fixed before the wait, so a swipe while `remove` is running doesn't change
    // which one leaves the list.
    const image = this.shown()[this.position()];
    if (image === undefined || !(await this.remove()?.(image))) return;
    // Compares by value: an address that is in the list twice loses both its slides.
    this.shown.update((images) => images.filter((other) => other !== image));
    // The index stays, so the following picture moves into view, unless the last one went. With
    // three pictures and position 2, two remain and min(2, 1) gives 1. For an empty list the inner
    // max turns -1 into 0.
    this.position.update((at) => Math.min(at, Math.max(this.shown().length - 1, 0)));
    if (!this.shown().length) this.close();
  }

  protected async send(): Promise<void> {
    await this.files.openData(this.shown()[this.position()] ?? '', true);
  }

  protected close(): void {
    void this.popUp.close();
  }
}
