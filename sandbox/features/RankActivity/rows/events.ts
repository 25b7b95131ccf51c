import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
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

export default [
  ...races.map((race, i) =>
    event(race, "RankActivityMain", i + 2, {
      first: 1 + RACE_DAYS * i,
      days: RACE_DAYS,
      every: RACE_DAYS * races.length,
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
