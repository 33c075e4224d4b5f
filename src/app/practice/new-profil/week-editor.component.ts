/*
 * Shows one season's week as a card for each day and turns each tap into a new week for
 * ProfileEditor. The rows are computed from the editor's week, so there is no local copy to keep
 * in step: a handler passes the present rows to a function of practice-week, gives the result to
 * editWeek under the same season, and the rows follow from that. A handler that finds nothing
 * changed leaves the editor alone.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { PopUps } from '../../core/pop-ups.service';
import type { Hours } from '../../doctors/opening-hours';
import type { Season } from '../../records/doctor-profile';
import { appforAll, changeCheck, DayRow, monday, parseToArray, setHours, understood } from './practice-week';
import { ProfileEditor } from './profile-editor.service';

/** A week day by day: whether the doctor works, in one session or two, and when. */
@Component({
  selector: 'app-week-editor',
  imports: [IonButton, IonToggle],
  template: `
    @for (row of rows(); track row.day) {
      <div class="card" role="group" [attr.aria-label]="row.day">
        <ion-toggle justify="space-between" [checked]="row.seance > 0" (ionChange)="setClosed($event.detail.checked, row)"
          ><b>{{ row.day }}</b></ion-toggle
        >
        @if (row.seance && !withoutHours()) {
          <div class="line">
            <span>Séance</span>
            <div class="choice" role="radiogroup" aria-label="Séance">
              @for (kind of kinds; track kind.value) {
                @let chosen = row.seance === kind.value;
                <button
                  type="button"
                  role="radio"
                  class="plain"
                  [class.chosen]="chosen"
                  [attr.aria-checked]="chosen"
                  (click)="changeCheck(row, kind.value)"
                  >{{ kind.name }}</button
                >
              }
            </div>
          </div>
          @for (session of row.times; track $index) {
            @if (session) {
              <div class="line">
                <span>{{ $index ? '2em séance' : '1er. séance' }}</span>
                <div class="times">
                  <button
                    type="button"
                    class="plain"
                    [attr.aria-label]="'De ' + session.start"
                    (click)="setHours(row, $index, 'start', session)"
                    >{{ session.start }}</button
                  >
                  –
                  <button
                    type="button"
                    class="plain"
                    [attr.aria-label]="'À ' + session.end"
                    (click)="setHours(row, $index, 'end', session)"
                    >{{ session.end }}</button
                  >
                </div>
                @if (understood(session); as remark) {
                  <p class="remark" role="status">{{ remark }}</p>
                }
              </div>
            }
          }
        }
        @if (row.day === monday) {
          <ion-button fill="clear" size="small" (click)="appforAll()">Applicable toute la semaine</ion-button>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    .card {
      padding-block: var(--space-2);
    }
    ion-toggle {
      inline-size: 100%;
      padding-block: var(--space-3);
    }
    .line {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-1) var(--space-3);
      padding-block: var(--space-1);
    }
    .choice {
      display: flex;
      padding: 3px;
      border-radius: var(--radius-full);
      background: var(--vantu-line);
    }
    .choice button {
      min-inline-size: 84px;
      padding-inline: var(--space-3);
      min-block-size: 42px;
      border-radius: var(--radius-full);
      text-align: center;
    }
    .choice .chosen {
      background: var(--vantu-card);
      color: var(--vantu-accent);
      font-weight: 600;
    }
    .times {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }
    .times button {
      min-inline-size: 84px;
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
      font-weight: 600;
      text-align: center;
    }
    .remark {
      flex-basis: 100%;
      color: var(--vantu-warning);
      font-weight: 600;
      text-align: end;
    }
    ion-button {
      margin-inline-start: -8px;
    }
  `,
})
export class WeekEditorComponent {
  private readonly profileEditor = inject(ProfileEditor);
  private readonly popUps = inject(PopUps);
  /**
   * Names the week that is both read and written. It also decides whether hours are shown, since
   * 'telemed' keeps them whatever noAppTime says.
   */
  readonly season = input.required<Season>();

  protected readonly monday = monday;
  /**
   * The values are the numbers of sessions that a row's seance holds; 0, a closed day, has no
   * button because the toggle stands for it. The const assertion keeps them as 1 and 2, which
   * changeCheck needs for its type.
   */
  protected readonly kinds = [
    { value: 1, name: 'Unique' },
    { value: 2, name: 'Double' },
  ] as const;
  protected readonly understood = understood;
  /**
   * The whole week is parsed again whenever the editor's week or the season changes. The template
   * tracks rows by day, so a day's card stays in place through an edit.
   */
  protected readonly rows = computed(() => parseToArray(this.profileEditor.weekOf(this.season())));
  /** Who receives by queue opens or closes a day as a whole. A teleconsultation has its time all the same. */
  protected readonly withoutHours = computed(() => this.season() !== 'telemed' && this.profileEditor.form().noAppTime);

  protected setClosed(open: boolean, row: DayRow): void {
    // An opened day starts with a single session. Turning the toggle off asks for 0, which takes
    // the session choice and the times off the card.
    this.changeCheck(row, open ? 1 : 0);
  }

  /**
   * The bare changeCheck below is the imported function that builds the week; this method decides
   * whether to call it. On a day with seance 2, a tap on Double does nothing, while Unique asks
   * for the day with 1.
   */
  protected changeCheck({ day, seance: now }: DayRow, seance: DayRow['seance']): void {
    // A second tap on the same choice would throw away the hours that the doctor has set.
    if (seance !== now) this.profileEditor.editWeek(this.season(), changeCheck(this.rows(), day, seance, this.withoutHours()));
  }

  /**
   * The end parameter names which side of the session was tapped, and the computed key takes that
   * side's present time out of the session as now. For 'end' on a session from 08:00 to 12:00, now
   * is 12:00.
   */
  protected async setHours({ day }: DayRow, session: number, end: keyof Hours, { [end]: now }: Hours): Promise<void> {
    // The picker is loaded at the first tap and the method waits until it has closed. The rows are
    // read after that wait, so the edit builds on the week as it stands then.
    const chosen = await this.popUps.popover(
      () => import('../../ui/dates/date-choice/date-choice.component').then((m) => m.DateChoiceComponent),
      { time: 'only', start: now === '24:00' ? '00:00' : now, french: true },
      { cssClass: 'wide' },
    ).closed;
    // Midnight ends a day as 24:00, which no clock shows.
    const time = chosen === '00:00' && end === 'end' ? '24:00' : chosen;
    // Closing without a time, or choosing the same one, changes nothing. A session that ends at
    // 24:00 opens the picker at 00:00; confirming that gives 24:00 again, which equals now, so no
    // edit is made.
    if (time && time !== now) this.profileEditor.editWeek(this.season(), setHours(this.rows(), day, session, end, time));
  }

  protected appforAll(): void {
    // The button stands on Monday's card alone, but the whole list of rows goes in, since the
    // result replaces the whole week.
    this.profileEditor.editWeek(this.season(), appforAll(this.rows()));
  }
}
