/*
 * Draws a form for a repeating appointment from two sources: the chosen unit and one reference
 * moment. The unit decides which extra block the template shows, weekday checkboxes for 'semaine'
 * or a monthly rule for 'mois', and nothing extra for the other two. The date texts all derive
 * from the reference, so a new dataTermine refreshes them together. The date picker receives
 * enteredDate instead.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import dayjs from 'dayjs';
import { slashDateTime } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';

type Unit = 'jour' | 'semaine' | 'mois' | 'an';

/** How an appointment could repeat. Nothing reads the answers yet. */
@Component({
  selector: 'app-multidates',
  imports: [IonCheckbox, IonSelect, IonSelectOption],
  template: `
    <h2>Fréquence de répetation</h2>
    <div class="row">
      <label class="grow">Nombre de Répétition <input type="number" min="1" placeholder="écrire ici" /></label>
      <ion-select interface="popover" aria-label="Unité" [value]="unit()" (ionChange)="SelectChange($event.detail.value)">
        <ion-select-option value="jour">Jour</ion-select-option>
        <ion-select-option value="semaine">Semaine</ion-select-option>
        <ion-select-option value="mois">Mois</ion-select-option>
        <ion-select-option value="an">An</ion-select-option>
      </ion-select>
    </div>
    @if (unit() === 'semaine') {
      <p>Rappels le</p>
      <div class="days">
        @for (day of weekdays; track day) {
          <ion-checkbox labelPlacement="end" [checked]="!$index">{{ day }}</ion-checkbox>
        }
      </div>
    }
    @if (unit() === 'mois') {
      <ion-select interface="popover" label="Rappels le" labelPlacement="stacked" [value]="1">
        <ion-select-option [value]="1">Le {{ reference().date() }} de chaque mois</ion-select-option>
        <ion-select-option [value]="2">Le {{ rank() }} {{ reference().format('dddd') }} ,chaque mois</ion-select-option>
      </ion-select>
    }
    <fieldset>
      <legend>Se termine</legend>
      <label><input type="radio" name="end" checked /> Jamais</label>
      <label><input type="radio" name="end" /> Le <input readonly [value]="end()" (click)="presentPopover($event)" /></label>
      <label><input type="radio" name="end" /> Aprés <input type="number" min="1" placeholder="écrire ici" /> occurrence</label>
    </fieldset>
  `,
  styles: `
    :host,
    fieldset {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    fieldset {
      padding: 0;
      border: 0;
    }
    .days {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2) var(--space-4);
    }
    input:not([type='radio']) {
      min-block-size: 40px;
      max-inline-size: 160px;
      padding-inline: var(--space-2);
      border: 1px solid var(--vantu-line);
      border-radius: var(--radius-small);
      font: inherit;
    }
  `,
})
export class MultidatesComponent {
  private readonly popUps = inject(PopUps);

  /** What the series is reckoned from. */
  readonly dataTermine = input<string>();
  readonly enteredDate = input<Date | null>(null);

  /**
   * The template ticks index 0, so Lundi starts checked; a different first entry would move that
   * tick.
   */
  protected readonly weekdays = ['Lundi', 'Mardi', 'Mercredi', 'Jeudi', 'Vendredi', 'Samedi', 'Dimanche'];
  /**
   * Starting with 'semaine' makes the weekday checkboxes part of the first drawing.
   */
  protected readonly unit = signal<Unit>('semaine');
  /**
   * Without dataTermine, dayjs(undefined) gives the present moment. The monthly options read this
   * date: on the 15th, rank takes floor((15 - 1) / 7) = 2 and so shows '3e', while the 7th still
   * gives '1er'.
   */
  protected readonly reference = computed(() => dayjs(this.dataTermine()).locale('fr'));
  protected readonly end = computed(() => slashDateTime(this.reference()));
  /** Which one of its weekday the date is within its month. */
  protected readonly rank = computed(() => ['1er', '2e', '3e', '4e', '5e'][Math.floor((this.reference().date() - 1) / 7)]);

  protected SelectChange(unit: Unit): void {
    // Changing the unit removes the block of the previous one. Ticks made there are not kept:
    // coming back to 'semaine' draws fresh checkboxes with Lundi ticked.
    this.unit.set(unit);
  }

  protected presentPopover(event: Event): void {
    // The picker's code is imported only when the field is clicked. The click event goes along as
    // an option, and a missing enteredDate reaches the picker as null.
    void this.popUps.popover(
      () => import('../datepicker/datepicker.component').then((m) => m.DatepikerComponent),
      { date: this.enteredDate() },
      { event },
    );
  }
}
