// The content build generates the members of `Requests`, `Reports`, `OrdersOrReports` and `Pushes`.

declare global {
  /** Request and reply types by message name. */
  interface Requests {}
  /** Names of requests that report what the player has done, such as a finished fight. They never wait for others. */
  interface Reports {}
  /** Names of requests that are sometimes reports, for example after a watched video, and otherwise orders. */
  interface OrdersOrReports {}
  /** The server's push messages by name. */
  interface Pushes {}

  interface EventNames extends Record<keyof Pushes, unknown> {
    /** Closes the connection to the game server. */
    NetWorkReset: unknown;
  }
}

type Known = keyof Requests & string;

/** Any text until the members of `Requests` are generated. */
export type RequestName = [Known] extends [never] ? string : Known;
export type ReportName = [Known] extends [never] ? string : Known & (keyof Reports | keyof OrdersOrReports);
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
