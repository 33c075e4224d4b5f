/*
 * Draws the followed doctors as a row of photos with their names. The parent gives the list, the
 * heading and the direction; nothing is loaded or kept here. For each doctor the template asks
 * `photo` for an address and `name` for a text, and a tap hands the whole record to
 * `FollowedDoctors.openPage`.
 */
import { Component, inject, input } from '@angular/core';
import { environment } from '../../../environments/environment';
import { LanguageService } from '../../core/language.service';
import type { FollowRecord } from '../../records/follow';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { followName } from '../follow-record';
import { FollowedDoctors } from '../followed-doctors.service';

/** The followed doctors in one row that scrolls sideways: a tap opens a profile. */
@Component({
  selector: 'app-vantulink-thumbnail',
  imports: [FallbackPictureDirective],
  template: `
    @if (trans(); as trans) {
      <h2 class="row" [dir]="dir()"><img src="assets/svgIcon/vantulink.svg" alt="" width="24" height="24" />{{ trans.Doctors }}</h2>
    }
    <ul class="sideways" [dir]="dir()">
      @for (doctor of mydoctors(); track doctor.id_doctor) {
        <li>
          <button type="button" class="plain" (click)="followedDoctors.openPage(doctor)">
            <img
              appFallbackPicture="assets/telemed/noimg.svg"
              [src]="photo(doctor)"
              alt=""
              width="65"
              height="65"
              loading="lazy"
              style="background-image: url(assets/telemed/noimg.svg)"
            />
            <span>{{ name(doctor) }}</span>
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    ul {
      gap: var(--space-3);
      margin: 0 calc(-1 * var(--space-4));
      padding: 0 var(--space-4);
      list-style: none;
    }
    button {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-1);
      inline-size: 84px;
      text-align: center;
    }
    /* The drawing behind a photo shows until that is there. */
    button img {
      border-radius: var(--radius);
      background: var(--vantu-accent-soft) center / cover;
      object-fit: cover;
    }
    span {
      display: -webkit-box;
      overflow: hidden;
      font-size: 0.8125rem;
      line-height: 1.3;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
    span:lang(ar) {
      line-height: 1.6;
    }
  `,
})
export class VantulinkThumbnailComponent {
  private readonly language = inject(LanguageService);
  protected readonly followedDoctors = inject(FollowedDoctors);

  /**
   * The row is tracked by `id_doctor`, so a doctor should be in the list only once.
   */
  readonly mydoctors = input.required<readonly FollowRecord[]>();
  /**
   * On null the template leaves out the whole heading, its picture included, and the row stands
   * alone.
   */
  readonly trans = input<{ Doctors: string } | null>(null);
  readonly dir = input('ltr');

  protected photo({ photo, gender }: FollowRecord): string {
    // An uploaded photo comes first: `a.jpg` gives `uploads/offices/thumbnail/a.jpg` under the web
    // host. With a missing or empty photo the gender picks a drawing: `F` gives `img-f.svg`, and
    // everything else, a missing gender included, gives `img-m.svg`.
    return `${environment.webHost}/${photo ? `uploads/offices/thumbnail/${photo}` : `img/icon/img-${gender === 'F' ? 'f' : 'm'}.svg`}`;
  }

  protected name(follow: FollowRecord): string {
    // `local` is handed over as a bare function, so it must do its work without the service as its
    // `this`.
    return followName(follow, this.language.local);
  }
}
