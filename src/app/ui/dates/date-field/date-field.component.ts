import { Component, ElementRef, inject, input, output } from '@angular/core';
import { calendarOutline } from 'ionicons/icons';
import { PopUps } from '../../../core/pop-ups.service';
import { IonIcon } from '../../pictures/ion-icon';

/** A date among the fields of a form; a tap opens wheels to choose another one. */
@Component({
  selector: 'app-date-field',
  imports: [IonIcon],
  template: `
    <button type="button" class="plain" [class.filled]="value() || example()" [class.wrong]="wrong()" (click)="choose()">
      <span class="grow"
        ><span>{{ label() }}</span
        ><strong dir="ltr" [class.soft]="!value()">{{ value() || example() }}</strong></span
      ><ion-icon [icon]="icon" />
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      inline-size: 100%;
      min-block-size: 3.75rem;
      padding-inline: var(--space-4);
      border: 1px solid #8698a5;
      border-radius: var(--radius-small);
      background: var(--vantu-card);
      font-size: 1.0625rem;
    }
    .grow {
      display: grid;
      justify-items: start;
    }
    .grow span {
      color: var(--vantu-ink-soft);
    }
    .filled span span {
      font-size: 0.85rem;
    }
    strong {
      font-weight: 400;
      white-space: nowrap;
    }
    ion-icon {
      flex: none;
      color: var(--vantu-ink-soft);
      font-size: 24px;
    }
    .wrong {
      border-color: var(--vantu-danger);
    }
    .wrong .grow span {
      color: var(--vantu-danger);
    }
  `,
})
export class DateFieldComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly popUps = inject(PopUps);
  readonly label = input.required<string>();
  /** As its form writes it. */
  readonly value = input<string | null>();
  /** Stands in the empty field. */
  readonly example = input('');
  readonly wrong = input(false);
  /** Where the wheels begin, the first and last day they offer, and whether they have a time, as `DateChoiceComponent` takes them. */
  readonly start = input.required<string>();
  readonly earliest = input<string>();
  readonly latest = input<string>();
  readonly time = input(false);
  /** "dd/MM/yyyy", with the time behind it if there is one. */
  readonly chosen = output<string>();

  protected readonly icon = calendarOutline;

  protected async choose(): Promise<void> {
    const { start, earliest, latest, time } = this;
    const french = this.host.closest('[lang]')?.getAttribute('lang') === 'fr';
    const date = await this.popUps.popover(
      () => import('../date-choice/date-choice.component').then((m) => m.DateChoiceComponent),
      { start: start(), earliest: earliest(), latest: latest(), time: time(), french },
      { cssClass: 'wide' },
    ).closed;
    if (date) this.chosen.emit(date);
  }
}
