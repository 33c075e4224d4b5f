import { inject, Service, signal } from '@angular/core';
import type { StatusColor, StatusDialogData } from '../records/status';
import { CurrentValue } from './current-value';
import { LanguageService } from './language.service';

/** A task named by its kind alone stands for all tasks of that kind, see `taskOf`. */
const isSame = (one: string, other: string) => one === other || one.startsWith(`${other} `) || other.startsWith(`${one} `);

/** What the global status bar says. A failure stays there until the same thing works. */
@Service()
export class StatusMessages {
  private readonly errorTexts = inject(LanguageService).section('Erreur-status');

  /** The status bar's record; the bar is open while `PopUpShow` is true. */
  readonly dialogServiceData = signal<StatusDialogData>({ text: '', status: '', lock: false, color: '' });
  readonly PopUpShow = new CurrentValue(false);
  /** What the message on show is about: all that has failed since it came, and hasn't worked yet. */
  private failures: { tasks: string[]; shown: StatusDialogData } | null = null;

  /** Opens the status bar, or changes what the open one says. */
  showNotifs(text: string, status: StatusDialogData['status'], lock: boolean, color: StatusColor): void {
    this.dialogServiceData.set({ text, status, lock, color });
    this.PopUpShow.next(true);
  }

  /** Says that something went wrong. The message of a task goes as soon as that works. */
  showFailure(task?: string): void {
    this.fail(task, this.errorTexts().wifi, 'wifi');
  }

  /** Says to a patient that an earlier request still waits for the doctor's answer, and to a doctor that he is on leave. */
  showRefusal(task: string, isDoctor: boolean): void {
    const { noDispo, blocked } = this.errorTexts();
    this.fail(task, isDoctor ? noDispo : blocked, 'session');
  }

  /** Says in words of its own that a task failed. The message goes as soon as the task works. */
  fail(task: string | undefined, text: string, status: StatusDialogData['status']): void {
    const earlier = this.PopUpShow.value && this.dialogServiceData().text === text ? this.pending() : [];
    this.showNotifs(text, status, false, 'danger');
    if (task) this.failures = { tasks: [...earlier, task], shown: this.dialogServiceData() };
  }

  showExpired(): void {
    this.showNotifs(this.errorTexts().session, 'session', false, 'warning');
  }

  showWrongLogin(): void {
    this.showNotifs(this.errorTexts().login, 'login', false, 'expire');
  }

  /** Says to a doctor who follows a patient's link that he has to log out first. */
  showPatientsOnly(): void {
    this.showNotifs("Vous êtes déjà connecté avec un compte médecin, vous devez d'abord vous déconnecter.", 'deeplink', false, 'danger');
  }

  /** Says to the practice why something can't be done any more. */
  showOutdated(done: 'modifié' | 'annulé' | 'supprimé'): void {
    this.showNotifs(`Ce rendez-vous a été ${done} entre-temps.`, 'agenda', false, 'warning');
  }

  /** Says that somebody else has changed the same text, and that its field holds both versions. */
  showBothVersions(task: string): void {
    this.showNotifs(this.errorTexts().versions, 'agenda', false, 'warning');
    this.failures = { tasks: [task], shown: this.dialogServiceData() };
  }

  private pending(): string[] {
    return this.failures?.shown === this.dialogServiceData() ? this.failures.tasks : [];
  }

  /** What failed has worked at another try: its message goes, unless it is about something else as well. */
  forgive(task: string): void {
    const tasks = this.pending();
    const left = tasks.filter((one) => !isSame(one, task));
    if (left.length === tasks.length) return;
    this.failures = { tasks: left, shown: this.dialogServiceData() };
    if (!left.length) this.PopUpShow.next(false);
  }

  /** For what is no request, as a file that is to open. */
  showOutcome(task: string, worked: boolean): void {
    if (worked) this.forgive(task);
    else this.showFailure(task);
  }
}
