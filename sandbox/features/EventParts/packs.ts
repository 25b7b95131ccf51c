import type { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { PrivilegeCardType } from "../../../src/GamePackage/Configs/GameDefType/PrivilegeCardType";
import { opensAt } from "../../balance";
import { itemAmount } from "../../currenciesAndMaterials";
import { diamonds, type Gift, gift, openFromChapter } from "../Gift/giftFormat";
import { DIAMONDS_PER_YUAN, type Price } from "../Recharge/prices";

/** Draw tokens per pack. `card`: for month card holders. */
const DRAWS = { free: 10, card: 5, bought: 10 };
const DIAMONDS = 200;
const PAID: [price: Price, name: string, draws: number, limit: number][] = [
  [6, "随缘小礼", 5, 3],
  [30, "称心好礼", 25, 2],
  [68, "如愿大礼", 60, 2],
];

/** Free packs come first because the red dots of festivals and wishing trees only check the first pack that is left. */
export function packsOf(
  type: ActivityType,
  token: number,
  { variant = 1, forCard = false, free = DRAWS.free } = {},
) {
  const common = { ...openFromChapter(opensAt.festivals), variant };
  const pack = (id: number, name: string, price: Price | 0, draws: number, more: Partial<Gift> = {}) =>
    gift(
      type,
      id,
      name,
      price,
      [itemAmount(token, draws), ...(price ? [diamonds(price * DIAMONDS_PER_YUAN)] : [])],
      { ...common, ...more },
    );
  return [
    pack(1, "开门见喜", 0, free),
    ...(forCard ? [pack(2, "月卡专享", 0, DRAWS.card, { privilege: PrivilegeCardType.k_Monthly })] : []),
    pack(3, "有备而来", 0, DRAWS.bought, { cost: [diamonds(DIAMONDS)], limit: 2 }),
    ...PAID.map(([price, name, draws, limit], i) => pack(4 + i, name, price, draws, { limit })),
  ];
}
