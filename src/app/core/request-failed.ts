/** A request came to nothing, and the user has been told: nobody needs to say it again. */
export class RequestFailed extends Error {}
