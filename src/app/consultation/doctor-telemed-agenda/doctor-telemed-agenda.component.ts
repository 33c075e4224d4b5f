/*
 * Sorts one list of teleconsultations into requests, those of today and later, and a history that
 * is drawn in portions. The list admits only records that are requests or settled; days groups
 * them by date, and enattente, current and filtredaffecteddata each take their part of that single
 * result, so a new answer or a new day reaches all three together. Who is connected comes
 * separately, from the socket. A reminder by SMS and a phone call both wait for the doctor's yes.
 */
import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { videocamOutline } from 'ionicons/icons';
import { isoDate } from '../../core/dates';
import { Panels } from '../../core/panels';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { Dialer } from '../../device/dialer';
import { SocketGlobalService } from '../../live/socket-global.service';
import { joinAddress, VideoInvitation } from '../../live/video-invitation.service';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { minuteClock } from '../../teleconsultation/minute-clock';
import { isSettled } from '../../teleconsultation/waiting-time';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { DrawnList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { ConsultationCardComponent } from '../consultation-card/consultation-card.component';
import { aroundToday, byDay, isRequest, type TeleconsultDayGroup } from '../day-groups';
import { DoctorConsultations } from '../doctor-consultations.service';
import { RequestCardComponent } from '../request-card/request-card.component';
import { ConsultationRequests } from '../requests';

/** The doctor's teleconsultations: requests, today's, those to come and the past ones. It fills the pane of its host. */
@Component({
  selector: 'app-doctor-telemed-agenda',
  imports: [ConsultationCardComponent, EmptyStateComponent, IonContent, PagedListComponent, RequestCardComponent],
  templateUrl: './doctor-telemed-agenda.component.html',
  styleUrls: ['../day-groups.css', './doctor-telemed-agenda.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorTelemedAgendaComponent {
  private readonly consultations = inject(DoctorConsultations);
  private readonly dialer = inject(Dialer);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly invitation = inject(VideoInvitation);
  private readonly socket = inject(SocketGlobalService);

  protected readonly icon = videocamOutline;
  protected readonly list = new ConsultationRequests((record) => isRequest(record) || isSettled(record));
  private readonly now = minuteClock();
  /**
   * The clock moves on, but the date stays an equal string until midnight: the clock alone does
   * not make days group everything again before then.
   */
  private readonly today = computed(() => isoDate(this.now()));
  /**
   * Days are compared as text, which works because year, month and day stand in that order. With
   * today 2024-05-10, requests for 2024-05-08 and 2024-05-12 come out as the 12th, then the 8th.
   */
  private readonly days = computed(() => {
    const [records, today] = [this.list.records.rows(), this.today()];
    const requests = byDay(records.filter(isRequest), today);
    const isOver = ({ day }: TeleconsultDayGroup) => day < today;
    // Requests for past days stand last: they can only be refused.
    return { enattente: [...requests.filter((group) => !isOver(group)), ...requests.filter(isOver)], ...aroundToday(records, today) };
  });
  protected readonly enattente = computed(() => this.days().enattente);
  /**
   * Both kinds of group run in one sequence, today's first, and each carries in when which kind it
   * is, as the groups themselves no longer tell after the merge.
   */
  protected readonly current = computed(() => [
    ...this.days().to_day.map((group) => ({ ...group, when: 'today' as const })),
    ...this.days().rdv.map((group) => ({ ...group, when: 'coming' as const })),
  ]);
  private readonly affected = computed(() => this.days().affected);
  /** The past teleconsultations, eight days at a time. What colleagues and patients change meanwhile leaves the doctor where he reads. */
  protected readonly filtredaffecteddata = new DrawnList(this.affected, this.list.records.query, 8);
  /**
   * Ids are turned into text here and in isConnected, so that 9 and "9" are the same consultation.
   * The set is built once for each change of the connected users, not for each card.
   */
  private readonly waiting = computed(() => new Set(this.socket.users_connected().map(({ id }) => String(id))));
  private readonly sending = underWay();

  protected isConnected({ id }: TeleconsultRecord): boolean {
    return this.waiting().has(String(id));
  }

  protected showData({ id }: TeleconsultRecord): void {
    void this.panels.patientFile(id);
  }

  /**
   * The question is asked inside run, so sending covers the time the doctor takes to answer as
   * well as the request itself. A no ends the run without sending.
   */
  protected async sendSms(rdv: TeleconsultRecord): Promise<void> {
    await this.sending.run(async () => {
      const yes = await this.popUps.ask({
        title: 'Envoyez un SMS?',
        text: "Un SMS de rappel indiquant la date et l'heure de la consultation vidéo sera envoyé au patient",
        yes: 'Envoyer',
        no: 'Cancel',
        dir: 'ltr',
      });
      if (!yes) return;
      await this.consultations.linkBySms(rdv);
      // Reached only when linkBySms has succeeded: a failure leaves the function before the doctor
      // is told that the message went out.
      void this.popUps.toast('Message envoyé');
    });
  }

  /**
   * An empty firebase counts as missing too, because of ||, and the address is then made from the
   * key. The key itself is handed over in either case.
   */
  protected async shareLink(rdv: TeleconsultRecord): Promise<void> {
    await this.invitation.share(rdv.datetime, rdv.firebase || joinAddress(rdv.key), rdv.key);
  }

  protected async call(phone: string): Promise<void> {
    if (await this.popUps.ask({ title: 'Etes-vous sûr !', text: `Voulez-vous appeler le ${phone}`, yes: 'Oui', no: 'Non', dir: 'ltr' }))
      this.dialer.call(phone);
  }
}
