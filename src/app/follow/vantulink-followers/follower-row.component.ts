import { Component, computed, input } from '@angular/core';
import type { FollowerRecord } from '../../records/follower';

/** A patient who follows the doctor: his initial and his name. */
@Component({
  selector: 'app-follower-row',
  template: `<span class="initial" aria-hidden="true">{{ initial() }}</span
    ><span class="grow" dir="auto">{{ follower().name }} {{ follower().lname }}</span>`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      min-block-size: var(--touch);
    }
    .initial {
      display: grid;
      flex: none;
      place-items: center;
      inline-size: 40px;
      block-size: 40px;
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
      font-weight: 600;
      text-transform: uppercase;
    }
    .grow {
      overflow-wrap: anywhere;
    }
  `,
})
export class FollowerRowComponent {
  readonly follower = input.required<FollowerRecord>();
  // A letter may be longer than one unit of its text.
  protected readonly initial = computed(() => [...(this.follower().name ?? '')][0] ?? '');
}
