/** The rows of `t_ActivityGift` as offers, and how often each was bought. */
import {
  ActivityType,
  grant,
  measure,
  meets,
  memory,
  type Offer,
  type Player,
  type Reason,
  scaled,
  showReward,
} from "#rules";

type TypeName = keyof typeof ActivityType;

/** The fields of the push that hold counts. */
type Field = "residentGift" | "dailyGift" | "weekGift";

const ALL_CONDITIONS = 1;

const purchases = memory("Gift", (): { [Type in TypeName]?: Record<number, Records["GiftCount"]> } => ({}));

/** The row of a gift, if the player has come far enough for it. */
export function openGift(player: Player, type: TypeName, id: number) {
  const gifts: Partial<Tables["t_ActivityGift"][1]> = player.row("t_ActivityGift", ActivityType[type])[1];
  const gift = gifts[id];
  const isOpen = gift && meets(player, { condition: gift.lock, openType: ALL_CONDITIONS });
  return isOpen && gift.accuRecharge <= measure(player, "AccRMB") ? gift : undefined;
}

/** The gifts of one activity. The client hears of the counts in `field`; without one they are kept from it. */
export class Shelf {
  constructor(
    private readonly type: TypeName,
    private readonly reason: Reason,
    private readonly field?: Field,
  ) {}

  readonly offer = (player: Player, id: number): Offer | undefined => {
    const gift = openGift(player, this.type, id);
    if (!gift || (gift.preId && this.offer(player, gift.preId)?.left !== 0)) return undefined;
    const counts = (purchases(player)[this.type] ??= {});
    const times = counts[id]?.times ?? 0;
    const deliver = (count: number) => {
      counts[id] = { id, times: times + count };
      showReward(player, grant(player, scaled(gift.reward, count), this.reason));
      this.tell(player);
    };
    const left = gift.limit > 0 ? Math.max(0, gift.limit - times) : Number.POSITIVE_INFINITY;
    return { price: gift.price, cost: gift.cost, left, deliver };
  };

  readonly restock = (player: Player) => {
    delete purchases(player)[this.type];
    this.tell(player);
  };

  readonly tell = (player: Player) => {
    const { type, field } = this;
    if (field)
      player.push("Activity_UpdateData", {
        type: ActivityType[type],
        [field]: purchases(player)[type] ?? {},
      });
  };
}
