/*
 * Draws a single message out of a prepared `row` and reports taps on its chips. What the template
 * needs of the message is computed from that input, so a new row brings its own kind and count of
 * documents. A chip is only emitted, together with its message; what then opens is up to the
 * parent. MessageActions isn't provided automatically, so a provider further up has to supply it.
 */
import { Component, computed, ElementRef, inject, input, output } from '@angular/core';
import {
  arrowRedoOutline,
  attachOutline,
  calendarOutline,
  documentTextOutline,
  downloadOutline,
  folderOpenOutline,
  helpCircleOutline,
  pause,
  play,
} from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { attachedKinds, messageKind } from '../../core/message-kind';
import type { ChatPartner } from '../../records/inbox';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { LazyImageDirective } from '../../ui/pictures/lazy-image.directive';
import type { Chip, ChipKind } from './chip-drawer.component';
import { MessageActions } from './message-actions';
import type { MessageRow } from './message-rows';

/** One message, with the chips of what it is about. */
@Component({
  selector: 'app-message-row',
  imports: [IonIcon, LazyImageDirective],
  templateUrl: './message-row.component.html',
  styleUrl: './message-row.component.css',
  host: { '[class.own]': 'row().own' },
})
export class MessageRowComponent {
  protected readonly messageActions = inject(MessageActions);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly row = input.required<MessageRow>();
  readonly partner = input.required<ChatPartner>();
  readonly chip = output<Chip>();

  protected readonly labels = texts('labels');
  protected readonly icons = {
    arrowRedoOutline,
    attachOutline,
    calendarOutline,
    documentTextOutline,
    downloadOutline,
    folderOpenOutline,
    helpCircleOutline,
    pause,
    play,
  };
  protected readonly kind = computed(() => messageKind(this.row().message.message));
  protected readonly documents = computed(() => attachedKinds(this.row().message).length);

  /**
   * Emits before it scrolls: the parent's handler runs during `emit`, and the timeout lets that
   * finish first. With `nearest`, a row that is already wholly in view stays where it is.
   */
  protected showAttch(kind: ChipKind): void {
    this.chip.emit({ kind, message: this.row().message });
    // The drawer that comes must not hide the message that it tells about.
    setTimeout(() => this.host.scrollIntoView({ block: 'nearest', behavior: 'smooth' }));
  }
}
