import { afterNextRender, Component, DestroyRef, inject, input, inputBinding, signal, viewChild, ViewContainerRef } from '@angular/core';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import type { PanePage } from './panes';

/** Loads a page and shows it as a part of the dashboard. */
@Component({
  selector: 'app-pane',
  imports: [LoadFailedComponent, SkeletonListComponent],
  template: `
    <ng-container #place />
    @if (state() === 'failed') { <app-load-failed (again)="open()" /> }
    @if (state() === 'loading') { <div class="column"><app-skeleton-list /></div> }
  `,
  styles: `:host { position: absolute; inset: 0; background: var(--vantu-page) }`,
})
export class PaneComponent {
  readonly page = input.required<PanePage>();
  protected readonly state = signal<'loading' | 'failed' | 'there'>('loading');
  private readonly place = viewChild.required('place', { read: ViewContainerRef });
  private readonly left = inject(DestroyRef);

  constructor() {
    afterNextRender(() => void this.open());
  }

  protected async open(): Promise<void> {
    this.state.set('loading');
    const { load, inputs } = this.page();
    const type = await load().catch(() => null);
    if (this.left.destroyed) return;
    this.state.set(type ? 'there' : 'failed');
    if (!type) return;
    const bindings = Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value));
    const { location } = this.place().createComponent(type, { bindings });
    // As in the app's own outlet: it fills its place.
    (location.nativeElement as HTMLElement).classList.add('ion-page');
  }
}
