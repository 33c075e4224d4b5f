import { afterRenderEffect, Component, ElementRef, inject, input, linkedSignal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { comesBack } from '../../../core/comes-back';
import { texts } from '../../../core/language.service';
import { scrollerOf, toFirstRow } from '../../bars/scroll-area';
import { LoadFailedComponent } from '../load-failed/load-failed.component';
import { SkeletonListComponent } from '../skeleton-list/skeleton-list.component';
import type { Pages } from './paged-list';

/**
 * A list in pages: the host draws its rows inside, with an `app-empty-state` for a list without any, and an element
 * marked `skeleton` where the usual grey cards don't fit. What is pinned above the list is its `scroll-margin-block-start`.
 */
@Component({
  selector: 'app-paged-list',
  imports: [IonButton, IonSpinner, LoadFailedComponent, SkeletonListComponent],
  template: `
    <ng-content />
    @switch (shown()) {
      @case ('waiting') {
        <ng-content select="[skeleton]"><app-skeleton-list /></ng-content>
      }
      @case ('empty') {
        <ng-content select="app-empty-state" />
      }
      @case ('failed') {
        <app-load-failed (again)="list().more()" />
      }
      @case ('next') {
        <div class="next" aria-hidden="true"><ion-spinner /></div>
      }
      @case ('next failed') {
        <div class="next" role="alert" dir="auto"
          >{{ texts().title }} <ion-button fill="clear" (click)="list().more()">{{ controls().reessayer }}</ion-button></div
        >
      }
    }
    <i #end></i>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: inherit;
    }
    .next {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: center;
      min-block-size: var(--touch);
    }
    /* What comes at once needs no sign. */
    ion-spinner {
      animation: fade-from-nothing 200ms 400ms backwards;
    }
  `,
})
export class PagedListComponent {
  readonly list = input.required<Pages>();
  protected readonly texts = texts('load-failed');
  protected readonly controls = texts('controls');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly end = viewChild.required<ElementRef<HTMLElement>>('end');
  private query: unknown;

  /** Below the rows. While a list that is here to its end is read again nothing comes there: its last rows would move. */
  protected readonly shown = linkedSignal({
    source: () => [this.list().state(), this.list().rows().length] as const,
    computation: ([state, rows], before?: { value: string }): string => {
      if (state === 'end') return rows ? 'all' : 'empty';
      if (state === 'failed') return rows ? 'next failed' : 'failed';
      if (!rows) return 'waiting';
      return state === 'loading' && before?.value === 'all' ? 'all' : 'next';
    },
  });

  constructor() {
    afterRenderEffect(() => {
      const query = this.list().query();
      if (this.query && query !== this.query) void toFirstRow(this.host);
      this.query = query;
    });
    this.keepPlace();
    comesBack().subscribe(() => this.shown() === 'next failed' && void this.list().more());
    afterRenderEffect((onCleanup) => {
      // A page may bring too little to fill the screen: each one looks anew whether the end is near.
      this.list().rows();
      if (this.list().state() !== 'more') return;
      let observer: IntersectionObserver | undefined;
      let over = false;
      void scrollerOf(this.host).then((root) => {
        if (over) return;
        observer = new IntersectionObserver((changes) => changes.some((change) => change.isIntersecting) && this.list().more(), {
          root,
          rootMargin: '0px 0px 100%',
        });
        observer.observe(this.end().nativeElement);
      });
      onCleanup(() => {
        over = true;
        observer?.disconnect();
      });
    });
  }

  /** Whoever works down the rows by keyboard goes on with the next row when one has gone. */
  private keepPlace(): void {
    const buttons = () => [...this.host.querySelectorAll<HTMLElement>('button, ion-button')];
    let place = -1;
    // A click that no pointer has made counts none.
    this.host.addEventListener('click', ({ detail, target }) => (place = detail ? -1 : buttons().indexOf(target as HTMLElement)));
    afterRenderEffect(() => {
      this.list().rows();
      if (place < 0 || document.activeElement !== document.body) return;
      const next = buttons()[place];
      (next?.shadowRoot?.querySelector('button') ?? next)?.focus();
    });
  }
}
