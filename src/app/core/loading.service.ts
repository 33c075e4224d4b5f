import { computed, Service, signal } from '@angular/core';

/** The overlay over the whole app. It counts its users: of two tasks the first to end doesn't uncover the other. */
@Service()
export class Loading {
  private readonly users = signal(0);
  private readonly questions = signal(0);
  readonly shown = computed(() => this.users() > 0 && !this.questions());

  /** Covers the app until the task has ended, well or badly. */
  async during<T>(task: () => Promise<T>): Promise<T> {
    this.users.update((users) => users + 1);
    try {
      return await task();
    } finally {
      this.users.update((users) => users - 1);
    }
  }

  /** Uncovers the app while a person answers: the task that covers it may be what asks. */
  async asking<T>(question: () => Promise<T>): Promise<T> {
    this.questions.update((questions) => questions + 1);
    try {
      return await question();
    } finally {
      this.questions.update((questions) => questions - 1);
    }
  }
}
