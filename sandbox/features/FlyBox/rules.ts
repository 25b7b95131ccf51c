/*
 * Offers flying chests one at a time. A query announces a chest, the player then takes or
 * dismisses it, and the wait for the next one begins. The announced kind, the time of the next
 * offer and the day's opened chests are stored, so logging in again changes nothing.
 */
import {
  dice,
  grant,
  increaseCounter,
  MINUTE_MS,
  measure,
  type Player,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  showReward,
  storedState,
} from "#rules";
import { goldPerMinute } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";

/**
 * Any other `type` dismisses the chest.
 */
const CLAIM = 1;
/**
 * Row ids in `t_FlyBox`. The remaining kind is stamina, which `open` treats as the default.
 */
const [DIAMONDS, GOLD] = [1, 2];
/** For the test command's `value1`. */
const CHOOSE_KIND = 2;

const flyBoxState = storedState("FlyBox", () => ({
  times: {} as Partial<Record<number, number>>,
  /** Kind of the announced chest; 0: none. */
  announced: 0,
  nextAt: 0,
}));

const timesOf = (player: Player, id: number) => flyBoxState(player).times[id] ?? 0;

const infoOf = (player: Player) => ({
  boxData: Object.fromEntries(
    player.rows("t_FlyBox").map(({ id }) => [id, { id, times: timesOf(player, id) }]),
  ),
});

function requireFlyBox(player: Player) {
  requireOpen(player, "FlyBox", "FlyBox_FlyBoxNotOpen");
  return flyBoxState(player);
}

/**
 * Only an opened chest is counted, so a dismissed one can be offered again the same day.
 */
function open(player: Player, id: number) {
  const [amount] = player.row("t_FlyBox", id).effect;
  // The client shows the diamonds by itself.
  if (id === DIAMONDS) grant(player, [amountOf("diamonds", amount)], "FlyBox_Reward");
  else {
    // For gold, `amount` is a number of minutes: 3 means three minutes of income at the player's
    // present chapter progress.
    const gold = amount * goldPerMinute(measure(player, "ChapterPass"));
    const contents = id === GOLD ? amountOf("gold", gold) : amountOf("stamina", amount);
    showReward(player, grant(player, [contents], "FlyBox_Reward"));
  }
  flyBoxState(player).times[id] = timesOf(player, id) + 1;
  increaseCounter(player, "OpenFlyBox");
}

export default rules({
  Login_PlayerDataEx: (player) => ({ flyBox: infoOf(player) }),

  FlyBox_QueryFlyBox(player) {
    const state = requireFlyBox(player);
    // `sec` is the point in time when the wait ends, not the seconds left. It is rounded up so
    // that the client doesn't ask too early.
    if (player.now() < state.nextAt) return { result: -1, sec: Math.ceil(state.nextAt / SECOND_MS) };
    // Also the weight in the draw below. With 4 diamond, 2 gold and 2 stamina chests left,
    // diamonds come up in 4 of 8 cases.
    const left = (kind: Tables["t_FlyBox"]) => kind.number - timesOf(player, kind.id);
    const kinds = player.rows("t_FlyBox").filter((kind) => left(kind) > 0);
    if (kinds.length === 0) return { result: 0 };
    // A chest that is already announced stays, so asking again can't change its kind.
    state.announced ||= dice(player, "FlyBox").pick(kinds, left).id;
    return { result: 1, id: state.announced };
  },

  FlyBox_OperatorFlyBox(player, { type }) {
    const state = requireFlyBox(player);
    const id = state.announced || refuse("FlyBox_ErrorData");
    if (type === CLAIM) open(player, id);
    // Without this, a repeated request would open the same chest again. The wait starts after a
    // dismissal too.
    state.announced = 0;
    state.nextAt = player.now() + player.row("t_FlyBoxConst", 1).OnlineTime * MINUTE_MS;
    return { id };
  },

  // An announced chest and a running wait are kept over the change of day.
  newDay(player) {
    flyBoxState(player).times = {};
    player.push("FlyBox_SyncFlyBoxInfo", { flyBox: infoOf(player) });
  },

  commands: {
    /**
     * Lets the server offer a chest at once, but the client still waits as long as between two chests before it asks
     * for one.
     */
    FlyBox(player, { value1: operation, value2: kind }) {
      const announced = operation === CHOOSE_KIND ? player.row("t_FlyBox", kind).id : 0;
      Object.assign(flyBoxState(player), { times: {}, nextAt: 0, announced });
      player.push("FlyBox_SyncFlyBoxInfo", { flyBox: infoOf(player) });
    },
  },
});
