/**
 * What the server says, as a feature's `rows/t_boardingMsg.ts` has it. Each "%s" takes a value. Players are never
 * among these: "<MsgObj>PLAYER,1</MsgObj>" names the first that `announce` is given, and "<MsgObj>ITEMLIST</MsgObj>"
 * the things.
 */
export interface News extends Record<string, unknown> {
  id: number;
  content: string;
  /** A shorter wording for places with one line. */
  content2?: string;
  /** As its makers know it. */
  channelname: string;
  /** 1 also runs across the screen. */
  viewType: 0 | 1;
}

/** The first that anybody reads. */
export const WELCOME = 1010000;
