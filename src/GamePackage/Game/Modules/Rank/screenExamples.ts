/*
 * Arguments for opening the ranking windows as examples, some with a certain player. A suffix
 * after the colon tells apart several examples of one window.
 */
import { RankType } from "#game";

export default {
  RankMainView: { args: { page: "RankServerView" } },
  "RankMainView:spirits": {
    player: "everything",
    args: { page: "RankServerView", subType: RankType.WarriorSpirit },
  },
  "RankMainView:guilds": {
    player: "everything",
    args: { page: "RankServerView", subType: RankType.GuildCombat },
  },
  PublcRankView: { args: { type: RankType.Tower } },
  "PublcRankView:chapters": { player: "everything", args: { type: RankType.Chapter } },
} satisfies Examples;
