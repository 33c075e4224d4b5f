import { Component, computed, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { bluetooth, call, micOff, volumeHigh } from 'ionicons/icons';
import { Observable } from 'rxjs';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { AudioMode, AudioRoute } from '../../device/audio-route';
import { Sounds } from '../../device/sounds';
import { doctorPicture } from '../../doctors/doctor-picture';
import type { CallAnswer } from '../../live/phone-calls.service';
import { PhoneLineCall, TelemedService } from '../../live/telemed.service';
import type { PhoneCallRequest } from '../../records/socket';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';

const second = 1000;

/** One call on the phone line: it rings for whoever takes the doctor's calls, and shows the patient whom he is calling. */
@Component({
  selector: 'app-user-call-doctor',
  imports: [FallbackPictureDirective, IonIcon],
  templateUrl: './user-call-doctor.component.html',
  styleUrls: ['../../live/call-screen.css', './user-call-doctor.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class UserCallDoctorComponent implements OnInit {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly life = inject(DestroyRef);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly route = inject(AudioRoute);
  private readonly sounds = inject(Sounds);
  private readonly telemed = inject(TelemedService);

  readonly data = input.required<PhoneCallRequest>();
  /** With whom this device joined the line. */
  readonly user = input.required<PhoneLineCall['user']>();
  readonly answer = input.required<Observable<CallAnswer>>();

  /** The called doctor, on the patient's side alone. */
  protected readonly caller = computed(() => this.data().to);
  /** It rings over the lock too, where nobody may read who calls. */
  protected readonly locked = this.popUps.locked;
  protected readonly mode = signal<AudioMode | ''>('');
  /** Enters the room without a microphone. */
  protected readonly muet = signal(false);
  protected readonly picture = doctorPicture;
  protected readonly icons = { bluetooth, call, micOff, volumeHigh };
  private answered = false;

  ngOnInit(): void {
    const answer = this.answer().subscribe((answer) => void (answer === 'taken' && this.caller() ? this.join() : this.popUp.close()));

    if (!this.caller()) this.sounds.vibrate(Array<number>(10).fill(second));
    const timer = setTimeout(() => this.setMode(this.caller() ? 'earpiece' : 'ringtone'), second);

    // However it closes, all of it ends here.
    this.life.onDestroy(() => {
      answer.unsubscribe();
      clearTimeout(timer);
      this.sounds.vibrate(0);
      if (!this.answered && this.mode()) this.route.set('normal');
    });
  }

  protected setMode(mode: AudioMode): void {
    this.mode.set(mode);
    this.route.set(mode);
  }

  /** Refuses or hangs up. */
  protected async cancel(): Promise<void> {
    this.telemed.emit('patient_call_cancel', this.data());
    await this.popUp.close();
  }

  /** Both sides meet in the room of this doctor and this patient. */
  protected async join(): Promise<void> {
    if (this.answered) return;
    this.answered = true;
    // Who was rung hears the call by the loudspeaker; the caller keeps what he has chosen.
    if (this.mode() === 'ringtone') this.route.set('normal');
    const [call, user, { firstname, lastname }] = [this.data(), this.user(), this.doctorAccount.medecinData() ?? {}];
    const doctor = call.to?.id ?? (user && 'id_doctor' in user ? user.id_doctor : '');
    const name = call.to ? call.from.name : [firstname, lastname].filter(Boolean).join(' ');
    // The room hears from now on how the call stands: the caller may give up while this screen closes.
    this.telemed.loadCall(
      { room: `${doctor}${call.from.id_patient}`, name, pipmode: false, audio: !this.muet(), video: false },
      call,
      (joined, missed) => {
        this.route.set('normal');
        if (missed) return void this.popUps.toast('Un collègue a déjà pris cet appel, ou l’appelant a raccroché.', 4000);
        const duration = joined ? Math.floor((Date.now() - joined.getTime()) / 60_000) : 0;
        if (call.id) void this.requests.write('vantuphone/', { action: 'end', duration, id_call: call.id }, { quiet: true });
      },
    );
    await this.popUp.close();
  }
}
