import { Component, input } from '@angular/core';

/** A panel that shows or hides what the host places in it. */
@Component({
  selector: 'app-expandable',
  template: `
    <div class="wrapper" [class.collapsed]="!expanded()" [inert]="!expanded()" [style.max-block-size]="expandHeight()"><ng-content /></div>
  `,
  styles: `
    :host {
      display: block;
    }
    .wrapper {
      position: relative;
      overflow: hidden;
      transition: max-block-size 0.1s ease-in;
    }
    .collapsed {
      max-block-size: 0 !important;
    }
  `,
})
export class ExpandableComponent {
  readonly expanded = input(false);
  /** How high the open panel may be, which lets it unfold; "auto" sets no limit. */
  readonly expandHeight = input.required<string>();
}
