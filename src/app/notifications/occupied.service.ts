import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Guide } from '../core/guide.service';
import { Loading } from '../core/loading.service';
import { PopUps } from '../core/pop-ups.service';
import { isCapturing } from '../device/capture';
import { Conference } from '../device/conference';

/** Screens of a teleconsultation: on the way into it, waiting, and in it. */
const live = /\/(user-salle-attente|user-telemedcine|doctor-room|doctor-call)\b/;

/** Whether the person is in the middle of something that nothing may take away unasked. */
@Service()
export class Occupied {
  private readonly conference = inject(Conference);
  private readonly guide = inject(Guide);
  private readonly loading = inject(Loading);
  private readonly popUps = inject(PopUps);
  private readonly router = inject(Router);

  /** A call, a waiting room, a question that waits for its answer, or something that he writes or says; with `panels` also a panel that he reads. */
  now({ panels }: { panels: boolean }): boolean {
    const waiting = [...this.popUps.shown].some(({ blocker }) => panels || blocker);
    return waiting || this.conference.isOpen() || this.loading.occupied() || this.guide.searching() || live.test(this.router.url) || waitingRoomOpen() || isCapturing() || writing();
  }
}

/** As a part of the doctor's dashboard, whose address may name another one. */
const waitingRoomOpen = () => !!document.querySelector('app-waiting-patients');

/** There is text in a field, or about to be. What isn't in view, as the page's other tabs, was left. */
function writing(): boolean {
  const fields = document.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>('input:not([type=checkbox], [type=radio], [type=hidden]), textarea');
  return [...fields].some((field) => (field.value !== '' || field === document.activeElement) && inView(field));
}

function inView(field: Element): boolean {
  const { left, right } = field.getBoundingClientRect();
  return field.checkVisibility() && right > 0 && left < innerWidth;
}
