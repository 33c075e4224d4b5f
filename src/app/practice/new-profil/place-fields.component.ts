import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { listOf } from '../../core/form';
import { Latest } from '../../core/latest';
import { Requests } from '../../core/requests.service';
import type { LocationRecord } from '../../records/doctor-search';
import { ProfileEditor } from './profile-editor.service';

/** The governorate and the delegation of the practice. */
@Component({
  selector: 'app-place-fields',
  imports: [IonButton, IonSelect, IonSelectOption],
  template: `
    <ion-select
      class="framed" interface="action-sheet" labelPlacement="stacked" cancelText="Annuler" label="Gourvernorat" [value]="text(form().gouv)" (ionChange)="setGouverat($event.detail.value)"
    >
      @for (place of gouvernorats(); track place.id_location) { <ion-select-option [value]="text(place.id_location)">{{ place.name }}</ion-select-option> }
    </ion-select>
    <ion-select
      class="framed" interface="action-sheet" labelPlacement="stacked" cancelText="Annuler" label="Délégation" [value]="text(form().delegation)"
      [disabled]="!delegations().length" [attr.aria-disabled]="!delegations().length" (ionChange)="editor.edit({ delegation: $event.detail.value })"
    >
      @for (place of delegations(); track place.id_location) { <ion-select-option [value]="text(place.id_location)">{{ place.name }}</ion-select-option> }
    </ion-select>
    @if (failed()) { <ion-button fill="outline" (click)="load()">Réessayer</ion-button> }
    @else if (editor.placeless()) { <p class="field-error" role="alert">Choisissez la délégation</p> }
  `,
  styleUrl: './fields.css',
})
export class PlaceFieldsComponent {
  protected readonly editor = inject(ProfileEditor);
  private readonly requests = inject(Requests);
  protected readonly form = this.editor.form;

  protected readonly gouvernorats = signal<readonly LocationRecord[]>([]);
  protected readonly delegations = signal<readonly LocationRecord[]>([]);
  /** A list is missing because its request failed. */
  protected readonly failed = signal(false);
  private readonly latest = new Latest();

  constructor() {
    void this.load();
  }

  protected text(id: string | number | null): string {
    return String(id ?? '');
  }

  protected setGouverat(gouv: string): void {
    this.editor.edit({ gouv, delegation: null });
    this.delegations.set([]);
    void this.load();
  }

  /** What is missing: the governorates, and the delegations of the chosen one. */
  protected async load(): Promise<void> {
    const current = this.latest.start();
    this.failed.set(false);
    const { gouv } = this.form();
    try {
      const [gouvernorats, delegations] = await Promise.all([this.gouvernorats().length ? this.gouvernorats() : this.getLocation(0), gouv ? this.getLocation(gouv) : []]);
      if (!current()) return;
      this.gouvernorats.set(gouvernorats);
      this.delegations.set(delegations);
      // Where there is none to choose, a save waits for none.
      if (!delegations.length && this.editor.placeless()) this.editor.edit({ delegation: '' });
    } catch {
      if (current()) this.failed.set(true);
    }
  }

  private async getLocation(parent: string | number): Promise<LocationRecord[]> {
    return listOf<LocationRecord>(await this.requests.read('locations/', { country: this.editor.pays(), parent }));
  }
}
