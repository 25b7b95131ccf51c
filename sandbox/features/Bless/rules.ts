/*
 * Runs the blessings: timed bonuses that a player activates on request, or gets permanently with a
 * purchased pack. Both ways lead through `activate`, which sets the end, counts experience for the
 * blessing and the VIP level, and plans the alarm for the next end. The bonuses aren't stored:
 * `attributes` works them out from the blessings that are active at that moment and from the VIP
 * level.
 */
import {
  ActivityType,
  clearAlarm,
  DAY_MS,
  grant,
  increaseCounter,
  type Player,
  pushAttributes,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  setAlarm,
  showReward,
  storedState,
} from "#rules";
import { openGift } from "../Gift/ActivityGiftOffers";

type Blessing = Records["WishRecord"];

const TYPES = [1, 2, 3];
/** Seconds. The purchased pack nevertheless activates the blessings every day, so that they gain levels. */
const FOR_EVER = (3650 * DAY_MS) / SECOND_MS;

const blessingState = storedState("Bless", () => ({
  wishData: Object.fromEntries(
    TYPES.map((type): [number, Blessing] => [type, { type, level: 1, exp: 0, isFrist: true }]),
  ),
  vipLevel: 0,
  vipExp: 0,
  isBuy: false,
}));

const blessingsOf = (player: Player) => Object.values(blessingState(player).wishData);
/**
 * A blessing that was never activated has no `expireSec`, counts as 0 and is inactive. At the very
 * second of its end it no longer counts, so the alarm finds it gone.
 */
const activeBlessings = (player: Player) =>
  blessingsOf(player).filter(({ expireSec = 0 }) => expireSec * SECOND_MS > player.now());
const rowOf = (player: Player, { type, level }: Blessing) => player.row("t_Wish", type)[level];

/**
 * The time runs from now; what was left of an earlier activation isn't added.
 */
function activate(player: Player, blessing: Blessing, seconds: number) {
  blessing.expireSec = player.nowInSeconds() + seconds;
  blessing.isFrist = false;
  const needed = rowOf(player, blessing).exp;
  // The last level needs 0, which stops the counting there. Otherwise, with 2 needed, the second
  // activation raises the level and starts again at 0.
  if (needed > 0 && ++blessing.exp >= needed) Object.assign(blessing, { level: blessing.level + 1, exp: 0 });
  gainVipExp(player);
  increaseCounter(player, "GetBless");
  setAlarmForNextEnd(player);
}

function gainVipExp(player: Player) {
  const state = blessingState(player);
  const needed = player.row("t_Vip", state.vipLevel).exp;
  state.vipExp = Math.min(needed, state.vipExp + 1);
  // Without a next row, the experience stays full at the last level: at level 10 it stops at 55.
  if (state.vipExp === needed && player.tables.t_Vip[state.vipLevel + 1])
    Object.assign(state, { vipLevel: state.vipLevel + 1, vipExp: 0 });
  player.push("Wish_RefreshVipInfo", { vipLevel: state.vipLevel, vipExp: state.vipExp });
}

/** The player then loses the blessing's bonus, and the client must get the new attributes. */
function setAlarmForNextEnd(player: Player) {
  const ends = activeBlessings(player).map(({ expireSec = 0 }) => expireSec * SECOND_MS);
  // One alarm is enough for all blessings, because it is set again for the next end whenever it
  // goes off.
  if (ends.length > 0) setAlarm(player, "blessingEnds", Math.min(...ends));
  else clearAlarm(player, "blessingEnds");
}

function activateAll(player: Player) {
  for (const info of blessingsOf(player)) {
    activate(player, info, FOR_EVER);
    player.push("Wish_RefreshWish", { info });
  }
}

function sendGiftState(player: Player) {
  player.push("Activity_UpdateData", {
    type: ActivityType.WishGift,
    wishGift: { isBuy: blessingState(player).isBuy },
  });
}

export default rules({
  Login_PlayerDataEx(player) {
    const { wishData, vipLevel, vipExp } = blessingState(player);
    return { wish: { wishData, vipLevel, vipExp } };
  },
  Login_PlayerDataFinished: sendGiftState,

  Wish_GetWish(player, { type }) {
    requireOpen(player, "Bless");
    const info = blessingState(player).wishData[type] ?? refuse("Wish_ErrorData");
    if (blessingState(player).isBuy) refuse("Wish_HadBuyGift");
    // Compares with the client's clock, as the player may renew once the countdown there is over.
    if ((info.expireSec ?? 0) > player.secondsOnClient()) refuse("Wish_WishOnGoing");
    activate(player, info, player.row("t_WishConst", 0).time);
    return { info };
  },

  newDay(player, days) {
    // After an absence, `days` can be more than 1; every missed day then counts towards the
    // levels.
    if (blessingState(player).isBuy) for (let day = 0; day < days; day++) activateAll(player);
  },
  alarms: {
    blessingEnds(player) {
      pushAttributes(player);
      setAlarmForNextEnd(player);
    },
  },

  attributes: (player) => [
    ...activeBlessings(player).flatMap((blessing) => rowOf(player, blessing).att),
    ...player.row("t_Vip", blessingState(player).vipLevel).att,
  ],

  offers: {
    WishGift(player, id) {
      const gift = openGift(player, "WishGift", id);
      if (!gift) return undefined;
      const deliver = () => {
        blessingState(player).isBuy = true;
        // The blessings start at once, without waiting for the next day.
        activateAll(player);
        showReward(player, grant(player, gift.reward, "Activity_BuyWishGift"));
        sendGiftState(player);
      };
      return { price: gift.price, left: blessingState(player).isBuy ? 0 : 1, deliver };
    },
  },
});
