/*
 * Runs the treasure basin: a player stakes coupons, draws one of eight multipliers and receives
 * the difference. Stored state is the number of draws played and the money spent; which draws are
 * open is derived from these and the tables at every request. Recharges reach `counterIncreased`,
 * which raises `spent` and sends the new progress. The list of wins mixes those of players, shared
 * by the realm, with calculated ones of bots.
 */
import {
  canPay,
  dice,
  grant,
  MINUTE_MS,
  moneyAmount,
  type Player,
  realmState,
  refuse,
  rules,
  seededDice,
  storedState,
} from "#rules";
import { eventStart, isRunning, sendActivityData, variantOf } from "../Activity/runningEvents";
import { SALE_SERVER } from "./serverWithSale";
import { RATES, WEIGHTS } from "./stakesAndMultipliers";

const TYPE = "TreasureBasin";
const CENTS = 100;

const basin = storedState(TYPE, () => ({
  /** Number of draws played. */
  id: 0,
  /** Since the event began, in 1/100 yuan. */
  spent: 0,
}));

type Win = Records["TreasureBasinWin"];

const MAX_SHOWN_WINS = 12;
const BOT_WIN_INTERVAL_MS = 15 * MINUTE_MS;
const latestWins = realmState(`${TYPE}.wins`, () => ({ wins: [] as Win[] }));

/** The server's latest wins. Those of bots are calculated from the clock. */
function winsOf(player: Player) {
  const { realm, world } = player;
  const now = Math.floor(player.now() / BOT_WIN_INTERVAL_MS);
  const bots = Array.from({ length: MAX_SHOWN_WINS }, (_, i): Win => {
    // Only intervals that have ended, so no bot wins in the future. The turn is part of the seed,
    // so the same interval gives the same win at every request, without being stored.
    const turn = now - 1 - i;
    const random = seededDice(`${world.seed} ${realm.id} ${TYPE} ${turn}`);
    const { id } = random.pick(realm.record.fellows);
    const place = random.pick(
      WEIGHTS.map((weight, slot) => ({ weight, slot })),
      ({ weight }) => weight,
    ).slot;
    return {
      name: world.player(id)?.name ?? "",
      rate: String(RATES[place]),
      timeMs: Math.floor((turn + random.next()) * BOT_WIN_INTERVAL_MS),
    };
  });
  return [...latestWins(player).wins, ...bots].sort((a, b) => b.timeMs - a.timeMs).slice(0, MAX_SHOWN_WINS);
}

function infoOf(player: Player): Required<Records["TreasureBasin"]> {
  const { id, spent } = basin(player);
  // `count` is in 1/100 yuan, like `spent`. For the task of 30 yuan, 2000 spent gives `acc` 2000
  // and `finish` [0]; 5000 gives `acc` 3000 and `finish` [1].
  const records = player.rows("t_TreasureBasinTask").map(({ recordId, count }) => ({
    recordId,
    acc: Math.min(spent, count),
    finish: [Number(spent >= count)],
  }));
  return { id, records: Object.fromEntries(records.map((record) => [record.recordId, record])) };
}

/** Those that the player has unlocked, including those already played. */
function drawsOf(player: Player) {
  const { records } = infoOf(player);
  // Free draws have no tasks, and `every` is true for an empty list. The thresholds rise from draw
  // to draw, so the unlocked draws are the first ones of the table and keep their positions, on
  // which the lookup by `state.id` relies.
  return Object.values(player.row("t_TreasureBasin", variantOf(player, TYPE))).filter(({ taskId }) =>
    taskId.every((task) => records[task]?.finish?.[0]),
  );
}

const requireRunning = (player: Player) => void (isRunning(player, TYPE) || refuse("Active_NotStart"));

export default rules({
  Activity_TreasureBasin_Info(player) {
    requireRunning(player);
    return { info: infoOf(player), record: winsOf(player) };
  },

  Activity_TreasureBasin_Treasure(player) {
    requireRunning(player);
    const state = basin(player);
    // The number of draws played is also the index of the next one. Past the last unlocked draw
    // the lookup gives `undefined`.
    const draw = drawsOf(player)[state.id];
    if (!draw) return refuse("ParamError");
    if (!canPay(player, [moneyAmount("Coupon", draw.voucher)])) refuse("Money_NotEnough");
    const slots = draw.rate.map(({ rate }, slot) => ({ rate, slot }));
    // The weights add up to 100, so they read as percentages: 24 for 1.1, 1 for 3.
    const { rate, slot } = dice(player, TYPE).pick(slots, (one) => WEIGHTS[one.slot]);
    const addCount = Math.round(draw.voucher * rate);
    // The win is always larger than the stake. Paid separately, the stake would count as spent in other events.
    grant(player, [moneyAmount("Coupon", addCount - draw.voucher)], "TreasureBasin_Treasure");
    // Raised before `infoOf` is called below, so that the answer already counts this draw.
    state.id++;
    const { wins } = latestWins(player);
    const name = player.name || (player.row("t_const", "InitialName").valueStr ?? "");
    wins.push({ name, rate: String(rate), timeMs: player.now() });
    // Drops the oldest wins. Up to 12 wins, the second argument is zero or negative, and `splice`
    // removes nothing.
    wins.splice(0, wins.length - MAX_SHOWN_WINS);
    return { info: infoOf(player), record: winsOf(player), index: slot + 1, addCount };
  },

  counterIncreased: {
    AccRMB(player, yuan) {
      if (!isRunning(player, TYPE)) return;
      basin(player).spent += CENTS * yuan;
      sendActivityData(player, TYPE);
    },
  },

  events: {
    [TYPE]: {
      begin: (player) => void Object.assign(basin(player), { id: 0, spent: 0 }),
      data: (player) => ({ treasureBasin: infoOf(player) }),
      /** Except on the sale server, only testers can start the event. It then lasts as long as usual. */
      isDone: (player) => player.realm.id !== SALE_SERVER && !eventStart(player, TYPE),
    },
  },
});
