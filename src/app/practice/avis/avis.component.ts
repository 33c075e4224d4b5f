/*
 * Loads the reviews patients gave the doctor and holds them for the template together with the
 * state of the reading. The request starts in the constructor; reviewsOf then turns the raw
 * records into answers that are ready to show, so the template needs no lookups of its own. Which
 * review is open is kept apart from the data, as an index into the list.
 */
import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { calendarOutline, chevronDown, chevronForward, timeOutline } from 'ionicons/icons';
import { clockTime, slashDate } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { getBG, questions, questions2, type Review, type ReviewRecord, reviewsOf } from './survey';

/** What patients said of the booking service after their appointments with the doctor. One review is always open. */
@Component({
  selector: 'app-avis',
  imports: [IonContent, IonIcon, LoadFailedComponent, PageHeaderComponent, SkeletonListComponent],
  templateUrl: './avis.component.html',
  styleUrl: './avis.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class AvisComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly requests = inject(Requests);

  protected readonly icons = { calendarOutline, chevronDown, chevronForward, timeOutline };
  protected readonly questions = questions;
  protected readonly questions2 = questions2;
  /**
   * Takes the answer's text, not its number: "Satisfait" gives green, and a missing answer gives
   * black.
   */
  protected readonly getBG = getBG;
  protected readonly slashDate = slashDate;
  protected readonly clockTime = clockTime;

  protected readonly reviews = new Reading<readonly Review[]>();
  /**
   * Zero opens the first review from the start.
   */
  protected readonly selectedIndex = signal(0);

  constructor() {
    // Fields are initialized before the constructor's body runs, so reviews already exists here.
    void this.getAvis();
  }

  /**
   * The conversion belongs to the promise that reviews receives, so an error in it counts as a
   * failed reading, like a failed request.
   */
  protected async getAvis(): Promise<void> {
    // The session names the doctor before his record has come, for his secretary too.
    await this.reviews.read(this.requests.list<ReviewRecord>('reviews/', { id: this.doctorAccount.id }).then(reviewsOf));
  }
}
