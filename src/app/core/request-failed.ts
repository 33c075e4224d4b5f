/** A request came to nothing, and the user has been told: nobody needs to say it again. */
export class RequestFailed extends Error {
  /** `task` is what the message is about, see `taskOf`. */
  constructor(
    message?: string,
    readonly task = '',
  ) {
    super(message);
  }
}

/** The server has understood the request and refused it: sending it again changes nothing. */
export class Refused extends RequestFailed {}

/** Nothing was sent: somebody else has changed it meanwhile, and it is on show as it is now. */
export class Outdated extends RequestFailed {}

/** A text that both have changed: its field holds both versions. */
export class Undecided extends Outdated {
  constructor() {
    super('Somebody else has changed the same text.', `both versions ${Math.random()}`);
  }
}
