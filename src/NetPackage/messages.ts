declare global {
  /** By name what a request holds and what its reply does; the content build writes the members. */
  interface Requests {}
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
