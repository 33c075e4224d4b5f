import { computed, inject, Service, signal } from '@angular/core';
import { Countdown } from '../../core/countdown';
import { practiceTime } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import type { Fields } from '../../core/form';
import { SharedForm } from '../../core/meanwhile';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import type { WeeklySchedule } from '../../doctors/opening-hours';
import type { ActRecord, DoctorProfileRecord, Season } from '../../records/doctor-profile';
import { mistyped, openAccount, savedWithout } from '../../wallet/bank-account';
import { closedWeek, DayRow, everySeason, followers, hasHours, parseToObject, readWeeks, Weeks, withTimes } from './practice-week';
import { priced, ProfileForm, readFees, readProfile, writeProfile, writeSwitches } from './profile-form';
import type { NewSubstitute } from './substitute';

/** What the doctor changes is saved in these groups: teleconsultations have hours and fees of their own. */
type Group = 'profile' | 'acts' | 'hours' | 'telemed' | 'fees';

/** Whether each act is on (1) or off (0), by the act's id. */
type Switches = Record<string, number>;

/** How long the page says that it has saved. */
const praise = 5000;

/** The doctor's record while it is being edited. The page and its tabs share it. */
@Service({ autoProvided: false })
export class ProfileEditor {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly popUps = inject(PopUps);

  /** The record as the whole app holds it. */
  readonly record = this.doctorAccount.medecinData;
  readonly pays = computed(() => this.record()?.pays_doc || 'tn');
  /** The record as it was read for this page. Before, there is nothing to edit, and a save would empty the profile. */
  readonly opened = signal<DoctorProfileRecord | null>(null);
  readonly failed = signal(false);

  private readonly profile = new SharedForm(readProfile({}), ['diplome', 'diplome_ar']);
  readonly form = this.profile.fields;
  private readonly acts = signal<readonly ActRecord[]>([]);
  private readonly switches = new SharedForm<Switches>({});
  readonly actes = computed(() => this.acts().map((act) => ({ ...act, active: this.switches.fields()[act.id] ?? act.active })));
  /** The record's weeks with what the doctor has edited; `weeks` adds what follows from that. */
  private readonly hours = new SharedForm<Weeks>({});
  /** The season whose hours a new doctor, or one who leaves his queue, sets first: the others are shown with them, and keep them. */
  private readonly firstSet = signal<Season | undefined>(undefined);
  /** The weeks that were edited here. */
  private readonly edited = signal<ReadonlySet<Season>>(new Set());
  readonly isSummer = computed(() => [6, 7].includes(practiceTime(this.pays()).month()));
  /** The season whose hours also count for those without any of their own. In summer none does: many practices change their hours for these two months. */
  readonly leadingSeason = computed(() => this.firstSet() ?? (this.isSummer() ? undefined : 'winter'));
  readonly following = computed(() => followers(this.hours.before(), this.leadingSeason(), this.edited()));
  /** Days were opened here for a practice that receives by queue. */
  private readonly openedForQueue = signal(false);
  /** It received by queue, and is to have times. */
  readonly getsTimes = computed(() => !this.form().noAppTime && (this.openedForQueue() || this.profile.before().noAppTime));
  /** Who changes hours sees what all seasons are saved with. */
  readonly weeks = computed(() => {
    const hours = this.hours.fields();
    if (!this.hours.changed() && !this.getsTimes()) return hours;
    const weeks = this.getsTimes() ? withTimes(hours) : hours;
    const copied = this.following().map((season) => [season, weeks[this.leadingSeason() ?? season]]);
    return everySeason({ ...weeks, ...Object.fromEntries(copied) }, this.firstSet());
  });
  /** The profile picture: an address, or a new picture itself. */
  readonly img = signal<string | null>(null);
  /** Where the doctor has chosen a profile picture that isn't saved yet: from his phone, or among the photos of the practice. */
  readonly imgIsSeted = signal<'new' | 'practice' | null>(null);

  /** What the doctor has changed and not saved. */
  private readonly changes = signal<ReadonlySet<Group>>(new Set());
  readonly change = computed(() => this.changes().size > 0);
  /** An act to propose and a substitute have buttons of their own: the page's save doesn't take them along. */
  readonly newActe = signal('');
  readonly newRemplacant = signal<NewSubstitute | null>(null);
  /** What would be lost with the page. */
  readonly unsaved = computed(
    () =>
      [this.profile, this.switches, this.hours].some((form) => form.changed())
      || !!this.imgIsSeted()
      || !!this.newActe().trim()
      || Object.values(this.newRemplacant() ?? {}).some(Boolean),
  );
  readonly nameless = computed(() => !this.form().firstName.trim() || !this.form().lastName.trim());
  /** Another governorate was chosen, and no delegation yet. */
  readonly placeless = computed(() => this.form().place.delegation === null);
  readonly priced = computed(() => priced(this.form(), this.pays()));
  /** Something of the teleconsultations was changed: they are saved with their fees. */
  readonly video = computed(() => this.changes().has('fees') || this.changes().has('telemed'));
  readonly saving = underWay({ goesOut: true });
  /** Something that patients or the agenda see was saved. */
  saved = false;
  /** The page says that the profile was saved. */
  readonly save = signal(false);
  private readonly hiding = new Countdown();

  async getInfo(): Promise<void> {
    this.failed.set(false);
    const record = await this.doctorAccount.load();
    this.failed.set(!record);
    if (!record) return;
    this.renew(record);
    this.opened.set(record);
    // The agenda sends a doctor here as long as the length of his teleconsultations was never saved.
    if (record.has_telemed === 1 && !record.duration_telemed && this.priced()) this.changed('fees');
  }

  /** What the doctor hasn't changed is as others have saved it. */
  private renew(record: DoctorProfileRecord): void {
    this.profile.renew(readProfile(record));
    this.switches.renew(this.takeActs(record));
    this.hours.renew(readWeeks(record.opening));
    this.takeImage(record);
  }

  private takeImage({ image }: DoctorProfileRecord): void {
    if (!this.imgIsSeted()) this.img.set(image ?? null);
  }

  /** Shows the record's acts, and gives which of them are on. */
  private takeActs({ acts }: DoctorProfileRecord): Switches {
    this.acts.set(acts ?? []);
    return Object.fromEntries(this.acts().map(({ id, active }) => [id, active]));
  }

  changed(...groups: Group[]): void {
    this.changes.update((changes) => new Set([...changes, ...groups]));
  }

  edit(changes: Partial<ProfileForm>, group: Group = 'profile'): void {
    this.profile.edit(changes);
    this.changed(group);
  }

  editWeek(season: Season, rows: readonly DayRow[]): void {
    this.changed(season === 'telemed' ? 'telemed' : 'hours');
    if (season === 'telemed') return this.hours.edit({ telemed: parseToObject(rows) });
    if (this.form().noAppTime) this.openedForQueue.set(true);
    if (!this.firstSet() && (this.getsTimes() || !hasHours(this.hours.fields()))) this.firstSet.set(season);
    this.edited.update((edited) => new Set([...edited, season]));
    this.hours.edit({ [season]: parseToObject(rows) });
    if ([this.hours.fields(), this.hours.before()].some(hasHours)) return;
    // A new doctor has taken his only day back: the next one begins anew.
    this.hours.edit({ winter: undefined, summer: undefined, ramadan: undefined });
    this.edited.set(new Set());
    this.firstSet.set(undefined);
  }

  /** What patients are offered: teleconsultations without hours of their own have the practice's. A queue's hours hold no times for them. */
  weekOf(season: Season): WeeklySchedule | null {
    const weeks = this.weeks();
    if (season !== 'telemed' || weeks.telemed || this.form().noAppTime) return weeks[season] ?? null;
    const fasting = this.record()?.is_ramadan === 1 && weeks.ramadan;
    return fasting || (weeks[this.isSummer() ? 'summer' : 'winter'] ?? null);
  }

  setActes(act: ActRecord, on: boolean): void {
    this.switches.edit({ [act.id]: on ? 1 : 0 });
    this.changed('acts');
  }

  /** Proposes an act. The record is read again for it; what the doctor is editing stays. */
  async addActe(newact: string): Promise<void> {
    try {
      await this.doctorAccount.save({ newact, speciality: this.record()?.speciality?.id_speciality });
      void this.popUps.toast('Acte ajouté...');
    } finally {
      // The act may have been added although the answer got lost.
      const record = await this.doctorAccount.load();
      if (record) this.switches.renew(this.takeActs(record));
    }
  }

  /** Saves all that was changed, on whichever tab. */
  async submit(): Promise<void> {
    await this.saving.run(async () => {
      this.save.set(false);
      const { general, wrong } = await this.saveCompte();
      // The save is over before its message has slid in: the next tap counts.
      if (wrong) return void this.popUps.toast(savedWithout(wrong), 5000);
      if (!general) return void this.popUps.toast('Modification effectuée avec succès');
      this.save.set(true);
      this.hiding.start(praise, () => this.save.set(false));
    });
  }

  /** The server changes only what it gets. `general`: patients or the agenda see something of it. `wrong`: the field for whose sake the account stays as it was. */
  private async saveCompte() {
    const now = await this.doctorAccount.latest();
    const form = this.profile.toSend(readProfile(now));
    const switches = this.switches.toSend(this.takeActs(now));
    const hours = this.hours.toSend(readWeeks(now.opening));
    this.takeImage(now);
    const groups = this.changes();
    const weeks = this.weeks();
    const img = this.img();
    const general = groups.has('profile') || groups.has('acts') || groups.has('hours');
    const wrong = this.video() ? mistyped(form.bank) : null;
    const saved = wrong ? { ...form, bank: openAccount(now.rib) } : form;
    const fees = this.video() && readFees(saved, now);
    // What is changed while the answer is on its way waits for the next save.
    this.changes.set(new Set(wrong ? ['fees'] : []));
    try {
      await this.doctorAccount.save({
        ...(fees && { ...fees, price_telemed: fees.price_telemed ?? '', is_telemed: '1' }),
        ...(general && { ...writeSwitches(form), ...this.picture(img) }),
        opening:
          this.getsTimes() || groups.has('hours') || groups.has('telemed')
            ? JSON.stringify(everySeason(weeks, this.firstSet(), closedWeek))
            : undefined,
        acts: groups.has('acts') ? JSON.stringify(this.actes()) : undefined,
        edit: groups.has('profile') ? writeProfile(now.type, form) : undefined,
      });
    } catch (error) {
      this.changed(...groups);
      throw error;
    }
    this.profile.saved(saved);
    this.openedForQueue.set(this.form().noAppTime);
    this.switches.saved(switches);
    this.hours.saved(hours);
    // Each season has hours now.
    this.hours.renew(weeks);
    this.saved ||= general;
    if (general && this.img() === img) this.imgIsSeted.set(null);
    this.doctorAccount.edit({ ...fees, ...(general && { image: img }) });
    // The menu, the agenda and the next visit show what was saved.
    void this.doctorAccount.load({ quiet: true });
    return { general, wrong };
  }

  /** A new picture goes out whole, one of the practice by its address. */
  private picture(img: string | null): Fields {
    if (this.imgIsSeted() === 'practice') return { imageurl: img };
    return this.imgIsSeted() ? { image: img?.slice(img.indexOf(',') + 1).trim() } : {};
  }
}
