/*
 * Offers a checklist in a pop-up and returns it on confirmation. Each tick is written straight
 * into the entry objects that were passed in, and the button stays disabled until at least one of
 * them is ticked. Confirming closes the pop-up with the list as its data.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { PopUp } from '../../../core/pop-ups.service';

/**
 * A null or absent isChecked counts as unticked. Rows are tracked by object and not by value, so
 * two entries may carry the same text.
 */
export interface ListSelectEntry {
  value: string;
  isChecked?: boolean | null;
}

export interface ListSelectButton {
  listTitre?: string;
  listBotton?: string;
}

/** A list to tick. The entries are the opener's own: they keep their ticks however the list is closed. */
@Component({
  selector: 'app-list-select',
  imports: [IonButton, IonCheckbox, IonItem, IonList, IonListHeader],
  template: `
    <ion-list lines="full">
      @if (button().listTitre; as title) {
        <ion-list-header>{{ title }}</ion-list-header>
      }
      @for (entry of list(); track entry) {
        <ion-item>
          <ion-checkbox justify="space-between" [checked]="!!entry.isChecked" (ionChange)="entry.isChecked = $event.detail.checked">{{
            entry.value
          }}</ion-checkbox>
        </ion-item>
      }
    </ion-list>
    <footer
      ><ion-button [disabled]="!getlistStatut()" (click)="confirm()">{{ button().listBotton }}</ion-button></footer
    >
  `,
  styles: `
    :host {
      display: block;
      background: var(--vantu-card);
    }
    ion-list-header {
      font-size: 1rem;
      font-weight: 600;
    }
    footer {
      display: flex;
      justify-content: flex-end;
      padding: var(--space-2) var(--space-4);
    }
  `,
})
export class ListSelectComponent {
  readonly popUp = inject<PopUp<{ data: ListSelectEntry[] }>>(PopUp);

  readonly list = input<ListSelectEntry[]>([]);
  readonly button = input<ListSelectButton>({});

  /**
   * Returns the first ticked entry, or undefined for none or an empty list. It has to stay a plain
   * method: ticks change the entries and not the list signal, so a computed value would keep its
   * first answer.
   */
  protected getlistStatut(): ListSelectEntry | undefined {
    return this.list().find(({ isChecked }) => isChecked);
  }

  protected confirm(): void {
    // Unticked entries are sent along too; the receiver has to look at isChecked.
    void this.popUp.close({ data: this.list() });
  }
}
