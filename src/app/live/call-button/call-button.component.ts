/*
 * Floats a round camera button over the other screens while LiveRoom reports a room and the
 * waiting room isn't the pane in front. Three services feed what is seen: LiveRoom and Dashboard
 * decide whether it is there, SocketGlobalService gives the number on the badge, and
 * WaitingRoomNotices the message beside it. A tap goes through Guide, which is given the opening
 * of the room to run. The component keeps no state of its own.
 */
import { Component, computed, inject } from '@angular/core';
import { IonRippleEffect } from '@ionic/angular/ion-ripple-effect';
import { videocam } from 'ionicons/icons';
import { Dashboard, panes } from '../../core/dashboard.service';
import { Guide } from '../../core/guide.service';
import { texts } from '../../core/language.service';
import { Session } from '../../core/session.service';
import { MovableDirective } from '../../ui/bars/movable.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { LiveRoom } from '../live-room';
import { SocketGlobalService } from '../socket-global.service';
import { WaitingRoomNotices } from '../waiting-room-notices.service';

/** Leads back into a waiting room that goes on while another screen is open. */
@Component({
  selector: 'app-call-button',
  imports: [IonIcon, IonRippleEffect, MovableDirective],
  template: `
    @if (shown()) {
      <div
        class="way-back"
        [class.high]="auth.isAuthenticatedMedecin()"
        appMovable="everywhere"
        animate.enter="side-in"
        animate.leave="side-out"
      >
        @if (waitingRoomNotices.new_msg()) {
          <span class="notice" role="status" animate.enter="side-in" animate.leave="side-out">{{ waitingRoomNotices.msg() }}</span>
        }
        <button type="button" class="ion-activatable" [attr.aria-label]="texts().attente" (click)="open()">
          <ion-icon [icon]="camera" />
          <ion-ripple-effect type="unbounded" />
        </button>
        @if (socket.users_connected().length; as waiting) {
          <span class="badge">{{ waiting }}</span>
        }
      </div>
    }
  `,
  styleUrl: '../../ui/bars/floating.css',
  styles: `
    .way-back {
      position: fixed;
      z-index: var(--layer-call-button);
      inset-inline-end: 5px;
      inset-block-end: max(8%, var(--status-height, 0px) + 8px);
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }
    /* Above the + of the doctor's agenda. */
    .high {
      inset-block-end: 160px;
    }
    button {
      position: relative;
      display: grid;
      flex: none;
      place-content: center;
      inline-size: 60px;
      block-size: 60px;
      border: 0;
      border-radius: 50%;
      background: var(--vantu-accent);
      box-shadow: var(--shadow-high);
      color: #fff;
      font-size: 28px;
      cursor: pointer;
    }
    .badge {
      position: absolute;
      inset-block-start: -4px;
      inset-inline-end: 42px;
      pointer-events: none;
    }
    .notice {
      max-inline-size: 62vw;
      padding: var(--space-2) var(--space-4);
      border-radius: var(--radius-full);
      background: var(--vantu-ink);
      color: #fff;
      font-size: 0.9375rem;
    }
  `,
})
export class CallButtonComponent {
  protected readonly texts = texts('controls');
  /**
   * For a signed-in doctor the button sits higher, clear of the + of the agenda.
   */
  protected readonly auth = inject(Session);
  private readonly liveRoom = inject(LiveRoom);
  private readonly dashboard = inject(Dashboard);
  private readonly guide = inject(Guide);
  /**
   * The badge shows the length of the list of connected users; a length of 0 is falsy, so an empty
   * room has no badge.
   */
  protected readonly socket = inject(SocketGlobalService);
  /**
   * new_msg() decides whether the notice is there, msg() what it says. Its status role lets screen
   * readers announce it without moving the focus.
   */
  protected readonly waitingRoomNotices = inject(WaitingRoomNotices);
  protected readonly camera = videocam;
  /**
   * Both conditions must hold. The pane is read only once there is a room, since && stops at the
   * first false. Being computed, it follows signals only: a condition added here on a plain field
   * would not make the button come or go.
   */
  protected readonly shown = computed(() => this.liveRoom.VerifExisteUser() && this.dashboard.index() !== panes.waitingRoom);

  /**
   * Hands the opening over as a function, so the room isn't opened before Guide calls it. The
   * button goes away by itself once the waiting room is the pane in front, through `shown`.
   */
  protected open(): void {
    void this.guide.go(() => this.liveRoom.open());
  }
}
