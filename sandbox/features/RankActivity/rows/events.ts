/*
 * Builds the calendar of the races. The races follow each other, two days at a time, in the order
 * of their list, and after some full rounds only those without a last level go on. The fishing
 * contest and the sale of its baits repeat weekly beside them.
 */
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { CHAPTERS, MINUTES_A_DAY, minutesUntil } from "../../../balance";
import type { EventSchedule, TimedEvent } from "../../Activity/event";
import { fishingContest, RACE_DAYS, type Race, races } from "../races";

const WEEK = { every: 7, since: "monday" } as const;

const event = (race: Race, module: TimedEvent["module"], sort: number, when: EventSchedule): TimedEvent => {
  const { type, name, verb, summon } = race;
  /** Row 999 is the client's list of races. */
  const place = { activitymark: 1, row: 999, sort };
  return {
    name,
    module,
    members: { [type]: { ...place, windowId: ModuleId[race.module].id, verb, summon } },
    when,
  };
};

/**
 * Day on which a race first runs, and its cycle: third of nine from day 1 means days 5 and 6, then
 * again every 18 days.
 */
const turns = (some: readonly Race[], race: Race, firstDay: number) => ({
  first: firstDay + RACE_DAYS * some.indexOf(race),
  days: RACE_DAYS,
  every: RACE_DAYS * some.length,
});

const endlessRaces = races.filter(({ hasLastLevel }) => !hasLastLevel);
/** Until typical players have reached everything, all races take turns this many times. */
const FULL_CYCLES = Math.floor(minutesUntil(CHAPTERS) / MINUTES_A_DAY / (RACE_DAYS * races.length));
/**
 * Days count from 1, so three full cycles of 18 days end on day 54 and this is 55.
 */
const ENDLESS_FROM = 1 + FULL_CYCLES * RACE_DAYS * races.length;

export default [
  ...races.map((race, i) =>
    event(race, "RankActivityMain", i + 2, {
      ...turns(races, race, 1),
      later: race.hasLastLevel ? { first: ENDLESS_FROM, days: 0 } : turns(endlessRaces, race, ENDLESS_FROM),
    }),
  ),
  event(fishingContest, "FishGameRank", 1, { first: 6, days: RACE_DAYS, ...WEEK }),
  {
    name: "鱼王争霸·备饵",
    module: "FishGameRank",
    members: { FishGameGift: {} },
    when: { first: 1, days: 5, ...WEEK },
  } satisfies TimedEvent,
];
