/*
 * Answers requests for rankings, where a feature's custom leaderboard takes precedence over
 * boardReply. Bots catch up on each new day.
 */
import { letBotsCatchUp, RankType, rules, rulesOf } from "#rules";
import { boardReply } from "./leaderboards";

export default rules({
  Rank_GetRankData(player, { rankType }) {
    const ranking =
      rulesOf(player).exclusiveHooks.customLeaderboards[RankType[rankType] as keyof typeof RankType];
    return ranking ? ranking(player) : boardReply(player, rankType);
  },

  newDay: letBotsCatchUp,
});
