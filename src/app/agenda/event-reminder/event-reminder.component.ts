/*
 * Lists the doctor's reminders, removes one on request and adds a new one from a form. On start
 * the form gets its date, and the list and the countries are loaded side by side. Adding and
 * removing both go through `change`, which reads the list again whatever came of the request. The
 * country decides how the typed phone number is checked and written, so nothing can be added
 * before the countries are there.
 */
import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { add, chatbubblesOutline } from 'ionicons/icons';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { DataFiles } from '../../core/data-files.service';
import { isoDate } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { alike, SharedForm } from '../../core/meanwhile';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { Writing } from '../../core/writing.service';
import type { CountryRecord } from '../../records/country';
import type { ReminderRecord } from '../../records/reminder';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { PhoneFieldComponent } from '../../ui/fields/phone-field/phone-field.component';
import { isPhoneNumber, nationalNumber } from '../../ui/fields/phone-field/phone-number';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { AddPaneComponent } from '../../ui/panels/add-pane/add-pane.component';
import { DrawerState } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DateLineComponent } from '../date-line/date-line.component';

/** Text messages that ask patients to come again: those of the practice, and a new one. */
@Component({
  selector: 'app-event-reminder',
  imports: [
    AddPaneComponent,
    DateLineComponent,
    EmptyStateComponent,
    IonButton,
    IonContent,
    IonIcon,
    IonProgressBar,
    IonToggle,
    LoadFailedComponent,
    PageHeaderComponent,
    PhoneFieldComponent,
    TextFieldComponent,
  ],
  templateUrl: './event-reminder.component.html',
  styleUrl: './event-reminder.component.css',
  host: { dir: 'ltr', lang: 'fr', class: 'ion-page' },
})
export class EventReminderComponent implements OnInit {
  readonly popUp = inject<PopUp>(PopUp);
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly dataFiles = inject(DataFiles);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly worker = inject(AgendaWorkerService);

  /** Its day is the new reminder's, by default today. */
  readonly selectedTime = input<Date>();

  protected readonly icons = { add, chatbubblesOutline };
  protected readonly DrawerState = DrawerState;
  protected readonly drawerState = signal(DrawerState.Docked);
  protected readonly reminders = new Reading<readonly ReminderRecord[]>();
  protected readonly sending = underWay({ cover: true });

  /**
   * Empty until the countries are loaded, and it stays so when that fails. `country` is undefined
   * then, and `submit` answers with its toast about the missing field.
   */
  private readonly countries = signal<readonly CountryRecord[]>([]);
  /**
   * A country code from the picker; null lets the doctor's own country count.
   */
  private readonly picked = signal<string | null>(null);
  /** The country that the number is dialled in: the doctor's, until another one is picked. */
  protected readonly country = computed(() => {
    // The `||` passes over an empty `pays_doc` as well as a missing one, so both end at 'tn'. A
    // code such as 'FR' is looked up as 'fr'.
    const pays = this.picked() ?? (this.doctorAccount.medecinData()?.pays_doc?.toLowerCase() || 'tn');
    return this.countries().find(({ code }) => code === pays);
  });

  /**
   * The date is only a placeholder until `ngOnInit` puts in the real one.
   */
  protected readonly form = new SharedForm({ nom: '', tel: '', date: new Date(), langSMS: 'fr' as 'fr' | 'ar' });
  protected readonly submitted = signal(false);

  /** As the server wrote it, or its day alone. */
  protected readonly day = ({ remdatetime }: ReminderRecord) => remdatetime.split(' ')[0];

  constructor() {
    inject(Writing).alsoIn(this.form.changed);
  }

  ngOnInit(): void {
    // Inputs have no values yet while the class is being constructed, so the day can be taken over
    // only here. The other fields keep what they hold.
    this.form.renew({ ...this.form.fields(), date: this.selectedTime() ?? this.worker.now() });
    void this.getPatientReminders();
    this.dataFiles.getAllCountry().then(
      (countries) => this.countries.set(countries),
      () => console.error('failed loading json data'),
    );
  }

  /**
   * Gives its promise back so that `change` can wait for the new list.
   */
  protected getPatientReminders(): Promise<readonly ReminderRecord[] | undefined> {
    return this.reminders.read(this.requests.list('doctorsReminders/', { action: 'get', id_doctor: this.doctorAccount.id }));
  }

  /**
   * Closed without a choice, the picker gives nothing and the country stays as it was.
   */
  protected async setPrefix(): Promise<void> {
    const code = await this.popUps.modal(() => import('../../ui/fields/dialphone/dialphone.component').then((m) => m.DialphoneComponent), {
      selectedCountry: this.country(),
    }).closed;
    if (code) this.picked.set(code);
  }

  protected async submit(): Promise<void> {
    this.submitted.set(true);
    // Taken once, so that the checks, the request and `saved` all speak of the same values, even
    // if the form changes while the request is under way.
    const written = this.form.fields();
    const country = this.country();
    if (!written.nom || !country || !isPhoneNumber(written.tel, country)) return this.popUps.toast('Champ est obligatoire...');
    const id_doctor = this.doctorAccount.id;
    const { nom: remname, langSMS: remlang } = written;
    const remphone = nationalNumber(written.tel, country);
    // The day alone, since `same` compares it with what `day` cuts from the server's
    // `remdatetime`; with a time in it the two would not match.
    const remdatetime = isoDate(written.date);
    // Added twice, his patient would get two text messages.
    const same = async () =>
      (await this.requests.list<ReminderRecord>('doctorsReminders/', { action: 'get', id_doctor }, { quiet: true }))
        ?.filter((one) => alike([one.remname, String(one.remphone), this.day(one)], [remname, remphone, remdatetime]))
        .map(({ id_remind: id }) => ({ id })) ?? null;
    const fields = { id_doctor, action: 'add', remname, remlang, remphone, remdatetime };
    await this.change(async () => {
      // `same` gives the ids of the reminders that already have this name, number and day. An
      // empty list means that there is none, null that the list could not be had; the two must
      // stay apart.
      await this.requests.once('doctorsReminders/', fields, same);
      // Reached only when the request went through. After a failure the form isn't marked as saved
      // and the pane stays where it is, ready for another try.
      this.form.saved(written);
      void this.popUps.toast('le rappel a été ajouté avec succès.');
      this.drawerState.set(DrawerState.Bottom);
    });
  }

  /**
   * The name serves the question alone; the server is told only the `id_remind`. Without a yes
   * nothing is sent.
   */
  protected async removePatientReminders({ id_remind, remname }: ReminderRecord): Promise<void> {
    const yes = await this.popUps.ask({
      title: 'Supprimer!',
      text: ['Voulez vous vraiment supprimer le rappel de ', { bold: remname }, ' ?'],
      yes: 'Oui',
      no: 'Non',
      destroys: true,
      dir: 'ltr',
    });
    const fields = { id_doctor: this.doctorAccount.id, action: 'remove', id_remind };
    if (yes) await this.change(() => this.requests.write('doctorsReminders/', fields));
  }

  /** The list follows, also after a failure: only the answer may have got lost. */
  private async change(task: () => Promise<unknown>): Promise<void> {
    // `finally` waits for the promise that its callback returns, so `sending` lasts until the list
    // has been read again, not just until the request is answered.
    await this.sending.run(() => task().finally(() => this.getPatientReminders()));
  }
}
