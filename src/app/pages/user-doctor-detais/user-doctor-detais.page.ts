/*
 * Reads one doctor's record from the server and shows picture, name, speciality, location and
 * biography. The id comes from the `idDoctor` input when `modalStatus` is set, and otherwise from
 * the route's query. While `doctor` is null, the template shows a skeleton in place of the cards.
 */
import { Component, inject, input, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent, NavController, ViewWillEnter } from '@ionic/angular';
import { PageHeaderComponent } from '../../components/page-header/page-header.component';
import { SkeletonListComponent } from '../../components/skeleton-list/skeleton-list.component';
import { EndpointService } from '../../services/endpoint.service';
import { recordOf } from '../../services/form';
import { LanguageService } from '../../services/language.service';
import { PopUp } from '../../services/pop-ups.service';

interface Profile {
  id: string;
  name: string;
  name_ar: string | null;
  speciality: string;
  speciality_ar: string;
  img: string;
  location: string | null;
  bioall: string | null;
}

/** A doctor's public profile: a screen of its own, or opened over a list. */
@Component({
  selector: 'app-user-doctor-detais',
  imports: [IonContent, PageHeaderComponent, SkeletonListComponent],
  template: `
    <app-page-header [title]="doctor()?.name ?? ''" [ownBack]="true" (back)="back()" />
    <ion-content>
      <div class="column">
        @if (doctor(); as doctor) {
          <div class="card row">
            <img class="avatar" [src]="doctor.img" alt="" />
            <div class="grow">
              <h1>{{ lang() === 'ar' ? doctor.name_ar : doctor.name }}</h1>
              <p class="soft">{{ lang() === 'ar' ? doctor.speciality_ar : doctor.speciality }}</p>
            </div>
          </div>
          <div class="card"><p>{{ doctor.location }}</p><p class="soft">{{ doctor.bioall }}</p></div>
        } @else {
          <app-skeleton-list [rows]="2" />
        }
      </div>
    </ion-content>
  `,
})
export class UserDoctorDetaisPage implements ViewWillEnter {
  private readonly auth = inject(EndpointService);
  private readonly navigation = inject(NavController);
  /**
   * Null where no PopUp is provided; back() takes that as the sign that this is a page of its own.
   */
  private readonly popUp = inject(PopUp, { optional: true });
  private readonly route = inject(ActivatedRoute);

  readonly idDoctor = input<string | number>();
  readonly name = input('');
  readonly spec = input('');
  readonly index = input(0);
  readonly from = input<number>();
  readonly modalStatus = input(false);
  protected readonly lang = inject(LanguageService).langDetect;
  protected readonly doctor = signal<Profile | null>(null);

  /**
   * Ionic can keep a page alive when another covers it, so this hook, unlike ngOnInit, also runs
   * on a return and reads the record again.
   */
  ionViewWillEnter(): void {
    void this.load();
  }

  private async load(): Promise<void> {
    // A `data` of '{"id":"7"}' gives '7'. Without the parameter the '{}' is parsed, and the id is
    // undefined. The snapshot is enough, since it is read anew on each entry.
    const id = this.modalStatus() ? this.idDoctor() : (JSON.parse(this.route.snapshot.queryParamMap.get('data') ?? '{}') as { id?: string }).id;
    // load() isn't awaited, so a failed request is turned into null here and doesn't become an
    // unhandled rejection.
    this.doctor.set(recordOf<Profile>(await this.auth.send('doctorDetails/', { id }).catch(() => null)));
  }

  protected back(): void {
    if (this.popUp) void this.popUp.close();
    else this.navigation.back();
  }
}
