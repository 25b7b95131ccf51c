/*
 * Defines what the festival events sell and give away: packs and shop goods for each festival, the
 * steps of the festival pass, and the daily login rewards. It holds data only, computed once when
 * the module loads, except for the extra pass rewards, which are built on request from a list of
 * goods. The pass derives its paid tracks from the free one, so a change to a free reward changes
 * all three. Both the pass and the login rewards put a coupon at their end.
 */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import {
  amountOf,
  coupons,
  type EventPrizeGood,
  eventPrizes,
  type ResourceAmount,
} from "../../currenciesAndMaterials";
import { TOKEN } from "../EventParts/drawTokens";
import { packsOf } from "../EventParts/packs";
import { eventShopGoods } from "../EventParts/shopGoods";
import type { Price } from "../Recharge/prices";

/**
 * The first two festivals sell hammers and have a shop; the snow festival sells keys, has no shop
 * goods, and shares its activity type with the river festival, from which `variant: 2` tells it
 * apart.
 */
export const sold = {
  river: {
    packs: packsOf(ActivityType.ActivityGift1, TOKEN.hammer),
    wares: eventShopGoods(ActivityType.FestivalShop1, "fortune", [
      "skillTickets",
      "petTickets",
      "heroPills",
      "ore",
      "crystals",
      "washLocks",
      "essence",
      "researchHaste",
    ]),
  },
  autumn: {
    packs: packsOf(ActivityType.ActivityGift2, TOKEN.hammer),
    wares: eventShopGoods(ActivityType.FestivalShop2, "fortune", [
      "skillTickets",
      "petTickets",
      "mountFeed",
      "feathers",
      "oldCoins",
      "tamingItems",
      "wishItems",
      "magicDust",
    ]),
  },
  snow: { packs: packsOf(ActivityType.ActivityGift1, TOKEN.key, { variant: 2 }) },
};

// Festival pass

/** Lucky bags to give away. */
const BAGS_PER_STEP = 5;
/**
 * Should not fall below COUPON_AT, or the coupon step would never be reached.
 */
export const STEPS = 12;
/** `times`: multiplies the free track's reward. */
export const TRACKS: { name: string; about: string; price: Price; times: number }[] = [
  { name: "添彩", about: "福路上再添一份好礼", price: 12, times: 2 },
  { name: "尽兴", about: "福路上的好礼，尽兴而归", price: 30, times: 5 },
];

/**
 * Equal to STEPS, so the coupon is the reward of the last step.
 */
const COUPON_AT = 12;

function passSteps(materials: EventPrizeGood[]) {
  return Array.from({ length: STEPS }, (_, i) => {
    const step = i + 1;
    // The goods repeat in order: with five of them, step 6 brings the first again and step 11 once
    // more. Step 12 would be the second, but the coupon takes its place.
    const free: ResourceAmount =
      step === COUPON_AT ? coupons(1) : eventPrizes(materials[i % materials.length]);
    // Unpacks exactly two tracks; a third entry in TRACKS would be dropped here without an error.
    // The last step's single coupon becomes 2 and 5 coupons.
    const [reward1, reward2] = TRACKS.map(({ times }): ResourceAmount[] => [
      { ...free, amount: free.amount * times },
    ]);
    // The threshold is a running total, not the cost of one step: 5 bags for step 1, 10 for step
    // 2, 60 for step 12.
    return { exp: BAGS_PER_STEP * step, reward0: [free], reward1, reward2 };
  });
}

export const passStepsByVariant: Record<number, ReturnType<typeof passSteps>> = {
  1: passSteps(["petTickets", "heroPills", "ore", "crystals", "contractPoints"]),
  2: passSteps(["skillTickets", "mountFeed", "feathers", "essence", "spiritDust"]),
};

/** For the total number of lucky bags given away. */
export const extraPassRewards = (materials: EventPrizeGood[]) =>
  materials.map((material, i) => ({
    id: i + 1,
    num: 4 * BAGS_PER_STEP * (i + 1),
    reward: [eventPrizes(material, 2)],
  }));

// Login rewards

const LOGIN_PRIZES: EventPrizeGood[] = [
  "heroPills",
  "skillTickets",
  "ore",
  "petTickets",
  "crystals",
  "feathers",
  "spiritDust",
];

/** By day of the winter festival. `rechargeGet`: players who spend real money on that day can claim it twice. */
export const loginRewards = Object.fromEntries(
  LOGIN_PRIZES.map((material, i) => {
    const days = i + 1;
    // The seventh and last day adds a coupon to the goods and diamonds.
    const last = days === LOGIN_PRIZES.length ? [coupons(1)] : [];
    return [
      days,
      { days, reward: [eventPrizes(material, 2), amountOf("diamonds", 10), ...last], rechargeGet: 1 },
    ];
  }),
);
