/** Some fields contain several values in one text, separated by commas. */

/** The guide editor stores most cleared fields as null. */
type Fields<Values> = { [Name in keyof Values]?: Values[Name] | null };

/** One action of a guide's step, such as pointing at a button. */
export type GuideRecord = { type: number } & Fields<{
  /** Notes for designers. */
  desc: string;
  funcDesc: string;
  /** Isn't played. */
  soundSrc: string;
  /**
   * A resumed step skips all records up to the `level` of the last checkpoint that the player has passed. By default 1.
   */
  level: number;
  /** 1 for a checkpoint. */
  ed: number;
  reportId: number;
  /**
   * Commands. `funcType` says when each of them runs: 1 at the start, 2 when the target's window is found, 3 at the
   * end.
   */
  func: string;
  funcType: string;
  /** A window or module to open: "1,window" or "2,module", optionally followed by arguments as JSON. */
  openView: string;

  /** The target's window, by its own name or that of its component. "allView" means any window. */
  view: string;
  /** Of the target: 1 a child element, 2 an item of a list, 3 a list item chosen by a rule. */
  nodeType: number;
  /** Paths of the target or, if that is a list item, of its list. The first visible one is used. */
  node: string;
  /**
   * The list item's index or name. For an item chosen by a rule: the rule's name in `findTarget.ts`, the item's child
   * that the rule checks (or "self"), and the rule's arguments.
   */
  listParam: string;
  /** Path of the element whose click listeners are called for the player's tap. */
  eventNode: string;

  /** What the hand points at: 1 the element that was found, 2 the one of `eventNode`, 3 the list, 4 its item. */
  pointType: number;
  /** Where the hand points, relative to the element's size: "0.5,0.5" is its centre. */
  pointNode: string;
  /**
   * The highlighted area, as five numbers: which element, then x, y, width and height as shares of its size. Elements:
   * 1 what the hand points at, 2 the whole page, 3 that of `eventNode`, 4 the one found.
   */
  winRect: string;
  text: string;
  /** Of the speech bubble: x and y offset from the hand, width, height. */
  textRect: string;
  image: string;
  /**
   * Special instruction for the pointer. "h_hide": hide the hand. "a_hide" or "gh_hide": hide the hand and its glow.
   * "anySelection": hide both, and let any tap continue the guide. "1,seconds,from,to": demonstrate a drag from one
   * element to another.
   */
  doNode: string;
  /** Rotation of the hand, and the movement that it repeats: distance to the right, distance upwards, and seconds. */
  directNode: string;
  viewAlpha: number;

  /** 1 if the screen is neither darkened nor blocked. A guide whose first record says so is a weak guide. */
  isWeak: number;
  /**
   * How the guide handles touches. "0": a tap continues the guide but doesn't reach the target; a weak guide lets all
   * touches through. "1,child": this child of the target gets the real touch. "2": the end of the touch continues the
   * guide. "3": the beginning of the touch continues it.
   */
  tounchDelegate: string;
  noclick: boolean;
  /**
   * After the player's tap, the guide waits for an event: `noNext` without limit, `waitServer` for up to ten seconds.
   */
  noNext: number;
  waitServer: number;

  /**
   * Delays before the guide points at its target, as a number of search attempts: `waitView` after the target's window
   * was found, `waitNode` after the target itself was found. Each attempt counts as `onceTime`, by default 1.
   */
  waitView: number;
  waitNode: number;
  onceTime: number;
  /**
   * `lockTime`: seconds for which the search for the target locks the screen. `lock`: 1 if a long search must not
   * unlock the screen; otherwise it does so at intervals, in case something else has locked it.
   */
  lockTime: number;
  lock: number;
  /**
   * When the guide gives up the search. "1,seconds": after this time. "2,limit,a,b,…": when the attempts while none of
   * the windows a, b, … is on top add up to more than `limit`; the first counts 0, each further one `onceTime`, and
   * another window on top restarts the count. "3,limit,a,b,…": the same while one of them is on top.
   */
  checkNext: string;
  /** If set, the search begins with one attempt; otherwise with two in a row. */
  delay: number;
}>;

/** A copy of the record that is being run. */
export type RunningRecord = GuideRecord & {
  finish?: boolean;
  waitViewdt?: number;
  waitNodedt?: number;
  checkNextDt?: number;
  func2?: string;
  func3?: string;
};

/** Steps are numbered from 1, without gaps, and so are the records of each step. */
export type GuideStep = Record<number, GuideRecord>;
export type Guide = Record<number, GuideStep>;
export type Guides = Partial<Record<string, Guide>>;

export interface GuideRequest {
  guideName: string;
  guideMode?: number;
  /** May run repeatedly, also for accounts for which guides are switched off. */
  gRepeat?: boolean;
  guideStep?: number;
  /** Number of the last record to skip in that step. */
  guideIndex?: number;
  /** Asked when the guide could begin. If true, it is dropped. */
  isOutdated?: () => boolean;
}

export const FIRST_GUIDE = "firstGuide";

export const parseList = (text?: string | null) => (text ? text.split(",") : []);
export const parseNumbers = (text?: string | null) =>
  parseList(text).map((piece) => Number.parseFloat(piece));
