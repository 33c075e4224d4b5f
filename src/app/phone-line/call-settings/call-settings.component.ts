/*
 * Shows a switch for calls as a whole and, while they are on, a row for the doctor and one for
 * each secretary, to choose who takes them. The switches have no state of their own: they are
 * computed from the doctor's record. A change goes to the server first, then into that record and
 * into this phone's store, so a failed request leaves the switches where they were.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { DeviceStore } from '../../device/store';
import { doctorPicture } from '../../doctors/doctor-picture';
import { PhoneCalls, receiversOf } from '../../live/phone-calls.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { SwitchComponent } from '../../ui/fields/switch/switch.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';

interface Receiver {
  id_secretary: string;
  name: string;
  /** She and the doctor have written to each other. */
  discuss?: unknown;
}

interface CallChanges {
  has_call: 0 | 1;
  receivers_call?: string;
}

/** Whether the practice takes calls inside the app, and who does. Each switch follows the server, not the finger. */
@Component({
  selector: 'app-call-settings',
  imports: [FallbackPictureDirective, IonContent, PageHeaderComponent, SwitchComponent],
  template: `
    <app-page-header title="Paramétre d’appels" />
    <ion-content>
      <div class="column">
        <div class="card row"
          ><strong class="grow">Recevoir des appels</strong
          ><app-switch label="Recevoir des appels" [on]="connected()" [busy]="saving()" (toggle)="activate(!connected())"
        /></div>
        @if (connected()) {
          <h2>Qui accepte les appels</h2>
          <div class="card list">
            <div class="row">
              <img class="avatar" appFallbackPicture="assets/telemed/noimg.svg" [src]="picture(record()?.image)" alt="" />
              <span class="grow">Moi</span>
              <app-switch
                label="Moi"
                [on]="selectedId() === doctor"
                [locked]="selectedId() === doctor"
                [busy]="saving()"
                (toggle)="choose(doctor)"
              />
            </div>
            @for (secretary of secretaries(); track secretary.id_secretary) {
              @let chosen = selectedId() === String(secretary.id_secretary);
              <div class="row">
                @if (!secretary.discuss) {
                  <img class="avatar" src="assets/telemed/nurse.svg" alt="" />
                }
                <span class="grow" dir="auto">{{ secretary.name }}</span>
                <app-switch
                  [label]="secretary.name"
                  [on]="chosen"
                  [locked]="chosen"
                  [busy]="saving()"
                  (toggle)="choose(String(secretary.id_secretary))"
                />
              </div>
            }
          </div>
        } @else {
          <p class="soft">Pour configurer, activer la reception des appels</p>
        }
      </div>
    </ion-content>
  `,
  styles: `
    .list {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    .avatar {
      inline-size: 44px;
      block-size: 44px;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class CallSettingsComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly phoneCalls = inject(PhoneCalls);
  private readonly device = inject(DeviceStore);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);

  /**
   * Templates can't reach globals. The secretaries' ids go through String so that a number from
   * the server still equals the text in selectedId.
   */
  protected readonly String = String;
  protected readonly picture = doctorPicture;
  protected readonly record = this.doctorAccount.medecinData;
  protected readonly doctor = String(this.doctorAccount.id ?? '');
  /**
   * Calls count as on unless the record says 0: a record that is missing or has no has_call shows
   * them on.
   */
  protected readonly connected = computed(() => this.record()?.has_call !== 0);
  protected readonly selectedId = computed(() => receiversOf(this.record() ?? {}, this.doctor));
  protected readonly secretaries = signal<readonly Receiver[]>([]);
  /**
   * One for all the switches, so that they are all busy while one of them saves.
   */
  protected readonly saving = underWay({ goesOut: true });

  constructor() {
    void this.device.set('receive_call', this.connected());
    // If the list can't be had, it stays empty; the doctor's own row and the main switch work
    // without it.
    this.requests.list<Receiver>('inbox/', { id: this.doctor, action: 'secretary' }).then(
      (all) => this.secretaries.set(all),
      () => undefined,
    );
  }

  /** Whoever turns the calls on takes them himself, until somebody else is chosen. */
  protected async activate(on: boolean): Promise<void> {
    await this.saving.run(() => this.save(on ? { has_call: 1, receivers_call: this.doctor } : { has_call: 0 }));
  }

  /** Calls that were turned off on another phone stay off. */
  protected async choose(receivers_call: string): Promise<void> {
    // The check runs inside the saving, so the switches stay busy from the question to the end.
    // Without asking first, choosing somebody would send has_call 1 and turn the calls on again.
    await this.saving.run(async () => {
      if ((await this.doctorAccount.latest()).has_call !== 0) return this.save({ has_call: 1, receivers_call });
      // The server has the 0 already, so just this phone's copies follow; connected turns false
      // and the list goes.
      await this.take({ has_call: 0 });
      void this.popUps.toast('La réception des appels a été désactivée entre-temps');
    });
  }

  /**
   * If the server's save throws, take isn't reached, and record and store keep the old state.
   */
  private async save(changes: CallChanges): Promise<void> {
    // Turning off sends has_call 0 with the text 'null' for the receivers, while take gets the
    // change as it came, without that text.
    const { has_call, receivers_call = 'null' } = changes;
    await this.doctorAccount.save({ has_call, receivers_call });
    await this.take(changes);
  }

  /**
   * Moves the switches, which are computed from the record, and stores what follow returns for the
   * change rather than has_call itself.
   */
  private async take(changes: CallChanges): Promise<void> {
    this.doctorAccount.edit(changes);
    await this.device.set('receive_call', this.phoneCalls.follow(changes));
  }
}
