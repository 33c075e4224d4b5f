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
  private readonly questions = signal(0);
  private readonly parts = signal(0);
  readonly shown = computed(() => this.users() > 0 && !this.questions());
  /** Something is under way, or waits for a yes or no. */
  readonly occupied = computed(() => this.users() + this.questions() > 0);
  /** A yes or no is awaited. */
  readonly asked = computed(() => this.questions() > 0);
  /** A panel's code is on its way. */
  readonly fetching = computed(() => this.parts() > 0);

  /** Covers the app until the task has ended, well or badly. */
  during<T>(task: () => Promise<T>): Promise<T> {
    return counted(this.users, task);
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
