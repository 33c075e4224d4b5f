/** The one world behind every service: what one changes, the others show. */
export class World {}
