/*
 * Draws one conversation as a button, from the record and a few display settings that the host
 * passes in. The text, the age and the unread mark are all computed from a single latest message,
 * so they change together when the host passes a new record. It only displays: opening the
 * conversation and marking it as read are left to the host.
 */
import { Component, computed, input } from '@angular/core';
import { attachOutline, pin } from 'ionicons/icons';
import { practiceTime, timeAgo } from '../core/dates';
import { isUnread, previewOf } from '../core/message-kind';
import type { ConversationRecord } from '../records/inbox';
import { FallbackPictureDirective } from '../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../ui/pictures/ion-icon';

/** A conversation in a list: the partner's name, which the host gives, the latest message and its age. What waits to be read is bold. */
@Component({
  selector: 'button[app-conversation-card]',
  imports: [FallbackPictureDirective, IonIcon],
  template: `
    @if (picture(); as picture) {
      <img class="avatar" [src]="picture" alt="" appFallbackPicture="assets/telemed/icon-user.svg" />
    } @else {
      <span class="avatar" aria-hidden="true">{{ initial() }}</span>
    }
    <span class="grow">
      <span class="line">
        <strong dir="auto"><ng-content /></strong>
        <small>{{ howLeft() }}</small>
      </span>
      <span class="line">
        @if (preview(); as preview) {
          @if (preview.text) {
            <span class="text" dir="auto">{{ preview.text }}</span>
          } @else {
            <span class="text"><ion-icon [icon]="clip" />{{ attachment() }}</span>
          }
        }
        @if (unread()) {
          <i></i>
        }
        @if (pinned()) {
          <ion-icon class="pin" [icon]="pin" />
        }
      </span>
    </span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      inline-size: 100%;
    }
    span.avatar {
      display: grid;
      place-items: center;
      border-radius: var(--radius);
      color: var(--vantu-accent);
      font-size: 1.375rem;
      font-weight: 600;
    }
    .line {
      display: flex;
      align-items: center;
      justify-content: flex-end;
      column-gap: var(--space-2);
      color: var(--vantu-ink-soft);
    }
    /* Beside a long name there is no room for the message's age: it stands below. */
    .line:first-child {
      flex-wrap: wrap;
      justify-content: flex-start;
      align-items: baseline;
    }
    .text {
      flex: 1;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    strong {
      flex: 1 1 auto;
      color: var(--vantu-ink);
      font-weight: 500;
      overflow-wrap: break-word;
    }
    .text ion-icon {
      margin-inline-end: 4px;
      vertical-align: -2px;
    }
    small {
      color: var(--vantu-ink-soft);
      font-size: 0.75rem;
    }
    :host(.unread) .text,
    :host(.unread:not(.for-patient)) :is(strong, small) {
      color: var(--vantu-ink);
      font-weight: 700;
    }
    .pin {
      flex: none;
      color: var(--vantu-accent);
    }
    i {
      flex: none;
      inline-size: 10px;
      block-size: 10px;
      border-radius: 50%;
      background: var(--vantu-accent);
    }
  `,
  host: { type: 'button', class: 'plain card', '[class.unread]': 'unread()', '[class.for-patient]': 'forPatient()' },
})
export class ConversationCardComponent {
  readonly conversation = input.required<ConversationRecord>();
  /** Without one, the name's first letter stands in its place. */
  readonly picture = input<string | null>();
  /** It stays above the others. */
  readonly pinned = input(false);
  /** In a patient's list only the message is ever bold, and one without a text waits for nobody. */
  readonly forPatient = input(false);
  /** What stands for a file. */
  readonly attachment = input.required<string>();

  /**
   * The template can reach only members of the class, so the imported icons are kept as fields.
   */
  protected readonly clip = attachOutline;
  protected readonly pin = pin;
  /**
   * Relies on the record listing its newest message first. With an empty list this is undefined,
   * and the card then shows neither a text nor an attachment.
   */
  private readonly latest = computed(() => this.conversation().message[0]);
  /**
   * Null and a preview without a text are different cases: null leaves the line empty, while a
   * missing text stands for a file and shows the clip with the attachment's label.
   */
  protected readonly preview = computed(() => {
    const latest = this.latest();
    return latest ? previewOf(latest) : null;
  });
  /**
   * Spreading splits the name by code points, so a first character outside the basic plane isn't
   * cut in half: "élodie" gives "É". A missing or empty name gives undefined, and the circle stays
   * blank.
   */
  protected readonly initial = computed(() => [...(this.conversation().user.name ?? '')][0]?.toUpperCase());
  /** "il y a 2 heures" */
  protected readonly howLeft = computed(() => timeAgo(this.latest()?.date_time, practiceTime()));
  /**
   * The record's id goes along because whether a message is unread depends on the conversation's
   * partner, too. In a patient's list a latest message whose text is null or undefined never
   * counts; an empty string isn't covered by that exception.
   */
  protected readonly unread = computed(
    () => isUnread(this.latest(), this.conversation().id) && !(this.forPatient() && this.latest()?.message == null),
  );
}
