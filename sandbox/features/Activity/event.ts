import type { ActivityType, ModuleName } from "#rules";

export type ActivityTypeName = keyof typeof ActivityType;

/** Sent as JSON in `showContent`, together with the activity's module. */
export type DisplayOptions = Record<string, unknown>;

export interface EventSchedule {
  first: number;
  days: number;
  /** From one start to the next, if the event repeats. */
  every?: number;
  /**
   * What day 1 is, `world` by default. `world`: the server's first day. `monday`: the Monday on or before that. A
   * module's name: the day on which the player unlocks it.
   */
  since?: "world" | "monday" | ModuleName;
  /** Replaces this schedule from its own first day on. With 0 days, the event never runs again. */
  later?: Pick<EventSchedule, "first" | "days" | "every">;
}

export const ALWAYS: EventSchedule = { first: 1, days: 100 * 365 };

/** One or more activities that start and end together. Features list their events in `rows/events.ts`. */
export interface TimedEvent {
  name: string;
  /** The event is closed to players who haven't unlocked this module. */
  module: ModuleName | number;
  /** The first one identifies the event in stored data, so it must stay first. */
  members: { [Type in ActivityTypeName]?: DisplayOptions };
  /** For main events: the week (1 to 7) of a repeating cycle. */
  week?: number;
  /** For side events, which run for three days beside a main event: the position in their rotation. */
  side?: number;
  /** For all other events. Without it they always run. */
  when?: EventSchedule;
}

/** The run that includes `day`, if there is one. */
export function runOn(
  day: number,
  { first, days, every = Number.POSITIVE_INFINITY, later }: EventSchedule,
): Pick<EventSchedule, "first" | "days"> | undefined {
  if (later && day >= later.first) return runOn(day, later);
  if (day < first) return undefined;
  const start = day - ((day - first) % every);
  return day < start + days ? { first: start, days } : undefined;
}
