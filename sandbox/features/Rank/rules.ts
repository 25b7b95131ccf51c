import { letBotsCatchUp, RankType, rules, rulesOf } from "#rules";
import { cachedBoard, rankRow } from "./boards";

export default rules({
  Rank_GetRankData(player, { rankType }) {
    const ranking =
      rulesOf(player).exclusiveHooks.customLeaderboards[RankType[rankType] as keyof typeof RankType];
    if (ranking) return ranking(player);
    const { places, rows } = cachedBoard(player, rankType);
    const own = places.find((standing) => standing.player === player);
    return { rankData: rows, myRankData: own && (rows[own.rank - 1] ?? rankRow(own)) };
  },

  newDay: letBotsCatchUp,
});
