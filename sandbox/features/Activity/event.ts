import type { ActivityType, ModuleName } from "#rules";

export type ActivityTypeName = keyof typeof ActivityType;

/** How the client shows an activity; `showContent` of its record, but for the module. */
export type DisplayOptions = Record<string, unknown>;

/** The days of an event, counted from 1. */
export interface EventSchedule {
  first: number;
  /** How long it lasts. */
  days: number;
  /** It comes again so many days after its beginning. */
  every?: number;
  /**
   * Day 1 is the world's first; or the Monday on or before that; or the player's own day on which a module opens, at once
   * or, with `first: 2`, from the next midnight on.
   */
  since?: "world" | "monday" | ModuleName;
}

export const ALWAYS: EventSchedule = { first: 1, days: 100 * 365 };

/** Something that the calendar starts and ends as a whole. A feature lists its own in `rows/events.ts`. */
export interface TimedEvent {
  name: string;
  /** Nothing of it counts, or is sold, before this module is open. */
  module: ModuleName | number;
  /** The types of activity that it is made of, the one that leads to the others first. */
  members: { [Type in ActivityTypeName]?: DisplayOptions };
  /** A main event: which of the seven weeks it fills, over and over. */
  week?: number;
  /** Beside a main event, for three days of its week: its place among those that take turns at that. */
  side?: number;
  /** Any other days. Without one of the three the event is always on. */
  when?: EventSchedule;
}

/** The first day of the round to which a day belongs, if it belongs to one. */
export function roundStartDay(day: number, { first, days, every = Number.POSITIVE_INFINITY }: EventSchedule) {
  if (day < first) return undefined;
  const start = day - ((day - first) % every);
  return day < start + days ? start : undefined;
}
