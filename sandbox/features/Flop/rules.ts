/*
 * Runs the card flip event: the player chooses a grand prize, pays for each card, and may go on to
 * the next layer once the card with the prize is turned. Progress is kept in one stored state per
 * player, which the requests change and `data` translates for the client. Turned cards also count
 * towards stage rewards, which are claimed in order or handed over when the event ends.
 */
import {
  byId,
  dice,
  grant,
  isIntegerWithin,
  itemAmount,
  moneyAmount,
  type Player,
  pay,
  type ResourceAmount,
  refuse,
  rules,
  showReward,
  storedState,
} from "#rules";
import { CARDS_PER_LAYER } from "../../../src/GamePackage/Game/Modules/Flop/sharedWithServer";
import { buyBack } from "../Activity/rewards";
import { isRunning, sendActivityData, variantOf } from "../Activity/runningEvents";
import { settleTasks } from "../DailyTask/rules";
import { TOKEN, TOKEN_REFUND } from "../EventParts/drawTokens";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";
import { titles } from "./cardFlipPrizes";

/**
 * `times` counts the turned cards of all layers, and `claimed` is the card count of the highest
 * stage already paid, not a number of claims. `found` counts wins by grand prize id. An `id` or
 * `place` of 0 means that nothing has been chosen in this layer.
 */
const cardFlipState = storedState("Flop", () => ({
  layer: 1,
  /** The chosen grand prize of the current layer, and the position of the card that hides it. */
  id: 0,
  place: 0,
  open: [] as number[],
  times: 0,
  claimed: 0,
  found: {} as Record<number, number>,
}));

const sendData = (player: Player) => sendActivityData(player, "Flop");
const packs = new ActivityGiftOffers("Flop", "Activity_BuyFlopGift", sendData);

/**
 * The table is nested by group and then by id. The groups can be merged because each row has its
 * own `floor`.
 */
const pool = (player: Player) =>
  Object.values(player.row("t_Flop", variantOf(player, "Flop"))).flatMap((group) => Object.values(group));
const stagesOf = (player: Player) => Object.values(player.row("t_FlopReward", variantOf(player, "Flop")));
/**
 * Before the first choice `place` is 0. Cards are numbered from 1, so `open` can't contain it
 * then.
 */
const hasFound = (player: Player) => cardFlipState(player).open.includes(cardFlipState(player).place);
const isAvailable = (player: Player, { id, limit }: { id: number; limit: number }) =>
  (cardFlipState(player).found[id] ?? 0) < limit;

function requireRunning(player: Player) {
  if (!isRunning(player, "Flop")) refuse("Flop_DataError");
}

/**
 * Records the card before it picks the reward and doesn't check the position, so the caller must
 * have done that.
 */
function uncover(player: Player, pos: number): ResourceAmount[] {
  const state = cardFlipState(player);
  const isBig = pos === state.place;
  state.open.push(pos);
  state.times++;
  if (!isBig) {
    const small = Object.values(player.row("t_FlopLottery", variantOf(player, "Flop")));
    return dice(player, "Flop").pick(small, ({ weight }) => weight).reward;
  }
  // The win counts for the prize that is chosen now, whichever was chosen when the card was
  // hidden.
  state.found[state.id] = (state.found[state.id] ?? 0) + 1;
  return pool(player).find(({ id }) => id === state.id)?.reward ?? refuse("Flop_ErrorConfig");
}

/**
 * With stages at 10, 20 and 30 cards, `claimed` at 10 and 25 turned cards, only the stage at 20 is
 * due.
 */
const dueRewards = (player: Player) =>
  stagesOf(player).filter(
    ({ times }) => times > cardFlipState(player).claimed && times <= cardFlipState(player).times,
  );

export default rules({
  Activity_Flop_Lottery(player, { pos }) {
    requireRunning(player);
    const { id, open } = cardFlipState(player);
    if (!id) refuse("Flop_NotChooseBigReward");
    if (!isIntegerWithin(pos, 1, CARDS_PER_LAYER)) refuse("Flop_DataError");
    if (open.includes(pos)) refuse("Flop_PosHadLottery");
    // Comes after the checks above, so a card that is refused costs nothing.
    pay(player, [itemAmount(player.row("t_FlopConst", 0).itemId)], "Activity_FlopLottery");
    const rewards = grant(player, uncover(player, pos), "Activity_FlopLottery");
    // No update is sent, because the client counts the turned cards itself.
    return { rewards, big: pos === cardFlipState(player).place };
  },

  /** Another choice doesn't move the card that hides the prize. */
  Activity_Flop_ChooseBigReward(player, { id }) {
    requireRunning(player);
    const state = cardFlipState(player);
    const row = pool(player).find((one) => one.id === id) ?? refuse("Flop_DataError");
    // A prize of floor 3 can be chosen from layer 3 on, and also in later layers while its limit
    // lasts.
    if (row.floor > state.layer) refuse("Flop_NotAcivitateReward");
    if (hasFound(player)) refuse("Flop_BigRewardHadLottery");
    if (!isAvailable(player, row)) refuse("Flop_BigRewardTimesDone");
    state.id = id;
    // The dice are thrown only for the first choice in a layer, while `place` is still 0.
    state.place ||= dice(player, "Flop").int(1, CARDS_PER_LAYER);
    sendData(player);
    return {};
  },

  Activity_Flop_NextLayer(player) {
    requireRunning(player);
    if (!hasFound(player)) refuse("Flop_BigRewardNotLottery");
    // Keeps the player on the current layer when all grand prizes are used up, since nothing could
    // be chosen in the next one.
    if (!pool(player).some((row) => isAvailable(player, row))) refuse("Flop_BigRewardTimesDone");
    // `times`, `claimed` and `found` are left out because they count across layers.
    Object.assign(cardFlipState(player), {
      layer: cardFlipState(player).layer + 1,
      id: 0,
      place: 0,
      open: [],
    });
    sendData(player);
    return {};
  },

  Activity_Flop_GetTimesReward(player, { times }) {
    requireRunning(player);
    // Row numbers give the order here, so the stages must be listed by rising card count for the
    // first match to be the next one.
    const [next] = stagesOf(player).filter((stage) => stage.times > cardFlipState(player).claimed);
    if (!next) refuse("Flop_TimesHadGotAll");
    // The client has to name exactly the next stage. If it could claim 20 before 10, `claimed`
    // would pass the stage at 10 and that reward would be lost.
    if (next.times !== times || times > cardFlipState(player).times) refuse("Flop_CanNotGetReward");
    cardFlipState(player).claimed = times;
    showReward(player, grant(player, next.reward, "Activity_GetFlopTimesReward"));
    sendData(player);
    return {};
  },

  offers: { Flop: packs.offer },

  events: {
    Flop: {
      begin(player) {
        // The new values are complete before the first is assigned, so `isAvailable` still reads
        // the `found` of the last event. A title won as often as its limit allows keeps that count
        // and stays unavailable; all other counts are dropped.
        Object.assign(cardFlipState(player), {
          layer: 1,
          id: 0,
          place: 0,
          open: [],
          times: 0,
          claimed: 0,
          // A title is of no use a second time.
          found: Object.fromEntries(
            pool(player)
              .filter((row) => row.reward[0].code === titles[0].itemId && !isAvailable(player, row))
              .map(({ id, limit }) => [id, limit]),
          ),
        });
        packs.clear(player);
      },
      data(player) {
        const { id, layer, times, claimed: reward, open, place, found } = cardFlipState(player);
        // If cards 3 and 7 are turned and 7 hid the prize, this gives 3 with `big` false and 7
        // with `big` true. The hidden place itself isn't sent before that.
        const lottery = Object.fromEntries(open.map((pos) => [pos, { pos, big: pos === place }]));
        // Object keys are strings, so the ids have to be made numbers again.
        const bigRecord = byId(Object.entries(found).map(([id, times]) => ({ id: Number(id), times })));
        return { flop: { id, layer, times, reward, lottery, bigRecord, giftData: packs.counts(player) } };
      },
      end: (player) => [
        ...dueRewards(player).flatMap(({ reward }) => reward),
        ...settleTasks(player, "Flop"),
      ],
      refund: (player) =>
        buyBack(
          player,
          itemAmount(TOKEN.flip),
          moneyAmount("Diamond", TOKEN_REFUND),
          "Activity_FlopRecycleItem",
        ),
    },
  },
});
