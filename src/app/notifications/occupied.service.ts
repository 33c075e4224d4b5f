import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Loading } from '../core/loading.service';
import { PopUps } from '../core/pop-ups.service';
import { Conference } from '../device/conference';

/** Screens of a teleconsultation: on the way into it, waiting, and in it. */
const live = /\/(user-salle-attente|user-telemedcine|doctor-room|doctor-call)\b/;

/** Whether the person is in the middle of something that nothing may take away unasked. */
@Service()
export class Occupied {
  private readonly conference = inject(Conference);
  private readonly loading = inject(Loading);
  private readonly popUps = inject(PopUps);
  private readonly router = inject(Router);

  /** A call, a waiting room, a panel or a form is open. */
  now(): boolean {
    return this.conference.isOpen() || this.loading.shown() || [...this.popUps.shown].length > 0 || live.test(this.router.url) || waitingRoomOpen() || formOpen();
  }
}

/** As a part of the doctor's dashboard, whose address may name another one. */
const waitingRoomOpen = () => !!document.querySelector('app-waiting-patients');

/** The page on show has a form, or a text field in use. */
function formOpen(): boolean {
  const page = document.querySelector('ion-router-outlet > .ion-page:not(.ion-page-hidden)');
  const fields = page?.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>('input:not([type=checkbox], [type=radio], [type=hidden]), textarea') ?? [];
  return !!page?.querySelector('form') || [...fields].some((field) => field.value !== '' || field === document.activeElement);
}
