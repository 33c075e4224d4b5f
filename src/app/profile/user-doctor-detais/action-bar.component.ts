/*
 * Works out which ways to the doctor are open, from his record, the followed flag and the session,
 * and draws a button for each. The list is derived, so a button comes or goes when an input
 * changes. Nothing is carried out here: a tap sends the name of the action through act, and the
 * parent does the rest.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { call, chatbubbleEllipses, navigate, personAdd } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { Session } from '../../core/session.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { IonIcon } from '../../ui/pictures/ion-icon';

/**
 * These names are also the track keys of the buttons, so each may stand in the list once. A new
 * one needs an entry in offered and an answer from whoever listens to act.
 */
export type ProfileAction = 'follow' | 'phone' | 'chat' | 'directions';

/** The ways to a doctor, as far as he offers them. */
@Component({
  selector: 'app-action-bar',
  imports: [IonIcon],
  template: `
    @for (one of offered(); track one.action) {
      <button type="button" class="plain" (click)="act.emit(one.action)"><ion-icon [icon]="one.icon" />{{ one.label }}</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: center;
      gap: var(--space-2);
    }
    button {
      display: flex;
      flex: 0 1 84px;
      flex-direction: column;
      align-items: center;
      gap: 6px;
      color: var(--vantu-ink-soft);
      font-size: 0.8125rem;
    }
    ion-icon {
      padding: 14px;
      border-radius: 50%;
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent);
      font-size: 22px;
    }
    button:active ion-icon {
      background: var(--vantu-accent);
      color: #fff;
    }
  `,
})
export class ActionBarComponent {
  private readonly auth = inject(Session);
  readonly doctor = input.required<DoctorDetailsRecord>();
  readonly followed = input(false);
  readonly act = output<ProfileAction>();

  private readonly texts = texts('doc-detais');
  private readonly controls = texts('controls');
  protected readonly offered = computed(() => {
    const { phones, is_active, lat, location } = this.doctor();
    // Number lets '1' count like 1; null becomes 0 and undefined NaN, so neither is active.
    const active = Number(is_active) === 1;
    const { suivre, message, itineraire } = this.texts();
    // The order here is the order on screen. The phone doesn't depend on is_active, while the chat
    // and the directions do. lat is compared with null, so that a latitude of 0 still counts as a
    // place.
    const all: { action: ProfileAction; icon: string; label: string; offered: boolean }[] = [
      { action: 'follow', icon: personAdd, label: suivre, offered: !this.followed() && !!this.auth.isAuthenticatedPatient() },
      { action: 'phone', icon: call, label: this.controls().appeler, offered: !!phones?.length },
      { action: 'chat', icon: chatbubbleEllipses, label: message, offered: active },
      { action: 'directions', icon: navigate, label: itineraire, offered: active && (lat != null || !!location) },
    ];
    // With one phone number, is_active 0 and no signed-in patient, only the phone is left.
    return all.filter(({ offered }) => offered);
  });
}
