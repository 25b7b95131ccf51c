import { coupons, eventPrizes, itemAmount } from "../../currenciesAndMaterials";
import type { TitleAward } from "../Appearance/appearanceCatalogue";
import { diamonds } from "../Gift/giftFormat";

type Reward = ReturnType<typeof itemAmount>;

export const titles = [
  { id: 111, name: "慧眼识珍", picture: "flipToken", color: 8, obtainDesc: "翻牌大奖中获得", itemId: 45_211 },
] satisfies TitleAward[];

/**
 * The player chooses one for each layer of cards. Each further group becomes available one layer later. `limit`: how
 * many times it can be won.
 */
export const bigRewards: [reward: Reward, limit: number][][] = [
  [
    [diamonds(50), 2],
    [eventPrizes("crystals", 8), 1],
  ],
  [
    [coupons(1), 2],
    [eventPrizes("essence", 8), 1],
  ],
  [
    [itemAmount(titles[0].itemId), 1],
    [eventPrizes("magicDust", 8), 2],
  ],
  [
    [coupons(3), 1],
    [eventPrizes("spiritDust", 10), 3],
  ],
  [[diamonds(100), 5]],
];

/** All have the same chance. */
export const smallPrizes = [
  ...(["skillTickets", "petTickets", "mountFeed", "ore"] as const),
  ...(["feathers", "crystals", "oldCoins", "washStones"] as const),
].map((good) => eventPrizes(good));

/** `times`: total number of cards turned. */
export const stages: [times: number, reward: Reward][] = [
  [8, eventPrizes("petTickets", 3)],
  [16, eventPrizes("skillTickets", 3)],
  [26, eventPrizes("feathers", 4)],
  [38, coupons(1)],
  [55, eventPrizes("magicTickets", 4)],
];
