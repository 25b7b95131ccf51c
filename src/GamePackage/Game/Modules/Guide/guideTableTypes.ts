/** Types of the guide tables. Some fields contain several values in one text, separated by commas. */

/** Fields of a guide's record that may be null, because the guide editor stores a cleared field as null. */
type Fields<Values> = { [Name in keyof Values]?: Values[Name] | null };

/** A record: one action of a guide's step, such as pointing at a button. */
export type GuideRecord = { type: number } & Fields<{
  /** Notes for designers on a guide's record, which players never see. */
  desc: string;
  funcDesc: string;
  soundSrc: string;
  /**
   * Decides which of the guide's records run again when a step is resumed, for example after a reload: those with a
   * higher level than the last checkpoint that the player has passed. 1 if not set.
   */
  level: number;
  /** 1: the guide's record is a checkpoint (see `level`). */
  ed: number;
  reportId: number;
  /** Commands of the guide's record, and when each runs: 1 at the start, 2 when the window is found, 3 at the end. */
  func: string;
  funcType: string;
  /**
   * A window or module that the guide's record opens: "1,window" or "2,module", optionally followed by arguments as
   * JSON.
   */
  openView: string;

  /**
   * The window that contains the guide's target, by its own name or that of its component. "allView" means any window.
   */
  view: string;
  /** Kind of the guide's target: 1 a child element, 2 an item of a list, 3 a list item chosen by a rule. */
  nodeType: number;
  /** Paths of the element at which the guide points; the first that exists is used. */
  node: string;
  /**
   * Which list item is the guide's target: its index or name. For an item chosen by a rule: the rule's name in
   * `findTarget.ts`, the item's child that the rule checks (or "self"), and the rule's arguments.
   */
  listParam: string;
  /** Path of the element whose click listeners are called when the player taps the guide's target. */
  eventNode: string;

  /**
   * What the guide's hand points at: 1 the element that was found, 2 the element whose click listeners are called, 3
   * the list, 4 its item.
   */
  pointType: number;
  /** Where on the element the guide's hand points, relative to the element's size: "0.5,0.5" is its centre. */
  pointNode: string;
  /**
   * The area that the guide highlights. First value: 1 the element that the hand points at, 2 the page, 3 the element
   * whose click listeners are called, 4 the element that was found. Then x, y, width and height relative to its size.
   */
  winRect: string;
  text: string;
  /** The guide's speech bubble: x and y offset from the hand, width, height. */
  textRect: string;
  image: string;
  /**
   * Which parts of the guide's pointer to hide ("h_hide": the hand; "a_hide" and "gh_hide": the hand and its glow),
   * "anySelection" if any tap continues the guide, or a drag to demonstrate: "1,seconds,from,to".
   */
  doNode: string;
  /** Rotation of the guide's hand, and its movement: x, y, seconds. */
  directNode: string;
  viewAlpha: number;

  /**
   * 1 for a weak guide, which neither darkens nor blocks the screen. Set on a guide's first record, it counts for the
   * whole guide.
   */
  isWeak: number;
  /**
   * How the guide handles touches: "0" a tap continues the guide but doesn't reach the target, except in a weak guide,
   * which lets all touches through; "1,child" the target's child gets the real touch; "2" the end of the touch
   * continues the guide, "3" its beginning.
   */
  tounchDelegate: string;
  noclick: boolean;
  /**
   * After the player's tap, the guide waits for an event: `noNext` without limit, `waitServer` for up to ten seconds.
   */
  noNext: number;
  waitServer: number;

  /**
   * How long the guide waits before it points at its target: after finding the target's window (`waitView`), and after
   * finding the target itself (`waitNode`). Each attempt of the search counts as `onceTime`, by default 1.
   */
  waitView: number;
  waitNode: number;
  onceTime: number;
  /**
   * Seconds after which the search for the guide's target unlocks the screen. A long search unlocks it again later, in
   * case something else has locked it; `lock` prevents that.
   */
  lockTime: number;
  lock: number;
  /**
   * When the guide gives up the search for its target. "1,seconds": after this time. "2,limit,a,b,…": after `limit`
   * attempts while none of the windows a, b, … is on top. "3,limit,a,b,…": after `limit` attempts while one of them is
   * on top.
   */
  checkNext: string;
  /** If set, the search for the guide's target doesn't make its first attempt at once, but after the first pause. */
  delay: number;
}>;

/** A copy of the guide's record that is being run, with additional state. */
export type RunningRecord = GuideRecord & {
  finish?: boolean;
  waitViewdt?: number;
  waitNodedt?: number;
  checkNextDt?: number;
  func2?: string;
  func3?: string;
};

/** A guide's steps, and the records of each step, are numbered from 1, without gaps. */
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
