import { Component, computed, effect, inject, linkedSignal, signal } from '@angular/core';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { call, chatbubbleEllipses, documentText, mic, micOff, videocam, videocamOff, volumeHigh, volumeMute } from 'ionicons/icons';
import { Countdown } from '../../core/countdown';
import { NetworkService } from '../../core/network.service';
import { Occupied } from '../../core/occupied.service';
import { PopUps } from '../../core/pop-ups.service';
import { BackButton } from '../../device/back-button';
import { Sounds } from '../../device/sounds';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { DeviceCheck } from '../../teleconsultation/device-check';
import { LiveCameraComponent } from '../../teleconsultation/live-camera.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DoctorCalls } from '../doctor-calls.service';

const patience = 30_000;

/** The doctor rings a waiting patient, and sees himself as the patient will see him. */
@Component({
  selector: 'app-doctor-call',
  imports: [IonIcon, LiveCameraComponent],
  providers: [DeviceCheck],
  templateUrl: './doctor-call.page.html',
  styleUrl: './doctor-call.page.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorCallPage implements ViewWillEnter, ViewWillLeave {
  private readonly network = inject(NetworkService);
  private readonly popUps = inject(PopUps);
  private readonly sounds = inject(Sounds);
  protected readonly doctorCalls = inject(DoctorCalls);

  protected readonly icons = { call, chatbubbleEllipses, documentText, mic, micOff, videocam, videocamOff, volumeHigh, volumeMute };
  protected readonly devices = inject(DeviceCheck);
  private readonly stage = computed(() => this.doctorCalls.current()?.stage);
  /** The doctor waits for the patient, and sees himself. The video room needs the camera as soon as it opens. */
  protected readonly waits = computed(() => this.stage() === 'ringing' || this.stage() === 'joining');
  protected readonly callWillJoin = computed(() => this.stage() === 'joining');
  /** The teleconsultation of this call; the name stays while the screen slides away. */
  protected readonly rdv = linkedSignal<TeleconsultRecord | undefined, TeleconsultRecord | undefined>({
    source: () => this.doctorCalls.current()?.rdv,
    computation: (rdv, before) => rdv ?? before?.value,
  });
  /** The doctor hears the ringing. */
  protected readonly son = signal(true);
  protected readonly noResponse = signal(false);
  /** The patient has answered but doesn't arrive: the doctor may hang up. */
  protected readonly stuck = signal(false);
  protected readonly status = computed(() => {
    if (this.callWillJoin()) return 'Le patient a rejoint la téléconsultation';
    return this.noResponse() ? 'Aucune réponse' : 'Appel en cours...';
  });
  private readonly answer = new Countdown();
  private readonly arrival = new Countdown();
  private ringtone?: ReturnType<Sounds['ring']>;
  private uncover?: () => void;

  constructor() {
    inject(Occupied).byConsultation();
    // The back key doesn't end a call; panels over this screen close by it as ever.
    inject(BackButton).onPage(
      'over',
      () => undefined,
      () => this.popUps.shown.size === 0,
    );
    effect(() => {
      this.stuck.set(false);
      if (this.callWillJoin()) this.arrival.start(patience, () => this.stuck.set(true));
    });
  }

  ionViewWillEnter(): void {
    if (!this.doctorCalls.current()) {
      void this.doctorCalls.toWaitingRoom();
      return;
    }
    this.uncover = this.network.spare();
    this.ringtone = this.sounds.ring('assets/ringtones/calling.mp3');
    this.son.set(true);
    this.noResponse.set(false);
    this.answer.start(patience, () => this.noResponse.set(true));
    void this.devices.checkCam();
  }

  ionViewWillLeave(): void {
    this.uncover?.();
    this.ringtone?.pause();
    this.doctorCalls.stopRinging();
  }

  protected setVideo(): void {
    this.doctorCalls.video.update((on) => !on);
  }

  protected setMic(): void {
    this.doctorCalls.mic.update((on) => !on);
  }

  protected setSon(): void {
    this.son.update((on) => !on);
    if (this.son()) this.ringtone?.play();
    else this.ringtone?.pause();
  }
}
