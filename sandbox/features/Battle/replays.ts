import { GamePlayType, type Player, refuse, stateById, storedState } from "#rules";

/** Per player. */
const MAX_REPLAYS = 10;
/** Of one fight. No real fight needs as many. */
const MAX_RANDOM_DRAWS = 5000;

const replays = stateById("Battle.replay", () => ({
  battleInfo: { battleInfos: {} } as Records["BattleInfo"],
  handicap: undefined as Handicap | undefined,
}));
const counter = storedState("Battle.replays", () => ({ last: 0 }));

/** From the client, so it may be invalid. */
interface Report {
  result: boolean;
  battleRand?: readonly number[];
}

/** For duels about a parked mount: the state of both sides at the start. */
interface Handicap {
  /** Of the defender. */
  hp: number;
  buff?: object;
  toBuff?: object;
}

/** Returns the replay's id; undefined if the record is invalid. */
export function keepReplay(
  keeper: Player,
  duel: Records["BattleInfo"],
  type: keyof typeof GamePlayType,
  { result, battleRand }: Report,
  handicap?: Handicap,
) {
  const isValid =
    Array.isArray(battleRand) &&
    battleRand.length <= MAX_RANDOM_DRAWS &&
    battleRand.every(Number.isSafeInteger);
  if (!isValid) return undefined;
  const number = ++counter(keeper).last;
  const gamePlayType = GamePlayType[type];
  Object.assign(replays(keeper, number), {
    battleInfo: { ...duel, gamePlayType, battleRand: [...battleRand], result: result === true },
    handicap,
  });
  for (const old of replays.ids(keeper).slice(0, -MAX_REPLAYS)) replays.remove(keeper, old);
  return `${keeper.id}-${number}`;
}

/** Any player may request it, since ids are shared in the chat. */
export const replayOf = (player: Player, recordId: string) => requireReplay(player, recordId).battleInfo;

function findReplay({ world }: Player, recordId: string) {
  const [keeperId, number] = `${recordId}`.split("-");
  const keeper = world.player(Number(keeperId));
  return keeper && replays.has(keeper, number) ? ([keeper, number] as const) : undefined;
}

const requireReplay = (player: Player, recordId: string) =>
  replays(...(findReplay(player, recordId) ?? refuse("Battle_BattleRecordTimeOut")));

/** The history of duels is longer than the list of replays. */
export const withoutExpiredReplays = <Duel extends { recordId?: string }>(
  player: Player,
  duels: readonly Duel[],
) =>
  duels.map((duel) =>
    duel.recordId && !findReplay(player, duel.recordId) ? { ...duel, recordId: undefined } : duel,
  );

/** For a chat message, in the order that the client expects. */
export function shareOf(player: Player, recordId: string) {
  const { battleInfo, handicap } = requireReplay(player, recordId);
  const { battleInfos, result } = battleInfo;
  const { 1: left, 2: right } = battleInfos;
  const career = (side: Records["BattleSide"]) => side.role.career?.careerId;
  const values = [recordId, left.name, right.name, left.combat, right.combat, result ? 1 : 2];
  const json = (buff?: object) => (buff ? JSON.stringify(buff) : "");
  const start = [handicap?.hp ?? 0, json(handicap?.buff), json(handicap?.toBuff)];
  return [...values, career(left), career(right), ...start].map((value) => ({ data: `${value ?? ""}` }));
}
