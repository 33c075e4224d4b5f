/*
 * Fetches a page's class on demand and creates it inside the pane, with its inputs bound. The work
 * starts by itself once the pane is rendered and afterAnswer has resolved; the template follows
 * the Reading to show grey cards or a failure, whose again event runs open once more.
 */
import { afterNextRender, Component, DestroyRef, inject, input, inputBinding, type Type, viewChild, ViewContainerRef } from '@angular/core';
import { afterAnswer } from '../../core/after-answer';
import { Reading } from '../../core/reading';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import type { PanePage } from './panes';

/** Loads a page and shows it as a part of the dashboard. */
@Component({
  selector: 'app-pane',
  imports: [LoadFailedComponent, SkeletonListComponent],
  template: `
    <ng-container #place />
    @if (loaded.failed()) {
      <app-load-failed (again)="open()" />
    }
    @if (loaded.busy()) {
      <div class="column"><app-skeleton-list /></div>
    }
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      background: var(--vantu-page);
    }
    /* The grey cards wait a moment: a page that was opened before comes at once. */
    .column {
      animation: fade-from-nothing 200ms 300ms backwards;
    }
  `,
})
export class PaneComponent {
  readonly page = input.required<PanePage>();
  protected readonly loaded = new Reading<Type<unknown>>();
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  constructor() {
    const life = inject(DestroyRef);
    // The place to fill can only be read once the view exists, hence the wait for a render. The
    // pane may be left during the second wait, so destroyed is checked before a load is begun.
    afterNextRender(() => void afterAnswer().then(() => (life.destroyed ? undefined : this.open())));
    life.onDestroy(() => this.loaded.drop());
  }

  protected async open(): Promise<void> {
    const { load, inputs } = this.page();
    const type = await this.loaded.read(load());
    // Without a class there is nothing to create, and the place stays empty.
    if (!type) return;
    // Each getter returns the value read when open ran, so a later change of page doesn't reach a
    // page already created. Inputs { index: 2, pane: true } give two bindings.
    const bindings = Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value));
    const { location } = this.place().createComponent(type, { bindings });
    // As in the app's own outlet, the page fills its place.
    (location.nativeElement as HTMLElement).classList.add('ion-page');
  }
}
