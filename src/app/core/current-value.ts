import { signal } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** A value that services and screens share: a subject for those who listen, and a signal for templates that read `value`. */
export class CurrentValue<T> extends BehaviorSubject<T> {
  readonly #shown = signal<T | undefined>(undefined, { equal: () => false });

  override get value(): T {
    this.#shown();
    return super.value;
  }

  override next(value: T): void {
    super.next(value);
    this.#shown.set(value);
  }
}
