/*
 * Shows a short list of buttons inside a pop-up, in one of two shapes. With `edit` set, the choice
 * about one doctor leaves through `popUp.close`, so whoever opened the menu carries it out and
 * must remember which doctor it was about. Without `edit`, the buttons act at once, on the host
 * handed in as `parent` or on the stored `hideVantulink` flag. Muting and unfollowing first ask a
 * further question, and unfollowing asks two. Closing without a value means that nothing was
 * chosen.
 */
import { Component, computed, inject, input } from '@angular/core';
import {
  addOutline,
  arrowUpOutline,
  closeOutline,
  eyeOffOutline,
  eyeOutline,
  listOutline,
  notificationsOffOutline,
  notificationsOutline,
} from 'ionicons/icons';
import { Choices } from '../../core/choices.service';
import { texts } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { DeviceStore } from '../../device/store';
import type { FollowRecord } from '../../records/follow';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** How long a doctor is silenced; for ever where no hours stand. */
const muteHours: Readonly<Record<string, number>> = { radio_1: 24, radio_2: 7 * 24 };

/** Whether a followed doctor is silenced, and for how many hours. */
export interface MuteChoice {
  mute: boolean;
  /**
   * Left out with `mute: false`, and also for `radio_3`, which has no entry in `muteHours`.
   */
  hours?: number;
}

/** What was chosen for one followed doctor. */
export type FollowMenuResult = 'first' | 'unfollow' | MuteChoice;

/** The screen whose followed doctors the menu is about. */
export interface FollowMenuHost {
  /**
   * While this is empty, the button that shows or hides the cards is left out.
   */
  readonly favoris: readonly FollowRecord[];
  readonly hideVantulink: boolean;
  presentVantulinkListing(): Promise<unknown>;
  goTo(name: 'vantulinkQR'): Promise<unknown>;
}

/** The small menu of all followed doctors, or (`edit`) of one of them. */
@Component({
  selector: 'app-menu-vantulink',
  imports: [IonIcon],
  template: `
    @if (edit()) {
      @if (muted()) {
        <button type="button" class="plain" (click)="popUp.close({ mute: false })"
          ><ion-icon [icon]="icons.notificationsOutline" />{{ texts().unmute }}</button
        >
      } @else {
        <button type="button" class="plain" (click)="MuteFollowNotifications()"
          ><ion-icon [icon]="icons.notificationsOffOutline" />{{ texts().mute }}</button
        >
      }
      @if (index() > 0) {
        <button type="button" class="plain" (click)="popUp.close('first')"
          ><ion-icon [icon]="icons.arrowUpOutline" />{{ texts().position }}</button
        >
      }
      <button type="button" class="plain" (click)="AskunfollowDoctor()"
        ><ion-icon [icon]="icons.closeOutline" />{{ texts().delete }}</button
      >
    } @else if (parent(); as host) {
      <button type="button" class="plain" (click)="host.presentVantulinkListing()"
        ><ion-icon [icon]="icons.listOutline" />{{ texts().more }}</button
      >
      <button type="button" class="plain" (click)="addFollower(host)"><ion-icon [icon]="icons.addOutline" />{{ texts().add }}</button>
      @if (host.favoris.length) {
        <button type="button" class="plain" (click)="setFollowedVisibility(host)">
          <ion-icon [icon]="host.hideVantulink ? icons.eyeOutline : icons.eyeOffOutline" />{{
            host.hideVantulink ? texts().show : texts().hide
          }}
        </button>
      }
    }
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      inline-size: 100%;
      min-block-size: 52px;
      padding: var(--space-2) var(--space-4);
    }
    button + button {
      border-block-start: 1px solid var(--vantu-line);
    }
    ion-icon {
      flex: none;
      color: var(--vantu-accent);
      font-size: 22px;
    }
  `,
})
export class MenuVantulinkComponent {
  private readonly choices = inject(Choices);
  private readonly device = inject(DeviceStore);
  private readonly popUps = inject(PopUps);
  readonly popUp = inject<PopUp<FollowMenuResult>>(PopUp);

  /**
   * Read only when `edit` is false; with neither of the two set, the menu has no buttons.
   */
  readonly parent = input<FollowMenuHost>();
  readonly edit = input(false);
  /**
   * Serves only to tell whether the doctor is muted now; the result of the menu does not name the
   * doctor.
   */
  readonly doctor = input<FollowRecord>();
  /** The doctor's place in the patient's list. */
  readonly index = input(0);

  protected readonly texts = texts('menu_vantulink');
  private readonly controls = texts('controls');
  /**
   * The record holds the flag as text, so '1' is compared as a string. Without a doctor this is
   * false and the menu offers to mute.
   */
  protected readonly muted = computed(() => this.doctor()?.mute === '1');
  protected readonly icons = {
    addOutline,
    arrowUpOutline,
    closeOutline,
    eyeOffOutline,
    eyeOutline,
    listOutline,
    notificationsOffOutline,
    notificationsOutline,
  };

  protected async setFollowedVisibility(host: FollowMenuHost): Promise<void> {
    await this.popUp.close();
    // Stores the opposite of what the host holds once the menu has closed: cards that are hidden
    // (true) become visible (false).
    await this.device.set('hideVantulink', !host.hideVantulink);
  }

  protected async addFollower(host: FollowMenuHost): Promise<void> {
    // The menu goes away first, so that it does not stay open over the page that follows.
    await this.popUp.close();
    await host.goTo('vantulinkQR');
  }

  /**
   * Asks for a duration and closes the menu with it. `radio_1` gives `{ mute: true, hours: 24 }`,
   * `radio_2` gives 168 hours, and `radio_3` gives undefined hours, which `MuteTimes.note` takes
   * as a silence without an end.
   */
  protected async MuteFollowNotifications(): Promise<void> {
    const words = this.texts().popover_mute_notif;
    const chosen = await this.choices.one({
      title: words.header,
      options: (['radio_1', 'radio_2', 'radio_3'] as const).map((value) => ({ value, label: words[value] })),
      chosen: 'radio_1',
      yes: this.controls().confirmer,
      no: this.controls().annuler,
    });
    // Without a choice the menu still closes, but with undefined, so the doctor stays as he was.
    await this.popUp.close(chosen ? { mute: true, hours: muteHours[chosen] } : undefined);
  }

  /** A patient who is only tired of the notifications can go on following the doctor. */
  protected async AskunfollowDoctor(): Promise<void> {
    const {
      unfollow: title,
      popover_Ask_unfollow: { message: text, bt_suivre: yes, bt_notif: no },
    } = this.texts();
    const unfollow = await this.popUps.ask({ title, text, yes, no, cross: true });
    // The answer has three outcomes: true goes on to the second question, false leads to muting
    // instead. Anything else does neither and leaves the menu open, hence the strict comparison
    // with false.
    if (unfollow) await this.unfollowDoctor();
    else if (unfollow === false) await this.MuteFollowNotifications();
  }

  /**
   * Asks a last time before the doctor is given up. Either answer closes the menu, but only a yes
   * closes it with 'unfollow'; the request itself is not sent from here.
   */
  private async unfollowDoctor(): Promise<void> {
    const {
      unfollow: title,
      popover_unfollow: { message: text, bt_supp: yes },
    } = this.texts();
    const sure = await this.popUps.ask({ title, text, yes, no: this.controls().annuler, destroys: true });
    await this.popUp.close(sure ? 'unfollow' : undefined);
  }
}
