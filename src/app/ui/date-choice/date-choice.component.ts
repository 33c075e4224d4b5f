import { Component, computed, inject, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { slashDate, slashDateTime } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';

/** Wheels for a day, month and year, and for a time if asked, or for that alone; closes with "dd/MM/yyyy", "dd/MM/yyyy HH:mm" or "HH:mm", or with nothing. */
@Component({
  selector: 'app-date-choice',
  imports: [IonButton, IonDatetime],
  template: `
    <ion-datetime class="mirror" size="cover" [presentation]="presentation()" [preferWheel]="true" [value]="start()" [min]="earliest()" [max]="latest()" [locale]="locale()" />
    <div class="row">
      <ion-button class="grow" fill="outline" (click)="popUp.close()">{{ (labels() ?? texts()).annuler }}</ion-button>
      <ion-button class="grow" (click)="choose()">{{ (labels() ?? texts()).valider }}</ion-button>
    </div>
  `,
  styles: `
    /* The framework never turns its wheels round. Here they are mirrored as a whole, and each back again. */
    :host-context([dir='rtl']) ion-datetime::part(wheel) { transform: scaleX(-1) }
    ion-datetime { --background: var(--vantu-card); font-size: 1.125rem }
    .row { padding: 0 var(--space-4) var(--space-4) }
  `,
})
export class DateChoiceComponent {
  readonly popUp = inject<PopUp<string>>(PopUp);
  private readonly language = inject(LanguageService);
  protected readonly texts = texts('inscription');
  /** ISO dates: where the wheels stand at first, and the first and last day they offer. */
  readonly start = input.required<string>();
  readonly earliest = input('1900-01-01');
  readonly latest = input<string>();
  readonly time = input<boolean | 'only'>(false);
  /** For a screen that isn't in the interface's language. */
  readonly labels = input<{ annuler: string; valider: string }>();
  protected readonly locale = computed(() => (this.language.langDetect() === 'ar' ? 'ar-TN' : 'fr-FR'));
  protected readonly presentation = computed(() => (this.time() === 'only' ? 'time' : this.time() ? 'date-time' : 'date'));
  private readonly wheels = viewChild.required(IonDatetime);

  protected async choose(): Promise<void> {
    const wheels = this.wheels();
    await wheels.confirm();
    const value = wheels.value;
    // The time is the one on the wheels, whatever offset follows it.
    const shown = typeof value === 'string' ? value.slice(0, 16).replace('T', ' ') : '';
    if (this.time() === 'only') return this.popUp.close(/\d\d:\d\d/.exec(shown)?.[0]);
    await this.popUp.close((this.time() ? slashDateTime(shown) : slashDate(shown.slice(0, 10))) || undefined);
  }
}
