import { GamePlayType } from "../../../src/GamePackage/Configs/GameDefType/GamePlayType";
import {
  amountOf,
  coupons,
  type EventPrizeGood,
  eventPrizes,
  itemAmount,
  type ResourceAmount,
} from "../../currenciesAndMaterials";
import { titles } from "./titles";

/** A prize pool. If several have the same type, only the first one that isn't used up counts. */
interface Pond {
  name: string;
  /** 1 to 3: grand prizes, 4: a small prize that is also guaranteed after some draws, others: ordinary prizes. */
  type: number;
  /** In ten-thousandths. */
  weight: number;
  /** All have the same chance, except in the wish pool. */
  items: ResourceAmount[];
  /** Gives the item that the player has wished for; before that, the first one. */
  isWish?: boolean;
  /** In draws. */
  certainAfter?: number;
  /** Per player. Once reached, it also holds when the tree comes back. Unlimited if not set. */
  most?: number;
}

export interface Tree {
  recruitType: GamePlayType;
  ponds: Pond[];
  /** By total number of draws. */
  stages: Record<number, ResourceAmount[]>;
}

const FRAGMENTS = 10;
const fragments = {
  mount: amountOf("mountFragments", FRAGMENTS),
  weapon: amountOf("weaponFragments", FRAGMENTS),
  back: amountOf("backFragments", FRAGMENTS),
};

const tree = (
  recruitType: GamePlayType,
  wishes: ResourceAmount[],
  title: (typeof titles)[number],
  materials: EventPrizeGood[],
  stages: EventPrizeGood[],
): Tree => ({
  recruitType,
  ponds: [
    { name: "心愿", type: 1, weight: 100, items: wishes, isWish: true, certainAfter: 35 },
    { name: "称号", type: 2, weight: 50, items: [itemAmount(title.itemId)], certainAfter: 70, most: 1 },
    { name: "金券", type: 2, weight: 50, items: [coupons(5)], certainAfter: 70 },
    { name: "福签", type: 4, weight: 250, items: [coupons(1)], certainAfter: 30 },
    { name: "喜钱", type: 5, weight: 1500, items: [amountOf("diamonds", 10)] },
    { name: "枝头小礼", type: 6, weight: 8100, items: materials.map((good) => eventPrizes(good)) },
  ],
  stages: Object.fromEntries(
    [10, 20, 35, 50, 70].map((draws, i) => [draws, [i === 2 ? coupons(1) : eventPrizes(stages[i], 4)]]),
  ),
});

/** By variant: the `moduleId` in `rows/events.ts`. */
export const trees: Record<number, Tree> = {
  1: tree(
    GamePlayType.PrayLottery1,
    [fragments.back, fragments.weapon, fragments.mount, coupons(5)],
    titles[0],
    ["petTickets", "ore", "crystals", "essence"],
    ["skillTickets", "petTickets", "crystals", "spiritDust", "magicDust"],
  ),
  2: tree(
    GamePlayType.PrayLottery2,
    [fragments.mount, fragments.back, fragments.weapon, coupons(5)],
    titles[1],
    ["skillTickets", "mountFeed", "feathers", "spiritDust"],
    ["petTickets", "skillTickets", "feathers", "essence", "magicTickets"],
  ),
};
