declare global {
  /** By name what a request holds and what its reply does; the content build writes the members. */
  interface Requests {}
  /** Requests that tell what the player has earned: nothing may hold them back. The content build writes the members. */
  interface Reports {}
  /** By name what a push of the server holds; the content build writes the members. */
  interface Pushes {}

  interface EventNames extends Record<keyof Pushes, unknown> {
    /** Forget the line to the game server. */
    NetWorkReset: unknown;
  }
}

type Known = keyof Requests & string;

/** Any text while the messages' types have not been built. */
export type RequestName = [Known] extends [never] ? string : Known;
export type ReportName = [Known] extends [never] ? string : Known & keyof Reports;
/** What a tap can ask for. */
export type OrderName = [Known] extends [never] ? string : Exclude<Known, keyof Reports>;

export type RequestBody<Name> = Name extends keyof Requests
  ? Requests[Name] extends { request: infer Body }
    ? Body
    : never
  : any;

export type ReplyBody<Name> = Name extends keyof Requests
  ? Requests[Name] extends { reply: infer Body }
    ? Body
    : undefined
  : any;
