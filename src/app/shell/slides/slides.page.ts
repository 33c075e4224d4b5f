import { Component, ElementRef, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';

const slides = [
  {
    picture: 'assets/slides/Slide1_logo.svg',
    title: 'Le Premier réseau médical professionnel en Tunisie',
    text: 'Vantu est une plateforme médicale qui met en relation le patient et le médecin à travers plusieurs services qui lui sont proposés',
  },
  {
    picture: 'assets/slides/Slide2_logo.svg',
    title: 'Prise de RDV en ligne',
    text: 'Vantu propose la prise de rdv en ligne pour le patient sur la plateforme.',
  },
  {
    picture: 'assets/slides/Slide2_logo.svg',
    title: 'Rappel par SMS',
    text: 'Vantu Un SMS de confirmation du médecin sera envoyé au patient avec un rappel du RDV par SMS avant 24h',
  },
];

/** Presents the platform to patients, in French. */
@Component({
  selector: 'app-slides',
  imports: [IonButton, IonContent],
  template: `
    <ion-content [scrollY]="false">
      <div #track class="track" tabindex="0" (scroll)="follow()">
        @for (slide of slides; track slide.title) {
          <section>
            <img [src]="slide.picture" alt="" />
            <h1>{{ slide.title }}</h1>
            <p class="soft">{{ slide.text }}</p>
          </section>
        }
      </div>
      <div class="dots" aria-hidden="true">
        @for (slide of slides; track slide.title) {
          <i [class.current]="$index === index()"></i>
        }
      </div>
      <ion-button fill="clear" (click)="skip()">Passer</ion-button>
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--vantu-card);
    }
    /* Ends above the dots: large letters scroll. */
    .track {
      display: flex;
      block-size: calc(100% - 104px - env(safe-area-inset-bottom));
      overflow-x: auto;
      overscroll-behavior-x: contain;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    section {
      display: flex;
      flex: none;
      flex-direction: column;
      align-items: center;
      justify-content: safe center;
      gap: var(--space-4);
      box-sizing: border-box;
      inline-size: 100%;
      padding: var(--space-6);
      overflow-y: auto;
      scroll-snap-align: center;
      scroll-snap-stop: always;
      text-align: center;
    }
    img {
      flex: none;
      max-block-size: 40vh;
      inline-size: min(280px, 100%);
    }
    .dots {
      position: absolute;
      inset-inline: 0;
      inset-block-end: calc(84px + env(safe-area-inset-bottom));
      display: flex;
      justify-content: center;
      gap: var(--space-2);
    }
    i {
      inline-size: 10px;
      block-size: 10px;
      border-radius: 5px;
      background: var(--vantu-line);
      transition: inline-size 200ms;
    }
    i.current {
      inline-size: 28px;
      background: var(--vantu-accent);
    }
    ion-button {
      position: absolute;
      inset-inline-end: var(--space-3);
      inset-block-end: calc(var(--space-3) + env(safe-area-inset-bottom));
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class SlidesPage {
  private readonly navigation = inject(NavController);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');
  protected readonly slides = slides;
  protected readonly index = signal(0);

  protected follow(): void {
    const { scrollLeft, clientWidth } = this.track().nativeElement;
    this.index.set(Math.round(scrollLeft / clientWidth));
  }

  protected skip(): void {
    void this.navigation.navigateRoot('/user-dashbord');
  }
}
