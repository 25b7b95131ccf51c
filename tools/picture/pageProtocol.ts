import type { Example } from "../../tests/driver/screenExampleFormat";

// Interface between the tools in Node and the page in the browser.

/** Its options replace those of the screen's example. */
export interface ScreenshotRequest extends Pick<Example, "player" | "strip" | "area"> {
  name: string;
  args?: object;
  /** Paths in the screen, or "OtherView:path". */
  taps: string[];
  /** Seconds. */
  wait: number;
  /** Ignored for examples with a name of their own, such as "BagView:empty". */
  withTabs: boolean;
}

export interface Screenshot {
  name: string;
  /** If the window has tabs. */
  page?: string;
  /** PNG files in data URLs: a single one, or several that show how the screen changes. */
  frames: string[];
  /** Seconds between two of them. */
  every: number;
}

/** Objects that exist in the client. There must be as many again after a screen has closed. */
export type LeakCounts = Record<"nodes" | "listeners" | "timers" | "textures", number>;

/** Marks in the browser's trace. Frames that end before the measured screen is open get `otherFrameEnds`. */
export const MARKS = { frameBegins: "frame", frameEnds: "opening drawn", otherFrameEnds: "drawn" };

/** How many times slower a slow phone's processor is than this machine's, roughly. */
export const PHONE_SLOWDOWN = 6;

/** CPU time in ms. */
export interface FrameTime {
  /** Timers, animations and drawing. */
  own: number;
  /** Longest single task (a tap, a reply or a loaded file) since the last frame. */
  longestTask: number;
}

export interface ScreenshotPage {
  list(): { name: string; screen: string; file?: string; hasTabs: boolean }[];
  /** Names of the pages in the windows' tabs. */
  pages(): string[];
  shoot(request: ScreenshotRequest): Promise<{ shots: Screenshot[]; errors: string[] }>;
  /** Marks the frames, and returns the draw calls of each. */
  measure(name: string, seconds: number): Promise<number[]>;
  /** Runs an example up to the point where its screen would open. No pictures can be taken afterwards. */
  approach(name: string): Promise<void>;
  /** Call `approach` first. */
  openMarked(): Promise<void>;
  /**
   * Closes the screen and reopens it twice to fill pools and caches, then `rounds` more times. Returns the counts
   * before and after these `rounds`.
   */
  reopen(rounds: number): Promise<{ first: LeakCounts; last: LeakCounts }>;
}

/** On the connection between client and game server, in either direction. */
export interface SocketEvent {
  socketId: number;
  kind: "open" | "packet" | "close";
  bytes?: Uint8Array;
}

/** Advances the servers' clock, passes them the client's events, and returns theirs. */
export type Exchange = (milliseconds: number, events: SocketEvent[]) => Promise<SocketEvent[]>;

declare global {
  /** If the page uses a saved world: the account that played last, and the world's date. */
  var played: { account: string; date: number } | undefined;
  var screenshotPage: Promise<ScreenshotPage>;
  var exchange: Exchange;
}
