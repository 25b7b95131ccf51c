import { measure, RankType, rules, spurFellows } from "#rules";
import { boardOf, rowOf } from "./boards";

export default rules({
  Rank_GetRankData(player, { rankType }) {
    const ranking = player.world.book.owned.rankings[RankType[rankType] as keyof typeof RankType];
    if (ranking) return ranking(player);
    const board = boardOf(player, rankType);
    const shown = player.rows("t_rank").find((row) => row.rankType === rankType)?.showNum;
    const own = board.find((standing) => standing.player === player);
    return { rankData: board.slice(0, shown).map(rowOf), myRankData: own && rowOf(own) };
  },

  newDay: (player) => spurFellows(player, measure(player, "ChapterPass")),
});
