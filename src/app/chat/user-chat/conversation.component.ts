import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { texts } from '../../core/language.service';
import { MessageNotices } from '../../live/message-notices.service';
import type { ChatPartner } from '../../records/inbox';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { type Chip, ChipDrawerComponent } from './chip-drawer.component';
import { ComposerComponent } from './composer.component';
import { Conversation } from './conversation';
import { MessageActions } from './message-actions';
import { MessageRowComponent } from './message-row.component';

/** How high the drawer is when it is docked. */
const drawerHeight = 200;

/** The messages with one partner, what they refer to, and the way to answer. */
@Component({
  selector: 'app-conversation',
  imports: [ChipDrawerComponent, ComposerComponent, IonSpinner, LoadFailedComponent, MessageRowComponent],
  providers: [MessageActions],
  templateUrl: './conversation.component.html',
  styleUrl: './conversation.component.css',
})
export class ConversationComponent {
  private readonly messageActions = inject(MessageActions);
  readonly partner = input.required<ChatPartner>();
  readonly picture = input.required<string>();
  /** The screen is on show. */
  readonly entered = input(false);
  readonly used = output();
  /** An appointment was changed from here. */
  readonly changed = output();

  protected readonly texts = texts('msg');
  readonly talk = new Conversation(
    this.partner,
    computed(() => this.entered()),
  );
  protected readonly uploadRecord = signal(false);
  protected readonly chip = signal<Chip | null>(null);
  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');
  private readonly start = viewChild<ElementRef<HTMLElement>>('start');

  constructor() {
    this.keepPlace();
    const messageNotices = inject(MessageNotices);
    effect(() => {
      const entered = this.entered();
      // Loading must not begin anew with whatever it changes.
      untracked(() => (entered ? void this.talk.load() : this.messageActions.silence()));
    });
    effect((onCleanup) => {
      const { id } = this.partner();
      if (this.entered()) onCleanup(untracked(() => messageNotices.reading(id)));
    });
    afterRenderEffect((onCleanup) => {
      const [root, start] = [this.scroller()?.nativeElement, this.start()?.nativeElement];
      if (!root || !start || !this.talk.rows().length) return;
      const observer = new IntersectionObserver((changes) => changes.some(({ isIntersecting }) => isIntersecting) && this.talk.earlier(), {
        root,
        rootMargin: '100% 0px 0px',
      });
      observer.observe(start);
      onCleanup(() => observer.disconnect());
    });
  }

  /** The rows stay where they are: the drawer's room is there before they are moved into it, and goes after they have come back. */
  private keepPlace(): void {
    const docked = computed(() => !!this.chip());
    const move = (by: number) => {
      const list = this.scroller()?.nativeElement;
      if (list) list.scrollTop += by;
    };
    afterRenderEffect(() => docked() && untracked(() => move(-drawerHeight)));
    effect((onCleanup) => docked() && onCleanup(() => untracked(() => move(drawerHeight))));
  }

  /** Whoever sends a message wants to see it, however far he has scrolled back. */
  protected toEnd(): void {
    this.used.emit();
    const list = this.scroller()?.nativeElement;
    if (list) list.scrollTop = 0;
  }

  /** Whether there was one to close. */
  closeDrawer(): boolean {
    const open = !!this.chip();
    this.chip.set(null);
    return open;
  }
}
