import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, startWith } from 'rxjs';
import { readJson } from '../../core/form';
import { texts } from '../../core/language.service';
import { Session } from '../../core/session.service';
import { MovableDirective } from '../../ui/bars/movable.directive';
import { BottomSheetComponent, DrawerState } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { BookingDrafts } from '../booking-draft.service';
import { UserGlobalNotifComponent } from '../user-global-notif/user-global-notif.component';

/** Reminds patients and visitors of a booking that they have begun: a button at the edge, and the sheet that it raises. */
@Component({
  selector: 'app-unfinished-booking',
  imports: [BottomSheetComponent, MovableDirective, UserGlobalNotifComponent],
  templateUrl: './unfinished-booking.component.html',
  styleUrls: ['../../ui/bars/floating.css', './unfinished-booking.component.css'],
})
export class UnfinishedBookingComponent {
  private readonly auth = inject(Session);
  private readonly drafts = inject(BookingDrafts);
  protected readonly texts = texts('rdv-non-confirme');

  private readonly draft = this.drafts.current;
  protected readonly drawerState = signal(DrawerState.Bottom);

  private readonly waiting = computed(() => this.draft() !== null && !this.auth.isAuthenticatedMedecin());
  protected readonly button = computed(() => this.waiting() && !this.offered() && this.drawerState() === DrawerState.Bottom);
  protected readonly sheet = computed(() => this.waiting() && this.drawerState() !== DrawerState.Bottom);

  private readonly page = signal<{ path?: string; doctor?: string }>({});
  /** The patient's agenda and the doctor's own profile offer to go on by themselves. */
  private readonly offered = computed(() => {
    const { path, doctor } = this.page();
    return path === '/user-agenda' || (path === '/user-doctor-detais' && doctor === String(this.draft()?.doctor.id));
  });

  constructor() {
    const life = inject(DestroyRef);
    this.drafts.NotifDetect.pipe(
      filter((flag) => !flag),
      takeUntilDestroyed(life),
    ).subscribe(() => this.closeBottomSheet());
    const router = inject(Router);
    // The first page may have opened before this is there.
    router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        startWith(null),
        takeUntilDestroyed(life),
      )
      .subscribe(() => {
        const { id } = readJson<{ id?: unknown }>(router.parseUrl(router.url).queryParamMap.get('data')) ?? {};
        this.page.set({ path: router.url.split('?')[0], doctor: String(id) });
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
