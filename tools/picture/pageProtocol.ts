import type { Example } from "../../tests/driver/Example";

// What the command line and the page in the browser tell each other.

/** Wishes of the command line; they go before the example's own. */
export interface ScreenshotRequest extends Pick<Example, "player" | "strip" | "area"> {
  name: string;
  args?: object;
  /** Paths in the screen, or "OtherView:path". */
  taps: string[];
  /** Seconds to let pass before the picture. */
  wait: number;
  /** The other tabs of a window are photographed too. */
  withTabs: boolean;
}

export interface Screenshot {
  name: string;
  /** The page that a tabbed window shows in it. */
  page?: string;
  /** PNG files as data addresses; several make a strip. */
  frames: string[];
  /** Seconds between two frames. */
  every: number;
}

/** Numbers that come back to where they were when a screen has gone. */
export type LeakCounts = Record<"nodes" | "listeners" | "timers" | "textures", number>;

/** What the page writes into the browser's trace. Frames before the screen is asked for end with the third. */
export const MARKS = { frameBegins: "frame", frameEnds: "opening drawn", otherFrameEnds: "drawn" };

/** A weak phone's processor takes so many times as long as this machine's. */
export const PHONE_SLOWDOWN = 6;

/** Milliseconds of the processor's time. */
export interface FrameTime {
  /** Timers, movements and drawing. */
  own: number;
  /** The longest of the taps, replies and arriving files since the frame before. */
  longestTask: number;
}

export interface ScreenshotPage {
  list(): { name: string; screen: string; file?: string; hasTabs: boolean }[];
  shoot(order: ScreenshotRequest): Promise<{ shots: Screenshot[]; complaints: string[] }>;
  /** Reaches an example and draws and marks every frame of so many seconds; tells their draw calls. */
  measure(name: string, seconds: number): Promise<number[]>;
  /** Does what comes before an example's screen, and lets the game come to rest. No pictures can be taken afterwards. */
  approach(name: string): Promise<void>;
  /** Then opens the screen, and marks each frame. */
  openMarked(): Promise<void>;
  /** Then closes and opens it so many times; tells what was held before and after. */
  reopen(rounds: number): Promise<{ first: LeakCounts; last: LeakCounts }>;
}

/** What happens on a line to the game server, in either direction. */
export interface LineEvent {
  line: number;
  kind: "open" | "packet" | "close";
  bytes?: Uint8Array;
}

/** The servers' clock goes on by so many milliseconds, and they hear these events; the answer is what they have to say. */
export type Exchange = (milliseconds: number, events: LineEvent[]) => Promise<LineEvent[]>;

declare global {
  /** Whom a stored world knows, and its date. */
  var played: { account: string; date: number } | undefined;
  var screenshotPage: Promise<ScreenshotPage>;
  var exchange: Exchange;
}
