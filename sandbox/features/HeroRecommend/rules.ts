/*
 * Answers the requests of the hero recommendation window: the strongest owners of a hero, likes
 * for them, comments and a player's squad. `mastersOf` supplies both the ranking and the authors
 * of the comments. Like totals are shared by the whole realm, while each player stores only the
 * likes given today; `keyOf` links the two.
 */
import {
  approximatePower,
  byId,
  measure,
  type Player,
  realmState,
  refuse,
  requireOpen,
  rules,
  storedState,
} from "#rules";
import { heroesOf, ownsHero } from "../PlayerRole/rules";
import { rankPlayers, rankRow } from "../Rank/leaderboards";

const SHOWN = 20;
const COMMENTS = 8;

/**
 * Counts by `keyOf`. A pair that nobody has liked has no entry, and `likesOf` reads it as 0.
 */
const likes = realmState("HeroRecommend.likes", () => ({
  counts: {} as Record<string, number | undefined>,
}));
const liked = storedState("HeroRecommend", () => ({ today: [] as string[] }));

const keyOf = (playerId: number, heroCode: number) => `${playerId} ${heroCode}`;
const likesOf = (player: Player, heroCode: number) =>
  likes(player.realm).counts[keyOf(player.id, heroCode)] ?? 0;

const squadOf = (player: Player): Records["HeroCopy"][] =>
  heroesOf(player).map(({ id, level, stage }) => ({
    code: id,
    uuid: `${player.id}-${id}`,
    star: stage,
    level,
  }));

/**
 * The score is the power of the whole player, not of this hero; players without the hero score 0.
 * The ranking is cut to `SHOWN` places.
 */
const mastersOf = (player: Player, heroCode: number) =>
  rankPlayers(player.realm, (other) => (ownsHero(other, heroCode) ? approximatePower(other) : 0)).slice(
    0,
    SHOWN,
  );

export default rules({
  GodRecommend_GetRank: (player, { heroCode }) => ({
    rankData: mastersOf(player, heroCode).map((standing) => ({
      ...rankRow(standing),
      exParam: { param1: likesOf(standing.player, heroCode) },
      hero: squadOf(standing.player).find(({ code }) => code === heroCode),
    })),
  }),

  GodRecommend_DoLike(player, { playerId, heroCode }) {
    requireOpen(player, "PlayerRole");
    // `refuse` has to end the request here, because the code below relies on having a player.
    const master = player.realm.players.find(({ id }) => id === playerId) ?? refuse("ParamError");
    if (!ownsHero(master, heroCode)) refuse("ParamError");
    const key = keyOf(playerId, heroCode);
    // The client remembers likes by the place in the ranking. If players have changed places, it may send a second like
    // for the same player.
    if (!liked(player).today.includes(key)) {
      // The key and the count are written together, so that a repeated like on the same day finds
      // the key and leaves the total as it is.
      liked(player).today.push(key);
      likes(player.realm).counts[key] = likesOf(master, heroCode) + 1;
    }
    return { totalLike: likesOf(master, heroCode) };
  },

  /** Players can't write comments, so bots do. */
  HeroTotems_GetHeroEvaluationInfo(player, { heroCode }) {
    const { name } = player.row("t_Hero", heroCode);
    // The filter works on the places that are shown, so there can be fewer than `COMMENTS` bots,
    // or none.
    const bots = mastersOf(player, heroCode).filter((standing) => standing.player.isBot);
    const comments = bots.slice(0, COMMENTS).map(({ player: bot }) => ({
      id: bot.id,
      playerName: bot.name,
      content: `有${name}在，过了第${measure(bot, "ChapterPass")}关。`,
      suppor: likesOf(bot, heroCode),
    }));
    return { data: { evaluation: byId(comments) } };
  },

  Player_FindPlayer(player, { playerId }) {
    const found = player.realm.players.find(({ id }) => id === playerId);
    // An unknown id isn't refused: `playerInfo` is then undefined.
    return { playerInfo: found && { array: squadOf(found) } };
  },

  newDay(player) {
    // The totals stay, so the same player and hero can be liked again on the next day.
    liked(player).today = [];
  },
});
