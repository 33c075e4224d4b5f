import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { DoctorAccount } from '../../core/doctor-account.service';
import type { DoctorProfileRecord } from '../../records/doctor-profile';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { SettingsFormComponent } from './settings-form.component';

/** The doctor's fee, the length of a teleconsultation, and the account that payouts go to. */
@Component({
  selector: 'app-doctor-telemed-setting',
  imports: [IonContent, LoadFailedComponent, PageHeaderComponent, SettingsFormComponent, SkeletonListComponent],
  template: `
    <app-page-header title="Configuration" [unsaved]="changed()" />
    <ion-content>
      <div class="column">
        @if (record(); as record) {
          <app-settings-form [record]="record" />
        } @else if (failed()) {
          <app-load-failed (again)="load()" />
        } @else {
          <app-skeleton-list />
        }
      </div>
    </ion-content>
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorTelemedSettingPage {
  private readonly doctorAccount = inject(DoctorAccount);
  /** The record as it was when the page opened: an answer that comes later must not change what is being typed. */
  protected readonly record = signal<DoctorProfileRecord | null>(null);
  protected readonly failed = signal(false);
  private readonly settings = viewChild(SettingsFormComponent);
  protected readonly changed = computed(() => !!this.settings()?.form().changed());

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    this.failed.set(false);
    this.record.set(await this.doctorAccount.known());
    this.failed.set(!this.record());
  }
}
