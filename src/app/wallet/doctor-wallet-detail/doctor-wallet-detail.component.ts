/*
 * Shows one payment on a page of its own: when the appointment was, the transaction's number, date
 * and sum, and what is known of the patient. Everything is read from the transaction that the
 * opener passes in; nothing is loaded or changed here. The page is set in French from left to
 * right, while names and the address take their direction from their own letters. Address, phone
 * and age are left out when the record has none.
 */
import { Component, computed, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ageOf, dateAtTime } from '../../core/dates';
import type { TransactionRecord } from '../../records/wallet';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { inEuros } from '../transactions';

/** One payment for a teleconsultation, and who made it. */
@Component({
  selector: 'app-doctor-wallet-detail',
  imports: [IonContent, PageHeaderComponent],
  template: `
    <app-page-header picture="assets/img/Logo-Vantu-(Blanc).svg" />
    <ion-content>
      @let patient = transaction().patient;
      <div class="column">
        <h1
          >Payement du rendez-vous <b>{{ fullDate(transaction().rdv.datetime) }}</b></h1
        >
        <h2>Détails transaction</h2>
        <dl class="card">
          <div
            ><dt>ID transaction</dt><dd>{{ transaction().num_transaction }}</dd></div
          >
          <div
            ><dt>Date transaction</dt><dd>{{ fullDate(transaction().date_time_transaction) }}</dd></div
          >
          <div
            ><dt>Montant</dt><dd>{{ transaction().rdv.price }} {{ currency() }}</dd></div
          >
          <div
            ><dt>Par</dt><dd dir="auto">{{ patient.name }}</dd></div
          >
        </dl>
        <h2>Detais patient</h2>
        <dl class="card">
          <div
            ><dt>Nom</dt><dd dir="auto">{{ patient.name }}</dd></div
          >
          @if (patient.location) {
            <div
              ><dt>Adresse</dt><dd dir="auto">{{ patient.location }}</dd></div
            >
          }
          @if (patient.phone) {
            <div
              ><dt>Téléphone</dt><dd>{{ patient.phone }}</dd></div
            >
          }
          @if ((patient.birthdate ?? null) !== null) {
            <div
              ><dt>Age</dt><dd>{{ getAge(patient.birthdate) }} ans</dd></div
            >
          }
        </dl>
      </div>
    </ion-content>
  `,
  styleUrl: '../../ui/bars/page-header/brand.css',
  styles: `
    h1 {
      font-weight: 500;
    }
    h1 b {
      display: block;
    }
    h2 {
      margin-block-end: calc(-1 * var(--space-2));
    }
    dl {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--space-4);
      margin: 0;
    }
    dt {
      color: var(--vantu-ink-soft);
      font-size: 0.875rem;
    }
    dd {
      margin: 0;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorWalletDetailComponent {
  /**
   * Required, because the template reads the appointment and the patient without a check for a
   * missing record.
   */
  readonly transaction = input.required<TransactionRecord>();
  /**
   * A template reaches only members of its class, so the imported function is held in a field.
   */
  protected readonly fullDate = dateAtTime;
  /**
   * The word stands after the price as the record gives it. It follows the transaction, so another
   * record passed in brings its own currency.
   */
  protected readonly currency = computed(() => (inEuros(this.transaction()) ? 'euro' : 'dinar'));

  /**
   * The template skips the line when the birthdate is null or undefined, so the dashes stand for a
   * birthdate from which ageOf gets no age.
   */
  protected getAge(date: string | null): number | string {
    // With ?? an age of 0 stays 0, as for a baby; || would turn it into dashes.
    return ageOf(date) ?? '--';
  }
}
