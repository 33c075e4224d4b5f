import { Component, input, output } from '@angular/core';

/** A switch that shows what holds: a tap only asks for the other side, and the host turns it when that was granted. */
@Component({
  selector: 'app-switch',
  template: `
    <button
      type="button"
      class="plain"
      role="switch"
      [attr.aria-label]="label()"
      [attr.aria-checked]="on()"
      [attr.aria-busy]="busy()"
      [disabled]="locked() || busy()"
      (click)="toggle.emit()"
    >
      <i></i>
    </button>
  `,
  styles: `
    :host {
      display: block;
      flex: none;
    }
    button {
      display: grid;
      place-items: center;
      inline-size: 56px;
    }
    i {
      position: relative;
      inline-size: 46px;
      block-size: 26px;
      border-radius: var(--radius-full);
      background: #8698a5;
      transition: background 0.2s;
    }
    i::after {
      position: absolute;
      inset-block-start: 3px;
      inset-inline-start: 3px;
      inline-size: 20px;
      block-size: 20px;
      border-radius: 50%;
      background: #fff;
      content: '';
      transition: inset-inline-start 0.2s;
    }
    [aria-checked='true'] i {
      background: var(--vantu-accent);
    }
    [aria-checked='true'] i::after {
      inset-inline-start: 23px;
    }
    [aria-busy='true'] i {
      opacity: 0.6;
    }
  `,
})
export class SwitchComponent {
  readonly label = input.required<string>();
  readonly on = input.required<boolean>();
  readonly busy = input(false);
  /** The switch can't be turned from here. */
  readonly locked = input(false);
  readonly toggle = output();
}
