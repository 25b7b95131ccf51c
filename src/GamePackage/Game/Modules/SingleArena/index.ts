/*
 * Registers the arena's six views with the game and adds their instance types to the global
 * `Views` interface.
 */
import { registerFeature } from "#game";
import { ArenaSelectBattleView } from "./ArenaSelectBattleView";
import {
  SingleArenaBuyItemView,
  SingleArenaRankRewardView,
  SingleArenaRecordView,
} from "./duelHistoryRewardAndTicketViews";
import { SingleArenaFightView } from "./SingleArenaFightView";
import { SingleArenaView } from "./SingleArenaView";

const views = {
  SingleArenaView,
  ArenaSelectBattleView,
  SingleArenaFightView,
  SingleArenaRecordView,
  SingleArenaRankRewardView,
  SingleArenaBuyItemView,
};

declare global {
  // Derived from the registered object, so a view added there is typed too.
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });
