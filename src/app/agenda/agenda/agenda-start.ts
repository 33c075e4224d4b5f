import { inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { PracticeHours } from '../../appointments/practice-hours.service';
import { AnalyticsService } from '../../core/analytics.service';
import { DoctorAccount } from '../../core/doctor-account.service';
import { FirstDrawing } from '../../core/first-drawing.service';
import { Panels } from '../../core/panels';
import { personal, stillHere } from '../../core/personal';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { DeviceStore } from '../../device/store';
import { PhoneCalls } from '../../live/phone-calls.service';
import type { DoctorProfileRecord } from '../../records/doctor-profile';
import { DoctorNotifications } from '../doctor-notifications.service';

/** Nothing was ever set. */
const missing = (value: unknown) => value === null || value === undefined;

/** Reads all that the agenda stands on, and asks the practice for settings without which it can't work. */
@Service()
export class AgendaStart {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly doctorNotifications = inject(DoctorNotifications);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly practice = inject(PracticeHours);
  private readonly phoneCalls = inject(PhoneCalls);
  private readonly worker = inject(AgendaWorkerService);

  /** The doctor's record could not be loaded, and the phone knows no earlier one. */
  readonly missing = personal(() => false);
  /** One question after the other, and none twice after a reload. */
  private readonly asking = underWay();
  /** The doctor's agenda was open before. */
  private readonly opened = personal(() => false);

  constructor() {
    // The phone line follows the doctor's record, whichever request has brought it.
    const records = toObservable(this.doctorAccount.medecinData);
    void inject(FirstDrawing).done.then(() => records.subscribe((doctor) => doctor && this.phoneCalls.follow(doctor)));
  }

  /** A secretary's start has waited for her doctor's record: the first agenda takes it from there. */
  async loadAgendaConfig(): Promise<void> {
    const first = !this.opened();
    this.opened.set(true);
    const doctor = await this.getDetailsMedecin(first ? this.doctorAccount.known() : undefined);
    if (doctor) this.tellLogin(doctor);
  }

  /** Reads the doctor's record, the appointments and the notifications anew. What is on show stays until then. */
  async getDetailsMedecin(answer = this.doctorAccount.load()): Promise<DoctorProfileRecord | null> {
    // Usually the doctor's record comes first: the calendar is drawn with the working hours while the appointments are on their way.
    const here = stillHere();
    this.missing.set(false);
    void this.worker.getAllEventInit();
    void this.doctorNotifications.load();
    const doctor = await answer;
    if (!here()) return null;
    this.missing.set(!this.doctorAccount.medecinData());
    if (!doctor) return null;
    void this.asking.run(() => this.askForSettings(doctor));
    return doctor;
  }

  private async askForSettings(doctor: DoctorProfileRecord): Promise<void> {
    const secretary = this.auth.isSecretary();
    // Who goes to set his hours is asked for the rest when he has: another panel would lie over them.
    if (!this.practice.calendarSetup() && (await this.prompt('hours'))) return;
    const { has_telemed, duration_telemed, price_telemed, price_telemed_euro } = doctor;
    if (has_telemed === 1 && (missing(duration_telemed) || (missing(price_telemed) && missing(price_telemed_euro)))) {
      await (secretary ? this.prompt('telemed') : this.panels.profileEditor(5).closed);
    }
    if (doctor.has_call === 0 && (await this.device.get('receive_call')) === null) await this.panels.phoneLineSettings().closed;
  }

  /** True when the doctor follows it to his settings. */
  private prompt(config: 'hours' | 'telemed'): Promise<boolean | undefined> {
    return this.popUps.modal(() => import('../config-schedule/config-schedule.component').then((m) => m.ConfigScheduleComponent), {
      config,
      secretary: this.auth.isSecretary(),
    }).closed;
  }

  /** The analytics service belongs to another company: it gets no phone number, and no address for pushes. */
  private tellLogin(doctor: DoctorProfileRecord): void {
    const { pays_doc, speciality, image, type, register_date, version_os, location } = doctor;
    this.analytics.trackEventSegment('User Login', {
      name: `${doctor.firstname ?? ''} ${doctor.lastname ?? ''}`,
      country: pays_doc,
      city: location?.state?.name,
      speciality: speciality?.title,
      registration_date: register_date,
      isdoctor: 1,
      issecretary: 0,
      has_photo: image === null ? 0 : 1,
      title: type,
      version_os,
    });
  }
}
