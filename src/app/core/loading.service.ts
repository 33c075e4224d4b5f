import { computed, Service, signal, type WritableSignal } from '@angular/core';

async function counted<T>(count: WritableSignal<number>, task: () => Promise<T>): Promise<T> {
  count.update((tasks) => tasks + 1);
  try {
    return await task();
  } finally {
    count.update((tasks) => tasks - 1);
  }
}

/** The overlay over the whole app. It counts its users: of two tasks the first to end doesn't uncover the other. */
@Service()
export class Loading {
  private readonly users = signal(0);
  private readonly openings = signal(0);
  private readonly questions = signal(0);
  private readonly parts = signal(0);
  readonly shown = computed(() => this.users() + this.openings() > 0 && !this.questions());
  /** It can be seen: what only opens shows itself. */
  readonly drawn = computed(() => this.users() > 0 && !this.questions());
  /** Something is under way, or waits for a yes or no. */
  readonly occupied = computed(() => this.users() + this.openings() + this.questions() > 0);

  /** A panel's code is on its way. */
  readonly fetching = computed(() => this.parts() > 0);

  /** Covers the app until the task has ended, well or badly. */
  during<T>(task: () => Promise<T>): Promise<T> {
    return counted(this.users, task);
  }

  /** Keeps touches away from the screen while something opens over it. */
  opening<T>(task: () => Promise<T>): Promise<T> {
    return counted(this.openings, task);
  }

  /** Fetches a panel's code. */
  fetch<T>(part: () => Promise<T>): Promise<T> {
    return counted(this.parts, part);
  }

  /** Uncovers the app while a person answers: the task that covers it may be what asks. */
  asking<T>(question: () => Promise<T>): Promise<T> {
    return counted(this.questions, question);
  }
}
