import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouteConfigLoadStart, Router } from '@angular/router';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { map } from 'rxjs';
import { Guide } from '../../core/guide.service';
import { texts } from '../../core/language.service';
import { Loading } from '../../core/loading.service';

/** Says that a tapped link or message is being opened, or that a screen is slow to come. Whoever doesn't want to wait simply goes on. */
@Component({
  selector: 'app-searching-sign',
  imports: [IonSpinner],
  template: `
    <div role="status">
      @if (guide.searching() || slow()) {
        <p [class.late]="!guide.searching()"><ion-spinner aria-hidden="true" />{{ texts().text }}</p>
      }
    </div>
  `,
  styles: `
    p {
      position: fixed;
      z-index: var(--layer-news);
      inset-inline: 3%;
      inset-block-start: calc(64px + env(safe-area-inset-top));
      display: flex;
      align-items: center;
      gap: var(--space-3);
      inline-size: fit-content;
      padding: var(--space-3) var(--space-5);
      border-radius: var(--radius-large);
      margin: 0 auto;
      background: var(--vantu-ink);
      color: #fff;
      box-shadow: var(--shadow-high);
      pointer-events: none;
      animation: appear 200ms 150ms both;
    }
    /* Most screens are there before. */
    .late {
      animation-delay: 500ms;
    }
    ion-spinner {
      flex-shrink: 0;
      color: inherit;
    }
    @keyframes appear {
      from {
        visibility: hidden;
        opacity: 0;
      }
    }
  `,
})
export class SearchingSignComponent {
  protected readonly guide = inject(Guide);
  private readonly loading = inject(Loading);
  private readonly router = inject(Router);
  private readonly page = toSignal(this.router.events.pipe(map((event) => event instanceof RouteConfigLoadStart)));
  /** In a browser a screen or a panel may be long on its way. A start has a sign of its own. */
  protected readonly slow = computed(() => (this.page() || this.loading.fetching()) && this.router.navigated);
  protected readonly texts = texts('config-loading');
}
