import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { MovableDirective } from '../../ui/movable.directive';
import { BookingDrafts } from '../booking-draft.service';
import { texts } from '../../core/language.service';
import { Session } from '../../core/session.service';
import { StoreService } from '../../core/store.service';
import { BottomSheetComponent, DrawerState } from '../../ui/bottom-sheet/bottom-sheet.component';
import { UserGlobalNotifComponent } from '../user-global-notif/user-global-notif.component';

/** Reminds patients and visitors of a booking that they have begun: a button at the edge, and the sheet that it raises. */
@Component({
  selector: 'app-unfinished-booking',
  imports: [BottomSheetComponent, MovableDirective, UserGlobalNotifComponent],
  templateUrl: './unfinished-booking.component.html',
  styleUrls: ['../../ui/floating.css', './unfinished-booking.component.css'],
})
export class UnfinishedBookingComponent {
  private readonly auth = inject(Session);
  private readonly bus = inject(StoreService);
  protected readonly texts = texts('rdv-non-confirme');

  protected readonly RdvNonConfirm = inject(BookingDrafts).current;
  protected readonly drawerState = signal(DrawerState.Bottom);

  private readonly waiting = computed(() => this.RdvNonConfirm() !== null && !this.auth.isAuthenticatedMedecin());
  protected readonly button = computed(() => this.waiting() && !this.inTheWay() && this.drawerState() === DrawerState.Bottom);
  protected readonly sheet = computed(() => this.waiting() && this.drawerState() !== DrawerState.Bottom);

  /** A profile offers to go on by itself, and the button would lie on its days; in the agenda on the times. */
  private readonly inTheWay = signal(false);

  constructor() {
    const destroyed = inject(DestroyRef);
    this.bus.NotifDetect.pipe(filter((flag) => !flag), takeUntilDestroyed(destroyed)).subscribe(() => this.closeBottomSheet());
    inject(Router).events.pipe(filter((event) => event instanceof NavigationEnd), takeUntilDestroyed(destroyed)).subscribe(({ urlAfterRedirects }) => {
      this.inTheWay.set(/^\/user-(doctor-detais|agenda)\b/.test(urlAfterRedirects));
      this.closeBottomSheet();
    });
  }

  protected showNotif(): void {
    this.drawerState.set(DrawerState.Docked);
  }

  protected closeBottomSheet(): void {
    this.drawerState.set(DrawerState.Bottom);
  }
}
