import { DestroyRef, ElementRef, inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { BackButton } from '../device/back-button';
import { personal } from './personal';

type Field = HTMLInputElement | HTMLTextAreaElement;

const takesText = (target: unknown): target is Field =>
  target instanceof HTMLTextAreaElement || (target instanceof HTMLInputElement && !['checkbox', 'radio', 'range'].includes(target.type));

/** What isn't in view, as the page's other tabs, was left. */
function inView(field: Field): boolean {
  const { left, right } = field.getBoundingClientRect();
  return field.checkVisibility() && right > 0 && left < innerWidth;
}

/** Knows what has been written since the page opened, so that nothing takes it away unasked. */
@Service()
export class Writing {
  /** Held by the page alone: a panel that has closed goes with its fields. */
  private fields = new WeakSet<Field>();
  private readonly others = new Map<Element, () => boolean>();
  private readonly sending = personal(() => new Set<Promise<unknown>>());

  constructor() {
    inject(BackButton).loses = () => this.hasText();
    addEventListener(
      'input',
      ({ target }) => {
        if (takesText(target)) this.fields.add(target);
      },
      true,
    );
    inject(Router)
      .events.pipe(filter((event) => event instanceof NavigationEnd))
      .subscribe(() => (this.fields = new WeakSet()));
  }

  /** For the component that is being made: what is prepared there without a field, as a voice note, counts like a text. */
  alsoIn(prepares: () => boolean): void {
    const { nativeElement } = inject<ElementRef<Element>>(ElementRef);
    this.others.set(nativeElement, prepares);
    inject(DestroyRef).onDestroy(() => this.others.delete(nativeElement));
  }

  /** The typed texts in view. The words of a search don't count: they are typed again in a moment. */
  private texts(): Field[] {
    return [...document.querySelectorAll<Field>('input, textarea')].filter(
      (field) => this.fields.has(field) && field.value !== '' && field.type !== 'search' && inView(field),
    );
  }

  /** Something written in view would be lost. The text of a field with `data-kept` is kept, or asked about, by its screen. */
  hasText(): boolean {
    return (
      this.texts().some((field) => !('kept' in field.dataset))
      || [...this.others].some(([element, prepares]) => prepares() && element.checkVisibility())
    );
  }

  /** What takes its time to be sent, as a file, goes on after its screen has closed: only a log-out would end it. */
  async goesOut<T>(task: Promise<T>): Promise<T> {
    const sending = this.sending();
    sending.add(task);
    return task.finally(() => sending.delete(task));
  }

  isSending(): boolean {
    return this.sending().size > 0;
  }

  /** Somebody is writing, or about to. */
  now(): boolean {
    return this.texts().length > 0 || this.hasText() || takesText(document.activeElement);
  }
}
