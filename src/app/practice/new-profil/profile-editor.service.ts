import { computed, inject, Service, signal } from '@angular/core';
import { Account } from '../../core/account.service';
import { Countdown } from '../../core/countdown';
import type { Fields } from '../../core/form';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import type { ActRecord, DoctorProfileRecord, Season } from '../../records/doctor-profile';
import { DayRow, filledWeeks, parseToObject, readWeeks, Weeks, writeWeeks } from './practice-week';
import { priced, ProfileForm, readFees, readProfile, writeProfile, writeSwitches } from './profile-form';

/** What the doctor changes is saved in these groups: teleconsultations have hours and fees of their own. */
type Group = 'profile' | 'acts' | 'hours' | 'telemed' | 'fees';

/** How long the page says that it has saved. */
const praise = 5000;

/** The doctor's record while it is being edited. The page and its tabs share it. */
@Service({ autoProvided: false })
export class ProfileEditor {
  private readonly account = inject(Account);
  private readonly auth = inject(Session);
  private readonly popUps = inject(PopUps);

  /** The record as the whole app holds it. */
  readonly record = computed(() => this.auth.medecinData() as DoctorProfileRecord | null);
  readonly pays = computed(() => this.record()?.pays_doc || 'tn');
  /** Read for this page: before, there is nothing to edit, and a save would empty the profile. */
  readonly opened = signal<DoctorProfileRecord | null>(null);
  readonly failed = signal(false);

  readonly form = signal(readProfile({}));
  readonly actes = signal<readonly ActRecord[]>([]);
  private readonly given = signal<Weeks>({});
  readonly weeks = computed(() => filledWeeks(this.given()));
  /** The profile picture: an address, or a new picture itself. */
  readonly img = signal<string | null>(null);
  /** Where the doctor has it from: a new one isn't saved yet. */
  readonly imgIsSeted = signal<'new' | 'practice' | null>(null);

  /** What the doctor has changed and not saved. */
  private readonly changes = signal<ReadonlySet<Group>>(new Set());
  readonly change = computed(() => this.changes().size > 0);
  readonly nameless = computed(() => !this.form().firstName.trim() || !this.form().lastName.trim());
  /** Another governorate was chosen, and no delegation yet. */
  readonly placeless = computed(() => this.form().delegation === null);
  readonly priced = computed(() => priced(this.form(), this.pays()));
  /** Something of the teleconsultations was changed: they are saved with their fees. */
  readonly video = computed(() => this.changes().has('fees') || this.changes().has('telemed'));
  readonly saving = underWay();
  /** Something that patients or the agenda see was saved. */
  saved = false;
  /** The page says so. */
  readonly save = signal(false);
  private readonly hiding = new Countdown();

  async getInfo(): Promise<void> {
    this.failed.set(false);
    const record = await this.load();
    this.failed.set(!record);
    if (!record) return;
    this.form.set(readProfile(record));
    this.actes.set(record.acts ?? []);
    this.given.set(readWeeks(record.opening));
    this.img.set(record.image ?? null);
    this.opened.set(record);
    // The agenda sends a doctor here as long as this was never saved.
    if (record.has_telemed === 1 && !record.duration_telemed && this.priced()) this.changed('fees');
  }

  private async load(): Promise<DoctorProfileRecord | null> {
    return (await this.account.load()) as DoctorProfileRecord | null;
  }

  changed(group: Group = 'profile'): void {
    this.mark([group]);
  }

  private mark(groups: Iterable<Group>): void {
    this.changes.update((changes) => new Set([...changes, ...groups]));
  }

  edit(changes: Partial<ProfileForm>, group: Group = 'profile'): void {
    this.form.update((form) => ({ ...form, ...changes }));
    this.changed(group);
  }

  editWeek(season: Season, rows: readonly DayRow[]): void {
    this.given.update((weeks) => ({ ...weeks, [season]: parseToObject(rows) }));
    this.changed(season === 'telemed' ? 'telemed' : 'hours');
  }

  setActes(act: ActRecord, on: boolean): void {
    this.actes.update((acts) => acts.map((one) => (one.id === act.id ? { ...one, active: on ? 1 : 0 } : one)));
    this.changed('acts');
  }

  /** Proposes an act. The record is read again for it; what the doctor is editing stays. */
  async addActe(newact: string): Promise<void> {
    await this.account.save({ newact, speciality: this.record()?.speciality?.id_speciality });
    void this.popUps.toast('Acte ajouté...');
    const acts = (await this.load())?.acts;
    if (!acts) return;
    const kept = this.changes().has('acts') ? this.actes() : [];
    this.actes.set(acts.map((act) => ({ ...act, active: kept.find(({ id }) => id === act.id)?.active ?? act.active })));
  }

  /** Saves all that was changed, on whichever tab. */
  async submit(): Promise<void> {
    await this.saving.run(async () => {
      this.save.set(false);
      if (!(await this.saveCompte())) return this.popUps.toast('Modification effectuée avec succès');
      this.save.set(true);
      this.hiding.start(praise, () => this.save.set(false));
    });
  }

  /** The server changes only what it gets. True when patients or the agenda see something of it. */
  private async saveCompte(): Promise<boolean> {
    const groups = this.changes();
    const img = this.img();
    const general = groups.has('profile') || groups.has('acts') || groups.has('hours');
    const fees = this.video() && readFees(this.form(), this.record() ?? {});
    // What is changed while the answer is on its way waits for the next save.
    this.changes.set(new Set());
    try {
      await this.account.save({
        ...(fees && { ...fees, price_telemed: fees.price_telemed ?? '', is_telemed: '1' }),
        ...(general && { ...writeSwitches(this.form()), ...this.picture(img) }),
        opening: groups.has('hours') || groups.has('telemed') ? writeWeeks(this.weeks()) : undefined,
        acts: groups.has('acts') ? JSON.stringify(this.actes()) : undefined,
        edit: groups.has('profile') ? writeProfile(this.record()?.type, this.form()) : undefined,
      });
    } catch (error) {
      this.mark(groups);
      throw error;
    }
    this.saved ||= general;
    if (general && this.img() === img && this.imgIsSeted() === 'new') this.imgIsSeted.set(null);
    this.account.edit({ ...fees, ...(general && { image: img }) });
    // The menu, the agenda and the next visit show what was saved.
    void this.load();
    return general;
  }

  /** A new picture goes out once, and whole; a practice photo is named each time. */
  private picture(img: string | null): Fields {
    if (this.imgIsSeted() === 'practice') return { imageurl: img };
    return this.imgIsSeted() ? { image: img?.slice(img.indexOf(',') + 1).trim() } : {};
  }
}
