/*
 * Turns rows of `t_ActivityGift` into offers for one activity type and counts what each player has
 * bought. `offer` checks that the gift is open and works out how many are left; the `deliver` it
 * returns saves the new count, grants the reward and then sends the counts. Restocking empties the
 * same counts, so gifts become available again.
 */
import {
  ActivityType,
  grant,
  measure,
  meetsConditions,
  multiplyAmounts,
  type Offer,
  type Player,
  type Reason,
  showReward,
  storedState,
} from "#rules";
import { variantOf } from "../Activity/runningEvents";

type TypeName = keyof typeof ActivityType;
type Gift = Tables["t_ActivityGift"][number][number];

/** Fields of `Activity_UpdateData` that hold purchase counts. */
type Field = "residentGift" | "dailyGift" | "weekGift";
/** Sends the purchase counts in another way, such as with the event's other data. */
type CountsSender = (player: Player) => void;

const ALL_CONDITIONS = 1;

const purchases = storedState(
  "Gift",
  (): { [Type in TypeName]?: Record<number, Records["GiftCount"]> } => ({}),
);

/** May be sold out. */
export function openGift(player: Player, type: TypeName, id: number) {
  const variants: Partial<Tables["t_ActivityGift"]> = player.row("t_ActivityGift", ActivityType[type]);
  // An unknown variant or id ends as `undefined`, the same answer as for a gift that is still
  // locked.
  const gifts: Partial<Tables["t_ActivityGift"][1]> = variants[variantOf(player, type)] ?? {};
  const gift = gifts[id];
  const isOpen = gift && meetsConditions(player, { condition: gift.lock, openType: ALL_CONDITIONS });
  return isOpen && gift.accuRecharge <= measure(player, "AccRMB") ? gift : undefined;
}

/** `countsUpdate` isn't needed for goods without a limit. */
export class ActivityGiftOffers {
  constructor(
    private readonly type: TypeName,
    private readonly reason: Reason,
    private readonly countsUpdate?: Field | CountsSender,
    private readonly mayTake: (player: Player, gift: Gift) => boolean = () => true,
  ) {}

  readonly counts = (player: Player) => purchases(player)[this.type] ?? {};

  readonly offer = (player: Player, id: number): Offer | undefined => {
    const gift = openGift(player, this.type, id);
    // The earlier gift of a chain must itself be on offer with nothing left. With limit 1 and one
    // purchase its `left` is 0 and the next gift opens; an earlier gift without a limit never
    // opens the next.
    if (!gift || !this.mayTake(player, gift) || (gift.preId && this.offer(player, gift.preId)?.left !== 0))
      return undefined;
    const counts = (purchases(player)[this.type] ??= {});
    // `deliver` adds to this number as read now, so ask for a new offer after each purchase.
    const times = counts[id]?.times ?? 0;
    const deliver = (count: number) => {
      counts[id] = { id, times: times + count };
      showReward(player, grant(player, multiplyAmounts(gift.reward, count), this.reason));
      this.sendCounts(player);
    };
    // Limit 2 with one purchase leaves 1; limit 0 leaves infinitely many.
    const left = gift.limit > 0 ? Math.max(0, gift.limit - times) : Number.POSITIVE_INFINITY;
    return { price: gift.price, cost: gift.cost, left, contents: gift.reward, deliver };
  };

  /** `isForGood`: whether the gift can be bought only once ever. */
  readonly clear = (player: Player, isForGood: (id: number) => boolean = () => false) => {
    const kept = Object.entries(this.counts(player)).filter(([id]) => isForGood(Number(id)));
    // Replaces the whole record, so an offer made earlier still holds the old one.
    purchases(player)[this.type] = Object.fromEntries(kept);
  };

  readonly restock = (player: Player) => {
    this.clear(player);
    this.sendCounts(player);
  };

  readonly sendCounts = (player: Player) => {
    const { type, countsUpdate } = this;
    if (typeof countsUpdate === "function") countsUpdate(player);
    else if (countsUpdate)
      player.push("Activity_UpdateData", { type: ActivityType[type], [countsUpdate]: this.counts(player) });
  };
}
