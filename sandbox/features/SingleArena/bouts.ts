/** The arena's fights: the one under way, and those that a player can read about. */
import { type Player, power, refuse, startOfWeek } from "#rules";
import { boutsOf, type DuelNotes, duelBook, hasBegunSince } from "../Battle/bouts";
import { duelOf, odds, powerFacing, sideFacing, sideOf } from "../Battle/duels";
import { keepReplay } from "../Battle/replays";
import { moveScores, scoreOf } from "./season";

const bouts = boutsOf("SingleArena");
const book = duelBook("SingleArena");

export const { recordsOf, keep, tellEnd } = book;

/**
 * `challenge` runs within the callback, and whatever it refuses keeps the bout from being set up.
 * `otherId` is what `rivalOf` looks up when the fight ends.
 */
export const begin = (player: Player, challenge: () => Player) =>
  bouts.begin(player, () => {
    const other = challenge();
    const battleInfo = duelOf(sideOf(player), sideFacing(player, other), true);
    return { battleInfo, otherId: other.id, chance: odds(power(player), powerFacing(player, other), true) };
  });

/** Whoever runs away has lost. */
export function abandon(player: Player) {
  const left = bouts.abandon(player);
  // Without an abandoned bout, `left` is falsy and is returned as it is; otherwise it also serves
  // as the notes for the book.
  return left && enter(player, rivalOf(player, left), false, left);
}

export function report(
  player: Player,
  { result, battleRand }: Requests["SingleArena_EndChallenge"]["request"],
) {
  // A missing result counts as a defeat.
  const hasWon = result === true;
  const bout = bouts.end(player, hasWon);
  const recordId = keepReplay(player, bout.battleInfo, "SingleArena", { result: hasWon, battleRand });
  return enter(player, rivalOf(player, bout), hasWon, { recordId, ...bout });
}

const rivalOf = ({ world }: Player, { otherId }: { otherId: number }) =>
  world.player(otherId) ?? refuse("Arena_ErrorData");

/** Moves the scores, and writes the fight into the books of both. */
export function enter(challenger: Player, other: Player, hasWon: boolean, about: DuelNotes = {}) {
  // A fight from before this Monday is still written down, but with a stake of 0 and without
  // scores, so it can't touch the new season.
  const isOfSeason = hasBegunSince(startOfWeek(challenger.now()), about);
  const [winner, loser] = hasWon ? [challenger, other] : [other, challenger];
  const stake = isOfSeason ? moveScores(winner, loser) : 0;
  // Seen from the challenger: a stake of 12 is entered as 12 after a win and as -12 after a
  // defeat.
  const points = hasWon ? stake : -stake;
  const scored = (player: Player) => ({ player, score: (isOfSeason && scoreOf(player)) || undefined });
  return book.enter(scored(challenger), scored(other), hasWon, points, about);
}
