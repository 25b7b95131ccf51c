/*
 * Takes an arena duel from the challenge to its entry in the history. `startDuel` stores the
 * battle, the rival's id and the chance of winning; `endDuel` or `loseAbandonedDuel` later closes
 * it, and both leave score and history to `recordDuel`.
 */
import { type Player, power, refuse, startOfWeek } from "#rules";
import { type DuelDetails, duelHistory, hasBegunSince, ongoingDuels } from "../Battle/contestDuels";
import { duelOf, opponentPower, opponentSide, sideOf, winChance } from "../Battle/duels";
import { keepReplay } from "../Battle/replays";
import { applyDuelScore, scoreOf } from "./scoresAndSeason";

const duels = ongoingDuels("SingleArena");
const history = duelHistory("SingleArena");

export const { recordsOf, keep, sendMissedResult } = history;

export const startDuel = (player: Player, challenge: () => Player) =>
  duels.begin(player, () => {
    const other = challenge();
    const battleInfo = duelOf(sideOf(player), opponentSide(player, other), true);
    return {
      battleInfo,
      otherId: other.id,
      chance: winChance(power(player), opponentPower(player, other), true),
    };
  });

/**
 * Without an abandoned duel nothing is recorded. Otherwise it counts as lost, and no replay is
 * kept.
 */
export function loseAbandonedDuel(player: Player) {
  const abandoned = duels.abandon(player);
  return abandoned && recordDuel(player, rivalOf(player, abandoned), false, abandoned);
}

export function endDuel(
  player: Player,
  { result, battleRand }: Requests["SingleArena_EndChallenge"]["request"],
) {
  // Anything but a literal `true` is a defeat, including a missing result.
  const hasWon = result === true;
  const duel = duels.end(player, hasWon);
  const recordId = keepReplay(player, duel.battleInfo, "SingleArena", { result: hasWon, battleRand });
  return recordDuel(player, rivalOf(player, duel), hasWon, { recordId, ...duel });
}

const rivalOf = ({ world }: Player, { otherId }: { otherId: number }) =>
  world.player(otherId) ?? refuse("Arena_ErrorData");

export function recordDuel(challenger: Player, other: Player, hasWon: boolean, details: DuelDetails = {}) {
  // A duel begun before this week moves no score and is recorded without scores.
  const isOfSeason = hasBegunSince(startOfWeek(challenger.now()), details);
  const [winner, loser] = hasWon ? [challenger, other] : [other, challenger];
  const stake = isOfSeason ? applyDuelScore(winner, loser) : 0;
  // From the challenger's view: a stake of 12 is 12 when won, -12 when lost.
  const points = hasWon ? stake : -stake;
  // Called only after `applyDuelScore`, so it reads the new scores. A score of 0 is left out too.
  const scored = (player: Player) => ({ player, score: (isOfSeason && scoreOf(player)) || undefined });
  return history.add(scored(challenger), scored(other), hasWon, points, details);
}
