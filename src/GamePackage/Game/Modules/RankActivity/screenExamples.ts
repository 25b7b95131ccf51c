/*
 * Describes the states in which the race windows are shown as examples: which player, what happens
 * before opening, the window's args and what follows. `startEvent` makes the preparing step, and
 * `race` combines it with a switch to a given tab.
 */
import { ViewManager } from "#core";
import { ActivityType, DAY } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const { SummonRank, GemLvRank, ChapterRank, FishGameRank, GuildCostRank, SceneBossRank, WarriorSpiritRank } =
  ActivityType;

/**
 * Returns a function, so that an entry can name its event now and the step runs later with the
 * client. The half day that passes afterwards puts the example inside the event instead of at its
 * first moment.
 */
const startEvent = (type: ActivityType) => async (client: ClientDriver) => {
  await client.command("Activity", type, 2);
  await client.skip(0.5 * DAY);
};
const race = (activityType: ActivityType, page: string) => ({
  player: "everything" as const,
  before: startEvent(activityType),
  args: { activityType },
  // The window chooses its start page itself in `init`, so another tab can be selected only after
  // opening. The short wait leaves time for the page to appear.
  after: async (client: ClientDriver) => {
    const window = ViewManager.getView("RankActivityMainView");
    if (window) window._setPage(page);
    await client.wait(0.5);
  },
});

/**
 * The part after the colon tells several examples of one window apart. `satisfies` checks the
 * entries against `Examples` without widening their types.
 */
export default {
  RankActivityView: { player: "everything" },
  RankActivityMainView: {
    player: "everything",
    before: startEvent(SummonRank),
    args: { activityType: SummonRank },
  },
  "RankActivityMainView:rewards": race(WarriorSpiritRank, "RankRewardView"),
  "RankActivityMainView:board": race(GemLvRank, "RankActivityRankView"),
  "RankActivityMainView:packs": race(SummonRank, "RankGiftView"),
  "RankActivityMainView:chapters": race(ChapterRank, "RankRewardView"),
  "RankActivityMainView:guilds": race(GuildCostRank, "RankActivityRankView"),
  "RankActivityMainView:heads": race(GuildCostRank, "RankGuildRewardView"),
  "RankActivityMainView:beasts": race(SceneBossRank, "RankTaskView"),
  "RankActivityMainView:anglers": race(FishGameRank, "RankTaskView"),
  /** From Monday to Friday, no fishing contest runs. */
  "RankActivityMainView:resting": { player: "everything", args: { activityType: FishGameRank } },
  "RankActivityView:weekend": { player: "everything", before: startEvent(FishGameRank) },
} satisfies Examples;
