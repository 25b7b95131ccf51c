import { RankType, rules, spurFellows } from "#rules";
import { rowOf, shownBoard } from "./boards";

export default rules({
  Rank_GetRankData(player, { rankType }) {
    const ranking = player.world.book.owned.rankings[RankType[rankType] as keyof typeof RankType];
    if (ranking) return ranking(player);
    const { places, rows } = shownBoard(player, rankType);
    const own = places.find((standing) => standing.player === player);
    return { rankData: rows, myRankData: own && (rows[own.rank - 1] ?? rowOf(own)) };
  },

  newDay: spurFellows,
});
