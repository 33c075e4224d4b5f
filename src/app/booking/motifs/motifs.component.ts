import { Component, computed, inject, input, linkedSignal, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { chevronDown } from 'ionicons/icons';
import { Guide } from '../../core/guide.service';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { Motives } from '../../doctors/motives.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { MotifRecord } from '../../records/motif';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** Chooses the reason for a consultation: one that the doctor accepts, or the patient's own words. */
@Component({
  selector: 'app-motifs',
  imports: [IonButton, IonContent, IonIcon, LoadFailedComponent, SkeletonListComponent],
  templateUrl: './motifs.component.html',
  styleUrl: './motifs.component.css',
})
export class MotifsComponent implements OnInit {
  private readonly guide = inject(Guide);
  private readonly motives = inject(Motives);
  readonly popUp = inject<PopUp<MotifRecord>>(PopUp);

  readonly doctor = input.required<DoctorDetailsRecord>();
  /** The motive chosen earlier in this booking. */
  readonly selectedMotif = input<MotifRecord | null>(null);

  protected readonly texts = texts('rdv-infodv');
  protected readonly controls = texts('controls');
  protected readonly chevron = chevronDown;
  protected readonly motifs = new Reading<readonly MotifRecord[]>();
  protected readonly autre: MotifRecord = { id_motif: 0, motif: 'Autre', motif_ar: 'سبب آخر' };
  protected readonly chosen = linkedSignal(() => this.selectedMotif());
  /** The patient's own words, as they were given before. */
  private readonly known = computed(() => {
    const earlier = this.selectedMotif();
    return earlier?.id_motif === 0 ? earlier.motif : '';
  });
  protected readonly new = linkedSignal(() => this.known());
  protected readonly local = inject(LanguageService).local;

  constructor() {
    this.popUp.cross = () => this.leave();
  }

  ngOnInit(): void {
    void this.getMotifs();
  }

  protected async leave(): Promise<void> {
    if (await this.guide.agrees(this.new() !== this.known())) await this.popUp.close();
  }

  protected async getMotifs(): Promise<void> {
    const { id, speciality_id } = this.doctor();
    await this.motifs.read(this.motives.of(id, speciality_id).then((all) => all.filter(({ checked }) => checked)));
  }

  protected selectMotif(motif: MotifRecord): void {
    this.chosen.set(motif);
    if (motif !== this.autre) void this.popUp.close(motif);
  }

  protected selectNew(): void {
    void this.popUp.close({ ...this.autre, motif: this.new(), motif_ar: this.new() });
  }
}
