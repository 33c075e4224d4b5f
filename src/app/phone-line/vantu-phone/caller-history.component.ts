/*
 * Draws the sheet that lists one caller's calls under the name, number and coloured initial. It
 * fetches and sorts nothing itself: VantuPhoneComponent.histo picks the calls, puts them in order
 * and hands them over as inputs, and the functions of journal.ts turn a record into words and
 * icons.
 */
import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { InitialComponent } from './initial.component';
import { dayName, hourOf, outcomeOf, PhoneCallRecord, signOf } from './journal';

/** All calls of one patient, in a sheet over the journal. */
@Component({
  selector: 'app-caller-history',
  imports: [InitialComponent, IonContent, IonIcon],
  template: `
    <ion-content>
      <div class="column">
        <header>
          <app-initial [name]="selected().name_caller" [colors]="colors()" />
          <h1 dir="auto">{{ selected().name_caller }}</h1>
          <small class="soft">{{ selected().phone_patient }}</small>
        </header>
        <h2>Historique</h2>
        @for (call of historique(); track $index) {
          <p class="row"
            ><ion-icon [icon]="signOf(call)" /><span
              ><strong>{{ dayName(call.date_start) }} {{ hourOf(call.time_start) }}</strong
              ><br />{{ outcomeOf(call) }}</span
            ></p
          >
        }
      </div>
    </ion-content>
  `,
  styles: `
    header {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-2);
      padding-block-start: var(--space-3);
      --size: 76px;
    }
    strong {
      display: inline-block;
      font-weight: 600;
    }
    strong::first-letter {
      text-transform: uppercase;
    }
    ion-icon {
      flex: none;
      color: var(--vantu-accent);
      font-size: 22px;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class CallerHistoryComponent {
  readonly selected = input.required<PhoneCallRecord>();
  /**
   * Drawn in the order given, which histo makes newest first. A record has no id of its own, just
   * the caller's, so the rows are tracked by index.
   */
  readonly historique = input.required<readonly PhoneCallRecord[]>();
  readonly colors = input.required<Readonly<Record<string, string>>>();
  protected readonly dayName = dayName;
  protected readonly hourOf = hourOf;
  /**
   * A taken call with duration "3" reads "Appel entrant, 3 min"; with a null duration it reads
   * "Appel entrant, 0 min".
   */
  protected readonly outcomeOf = outcomeOf;
  protected readonly signOf = signOf;
}
