import { computed, inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { AgendaWorkerService } from '../appointments/agenda-worker.service';
import { PracticeHours } from '../appointments/practice-hours.service';
import { DoctorAccount } from '../core/doctor-account.service';
import { Loading } from '../core/loading.service';
import { stillHere } from '../core/personal';
import { PopUps } from '../core/pop-ups.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { Requests } from '../core/requests.service';
import { StatusMessages } from '../core/status-messages';
import { SuccessAlerts } from '../core/success-alert.service';
import { underWay } from '../core/under-way';
import { OutsideRequests } from '../device/outside-requests';
import { GoogleCalendarAccess, SocialSignIn } from '../device/social-sign-in';
import { DeviceStore } from '../device/store';
import type { AgendaEvent, GoogleEventLink } from '../records/agenda';
import { readLinks, syncItem, unsynced } from './google-events';

/** The name of the task for messages: that of a failure stays on the screen until a copy works. */
const task = 'google calendar';

const isOf = (event: AgendaEvent, link: GoogleEventLink) => event.id_appointment === link.id_appointment;

/** Copies the coming appointments into the doctor's Google calendar, whichever button asks for it. */
@Service()
export class GoogleCalendarApiService {
  private readonly alerts = inject(SuccessAlerts);
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly config = inject(RemoteConfigService);
  private readonly device = inject(DeviceStore);
  private readonly socialSignIn = inject(SocialSignIn);
  private readonly loading = inject(Loading);
  private readonly popUps = inject(PopUps);
  private readonly practice = inject(PracticeHours);
  private readonly outside = inject(OutsideRequests);
  private readonly requests = inject(Requests);
  private readonly statusBar = inject(StatusMessages);
  private readonly worker = inject(AgendaWorkerService);

  /** The coming appointments that the Google calendar doesn't hold yet. */
  readonly EventSynth = computed(() => unsynced(this.worker.EventsDataInit(), this.worker.loadedAt()));
  /** A second tap would make every event twice. */
  readonly syncing = underWay();

  async GoogleSynth(): Promise<void> {
    await this.syncing.run(async () => {
      // Another phone may have copied them since the agenda was read.
      if (!(await this.loading.during(() => this.worker.getAllEventInit()))) return;
      const events = this.EventSynth();
      if (!events.length) {
        this.statusBar.forgive(task);
        return this.alerts.showSuccessAlert('known', 'Votre calendrier déja synchronisé');
      }
      // Google would make a second event of what it has taken before, if only the platform doesn't know of it yet.
      const kept = (await this.device.get('google-events')) ?? [];
      const taken = kept.filter((link) => events.some((event) => isOf(event, link)));
      const missing = events.filter((event) => !taken.some((link) => isOf(event, link)));
      const links = missing.length ? await this.copy(missing, taken) : taken;
      if (links.length) await this.loading.during(() => this.ImporteGoogle(links, links.length >= events.length));
    });
  }

  /** Has Google make the missing events; gives all that it has taken. */
  private async copy(missing: readonly AgendaEvent[], taken: readonly GoogleEventLink[]): Promise<GoogleEventLink[]> {
    const here = stillHere();
    const account = await this.socialSignIn
      .googleCalendar()
      .catch(() => this.showError('Erreur lors de la connexion avec google account.'));
    if (!account || !here()) return [];
    return this.loading.during(async () => {
      await this.device.set('googleUser', account.email);
      const links = [...taken, ...(await this.SynchEventsCalendar(missing, account))];
      if (!here()) return [];
      await this.device.set('google-events', links);
      return links;
    });
  }

  /** The events that Google has taken; what it refused is said, and comes again the next time. */
  private async SynchEventsCalendar(events: readonly AgendaEvent[], { accessToken }: GoogleCalendarAccess): Promise<GoogleEventLink[]> {
    const address = `${this.config.getCurrentAppRemoteConfigStatus().google_synch_url ?? ''}event/insert`;
    const items = events.map((event) =>
      syncItem(event, this.practice.hours().slot, environment.logo, this.doctorAccount.medecinData()?.pays_doc),
    );
    const links = readLinks(await this.outside.post(address, { access_token: accessToken, events: items }).catch(() => null)) ?? [];
    if (links.length < events.length) this.showError('Erreur lors de la synchronisation avec google calendar.');
    else this.statusBar.forgive(task);
    return links;
  }

  /** The platform notes which appointments have a copy. It is a success when `all` have one. */
  private async ImporteGoogle(links: readonly GoogleEventLink[], all: boolean): Promise<void> {
    await this.requests.write('appointments/', { action: 'import', id: this.doctorAccount.id, google: JSON.stringify(links) });
    await this.device.remove('google-events');
    if (all) void this.popUps.success('Rdvs synchronisés avec succès');
    await this.worker.getAllEventInit();
  }

  private showError(message: string): void {
    this.statusBar.fail(task, message, 'google');
  }
}
