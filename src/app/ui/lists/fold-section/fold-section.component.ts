import { Component, input, output } from '@angular/core';
import { chevronDown } from 'ionicons/icons';
import { IonIcon } from '../../pictures/ion-icon';
import { ExpandableComponent } from '../expandable/expandable.component';
import { MenuRowComponent } from '../menu-row/menu-row.component';

/** A part of an account page under its title, which folds it out and in. What was typed in it stays. */
@Component({
  selector: 'app-fold-section',
  imports: [ExpandableComponent, IonIcon, MenuRowComponent],
  template: `
    <h2 #head>
      <button app-menu-row [sign]="icon()" [attr.aria-expanded]="open()" (click)="fold.emit(head)">
        {{ title() }}<ion-icon end [class.up]="open()" [icon]="chevron" />
      </button>
    </h2>
    <app-expandable [expanded]="open()" expandHeight="auto"
      ><div class="body"><ng-content /></div
    ></app-expandable>
  `,
  styles: `
    :host {
      display: block;
    }
    h2 {
      font-size: 1rem;
      font-weight: 400;
    }
    ion-icon {
      flex: none;
      color: var(--vantu-ink-soft);
      font-size: 20px;
      transition: rotate 0.15s;
    }
    .up {
      rotate: 180deg;
    }
    .body {
      padding: var(--space-3) var(--space-4) var(--space-4);
    }
  `,
})
export class FoldSectionComponent {
  readonly icon = input.required<string>();
  readonly title = input.required<string>();
  readonly open = input.required<boolean>();
  /** The title was tapped: here is its element. */
  readonly fold = output<HTMLElement>();
  protected readonly chevron = chevronDown;
}
