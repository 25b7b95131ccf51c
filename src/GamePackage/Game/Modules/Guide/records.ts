/** Types of the guide tables. Some fields contain several values in one text, separated by commas. */

/** Fields of a record that may be null, because the guide editor stores a cleared field as null. */
type Fields<Values> = { [Name in keyof Values]?: Values[Name] | null };

/** A record: one action of a guide's step, such as pointing at a button. */
export type GuideRecord = { type: number } & Fields<{
  /** Notes for designers, which players never see. */
  desc: string;
  funcDesc: string;
  soundSrc: string;
  /** Position of the record in its step of the guide. */
  level: number;
  /** 1 for a checkpoint. A resumed step continues one level above the last checkpoint that the player had passed. */
  ed: number;
  reportId: number;
  /** Commands, and when each runs: 1 at the start, 2 when the window is found, 3 at the end. */
  func: string;
  funcType: string;
  /** Opens a window or module: "1,window" or "2,module", optionally followed by arguments as JSON. */
  openView: string;

  /** The target's window, by its own name or that of its component. "allView" means any window. */
  view: string;
  /** Kind of target: 1 a child element, 2 an item of a list, 3 a list item chosen by a rule. */
  nodeType: number;
  /** Paths of the element at which the guide points; the first that exists is used. */
  node: string;
  /** Index or name of the list item. For a rule: mode, sub-node, value, extra. */
  listParam: string;
  /** Path of the element whose click listeners are called for the tap. */
  eventNode: string;

  /** What the hand points at: 1 the found node, 2 the event node, 3 the list, 4 its item. */
  pointType: number;
  /** Where the hand points, relative to the element's size: "0.5,0.5" is its centre. */
  pointNode: string;
  /**
   * The highlighted area. First value: 1 pointed node, 2 page, 3 event node, 4 found node. Then x, y, width and height
   * relative to its size.
   */
  winRect: string;
  text: string;
  /** The speech bubble: x and y offset from the hand, width, height. */
  textRect: string;
  image: string;
  /** What to hide ("a_hide", "gh_hide", "h_hide"), "anySelection", or a drag to demonstrate: "1,seconds,from,to". */
  doNode: string;
  /** Rotation of the hand, and its movement: x, y, seconds. */
  directNode: string;
  viewAlpha: number;

  /**
   * 1 for a weak guide, which neither darkens nor blocks the screen. Set on a guide's first record, it counts for the
   * whole guide.
   */
  isWeak: number;
  /**
   * How touches are handled: "0" the target gets the real touch; "1,child" its child does; "2" the end of the touch
   * continues the guide, "3" its beginning.
   */
  tounchDelegate: string;
  noclick: boolean;
  /** After the tap, waits for an event: `noNext` without limit, `waitServer` for up to ten seconds. */
  noNext: number;
  waitServer: number;

  /** Wait times in a record. Each attempt of the search for the target counts as `onceTime`. */
  waitView: number;
  waitNode: number;
  onceTime: number;
  /** Seconds for which the screen stays locked during a search. With `lock` it isn't unlocked later either. */
  lockTime: number;
  lock: number;
  /**
   * When to give up: "1,seconds"; "2,limit,a,b,…" counts while none of these windows is on top, "3,limit,a,b,…" while
   * one of them is.
   */
  checkNext: string;
  /** If set, the search for the target doesn't make its first attempt at once, but after the first pause. */
  delay: number;
}>;

/** A copy of the record that is being run, with additional state. */
export type RunningRecord = GuideRecord & {
  finish?: boolean;
  waitViewdt?: number;
  waitNodedt?: number;
  checkNextDt?: number;
  func2?: string;
  func3?: string;
};

/** Steps and record indexes are numbered from 1, without gaps. */
export type GuideStep = Record<number, GuideRecord>;
export type Guide = Record<number, GuideStep>;
export type Guides = Partial<Record<string, Guide>>;

export interface GuideRequest {
  guideName: string;
  guideMode?: number;
  /** The guide may run repeatedly, and also for players who have switched guides off. */
  gRepeat?: boolean;
  guideStep?: number;
  /** Index of the guide's record before the first one to run. */
  guideIndex?: number;
}

export const FIRST_GUIDE = "firstGuide";

export const parseList = (text?: string | null) => (text ? text.split(",") : []);
export const parseNumbers = (text?: string | null) =>
  parseList(text).map((piece) => Number.parseFloat(piece));
