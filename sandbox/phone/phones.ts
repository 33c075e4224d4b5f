/** A push message as a phone's plug-in hands it over: all data are texts. */
export interface PushMessage {
  data: Record<string, string>;
  title: string;
  body: string;
  tapped: boolean;
}

export type PhoneEvent =
  | { kind: 'push'; message: PushMessage }
  | { kind: 'sms'; text: string }
  | { kind: 'link'; url: string }
  | { kind: 'companion'; action: string; id?: string }
  | { kind: 'back' };

/** Whom to reach: one phone by id or push token, the subscribers of a topic, or (nothing named) every phone. */
export interface Target {
  phone?: string;
  token?: string;
  topic?: string;
}

export interface Launch {
  push?: PushMessage;
  link?: string;
}

interface Phone {
  id: string;
  token: string;
  topics: Set<string>;
  listeners: Set<(event: PhoneEvent) => void>;
  launch: Launch;
  /** The app has asked what started it: what comes now meets an open app. */
  started: boolean;
}

/** The simulated phones: browser windows that ask for their pushes, text messages and links here. */
export class Phones {
  readonly #phones = new Map<string, Phone>();
  /** What starts the app on the next phone that opens it. */
  #launch: Launch = {};

  register(id: string, token: string): void {
    this.#phone(id).token = token;
  }

  subscribe(id: string, topic: string, subscribed: boolean): void {
    const { topics } = this.#phone(id);
    if (subscribed) topics.add(topic);
    else topics.delete(topic);
  }

  /** The app is open on this phone until the returned function is called. */
  open(id: string, listener: (event: PhoneEvent) => void): () => void {
    const phone = this.#phone(id);
    phone.listeners.add(listener);
    // What was tapped while the app was starting.
    const { push, link } = phone.started ? this.takeLaunch(id) : {};
    if (push) listener({ kind: 'push', message: push });
    if (link) listener({ kind: 'link', url: link });
    return () => {
      phone.listeners.delete(listener);
      phone.started = false;
    };
  }

  /** Hands an event to the open apps among the phones meant; gives their number. */
  deliver(target: Target, event: PhoneEvent): number {
    const open = this.#find(target).filter(({ listeners }) => listeners.size);
    for (const { listeners } of open) for (const listener of listeners) listener(event);
    return open.length;
  }

  /** What a person taps while the app is closed starts it: it waits for the phone meant, or for the next one to start. */
  keepForStart(target: Target, launch: Launch): void {
    const phones = target.phone ? [this.#phone(target.phone)] : target.token || target.topic ? this.#find(target) : [];
    if (phones.length) for (const phone of phones) phone.launch = launch;
    else this.#launch = launch;
  }

  /** What started the app, told once. */
  takeLaunch(id: string): Launch {
    const phone = this.#phone(id);
    const launch = { ...this.#launch, ...phone.launch };
    phone.launch = {};
    phone.started = true;
    this.#launch = {};
    return launch;
  }

  list(): { id: string; token: string; topics: string[]; open: boolean }[] {
    return [...this.#phones.values()].map(({ id, token, topics, listeners }) => ({
      id,
      token,
      topics: [...topics],
      open: listeners.size > 0,
    }));
  }

  #find({ phone, token, topic }: Target): Phone[] {
    return [...this.#phones.values()].filter(
      (one) => (!phone || one.id === phone) && (!token || one.token === token) && (!topic || one.topics.has(topic)),
    );
  }

  #phone(id: string): Phone {
    let phone = this.#phones.get(id);
    if (!phone) {
      phone = { id, token: `sim-${id}`, topics: new Set(), listeners: new Set(), launch: {}, started: false };
      this.#phones.set(id, phone);
    }
    return phone;
  }
}
