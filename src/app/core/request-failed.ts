/** A request came to nothing, and the user has been told: nobody needs to say it again. */
export class RequestFailed extends Error {}

/** The server has understood the request and refused it: sending it again changes nothing. */
export class Refused extends RequestFailed {}
