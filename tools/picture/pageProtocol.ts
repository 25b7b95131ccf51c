import type { Example } from "../../tests/driver/screenExampleFormat";

// Interface between the command line and the page in the browser.

/** What to take a screenshot of, according to the command line. Replaces the same options of the screen's example. */
export interface ScreenshotRequest extends Pick<Example, "player" | "strip" | "area"> {
  name: string;
  args?: object;
  /** Elements to tap before the screenshot, as paths in the screen or "OtherView:path". */
  taps: string[];
  /** Seconds to wait before the screenshot is taken. */
  wait: number;
  /** Whether to take screenshots of the window's other tabs too. */
  withTabs: boolean;
}

export interface Screenshot {
  name: string;
  /** Name of the page that the screenshot shows, if the window has tabs. */
  page?: string;
  /** Screenshots as PNG files in data URLs: a single one, or a strip of several that shows how the screen changes. */
  frames: string[];
  /** Seconds between two screenshots of a strip. */
  every: number;
}

/**
 * Numbers of objects that exist in the client. They must be the same again after a screen has closed; otherwise there
 * is a leak.
 */
export type LeakCounts = Record<"nodes" | "listeners" | "timers" | "textures", number>;

/**
 * Names of the marks that the page writes into the browser's trace when a frame begins and ends. Frames that end before
 * the measured screen is open get `otherFrameEnds` instead of `frameEnds`.
 */
export const MARKS = { frameBegins: "frame", frameEnds: "opening drawn", otherFrameEnds: "drawn" };

/** How many times slower a slow phone's processor is than this machine's. */
export const PHONE_SLOWDOWN = 6;

/** CPU time that a frame takes, in ms. */
export interface FrameTime {
  /** CPU time of the frame's own work: timers, animations and drawing. */
  own: number;
  /** CPU time of the longest single task (a tap, a reply or a loaded file) since the last frame. */
  longestTask: number;
}

export interface ScreenshotPage {
  list(): { name: string; screen: string; file?: string; hasTabs: boolean }[];
  shoot(request: ScreenshotRequest): Promise<{ shots: Screenshot[]; errors: string[] }>;
  /**
   * Opens an example's screen, then draws frames for some seconds and marks each one in the browser's trace. Returns
   * the draw calls per frame.
   */
  measure(name: string, seconds: number): Promise<number[]>;
  /**
   * Runs an example up to the point where its screen would open, and waits until the game is idle. No pictures can be
   * taken afterwards.
   */
  approach(name: string): Promise<void>;
  /** Opens the screen that `approach` has prepared, and marks each frame in the browser's trace. */
  openMarked(): Promise<void>;
  /**
   * Closes the measured screen, reopens it twice to fill pools and caches, then `rounds` more times. Returns the
   * numbers of the client's objects before and after these `rounds`. Call `openMarked` before.
   */
  reopen(rounds: number): Promise<{ first: LeakCounts; last: LeakCounts }>;
}

/** An event on the connection between client and game server, in either direction. */
export interface SocketEvent {
  socketId: number;
  kind: "open" | "packet" | "close";
  bytes?: Uint8Array;
}

/**
 * Function with which the browser page reaches the servers: advances their clock by some milliseconds, passes them the
 * client's events, and returns the servers' events.
 */
export type Exchange = (milliseconds: number, events: SocketEvent[]) => Promise<SocketEvent[]>;

declare global {
  /** If the page uses a saved world: the account of the player who last played in it, and the world's date. */
  var played: { account: string; date: number } | undefined;
  var screenshotPage: Promise<ScreenshotPage>;
  var exchange: Exchange;
}
