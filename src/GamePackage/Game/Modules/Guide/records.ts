/** The form of the guide tables. Several values stand in one text, with commas between them. */

/** The editor keeps a cleared field as null. */
type Fields<Values> = { [Name in keyof Values]?: Values[Name] | null };

/** One sub-step of a guide. */
export type GuideRecord = { type: number } & Fields<{
  /** The designer's notes. */
  desc: string;
  funcDesc: string;
  soundSrc: string;
  /** A resumed step skips all records up to the level of the last checkpoint (`ed` 1) that it had reached. */
  level: number;
  ed: number;
  reportId: number;
  /** Commands, and for each when it runs: 1 at the start, 2 when the window is found, 3 at the end. */
  func: string;
  funcType: string;
  /** "1,window" or "2,module", then perhaps arguments as JSON. */
  openView: string;

  /** The window by its name or that of its component; "allView" is any. */
  view: string;
  /** 1 a child, 2 an item of a list, 3 an item chosen by a rule. */
  nodeType: number;
  /** Candidate paths. */
  node: string;
  /** An index or a child's name; for a rule: mode, sub-node, value, extra. */
  listParam: string;
  /** Whose click listeners get the tap. */
  eventNode: string;

  /** The hand points at: 1 the found node, 2 the event node, 3 the list, 4 its item. */
  pointType: number;
  /** Where on it, in shares of its size. */
  pointNode: string;
  /** The hole: of 1 the pointed node, 2 the page, 3 the event node, 4 the found node; then x, y, width, height in shares. */
  winRect: string;
  text: string;
  /** The bubble: dx, dy from the hand, width, height. */
  textRect: string;
  image: string;
  /** "a_hide", "gh_hide", "h_hide", "anySelection", or a drag: "1,seconds,from,to". */
  doNode: string;
  /** The hand's rotation, and its bobbing: dx, dy, seconds. */
  directNode: string;
  viewAlpha: number;

  /** Nothing is dimmed or blocked. On a guide's first record it speaks for the whole guide. */
  isWeak: number;
  /** "0" the target takes the real touch; "1,child" that child does; "2" the touch's end moves on, "3" its start. */
  tounchDelegate: string;
  noclick: boolean;
  /** After the tap the guide waits for a signal: for good, or for ten seconds. */
  noNext: number;
  waitServer: number;

  /** Waits and limits count `onceTime` for each attempt of the search. */
  waitView: number;
  waitNode: number;
  onceTime: number;
  /** Seconds for which a search keeps the screen locked; with `lock` it is not given back later either. */
  lockTime: number;
  lock: number;
  /** Gives up: "1,seconds"; "2,limit,a,b,…" counts while none of the windows is on top, "3,limit,a,b,…" while one is. */
  checkNext: string;
  /** The search makes no attempt ahead of its timed ones. */
  delay: number;
}>;

/** The copy of a record that is being run, with what is noted on it meanwhile. */
export type RunningRecord = GuideRecord & {
  finish?: boolean;
  waitViewdt?: number;
  waitNodedt?: number;
  checkNextDt?: number;
  func2?: string;
  func3?: string;
};

/** Indexes and steps count from 1, without gaps. */
export type GuideStep = Record<number, GuideRecord>;
export type Guide = Record<number, GuideStep>;
export type Guides = Partial<Record<string, Guide>>;

export interface GuideRequest {
  guideName: string;
  guideMode?: number;
  /** It may run again and again, and for players who have switched guides off. */
  gRepeat?: boolean;
  guideStep?: number;
  /** The index before the first one to run. */
  guideIndex?: number;
}

export const FIRST_GUIDE = "firstGuide";

export const parseList = (text?: string | null) => (text ? text.split(",") : []);
export const parseNumbers = (text?: string | null) =>
  parseList(text).map((piece) => Number.parseFloat(piece));
