/*
 * Shows a doctor the flag, place, height, weight, medical history and treatment of the patient who
 * asks, each part only when there is something to show. All of it is derived from the `patient`
 * input. The one state kept here is `missing`, which the picture's error event sets, so that a
 * flag that can't be loaded leaves the template by itself.
 */
import { Component, computed, input, signal } from '@angular/core';
import type { AskingPatient } from '../../records/question';

/** What a doctor must know of the patient who asks. */
@Component({
  selector: 'app-asking-patient',
  template: `
    @if (flag() || patient().location) {
      <p class="row">
        @if (flag(); as flag) {
          <img [src]="flag" alt="" width="24" height="24" (error)="missing.set(flag)" />
        }
        {{ patient().location }}
      </p>
    }
    @if (sizes().length) {
      <p class="sizes">
        @for (size of sizes(); track size) {
          <span>{{ size }}</span>
        }
      </p>
    }
    @if (patient().antecedents; as history) {
      <h3>Antécédents médicaux</h3><p class="text" dir="auto">{{ history }}</p>
    }
    @if (patient().traitements; as drugs) {
      <h3>Traitement médicaux</h3><p class="text" dir="auto">{{ drugs }}</p>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
      color: var(--vantu-ink-soft);
    }
    .sizes {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      column-gap: var(--space-3);
    }
    h3 {
      color: var(--vantu-ink);
    }
    .text {
      white-space: pre-line;
      overflow-wrap: anywhere;
    }
    img {
      border-radius: 50%;
      object-fit: cover;
    }
  `,
})
export class AskingPatientComponent {
  readonly patient = input.required<AskingPatient>();
  /** The patient's height and weight, as far as they were given: an empty field comes back as nothing, or as 0. */
  protected readonly sizes = computed(() => {
    const { height, weight } = this.patient();
    // The text '0' counts as true, so it needs its own test beside the one for 0 and nothing:
    // height 175 with weight '0' leaves just "Taille 175 cm".
    return [
      [height, `Taille ${height} cm`],
      [weight, `Poids ${weight} Kg`],
    ].flatMap(([size, text]) => (size && size !== '0' ? [text] : []));
  });
  /** The flag whose picture is missing. */
  protected readonly missing = signal('');
  protected readonly flag = computed(() => {
    const code = this.patient().country?.toLowerCase() ?? '';
    // Just two plain letters may become part of a path: "TN" gives assets/flag/tn.svg, while "TUN"
    // or a missing country gives no flag.
    const flag = /^[a-z]{2}$/.test(code) ? `assets/flag/${code}.svg` : '';
    // The failed path is compared, not a mere yes or no, so a patient from another country still
    // gets his flag tried.
    return flag === this.missing() ? '' : flag;
  });
}
