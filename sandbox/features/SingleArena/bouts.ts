/** The arena's fights: the one under way, and those that a player can read about. */
import { faceOf, memory, type Player, power, refuse, SECOND, weekOf } from "#rules";
import { duelOf, odds, sideOf } from "../Battle/duels";
import { keepReplay } from "../Battle/replays";
import { moveScores, scoreOf } from "./season";

/** Two stand face to face for longer than this before the first blow. */
const SHORTEST = 4 * SECOND;
const MOST_RECORDS = 20;
/** A player whose wins are so many standard deviations above what the odds promise doesn't fight them. */
const TOO_LUCKY = 5;

/** The fight that has begun and isn't reported yet. */
const bout = memory("SingleArena.bout", () => ({
  battleInfo: undefined as Records["BattleInfo"] | undefined,
  otherId: 0,
  chance: 0,
  at: 0,
}));

/** How this season's wins compare with the odds. */
const luck = memory("SingleArena.luck", () => ({ week: 0, surplus: 0, variance: 0 }));

const history = memory("SingleArena.records", () => ({ records: [] as Records["DuelRecord"][] }));

export const recordsOf = (player: Player) => history(player).records;

export function begin(player: Player, other: Player) {
  const battleInfo = duelOf(sideOf(player), sideOf(other), true);
  const chance = odds(power(player), power(other), true);
  Object.assign(bout(player), { battleInfo, otherId: other.id, chance, at: player.now() });
  return battleInfo;
}

/** Whoever runs away has lost. */
export function abandon(player: Player) {
  if (bout(player).battleInfo) finish(player, false);
}

export function report(
  player: Player,
  { result, battleRand }: Requests["SingleArena_EndChallenge"]["request"],
) {
  const { battleInfo, at } = bout(player);
  if (!battleInfo) return refuse("Arena_NotUnderFighting");
  const hasWon = result === true;
  if (player.now() < at + SHORTEST || (hasWon && isTooLucky(player))) refuse("Arena_ErrorData");
  const recordId = keepReplay(player, battleInfo, "SingleArena", { result: hasWon, battleRand });
  return finish(player, hasWon, recordId);
}

function finish(player: Player, hasWon: boolean, recordId?: string) {
  const { otherId, chance } = bout(player);
  Object.assign(bout(player), { battleInfo: undefined });
  const state = luck(player);
  state.surplus += Number(hasWon) - chance;
  state.variance += chance * (1 - chance);
  const other = player.world.player(otherId) ?? refuse("Arena_ErrorData");
  return enter(player, other, hasWon, { recordId });
}

function isTooLucky(player: Player) {
  const [state, week] = [luck(player), weekOf(player.now())];
  if (state.week !== week) Object.assign(state, { week, surplus: 0, variance: 0 });
  const { chance } = bout(player);
  const variance = state.variance + chance * (1 - chance);
  return state.surplus + 1 - chance > TOO_LUCKY * Math.sqrt(Math.max(1, variance));
}

/** Moves the scores, and writes the fight into the books of both. */
export function enter(
  challenger: Player,
  other: Player,
  hasWon: boolean,
  { recordId, sec = challenger.second() }: { recordId?: string; sec?: number } = {},
): Records["DuelRecord"]["players"] {
  const points = hasWon ? moveScores(challenger, other) : -moveScores(other, challenger);
  const players = { 1: partyOf(challenger, 1, points), 2: partyOf(other, 2, -points) };
  for (const one of [challenger, other]) {
    if (one.isFellow) continue;
    const { records } = history(one);
    records.unshift({ players, sec, recordId });
    records.splice(MOST_RECORDS);
  }
  return players;
}

function partyOf(player: Player, side: number, score: number): Records["DuelParty"] {
  const face = faceOf(player);
  const { playerId, name, head, career, useAppearance } = face;
  return {
    ...{ side, playerId, name, head, score, pScore: scoreOf(player) },
    ...{ combat: `${power(player)}`, model: career, miniPlayer: { playerId, name, useAppearance } },
  };
}
