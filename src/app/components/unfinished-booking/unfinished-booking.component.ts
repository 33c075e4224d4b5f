/*
 * Decides whether the reminder's button or its sheet is on show, from the draft, the NotifDetect
 * flag and the drawer's state. A second after a flag value the draft is read again, and a later
 * value drops a reading still under way. showNotif raises the sheet; the back button, a falsy flag
 * or a finished navigation lowers it. Button and sheet ask for opposite drawer states, so they
 * don't appear together.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { delay, filter, switchMap } from 'rxjs';
import { BackButton } from '../../device/back-button';
import { MovableDirective } from '../../directives/movable.directive';
import type { BookingDraft } from '../../records/booking-draft';
import { BookingDrafts } from '../../services/booking-draft.service';
import { EndpointService } from '../../services/endpoint.service';
import { texts } from '../../services/language.service';
import { BottomSheetComponent, DrawerState } from '../bottom-sheet/bottom-sheet.component';
import { UserGlobalNotifComponent } from '../user-global-notif/user-global-notif.component';

/** Reminds patients and visitors of a booking that they have begun: a button at the edge, and the sheet that it raises. */
@Component({
  selector: 'app-unfinished-booking',
  imports: [BottomSheetComponent, MovableDirective, UserGlobalNotifComponent],
  templateUrl: './unfinished-booking.component.html',
  styleUrls: ['../overlays/overlays.css', './unfinished-booking.component.css'],
})
export class UnfinishedBookingComponent {
  private readonly auth = inject(EndpointService);
  private readonly drafts = inject(BookingDrafts);
  protected readonly dashbord = texts('rdv-non-confirme');

  /**
   * Null until a draft has been read, and again when a later reading finds none.
   */
  protected readonly RdvNonConfirm = signal<BookingDraft | null>(null);
  protected readonly drawerState = signal(DrawerState.Bottom);

  private readonly concerned = computed(() => !this.auth.isAuthenticatedMedecin());
  protected readonly button = computed(() => {
    // A flag of true or false decides alone: false hides the button even when there is a draft.
    // Only null or undefined leaves the decision to the draft.
    const flag = this.auth.NotifDetect.value;
    return this.concerned() && this.drawerState() === DrawerState.Bottom && (flag ?? this.RdvNonConfirm() !== null);
  });
  protected readonly sheet = computed(() => this.concerned() && this.drawerState() !== DrawerState.Bottom);

  constructor() {
    // Ends the subscriptions below and runs what `handle` returns, so that the back button isn't
    // left with a handler of a component that is gone.
    const destroyed = inject(DestroyRef);
    // Like any other panel, an open sheet takes the back button before the page does.
    destroyed.onDestroy(inject(BackButton).handle(100, () => this.closeBottomSheet(), () => this.sheet()));
    this.auth.NotifDetect.pipe(filter((flag) => !flag), takeUntilDestroyed(destroyed)).subscribe(() => this.closeBottomSheet());
    // The booking may still be on its way into the store.
    this.auth.NotifDetect.pipe(
      delay(1000), switchMap(() => this.drafts.read()), takeUntilDestroyed(destroyed),
    ).subscribe((draft) => this.RdvNonConfirm.set(draft));
    // NavigationEnd comes only after a navigation has succeeded; one that is cancelled or fails
    // leaves the sheet up.
    inject(Router).events.pipe(filter((event) => event instanceof NavigationEnd), takeUntilDestroyed(destroyed)).subscribe(() => this.closeBottomSheet());
  }

  protected showNotif(): void {
    this.drawerState.set(DrawerState.Docked);
  }

  protected closeBottomSheet(): void {
    this.drawerState.set(DrawerState.Bottom);
  }
}
