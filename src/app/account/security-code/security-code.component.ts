import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { arrowBack, backspaceOutline, fingerPrint } from 'ionicons/icons';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Fingerprint } from '../../device/fingerprint';
import { DeviceStore } from '../../device/store';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { matches, protect } from './lock-code';

/**
 * A lock over the whole app: opened by the code or a fingerprint, and the place where the code is made and removed.
 * Open it as a blocker, or as the `lock` that holds all other panels back.
 */
@Component({
  selector: 'app-security-code',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonToolbar],
  templateUrl: './security-code.component.html',
  styleUrl: './security-code.component.css',
  host: { dir: 'ltr', lang: 'fr', '(document:keydown)': 'press($event.key)' },
})
export class SecurityCodeComponent {
  private readonly device = inject(DeviceStore);
  private readonly fingerprint = inject(Fingerprint);
  /** Closes with true when the lock was opened. */
  readonly popUp = inject<PopUp<boolean>>(PopUp);
  private readonly popUps = inject(PopUps);
  /** True makes a code, false removes it; left out, the lock waits to be opened. */
  readonly activate = input<boolean>();
  /** The lock waits to be opened: in place of a way back it offers the fingerprint. */
  protected readonly locked = computed(() => this.activate() === undefined);
  /** The phone reads fingerprints, and knows one. */
  private readonly reader = signal(false);
  protected readonly readable = computed(() => this.locked() && this.reader());

  protected readonly icons = { arrowBack, backspaceOutline, fingerPrint };
  protected readonly code = signal<readonly number[]>([]);
  protected readonly erreur = signal(false);
  protected readonly title = computed(() => (this.activate() ? 'Créer code d’accés' : "Confirmez votre identité par code d'accés"));
  protected readonly subtitle = computed(() => {
    if (this.readable()) return 'Ou utilisez votre empreinte pour confirmer votre identité';
    if (this.locked()) return '';
    return this.activate() ? 'Créer un code à 4 chiffres' : 'Pour supprimer le code';
  });
  private readonly userCode = this.device.get('code');
  /** Digits count for nothing while a code is checked or the lock closes. */
  private busy = false;

  constructor() {
    this.popUp.cross = () => (this.locked() ? undefined : this.close());
    this.fingerprint.available().then((available) => this.reader.set(available), console.error);
  }

  /** The keys of a computer do the same as those on the screen. */
  protected press(key: string): void {
    if (/^\d$/.test(key)) void this.write(Number(key));
    if (key === 'Backspace') this.delete();
  }

  protected async write(digit: number): Promise<void> {
    if (this.busy) return;
    this.erreur.set(false);
    this.code.update((code) => [...code, digit]);
    if (this.code().length < 4) return;
    this.busy = true;
    try {
      await (this.activate() ? this.create() : this.check());
    } catch (error) {
      console.error(error);
      this.refuse();
    }
  }

  private async create(): Promise<void> {
    await this.device.set('code', await protect(this.code()));
    await this.close();
    await this.popUps.toast('Code a été enregistré');
  }

  private async check(): Promise<void> {
    if (!(await matches(this.code(), await this.userCode))) {
      this.erreur.set(true);
      return this.refuse();
    }
    if (this.locked()) return this.close(true);
    await this.device.set('code', null);
    await this.close();
    await this.popUps.toast('Code a été supprimé');
  }

  private refuse(): void {
    this.code.set([]);
    this.busy = false;
  }

  protected delete(): void {
    if (!this.busy) this.code.update((code) => code.slice(0, -1));
  }

  protected async showFingerprintAuthDlg(): Promise<void> {
    try {
      const result = await this.fingerprint.verify({
        title: 'Confirmez votre identité',
        subtitle: 'Utilisez votre empreinte',
        description: 'Pour confirmer votre identité',
        cancel: 'Annuler',
      });
      if (result === 'biometric_success') await this.close(true);
    } catch (error) {
      console.error(error);
    }
  }

  protected async close(opened = false): Promise<void> {
    this.busy = true;
    await this.popUp.close(opened);
  }
}
