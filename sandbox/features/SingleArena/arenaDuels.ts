/** The arena's duels: the running one, and the list of earlier ones. */
import { type Player, power, refuse, startOfWeek } from "#rules";
import { type DuelNotes, duelHistory, hasBegunSince, ongoingDuels } from "../Battle/contestDuels";
import { duelOf, opponentPower, opponentSide, sideOf, winChance } from "../Battle/duels";
import { keepReplay } from "../Battle/replays";
import { applyDuelScore, scoreOf } from "./scoresAndSeason";

const bouts = ongoingDuels("SingleArena");
const book = duelHistory("SingleArena");

export const { recordsOf, keep, tellEnd } = book;

export const startDuel = (player: Player, challenge: () => Player) =>
  bouts.begin(player, () => {
    const other = challenge();
    const battleInfo = duelOf(sideOf(player), opponentSide(player, other), true);
    return {
      battleInfo,
      otherId: other.id,
      chance: winChance(power(player), opponentPower(player, other), true),
    };
  });

/** Ends a player's unfinished arena duel as lost. */
export function loseAbandonedDuel(player: Player) {
  const left = bouts.abandon(player);
  return left && recordDuel(player, rivalOf(player, left), false, left);
}

export function endDuel(
  player: Player,
  { result, battleRand }: Requests["SingleArena_EndChallenge"]["request"],
) {
  const hasWon = result === true;
  const bout = bouts.end(player, hasWon);
  const recordId = keepReplay(player, bout.battleInfo, "SingleArena", { result: hasWon, battleRand });
  return recordDuel(player, rivalOf(player, bout), hasWon, { recordId, ...bout });
}

const rivalOf = ({ world }: Player, { otherId }: { otherId: number }) =>
  world.player(otherId) ?? refuse("Arena_ErrorData");

/** Changes the arena scores of both players, and adds the duel to their lists. */
export function recordDuel(challenger: Player, other: Player, hasWon: boolean, about: DuelNotes = {}) {
  const isOfSeason = hasBegunSince(startOfWeek(challenger.now()), about);
  const [winner, loser] = hasWon ? [challenger, other] : [other, challenger];
  const stake = isOfSeason ? applyDuelScore(winner, loser) : 0;
  const points = hasWon ? stake : -stake;
  const scored = (player: Player) => ({ player, score: (isOfSeason && scoreOf(player)) || undefined });
  return book.enter(scored(challenger), scored(other), hasWon, points, about);
}
