import { inject, Service } from '@angular/core';
import { DeviceStore } from '../device/store';

/** A doctor whom a patient has silenced for a while. */
export interface MuteTime {
  patient: string;
  doctor: string;
  until: number;
}

/** The server silences doctors, but keeps no time: the phone does. */
@Service()
export class MuteTimes {
  private readonly device = inject(DeviceStore);

  /** Notes when the doctor may be heard again; without hours never. */
  async note(patient: string, doctor: string, hours?: number): Promise<void> {
    const end = hours ? [{ patient, doctor, until: Date.now() + hours * 3_600_000 }] : [];
    await this.device.update('follow-mutes', (times) => [
      ...(times ?? []).filter((one) => one.patient !== patient || one.doctor !== doctor),
      ...end,
    ]);
  }

  /** Takes out the doctors whose time of silence is over: each is given once. */
  async takeEnded(patient: string): Promise<MuteTime[]> {
    const ended = (one: MuteTime) => one.patient === patient && one.until <= Date.now();
    if (!(await this.device.get('follow-mutes'))?.some(ended)) return [];
    let taken: MuteTime[] = [];
    await this.device.update('follow-mutes', (times) => {
      taken = (times ?? []).filter(ended);
      return (times ?? []).filter((one) => !ended(one));
    });
    return taken;
  }

  async putBack(time: MuteTime): Promise<void> {
    await this.device.update('follow-mutes', (times) => [...(times ?? []), time]);
  }
}
