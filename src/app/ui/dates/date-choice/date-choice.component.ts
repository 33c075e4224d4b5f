import { Component, computed, ElementRef, inject, input, viewChildren } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { isoDate, readDate, slashDate, slashDateTime } from '../../../core/dates';
import { LanguageService, texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';

/** Wheels for a day, month and year, and for a time if asked, or for that alone; closes with "dd/MM/yyyy", "dd/MM/yyyy HH:mm" or "HH:mm", or with nothing. */
@Component({
  selector: 'app-date-choice',
  imports: [IonButton, IonDatetime],
  template: `
    @if (time() !== 'only') {
      <ion-datetime
        class="mirror"
        presentation="date"
        size="cover"
        [preferWheel]="true"
        [value]="start()"
        [min]="earliest() ?? '1900-01-01'"
        [max]="last()"
        [locale]="locale()"
      />
    }
    @if (time()) {
      <ion-datetime presentation="time" size="cover" hourCycle="h23" [preferWheel]="true" [value]="start()" [locale]="locale()" />
    }
    <div class="row">
      <ion-button class="grow" color="soft" (click)="popUp.close()">{{ words().annuler }}</ion-button>
      <ion-button class="grow" (click)="choose()">{{ words().valider }}</ion-button>
    </div>
  `,
  styles: `
    ion-datetime {
      --background: var(--vantu-card);
      font-size: 1.125rem;
    }
    .row {
      padding: 0 var(--space-4) var(--space-4);
    }
  `,
  host: { '[attr.dir]': "french() ? 'ltr' : null", '(document:ionPopoverDidPresent)': 'nameWheels()' },
})
export class DateChoiceComponent {
  readonly popUp = inject<PopUp<string>>(PopUp);
  private readonly language = inject(LanguageService);
  private readonly texts = texts('controls');
  private readonly names = texts('wheels');
  /** ISO dates: where the wheels stand at first, and the first and last day they offer. */
  readonly start = input.required<string>();
  readonly earliest = input<string>();
  /** By default as far ahead of the first one as plans reach. */
  readonly latest = input<string>();
  readonly time = input<boolean | 'only'>(false);
  /** For a screen that is French in every language. */
  readonly french = input(false);
  protected readonly words = computed(() => (this.french() ? { annuler: 'Annuler', valider: 'Confirmer' } : this.texts()));
  protected readonly last = computed(() => this.latest() ?? (this.earliest() && isoDate(readDate(this.earliest())?.add(1000, 'day'))));
  protected readonly locale = computed(() => {
    if (!this.french() && this.language.langDetect() === 'ar') return 'ar-TN';
    // What lies ahead begins with the year, as Canadians write it: late in December this one has no January left.
    return this.earliest() ? 'fr-CA' : 'fr-FR';
  });
  private readonly wheels = viewChildren(IonDatetime);
  private readonly drawn = viewChildren<IonDatetime, ElementRef<HTMLElement>>(IonDatetime, { read: ElementRef });

  /** The framework calls the wheels "Select a day" in every language. */
  protected nameWheels(): void {
    const names: Readonly<Record<string, string>> = this.names();
    for (const wheel of this.drawn().flatMap(({ nativeElement }) => [
      ...(nativeElement.shadowRoot?.querySelectorAll('ion-picker-column') ?? []),
    ])) {
      const name = names[wheel.getAttribute('aria-label')?.split(' ').at(-1) ?? ''];
      if (name) wheel.setAttribute('aria-label', name);
    }
  }

  protected async choose(): Promise<void> {
    const [date = '', time = date] = await Promise.all(
      this.wheels().map(async (wheels) => {
        await wheels.confirm();
        return String(wheels.value ?? '');
      }),
    );
    if (this.time() === 'only') return this.popUp.close(/\d\d:\d\d/.exec(time)?.[0]);
    const day = date.slice(0, 10);
    // The time is the one on the wheels, whatever offset follows it.
    await this.popUp.close((this.time() ? slashDateTime(`${day} ${time.slice(11, 16)}`) : slashDate(day)) || undefined);
  }
}
