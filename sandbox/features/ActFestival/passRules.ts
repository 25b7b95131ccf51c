/** Each lucky bag that the player gives away is progress towards the next step. */
import {
  ActivityType,
  byId,
  grant,
  isIntegerWithin,
  itemAmount,
  mergeAmounts,
  moneyAmount,
  type Offer,
  type Player,
  pay,
  type ResourceAmount,
  refuse,
  showReward,
  storedState,
} from "#rules";
import { buyBack } from "../Activity/rewards";
import { displayOptionsOf, isRunning, sendActivityData, variantOf } from "../Activity/runningEvents";
import { LUCKY_BAG_REFUND } from "../EventParts/drawTokens";

/**
 * The position in this list matches the number that numberOf appends to the reasons for payments
 * and grants.
 */
const TYPES = ["FestivalWarOrder1", "FestivalWarOrder2"] as const;
type Pass = (typeof TYPES)[number];

/**
 * Track 0 is held by everyone from the start, so it goes through the same code as the paid tracks.
 */
const FREE = 0;
/**
 * The numbers double as the suffix of the `reward0` to `reward2` columns and as the ids under
 * which the paid tracks are sold.
 */
const TRACKS = [FREE, 1, 2] as const;

const passes = storedState("ActFestival.passes", (): { [Type in Pass]?: PassProgress } => ({}));

interface PassProgress {
  /** Lucky bags given away. */
  exp: number;
  /**
   * Tracks the player can claim from: FREE, and each paid track once it has been bought.
   */
  held: number[];
  /** Last claimed step of each track. */
  claimed: Record<number, number>;
  /** Ids of the claimed extra rewards. */
  thanked: number[];
}

/**
 * Creates the progress on first use and returns the stored object, so changes made by the callers
 * are kept.
 */
const progressOf = (player: Player, type: Pass) =>
  (passes(player)[type] ??= { exp: 0, held: [FREE], claimed: {}, thanked: [] });

const contentOf = (player: Player, type: Pass) =>
  displayOptionsOf(player, type) as {
    /**
     * The item that counts as a lucky bag in this event; giveBags takes it and `refund` buys it
     * back.
     */
    itemCode: number;
    /**
     * The extra rewards, each due once `num` bags have been given away in total.
     */
    rewards: { id: number; num: number; reward: ResourceAmount[] }[];
  };

const stepsOf = (player: Player, type: Pass) =>
  Object.values(player.row("t_FestivalWarOrderLevel", variantOf(player, type)));

/**
 * Counts the reached steps. Used as a level, this assumes that thresholds rise from row to row:
 * with 5, 10 and 15, a progress of 12 is level 2.
 */
const levelOf = (player: Player, type: Pass) =>
  stepsOf(player, type).filter(({ exp }) => exp <= progressOf(player, type).exp).length;

function requireRunning(player: Player, activityType: number) {
  const type = TYPES.find((name) => ActivityType[name] === activityType) ?? refuse("WarOrder_ErrorData");
  return isRunning(player, type) ? type : refuse("Active_NotStart");
}

const numberOf = (type: Pass) => (type === "FestivalWarOrder1" ? 1 : 2);

/**
 * Each held track remembers its own last claimed step. At level 5, a track claimed up to 3 owes
 * steps 4 and 5, while a track bought just now has no entry and owes steps 1 to 5. Buying late
 * therefore loses nothing.
 */
function owedBySteps(player: Player, type: Pass) {
  const { held, claimed } = progressOf(player, type);
  const level = levelOf(player, type);
  return TRACKS.filter((track) => held.includes(track)).flatMap((track) =>
    stepsOf(player, type)
      .slice(claimed[track] ?? 0, level)
      .flatMap((step): ResourceAmount[] => step[`reward${track}`]),
  );
}

/**
 * Claimed rewards are remembered by id and not by a level, so these may be listed in any order.
 */
const extraRewards = (player: Player, type: Pass) => {
  const { exp, thanked } = progressOf(player, type);
  return contentOf(player, type).rewards.filter(({ id, num }) => num <= exp && !thanked.includes(id));
};

/**
 * Shared end of both claims. Equal goods from several steps are merged, so that the player sees
 * one sum for each.
 */
function payOut(
  player: Player,
  type: Pass,
  owed: readonly ResourceAmount[],
  reason: "LevelRewards" | "Rewards",
) {
  if (owed.length === 0) refuse("WarOrder_NotReward");
  showReward(player, grant(player, mergeAmounts(owed), `FestivalWarOrder_${reason}${numberOf(type)}`));
  sendActivityData(player, type);
  return {};
}

export function giveBags(player: Player, activityType: number, amount: number) {
  const type = requireRunning(player, activityType);
  const progress = progressOf(player, type);
  // The highest threshold is the limit for giving bags.
  const last = Math.max(...stepsOf(player, type).map(({ exp }) => exp));
  // No bag can be given beyond the last step: if it lies at 60 and the player has 58, only 1 or 2
  // are accepted. At 60 the range is empty and any amount is refused.
  if (!isIntegerWithin(amount, 1, last - progress.exp)) refuse("ParamError");
  pay(
    player,
    [itemAmount(contentOf(player, type).itemCode, amount)],
    `FestivalWarOrder_AddExp${numberOf(type)}`,
  );
  progress.exp += amount;
  sendActivityData(player, type);
  return {};
}

export function claimSteps(player: Player, activityType: number) {
  const type = requireRunning(player, activityType);
  // Must be worked out before the loop below raises `claimed`, or nothing would be owed any more.
  const owed = owedBySteps(player, type);
  const { held, claimed } = progressOf(player, type);
  // All held tracks move to the same level, even those that were behind.
  for (const track of held) claimed[track] = levelOf(player, type);
  return payOut(player, type, owed, "LevelRewards");
}

export function claimExtraRewards(player: Player, activityType: number) {
  const type = requireRunning(player, activityType);
  const due = extraRewards(player, type);
  // `due` is already a finished list, so marking its ids as claimed does not empty it.
  progressOf(player, type).thanked.push(...due.map(({ id }) => id));
  return payOut(
    player,
    type,
    due.flatMap(({ reward }) => reward),
    "Rewards",
  );
}

/**
 * Describes a paid track to the shop. An id without a row gives undefined, and a track already
 * held has 0 left, so it can be bought only once.
 */
const offer = (type: Pass) => (player: Player, id: number) => {
  const track: Tables["t_FestivalWarOrder"][number] | undefined = player.row(
    "t_FestivalWarOrder",
    variantOf(player, type),
  )[id];
  const { held } = progressOf(player, type);
  // Adding the track to `held` is all that is needed: from then on owedBySteps includes it, from
  // the first step.
  const deliver = () => {
    held.push(id);
    sendActivityData(player, type);
  };
  return track && ({ price: track.price, left: held.includes(id) ? 0 : 1, deliver } satisfies Offer);
};

export const passOffers = {
  FestivalWarOrder1: offer("FestivalWarOrder1"),
  FestivalWarOrder2: offer("FestivalWarOrder2"),
};

const lifecycleOf = (type: Pass) => ({
  // `void` drops the boolean that `delete` returns; progressOf builds fresh progress at the next
  // access.
  begin: (player: Player) => void delete passes(player)[type],
  data(player: Player) {
    const { exp, held, claimed, thanked } = progressOf(player, type);
    // Object.entries turns the track numbers into strings, so they are converted back for the ids.
    const rewardLevel = byId(Object.entries(claimed).map(([id, level]) => ({ id: Number(id), level })));
    const level = levelOf(player, type);
    return { festivalWarOrder: { level, exp, buyIds: held, rewardLevel, rewardIds: thanked } };
  },
  // Collects everything reached but not claimed, from the steps and the extra rewards, by the same
  // rules as the two claim functions.
  end: (player: Player) => [
    ...owedBySteps(player, type),
    ...extraRewards(player, type).flatMap(({ reward }) => reward),
  ],
  // Buys back the lucky bags that were not given away for diamonds.
  refund: (player: Player) =>
    buyBack(
      player,
      itemAmount(contentOf(player, type).itemCode),
      moneyAmount("Diamond", LUCKY_BAG_REFUND),
      `FestivalWarOrder_EndClear${numberOf(type)}`,
    ),
});

export const passLifecycles = {
  FestivalWarOrder1: lifecycleOf("FestivalWarOrder1"),
  FestivalWarOrder2: lifecycleOf("FestivalWarOrder2"),
};
