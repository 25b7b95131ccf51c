/**
 * Players who fight the same boss can rob each other: whoever challenges another to a duel and wins takes part of the
 * other's damage score. Bots rob without a duel.
 */
import {
  dice,
  isResentReport,
  isStaleReport,
  MINUTE_MS,
  type Player,
  power,
  refuse,
  SECOND_MS,
} from "#rules";
import { duelOf, maxDamageShare, opponentPower, opponentSide, sideOf } from "../Battle/duels";
import { checkPlausible } from "../Battle/ongoingFights";
import { explainLateReport } from "../Battle/unreadDuelResults";
import { areInSameGuild } from "../Guild/guilds";
import { bossLifeOf, type DamageRanking, damageRanking, type Life } from "./bossLives";
import { sceneBossState } from "./playerState";
import { type Visit, visitOf } from "./playersInValleys";
import { cachedProfileOf } from "./valleyBots";

const ROBBED_SHARE = 0.1;
/**
 * From the start of the duel: how long the robber can't rob again, and how long at most the other player is protected.
 * If the robber wins, the protection starts again.
 */
const COOLDOWN_MS = { robber: 60 * SECOND_MS, robbed: 2 * MINUTE_MS };
/**
 * A win that is reported earlier than `shortest` after the start doesn't count. After `longest` the player may start
 * another duel without having reported this one.
 */
const DUEL = { shortest: 4 * SECOND_MS, longest: 5 * MINUTE_MS };

/**
 * `after`: from the start of the fight. `part`: of the player's damage score. Each second, the chance of a robbery is
 * one in `oneIn`.
 */
const BOT_ROBBERS = { after: 60 * SECOND_MS, part: 0.05, oneIn: 90 };

/** In ms. Not saved, so a restart of the server ends the protection. */
const protectedUntil = new WeakMap<Player, number>();

function moveDamage(life: Life, from: Player, to: Player, amount: number) {
  life.dealt[from.id] = (life.dealt[from.id] ?? 0) - amount;
  life.dealt[to.id] = (life.dealt[to.id] ?? 0) + amount;
  protectedUntil.set(from, from.now() + COOLDOWN_MS.robbed);
}

function robberyOf(player: Player) {
  const robbery = visitOf(player)?.robbery;
  return robbery && player.now() <= robbery.since + DUEL.longest ? robbery : undefined;
}

const damageScoreOf = (ranks: readonly DamageRanking[], player: Player) =>
  ranks.find((one) => one.player === player)?.value ?? 0;

export function rob(player: Player, playerId: number): Requests["SceneBoss_Rob"]["reply"] {
  const visit = visitOf(player);
  const fight = visit?.fight ?? refuse("SceneBoss_CannotRob");
  const { boss, robCD } = fight;
  const underWay = robberyOf(player);
  if (underWay) return { robCD, battleInfo: underWay.battleInfo };
  const life = bossLifeOf(player, boss);
  const other = player.world.player(playerId);
  const ranks = damageRanking(player.world.league, boss, life, player.now());
  if (!other || other === player || life.fell || damageScoreOf(ranks, other) === 0)
    refuse("SceneBoss_CannotRob");
  if (areInSameGuild(player, other)) refuse("SceneBoss_CannotRob");
  if (robCD > player.secondsOnClient()) refuse("SceneBoss_RobCD");
  const until = protectionEnd(other);
  if (until) return { robCD, beRobCD: Math.ceil(until / SECOND_MS) };
  const since = player.now();
  fight.robCD = Math.ceil((since + COOLDOWN_MS.robber) / SECOND_MS);
  // So that only one robber attacks the other player at a time.
  protectedUntil.set(other, since + COOLDOWN_MS.robbed);
  const battleInfo = duelOf(sideOf(player), opponentSide(player, other), true);
  visit!.robbery = { other, since, battleInfo };
  return { robCD: fight.robCD, battleInfo };
}

/** Also ends the other player's protection from further robberies, if it comes from this duel. */
export function leaveDuel(visit: Visit) {
  const { robbery } = visit;
  visit.robbery = undefined;
  if (robbery && protectedUntil.get(robbery.other) === robbery.since + COOLDOWN_MS.robbed)
    protectedUntil.delete(robbery.other);
}

/** A win no longer counts if the boss has fallen, or the player has left the fight. */
export function endRob(player: Player, hasWon: boolean): Requests["SceneBoss_EndRob"]["reply"] {
  const visit = visitOf(player);
  const { robbery, fight } = visit ?? {};
  const replyLate = () => {
    explainLateReport(player, "SceneBoss_robLate");
    return { addHurt: 0, isLate: true };
  };
  if (!visit || !robbery || isStaleReport(player))
    return hasWon && isResentReport(player) ? replyLate() : refuse("SceneBoss_CannotRob");
  leaveDuel(visit);
  const { other, since } = robbery;
  const lasted = player.now() - since;
  const isPossible =
    lasted >= DUEL.shortest && maxDamageShare(power(player), opponentPower(player, other), true) === 1;
  if (hasWon !== true || !checkPlausible(player, isPossible)) return { addHurt: 0 };
  const life = fight && bossLifeOf(player, fight.boss);
  if (!life || life.fell) return replyLate();
  const ranks = damageRanking(player.world.league, fight.boss, life, player.now());
  const amount = Math.floor(
    Math.min(ROBBED_SHARE * damageScoreOf(ranks, other), damageScoreOf(ranks, player)),
  );
  moveDamage(life, other, player, amount);
  if (amount > 0)
    other.push("SceneBoss_NotifyBeRob", { miniPlayer: cachedProfileOf(player), robHurt: amount });
  return { addHurt: amount };
}

/** In ms; 0 if the player can be robbed. */
export function protectionEnd(player: Player) {
  const until = protectedUntil.get(player) ?? 0;
  return until > player.now() ? until : 0;
}

/** Players who haven't helped to defeat a boss yet are spared. */
export function robByBots(life: Life, ranks: readonly DamageRanking[], fighters: readonly Player[]) {
  for (const player of fighters) {
    const fight = visitOf(player)?.fight;
    const mayBeRobbed =
      fight &&
      !fight.wasRobbed &&
      player.now() > fight.since + BOT_ROBBERS.after &&
      sceneBossState(player).met.length > 0;
    if (
      !mayBeRobbed ||
      protectionEnd(player) ||
      dice(player, "SceneBoss.robbed").next() * BOT_ROBBERS.oneIn >= 1
    )
      continue;
    const index = ranks.findIndex((one) => one.player === player);
    const isRobber = (one: Player) => one.isBot && !areInSameGuild(one, player);
    const robber = ranks.slice(index + 1).find((one) => isRobber(one.player))?.player;
    const robHurt = Math.floor(BOT_ROBBERS.part * damageScoreOf(ranks, player));
    if (!robber || robHurt <= 0) continue;
    fight.wasRobbed = true;
    moveDamage(life, player, robber, robHurt);
    player.push("SceneBoss_NotifyBeRob", { miniPlayer: cachedProfileOf(robber), robHurt });
  }
}
