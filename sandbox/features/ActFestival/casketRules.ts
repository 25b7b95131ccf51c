/** Nine closed caskets: the player knows the nine prizes, but not which casket holds which. */
import {
  ActivityType,
  canPay,
  dice,
  grant,
  isIntegerWithin,
  itemAmount,
  moneyAmount,
  type Player,
  pay,
  type ResourceAmount,
  refuse,
  storedState,
} from "#rules";
import { GREAT_PRIZE_CASKET_TYPE } from "../../../src/GamePackage/Game/Modules/ActFestival/sharedWithServer";
import { oneTo } from "../../balance";
import { buyBack } from "../Activity/rewards";
import { displayOptionsOf, isRunning } from "../Activity/runningEvents";
import { TOKEN_REFUND } from "../EventParts/drawTokens";

const PLACES = 9;
/** Value of `openAll` in a request: after a great prize, the other caskets stay closed. */
const UNTIL_GREAT = 1;

/**
 * Holds one entry for each prize. Its `index` is 0 until the prize is found and then the place, 1
 * to 9, where it turned up, so the order of the array says nothing about places.
 */
const casketState = storedState("ActFestival.caskets", () => ({
  board: [] as Required<Records["CasketRecord"]>[],
}));

/**
 * The part of the event's display options that these rules read. The cast in `contentOf` isn't
 * checked at run time.
 */
type Content = {
  costItemCode: number;
  refreshCost: ResourceAmount[];
  datas: { poolId: number }[];
};
const contentOf = (player: Player) => displayOptionsOf(player, "BoxLottery") as Content;

/**
 * `begin` leaves the board empty, so it is filled here on first use and callers get nine entries.
 */
const boardOf = (player: Player) => {
  const state = casketState(player);
  if (state.board.length === 0) state.board = fillCaskets(player);
  return state.board;
};

/** With the odds shown to the player. */
function fillCaskets(player: Player) {
  const random = dice(player, "BoxLottery");
  // Puts the prizes of the listed pools into one list, so each `weight1` competes with those of
  // all these pools, not just its own.
  const all = contentOf(player).datas.flatMap(({ poolId }) =>
    Object.entries(player.row("t_BoxLotteryPool", poolId)).map(([id, { weight1 }]) => {
      // An id is looked up within its pool, so a prize is identified only by `poolId` and `id`
      // together.
      return { poolId, id: Number(id), weight1 };
    }),
  );
  // Each draw is made from the full list, so the same prize can be on the board more than once.
  return Array.from({ length: PLACES }, () => {
    const { poolId, id } = random.pick(all, ({ weight1 }) => weight1);
    return { poolId, id, index: 0 };
  });
}

function requireRunning(player: Player, activityType: number) {
  if (activityType !== ActivityType.BoxLottery || !isRunning(player, "BoxLottery")) refuse("Active_NotStart");
}

/**
 * Replaces the board even if some caskets are still shut. Payment comes first, so a player who
 * can't pay keeps the old board.
 */
export function refill(player: Player, activityType: number) {
  requireRunning(player, activityType);
  pay(player, contentOf(player).refreshCost, "BoxLottery_Refresh");
  casketState(player).board = fillCaskets(player);
  return { poolInfos: boardOf(player) };
}

/**
 * Opens the casket at `boxIndex`, or without it the shut ones in order of place for as long as the
 * keys last.
 */
export function unlock(
  player: Player,
  { activityType, boxIndex, openAll }: Requests["Activity_BoxLottery_Lottery"]["request"],
) {
  requireRunning(player, activityType);
  const board = boardOf(player);
  const key = itemAmount(contentOf(player).costItemCode);
  // A place is shut if no entry points to it: with prizes found at 2 and 5, the other seven
  // remain.
  const shutPlaces = oneTo(PLACES).filter((place) => board.every(({ index }) => index !== place));
  if (shutPlaces.length === 0) refuse("BoxLottery_AllBoxOpen");
  if (boxIndex !== undefined && !isIntegerWithin(boxIndex, 1, PLACES)) refuse("ParamError");
  if (boxIndex !== undefined && !shutPlaces.includes(boxIndex)) refuse("BoxLottery_BoxIsOpen");

  const random = dice(player, "BoxLottery");
  const found: ResourceAmount[] = [];
  for (const place of boxIndex === undefined ? shutPlaces : [boxIndex]) {
    // If the player can't even pay for the first casket, `pay` refuses.
    if (found.length > 0 && !canPay(player, [key], found.length + 1)) break;
    // Which prize a casket holds is settled only now, among those not yet found. One is always
    // left, since each opened place uses up one of the nine entries.
    const hidden = random.pick(board.filter(({ index }) => index === 0));
    hidden.index = place;
    const { reward, type } = player.row("t_BoxLotteryPool", hidden.poolId)[hidden.id];
    // The length of `found` also serves as the number of caskets opened, both for checking the
    // next key and for the payment, so each prize row must hold exactly one resource.
    found.push(...reward);
    if (openAll === UNTIL_GREAT && type === GREAT_PRIZE_CASKET_TYPE) break;
  }
  // Keys are paid together after the loop: with three keys and nine shut caskets, it stops after
  // the third and three are paid. Prizes are granted afterwards, so they can't help to pay.
  pay(player, [key], "BoxLottery_Lottery", found.length);
  return { poolInfos: board, reward: grant(player, found, "BoxLottery_Lottery") };
}

export const casketLifecycle = {
  begin: (player: Player) => void (casketState(player).board = []),
  data: (player: Player) => ({ boxLottery: { poolInfos: boardOf(player) } }),
  refund: (player: Player) =>
    buyBack(
      player,
      itemAmount(contentOf(player).costItemCode),
      moneyAmount("Diamond", TOKEN_REFUND),
      "BoxLottery_ActivityEndSell",
    ),
};
