/*
 * Turns a follow record into a card and its taps into actions. Names, photo and next visit are
 * computed from the record, so they change along with it. Opening and booking go to
 * `FollowedDoctors`, and `featured` decides between the doctor's profile and the introduction of
 * the follow service. Choices from the menu are passed to the parent as outputs, since the card
 * does not change the list itself.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { slashDate } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { DeviceStore } from '../../device/store';
import { visitTime } from '../../doctors/visit-time';
import type { FollowRecord } from '../../records/follow';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import {
  calendar,
  calendarOutline,
  call,
  chatbubbleEllipses,
  ellipsisHorizontal,
  location,
  notificationsOffOutline,
  timeOutline,
  videocam,
} from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { followName, followPhoto } from '../follow-record';
import { FollowedDoctors } from '../followed-doctors.service';
import type { MuteChoice } from '../menu-vantulink/menu-vantulink.component';

/** A followed doctor: who he is, the next appointment with him, and the ways to reach him. */
@Component({
  selector: 'app-favoris-slide',
  imports: [FallbackPictureDirective, IonIcon],
  templateUrl: './favoris-slide.component.html',
  styleUrl: './favoris-slide.component.css',
})
export class FavorisSlideComponent {
  private readonly device = inject(DeviceStore);
  protected readonly followedDoctors = inject(FollowedDoctors);
  private readonly popUps = inject(PopUps);

  readonly follow = input.required<FollowRecord>();
  readonly dir = input<'ltr' | 'rtl'>('ltr');
  /** The card's place in its list. */
  readonly index = input(0);
  readonly boxShadow = input(false);
  /** Shows the menu button. */
  readonly actions = input(false);
  /** Black signs on the buttons instead of coloured ones. */
  readonly toggleStyle = input(false);
  /** The button that stands out while the rest steps back. */
  readonly highlight = input<number | null>(null);

  readonly toggleReorder = output();
  readonly OnDelete = output();
  readonly OnMuteNotifs = output<MuteChoice>();

  protected readonly texts = texts('follow-card');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly icons = {
    calendar,
    calendarOutline,
    call,
    chatbubbleEllipses,
    ellipsisHorizontal,
    location,
    notificationsOffOutline,
    timeOutline,
    videocam,
  };
  protected readonly local = inject(LanguageService).local;
  /**
   * The outer trim removes the blank that an empty title or an empty name would leave.
   */
  protected readonly name = computed(() => `${this.local(this.follow(), 'title')} ${followName(this.follow(), this.local)}`.trim());
  protected readonly photo = computed(() => followPhoto(this.follow()));
  /**
   * Only the text "1" counts; "0", null and a missing value all lead to the introduction.
   */
  protected readonly featured = computed(() => this.follow().is_featured === '1');
  /**
   * Takes the first appointment as the list has it, without sorting. Without appointments it is
   * undefined; a time of "00:00" gives a null `time`, so the day stands alone.
   */
  protected readonly visit = computed(() => {
    const [next] = this.follow().appointments ?? [];
    return next && { date: slashDate(next.date_time), time: visitTime(next.date_time) };
  });

  protected open(): void {
    if (this.featured()) void this.followedDoctors.toDoctor(this.follow(), 0);
    else void this.followedDoctors.OpenDemoVantulinkSlide(this.follow());
  }

  /**
   * Tab 1 of the profile is for booking. A doctor who isn't featured has none to offer here, so
   * the tap does the same as `open`.
   */
  protected book(): void {
    if (this.featured()) void this.followedDoctors.toDoctor(this.follow(), 1);
    else this.open();
  }

  protected async showActions(event: Event): Promise<void> {
    // Read before the menu opens, so the choice applies to this doctor even if the input changes
    // meanwhile.
    const follow = this.follow();
    const choice = await this.popUps.popover(
      () => import('../menu-vantulink/menu-vantulink.component').then((m) => m.MenuVantulinkComponent),
      { edit: true, index: this.index(), doctor: follow },
      { event, cssClass: 'menu-vantulink' },
    ).closed;
    // The listeners of `toggleReorder` run at once, before the doctor is stored as the leading
    // one. A menu closed without a choice does nothing, and whatever is neither "first" nor
    // "unfollow" goes out as a mute choice.
    if (choice === 'first') {
      this.toggleReorder.emit();
      await this.device.set('Premium-follower', follow);
    } else if (choice === 'unfollow') {
      this.OnDelete.emit();
    } else if (choice) {
      this.OnMuteNotifs.emit(choice);
    }
  }
}
