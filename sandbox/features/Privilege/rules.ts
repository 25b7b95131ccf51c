/*
 * Sells the cards, pays their daily rewards and offers the sum of their effects to other features.
 * Each purchase, claim, new day and expiry changes the stored cards and then ends in `syncCards`,
 * which sets the next alarm and informs the client. Expired cards are deleted by that alarm, and
 * the sums rely on this because they don't look at end times themselves.
 */
import {
  ActivityType,
  clearAlarm,
  grant,
  type Offer,
  type Player,
  PrivilegeAddType,
  refuse,
  rules,
  setAlarm,
  showReward,
} from "#rules";
import { issueAddedTickets } from "../Copy/tickets";
import { openGift } from "../Gift/ActivityGiftOffers";
import { startShovelTimer } from "../Mine/tools";
import { sendTries } from "../SingleArena/dailyChallenges";
import { cardEnd, ownedCards } from "./ownedCards";

type Card = Records["PrivilegeCardRecord"];

const FOR_EVER = -1;

const cardsOf = (player: Player) => Object.values(ownedCards(player).data);
const gradeOf = (player: Player, id: number) => player.row("t_Privilege", id);

/** If so, today's reward counts as claimed, because only then the client offers the card's next grade. */
const nothingToClaim = (player: Player, id: number) => gradeOf(player, id).dailyReward.length === 0;

/**
 * Call it after any change of the stored cards.
 */
function syncCards(player: Player) {
  // The earliest end. Without cards, or with permanent ones only, the minimum is infinity, and the
  // alarm is cleared.
  const next = Math.min(...cardsOf(player).map(cardEnd));
  if (Number.isFinite(next)) setAlarm(player, "cardEnds", next);
  else clearAlarm(player, "cardEnds");
  player.push("Activity_UpdateData", { type: ActivityType.Privilege, privilege: ownedCards(player) });
}

/** A new grade replaces the card's previous one. Today's reward can't be claimed for both. */
function offerOf(player: Player, id: number): Offer | undefined {
  const gift = openGift(player, "Privilege", id);
  if (!gift) return undefined;
  const { type, time, level } = gradeOf(player, id);
  // `type` is 0 for a card with a single grade. Without the check for it, all such cards would
  // count as grades of each other.
  const owned = cardsOf(player).find(
    (card) => card.id === id || (type && gradeOf(player, card.id).type === type),
  );
  const ownedLevel = owned ? gradeOf(player, owned.id).level : 0;
  // Grades must be bought in order: with level 1 owned, level 3 exceeds 1 + 1 and isn't offered.
  if (level > ownedLevel + 1) return undefined;
  const deliver = () => {
    const { data } = ownedCards(player);
    if (owned) delete data[owned.id];
    const sec = time > 0 ? player.nowInSeconds() + time : FOR_EVER;
    // Carries over the claimed mark, so an upgrade can't pay a second time today. The card is
    // stored before the calls below, so whatever they measure already includes it.
    data[id] = { id, sec, reward: owned?.reward || nothingToClaim(player, id) };
    showReward(player, grant(player, gift.reward, "Privilege_BuyPrivilege"));
    issueAddedTickets(player);
    startShovelTimer(player);
    sendTries(player);
    syncCards(player);
  };
  // 0 for an owned or lower grade, so a timed card can't be extended before it ends.
  return { price: gift.price, left: level > ownedLevel ? 1 : 0, deliver };
}

/**
 * Doesn't check the marks: the callers must pass only cards that haven't paid today.
 */
function claim(
  player: Player,
  cards: Card[],
  reason: "Privilege_DailyReward" | "Privilege_BatchDailyReward",
) {
  for (const card of cards) card.reward = true;
  const reward = cards.flatMap(({ id }) => gradeOf(player, id).dailyReward);
  showReward(player, grant(player, reward, reason));
  syncCards(player);
  return {};
}

/**
 * Adds up all held cards: the monthly card and the furnace card together give 5000 + 5000 for
 * `FurnaceSpeedUp`. The result is 0 if no card has the effect.
 */
function sumOf(player: Player, type: PrivilegeAddType) {
  return cardsOf(player)
    .flatMap(({ id }) => gradeOf(player, id).vipType)
    .map((id) => player.row("t_PrivilegeType", id))
    .reduce((sum, row) => sum + (row.type === type ? row.effect : 0), 0);
}

/** Other features get them with `measure(player, name)`. */
const effects = Object.entries(PrivilegeAddType).flatMap(([name, type]) =>
  typeof type === "number" ? [[name, (player: Player) => sumOf(player, type)]] : [],
);

export default rules({
  Login_PlayerDataFinished: syncCards,

  Activity_Privilege_GetDayReward(player, { id }) {
    const card = ownedCards(player).data[id] ?? refuse("Privilege_NotBuy");
    if (card.reward) refuse("Privilege_DailyRewardHadGot");
    return claim(player, [card], "Privilege_DailyReward");
  },

  Activity_Privilege_GetBatchDayReward(player) {
    const waiting = cardsOf(player).filter(({ reward }) => !reward);
    if (waiting.length === 0) refuse("Common_NotReward");
    return claim(player, waiting, "Privilege_BatchDailyReward");
  },

  newDay(player) {
    // A card without a daily reward stays marked as claimed.
    for (const card of cardsOf(player)) card.reward = nothingToClaim(player, card.id);
    syncCards(player);
  },

  alarms: {
    cardEnds(player) {
      for (const card of cardsOf(player))
        if (cardEnd(card) <= player.now()) delete ownedCards(player).data[card.id];
      sendTries(player);
      syncCards(player);
    },
  },

  offers: { Privilege: offerOf },
  measures: Object.fromEntries(effects),
});
