/*
 * Shows one magazine article, handed in through the id input, with its category, its video and the
 * doctor who signs it. What the template displays is derived from the inputs by computed signals;
 * the doctor's record is fetched separately, so author is null at first and fills in when the
 * reading ends. On start the component reports the view and begins that reading. The handlers for
 * sharing, the doctor, the video and links in the text then pass this same state on to the
 * services.
 */
import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { logoYoutube, shareSocialOutline } from 'ionicons/icons';
import { Favourites } from '../../core/favourites.service';
import { LanguageService, texts } from '../../core/language.service';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import { ShareSheet } from '../../core/share-sheet.service';
import { AnswerRoads } from '../../doctors/answer-roads.service';
import { doctorPicture } from '../../doctors/doctor-picture';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { extratId, Videos } from '../../doctors/videos.service';
import { DeeplinkService } from '../../notifications/deeplink.service';
import type { PicturedArticle } from '../../records/article';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { StarButtonComponent } from '../../ui/fields/star-button/star-button.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { SimilarContentComponent } from '../similar-content/similar-content.component';

/** An article of the health magazine. The frame speaks the reader's language, the article its own. */
@Component({
  selector: 'app-user-article',
  imports: [
    FallbackPictureDirective,
    FloatingButtonComponent,
    IonButton,
    IonContent,
    IonIcon,
    PageHeaderComponent,
    SimilarContentComponent,
    SkeletonListComponent,
    StarButtonComponent,
  ],
  templateUrl: './user-article.component.html',
  styleUrl: './user-article.component.css',
})
export class UserArticleComponent implements OnInit {
  protected readonly favourites = inject(Favourites);
  private readonly deeplinks = inject(DeeplinkService);
  private readonly profiles = inject(DoctorProfiles);
  private readonly requests = inject(Requests);
  private readonly roads = inject(AnswerRoads);
  private readonly shareSheet = inject(ShareSheet);
  private readonly videoService = inject(Videos);

  readonly id = input.required<PicturedArticle>();
  /** The name of the article's category. */
  readonly cat = input('');

  protected readonly texts = texts('magasin');
  protected readonly controls = texts('controls');
  protected readonly direction = inject(LanguageService).direction;
  protected readonly icons = { logoYoutube, shareSocialOutline };
  protected readonly pictured = signal(true);
  protected readonly doctor = new Reading<DoctorDetailsRecord | null>();
  protected readonly video = computed(() => extratId(this.id().video));
  /**
   * The text "No cat" counts as no category: both it and a cat left out give "", while a name such
   * as "Nutrition" passes through.
   */
  protected readonly category = computed(() => (this.cat() === 'No cat' ? '' : this.cat()));
  /**
   * The article's own lang decides here, not the app's language, which is what direction follows.
   */
  private readonly arabic = computed(() => this.id().lang === 'ar');
  protected readonly dir = computed(() => (this.arabic() ? 'rtl' : 'ltr'));
  /**
   * Each Arabic field falls back by itself, and an empty string falls back like a missing one. For
   * an article with lang "ar", a doctor with name_ar "" and a filled speciality_ar appears with
   * the plain name and the Arabic speciality.
   */
  protected readonly author = computed(() => {
    const doctor = this.doctor.value();
    if (!doctor) return null;
    const { name, name_ar, speciality, speciality_ar, img } = doctor;
    return {
      img: doctorPicture(img),
      name: (this.arabic() && name_ar) || name,
      speciality: (this.arabic() && speciality_ar) || speciality,
    };
  });

  /**
   * The required input can't be read in the constructor, as Angular sets inputs later; here it is
   * there.
   */
  ngOnInit(): void {
    const { id_mag, i_doctor } = this.id();
    // Nothing waits for this request, so the article appears without regard to its outcome.
    void this.requests.write('magazine/', { id: id_mag, action: 'view' }, { quiet: true });
    if (i_doctor) void this.doctor.read(this.profiles.read(i_doctor));
  }

  protected shareMagazine(): void {
    const { title, url, img: picture } = this.id();
    void this.shareSheet.share({ text: title, url: url ?? undefined, picture });
  }

  /**
   * Does nothing while the doctor is still being read, or when the article has none.
   */
  protected goToDoctor(): void {
    const doctor = this.doctor.value();
    if (doctor) void this.roads.toDoctor(doctor, 0);
  }

  protected openVideo(): void {
    if (this.video()) this.videoService.startVideo(this.video());
  }

  /** A link in the text would replace the whole app. */
  protected follow(event: Event): void {
    // A tap can land on an element inside the link, such as bold text, so the search goes upwards
    // from the target to the nearest element with an href.
    const link = (event.target as Element).closest<HTMLAnchorElement>('[href]');
    if (!link) return;
    // This has to happen while the event is still being handled, or the browser would already
    // follow the link. Taps outside a link return earlier and keep their normal effect.
    event.preventDefault();
    this.deeplinks.follow(link.href);
  }
}
