/*
 * Gathers the practical side of the profile: switches, length of a visit, means of payment, leaves
 * and weekly hours. The switches, the length and the payments go to ProfileEditor as partial
 * edits, and the controls show its form again. The season on show is the tab's own state: it picks
 * the week that the week editor displays, and the line that names the seasons concerned. The
 * leaves open in a modal and don't pass through the form here.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { airplaneOutline, cardOutline, cashOutline, chevronForward, documentTextOutline } from 'ionicons/icons';
import { PopUps } from '../../core/pop-ups.service';
import { Tab, TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { MenuRowComponent } from '../../ui/lists/menu-row/menu-row.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { ProfileEditor } from './profile-editor.service';
import { WeekEditorComponent } from './week-editor.component';

/**
 * These ids tie saisons, seasons and saison together. A new id also needs an entry in seasons, or
 * the lookups by season no longer compile.
 */
type Saison = 'hiver' | 'ete' | 'ramadan';

/** How the practice works: its switches, how it is paid, its leaves, and its hours in each season. */
@Component({
  selector: 'app-hours-tab',
  imports: [IonIcon, IonSelect, IonSelectOption, IonToggle, MenuRowComponent, TabsComponent, WeekEditorComponent],
  template: `
    <h2>Informations pratiques</h2>
    <div class="card switches">
      @if (profileEditor.pays() === 'tn') {
        <ion-toggle justify="space-between" [checked]="form().cnam" (ionChange)="profileEditor.edit({ cnam: $event.detail.checked })"
          >Conventionné avec la CNAM</ion-toggle
        >
      }
      @for (one of switches; track one.field) {
        <ion-toggle justify="space-between" [checked]="form()[one.field]" (ionChange)="setSwitch(one.field, $event.detail.checked)">{{
          one.name
        }}</ion-toggle>
      }
      @if (profileEditor.getsTimes()) {
        <button type="button" class="plain told" (click)="hours.scrollIntoView({ behavior: 'smooth' })"
          >Vos patients choisiront une heure : vérifiez vos horaires d'ouverture</button
        >
      }
      <ion-select
        class="framed"
        interface="action-sheet"
        labelPlacement="floating"
        cancelText="Annuler"
        label="Durée de consultation"
        [value]="'' + (form().duration ?? '')"
        (ionChange)="profileEditor.edit({ duration: $event.detail.value })"
      >
        @for (minutes of durations; track minutes) {
          <ion-select-option [value]="minutes">{{ minutes === '60' ? '1 heure' : minutes + ' minutes' }}</ion-select-option>
        }
      </ion-select>
    </div>
    <h2>Modes de règlement</h2>
    <div class="card switches">
      @for (mode of methods; track mode.code) {
        <ion-toggle
          justify="space-between"
          [checked]="form().method.includes(mode.code)"
          (ionChange)="setMethod(mode.code, $event.detail.checked)"
        >
          <ion-icon [icon]="mode.icon" />{{ mode.name }}
        </ion-toggle>
      }
    </div>
    <h2>Congés et absences</h2>
    <div class="card list"
      ><button app-menu-row [sign]="icons.airplaneOutline" (click)="openHolidays()"
        >Mes congés<ion-icon end [icon]="icons.chevronForward" /></button
    ></div>
    <h2 #hours>Horaires d'ouverture</h2>
    <app-tabs class="seasons" aria-label="Saison" [tabs]="saisons" [(chosen)]="saison" />
    <p class="soft">Valables pour : {{ reached() }}</p>
    <div role="tabpanel" [attr.aria-label]="saison()"><app-week-editor [season]="seasons[saison()]" /></div>
  `,
  styleUrl: './fields.css',
  styles: `
    ion-select {
      margin-block: var(--space-3) var(--space-1);
    }
    .list {
      padding: var(--space-2) var(--space-1);
    }
    .seasons {
      border-radius: var(--radius);
    }
    .told {
      padding: var(--space-2) var(--space-4);
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
      font-weight: 600;
    }
  `,
})
export class HoursTabComponent {
  protected readonly profileEditor = inject(ProfileEditor);
  private readonly popUps = inject(PopUps);
  protected readonly form = this.profileEditor.form;
  protected readonly icons = { airplaneOutline, chevronForward };

  /**
   * The const assertion keeps each field as a literal type, which setSwitch uses for its parameter
   * and the template to index the form. The CNAM switch stands apart in the template, because it
   * depends on pays() being 'tn'.
   */
  protected readonly switches = [
    { field: 'homevisit', name: 'Visite à domicile' },
    { field: 'sharedispo', name: 'Partage de disponibilité' },
    { field: 'autoConfirmApp', name: 'RDV confirmé automatiquement' },
    { field: 'noAppTime', name: 'Rendez-vous sans heurs' },
  ] as const;
  /**
   * These are strings because the select looks for an option equal to its value, and the template
   * turns the form's duration into text: 30 becomes '30'. No duration gives an empty text, and
   * that, like 35, matches no option. '60' is shown as 1 heure.
   */
  protected readonly durations = ['10', '15', '20', '25', '30', '45', '50', '55', '60'];
  /**
   * Only the code is kept in the form's method list; the name and the icon are for the screen.
   */
  protected readonly methods = [
    { code: 'ES', name: 'Espèce', icon: cashOutline },
    { code: 'CQ', name: 'Chèque', icon: documentTextOutline },
    { code: 'CB', name: 'Carte bancaire', icon: cardOutline },
  ];
  protected readonly saisons: readonly Tab<Saison>[] = [
    { id: 'hiver', name: 'Hiver' },
    { id: 'ete', name: 'Été' },
    { id: 'ramadan', name: 'Ramadan' },
  ];
  /**
   * Translates the tab ids into the season names that ProfileEditor and the week editor work with.
   */
  protected readonly seasons = { hiver: 'winter', ete: 'summer', ramadan: 'ramadan' } as const;
  /**
   * The season is read once, at creation, and belongs to the user afterwards. Ramadan is never the
   * first one shown.
   */
  protected readonly saison = signal<Saison>(this.profileEditor.isSummer() ? 'ete' : 'hiver');
  /** The seasons whose hours change with those on show. */
  protected readonly reached = computed(() => {
    // Both members are taken off the editor and called alone, so they must remain signals or
    // functions that need no this.
    const [{ following, leadingSeason }, shown] = [this.profileEditor, this.seasons[this.saison()]];
    // Only the leading season carries others with it. With winter leading and summer following,
    // the tab Hiver gives "Hiver, Été", while the tab Été gives just "Été".
    const all = shown === leadingSeason() ? [shown, ...following()] : [shown];
    // Filtering the tabs, rather than translating the list, keeps the names in the order of the
    // tabs and names no season twice.
    const names = this.saisons.filter(({ id }) => all.includes(this.seasons[id])).map(({ name }) => name);
    return names.join(', ');
  });

  protected setSwitch(field: (typeof this.switches)[number]['field'], on: boolean): void {
    this.profileEditor.edit({ [field]: on });
  }

  /** The codes keep their order; one that is switched on comes last. */
  protected setMethod(code: string, on: boolean): void {
    // Taking the code out first means that it can't be stored twice. From ES and CB, switching CQ
    // on gives ES, CB, CQ; switching ES off then gives CB, CQ. The filter makes a new array, so
    // the list in the form isn't altered in place.
    const others = this.form().method.filter((one) => one !== code);
    this.profileEditor.edit({ method: on ? [...others, code] : others });
  }

  /**
   * The component of the leaves is imported through a function, so its code isn't part of this
   * tab. Nothing is done with the result of the modal.
   */
  protected async openHolidays(): Promise<void> {
    await this.popUps.modal(() => import('../../agenda/holiday/holiday.component').then((m) => m.HolidayComponent), { new: false });
  }
}
