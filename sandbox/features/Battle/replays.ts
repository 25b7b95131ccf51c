import { GamePlayType, keyedMemory, memory, type Player, refuse } from "#rules";

/** Of each player. */
const MOST_KEPT = 10;
/** No honest fight has as many draws. */
const MOST_NUMBERS = 5000;

const replays = keyedMemory("Battle.replay", () => ({
  battleInfo: { battleInfos: {} } as Records["BattleInfo"],
  handicap: undefined as Handicap | undefined,
}));
const counter = memory("Battle.replays", () => ({ last: 0 }));

/** What the client has reported of a duel: its draws come from outside. */
interface Report {
  result: boolean;
  battleRand?: readonly number[];
}

/** With what a fight began, where the sides weren't fresh. */
interface Handicap {
  /** The defender's life. */
  hp: number;
  buff?: object;
  toBuff?: object;
}

/** Keeps a duel for everybody to watch, under the answered id; nothing for one whose draws make no sense. */
export function keepReplay(
  keeper: Player,
  duel: Records["BattleInfo"],
  type: keyof typeof GamePlayType,
  { result, battleRand }: Report,
  handicap?: Handicap,
) {
  const isSound =
    Array.isArray(battleRand) && battleRand.length <= MOST_NUMBERS && battleRand.every(Number.isSafeInteger);
  if (!isSound) return undefined;
  const number = ++counter(keeper).last;
  const gamePlayType = GamePlayType[type];
  Object.assign(replays(keeper, number), {
    battleInfo: { ...duel, gamePlayType, battleRand: [...battleRand], result: result === true },
    handicap,
  });
  for (const old of replays.ids(keeper).slice(0, -MOST_KEPT)) replays.remove(keeper, old);
  return `${keeper.id}-${number}`;
}

/** Any player may have been handed the id. */
export const replayOf = (player: Player, recordId: string) => kept(player, recordId).battleInfo;

/** Who keeps a duel under which number, as long as it is there. */
function placeOf({ world }: Player, recordId: string) {
  const [keeperId, number] = `${recordId}`.split("-");
  const keeper = world.player(Number(keeperId));
  return keeper && replays.has(keeper, number) ? ([keeper, number] as const) : undefined;
}

const kept = (player: Player, recordId: string) =>
  replays(...(placeOf(player, recordId) ?? refuse("Battle_BattleRecordTimeOut")));

/** A player can read of more duels than can still be watched. */
export const withoutExpiredReplays = <Duel extends { recordId?: string }>(
  player: Player,
  duels: readonly Duel[],
) =>
  duels.map((duel) =>
    duel.recordId && !placeOf(player, duel.recordId) ? { ...duel, recordId: undefined } : duel,
  );

/** What the chat tells of a kept duel, in the order in which the client reads it. */
export function shareOf(player: Player, recordId: string) {
  const { battleInfo, handicap } = kept(player, recordId);
  const { battleInfos, result } = battleInfo;
  const { 1: left, 2: right } = battleInfos;
  const career = (side: Records["BattleSide"]) => side.role.career?.careerId;
  const values = [recordId, left.name, right.name, left.combat, right.combat, result ? 1 : 2];
  const json = (buff?: object) => (buff ? JSON.stringify(buff) : "");
  const start = [handicap?.hp ?? 0, json(handicap?.buff), json(handicap?.toBuff)];
  return [...values, career(left), career(right), ...start].map((value) => ({ data: `${value ?? ""}` }));
}
