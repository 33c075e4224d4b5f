/*
 * Shows one teleconsultation as a card: the doctor with his picture, then the day, the time and a
 * badge for the payment. The parent hands in the row as `rdv`, and the picture and the badge are
 * derived from it, so a new row refreshes the card without further calls. Nothing is loaded or
 * changed here.
 */
import { Component, computed, input } from '@angular/core';
import { texts } from '../../core/language.service';
import { doctorPicture } from '../../doctors/doctor-picture';
import type { TeleconsultListItem } from '../../records/teleconsult';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { isOwed } from '../waiting-time';

/** A teleconsultation in short: the doctor, the day and the time, and whether it is paid. */
@Component({
  selector: 'app-rdvdetails',
  imports: [FallbackPictureDirective],
  template: `
    @if (rdv(); as rdv) {
      <div class="row doctor">
        <img class="avatar" appFallbackPicture="assets/telemed/noimg.svg" [src]="picture()" alt="" />
        <p class="grow" dir="auto"
          ><strong>{{ rdv.dr }}</strong
          ><span class="soft">{{ rdv.specialite }}</span></p
        >
      </div>
      @if (labels().dateRdv) {
        <div class="row when">
          <p class="grow"
            ><span class="soft">{{ labels().dateRdv }}</span
            ><strong
              ><bdi dir="ltr">{{ rdv.date }}</bdi></strong
            ></p
          >
          <p class="end">
            <span class="valid" [class.owed]="owed()">{{ owed() ? room().nonValide : room().valide }}</span>
            <strong class="time"
              ><bdi dir="ltr">{{ rdv.time }}</bdi></strong
            >
          </p>
        </div>
      }
    }
  `,
  styleUrl: '../when.css',
  styles: `
    :host {
      display: block;
      overflow: hidden;
      border: 1px solid var(--vantu-line);
      border-radius: var(--radius);
      background: var(--vantu-card);
      text-align: start;
    }
    :host:empty {
      display: none;
    }
    .row {
      padding: var(--space-3) var(--space-4);
    }
    p {
      display: flex;
      flex-direction: column;
    }
    .owed {
      background: var(--vantu-ink-soft);
    }
  `,
  host: { '[hidden]': '!rdv()' },
})
export class RdvdetailsComponent {
  /**
   * Required but nullable: the parent must bind it, and null means there is no row to show yet.
   * The card then has no content, and the `:host:empty` style takes it away, since `display:
   * block` on the host would outweigh the `hidden` attribute.
   */
  readonly rdv = input.required<TeleconsultListItem | null>();
  protected readonly room = texts('salle');
  protected readonly labels = texts('labels');
  protected readonly picture = computed(() => doctorPicture(this.rdv()?.image));
  /**
   * `owed` picks both the text and the colour of the badge, so the two can't disagree.
   */
  protected readonly owed = computed(() => isOwed(this.rdv() ?? {}));
}
