/*
 * Shows two lists of switches whose changes take different ways. The motives belong to this
 * component: they are fetched once at its creation, changed on screen first and sent at once, and
 * a failed write turns the switch back. The acts belong to ProfileEditor, which this tab asks to
 * switch one or to add one.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { saveOutline } from 'ionicons/icons';
import { plainLetters } from '../../core/letters';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { Motives } from '../../doctors/motives.service';
import type { MotifRecord } from '../../records/motif';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { ProfileEditor } from './profile-editor.service';

/** The motives for which patients may book, each saved at once, and the doctor's acts, saved with the page. */
@Component({
  selector: 'app-acts-tab',
  imports: [IonButton, IonIcon, IonToggle, SkeletonListComponent, TextFieldComponent],
  template: `
    @if (!loaded() || motifs().length) {
      <h2>Motifs</h2>
      <div class="card switches">
        @for (motif of motifs(); track motif.id_motif) {
          <ion-toggle
            justify="space-between"
            [checked]="!!motif.checked"
            [disabled]="sending().includes(motif.id_motif)"
            (ionChange)="motifConfig(motif, $event.detail.checked)"
            >{{ motif.motif }}</ion-toggle
          >
        } @empty {
          <app-skeleton-list [lines]="true" [rows]="7" />
        }
      </div>
    }
    <h2>Actes</h2>
    <div class="card switches">
      @for (act of profileEditor.actes(); track act.id) {
        <ion-toggle justify="space-between" [checked]="act.active === 1" (ionChange)="profileEditor.setActes(act, $event.detail.checked)">{{
          act.name
        }}</ion-toggle>
      }
      <form class="row" novalidate (submit)="$event.preventDefault(); addActe()">
        <app-text-field
          class="grow"
          enterkeyhint="done"
          label="Nouveau acte..."
          [wrong]="known()"
          [error]="known() && 'Cet acte est déjà dans la liste'"
          [(value)]="newActe"
        />
        <ion-button type="submit" aria-label="Ajouter l'acte" [disabled]="!newActe().trim() || known() || adding()"
          ><ion-icon slot="icon-only" [icon]="icon"
        /></ion-button>
      </form>
    </div>
  `,
  styleUrl: './fields.css',
  styles: `
    form.row {
      flex-direction: row;
      padding-block: var(--space-3) var(--space-1);
    }
  `,
})
export class ActsTabComponent {
  private readonly motives = inject(Motives);
  protected readonly profileEditor = inject(ProfileEditor);
  private readonly requests = inject(Requests);

  /** All motives of the doctor's speciality; those that he accepts are checked. */
  protected readonly motifs = signal<readonly MotifRecord[]>([]);
  /** The motives have come, or failed to: until then they keep their place above the acts. */
  protected readonly loaded = signal(false);
  /** The motives whose switches wait for the server's answer. */
  protected readonly sending = signal<readonly MotifRecord['id_motif'][]>([]);
  /**
   * The text being typed lives in the editor, not here, so it outlives this tab and the editor can
   * read an act that was typed but not yet added.
   */
  protected readonly newActe = this.profileEditor.newActe;
  /**
   * Both names go through plainLetters and lose their outer blanks before they are compared, so
   * spaces around a name don't make it a new act. An act without a name counts as an empty text.
   */
  protected readonly known = computed(() =>
    this.profileEditor.actes().some(({ name }) => plainLetters(name ?? '').trim() === plainLetters(this.newActe()).trim()),
  );
  protected readonly adding = underWay({ cover: true });
  protected readonly icon = saveOutline;

  constructor() {
    void this.getMotifs();
  }

  private async getMotifs(): Promise<void> {
    // The record is read once, so it has to be there when the tab is created: one that comes later
    // doesn't fetch the motives again.
    const { speciality, id_doctor } = this.profileEditor.record() ?? {};
    // A failure becomes an empty list. Once loaded is true, an empty list hides the whole section,
    // while before that it shows the grey lines.
    this.motifs.set(await this.motives.of(id_doctor, speciality?.id_speciality).catch(() => []));
    this.loaded.set(true);
  }

  /**
   * Sends one switch to the server. The id stays in sending until the answer comes, which disables
   * that switch alone; several motives can be under way together.
   */
  protected async motifConfig({ id_motif }: MotifRecord, checked: boolean): Promise<void> {
    // The list must take the new value before the request. If it kept the old one, setting it back
    // after a failure would change nothing in the binding, and the switch would stay where the
    // finger left it.
    this.check(id_motif, checked);
    this.sending.update((ids) => [...ids, id_motif]);
    try {
      await this.requests.write('motifConfig/', {
        action: checked ? 'add' : 'remove',
        i_doctor: this.profileEditor.record()?.id_doctor,
        i_motif: id_motif,
      });
    } catch {
      // The opposite is surely the former value, as the switch was disabled in the meantime. The
      // error ends here and isn't passed on.
      this.check(id_motif, !checked);
    }
    // This stands after the try block, so the switch is released on success and on failure alike.
    this.sending.update((ids) => ids.filter((id) => id !== id_motif));
  }

  /**
   * Builds a new list, with a new object only for the motive concerned, so that the signal notices
   * the change and the other rows keep their objects.
   */
  private check(id: MotifRecord['id_motif'], checked: boolean): void {
    this.motifs.update((motifs) => motifs.map((one) => (one.id_motif === id ? { ...one, checked } : one)));
  }

  protected async addActe(): Promise<void> {
    // The submit event of the form calls this method directly, so the button's conditions on the
    // text are tested again here.
    if (!this.newActe().trim() || this.known()) return;
    await this.adding.run(async () => {
      await this.profileEditor.addActe(this.newActe());
      // Reached only when the act was added: if addActe rejects, the text stays in the field for
      // another try.
      this.newActe.set('');
    });
  }
}
