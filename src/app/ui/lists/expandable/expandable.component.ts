import { afterNextRender, Component, input, signal } from '@angular/core';

/** A panel that shows or hides what the host places in it. */
@Component({
  selector: 'app-expandable',
  template: `
    <div class="wrapper" [class.collapsed]="!expanded()" [inert]="!expanded()" [style.max-block-size]="limit()">
      @if (backdrop()) { <div class="dim" (click)="$event.stopPropagation()"></div> }
      <ng-content />
    </div>
  `,
  styles: `
    :host { display: block }
    .wrapper { position: relative; overflow: hidden; transition: max-block-size 0.1s ease-in }
    .collapsed { max-block-size: 0 !important }
    .dim { position: absolute; inset: 0; z-index: var(--layer-above); background: #000; opacity: 0.3 }
  `,
})
export class ExpandableComponent {
  readonly expanded = input(false);
  readonly backdrop = input(false);
  /** The height limit of the open panel, as it was when the panel was first shown; "auto" sets none. */
  readonly expandHeight = input('150px');
  protected readonly limit = signal<string | null>(null);

  constructor() {
    afterNextRender(() => this.limit.set(this.expandHeight() === 'auto' ? 'none' : this.expandHeight()));
  }
}
