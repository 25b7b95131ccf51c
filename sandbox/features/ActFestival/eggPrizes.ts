import {
  amountOf,
  coupons,
  type EventPrizeGood,
  eventPrizes,
  itemAmount,
  type ResourceAmount,
} from "../../currenciesAndMaterials";
import { outfits } from "../Appearance/appearanceCatalogue";

interface Floor {
  eggs: 4 | 9 | 16;
  /** If there are several, the player chooses one. */
  great: ResourceAmount[];
  /** Earlier floors announce the grand prize. */
  isShown?: boolean;
}

export interface EggGamePrizes {
  floors: Floor[];
  /** Each egg without the grand prize gives one of them, all with the same chance. */
  small: ResourceAmount[];
  /** By the total number of hammers used. */
  stages: Record<number, ResourceAmount[]>;
}

/** From this floor on, all eggs of a floor can be smashed at once. */
export const ONE_KEY_FLOOR = 4;
/** Follows the last floor, so that the game never ends. */
export const LOOP_FLOOR = ONE_KEY_FLOOR;

/**
 * Only a third of the usual event prize, because a player who finds the grand prize gets the remaining eggs for free: on
 * average nearly half of the floor.
 */
const egg = (material: EventPrizeGood): ResourceAmount => {
  const resource = eventPrizes(material);
  return { ...resource, amount: Math.ceil(resource.amount / 3) };
};

function gamePrizes(
  materials: EventPrizeGood[],
  great: EventPrizeGood[],
  stages: EventPrizeGood[],
  outfit?: ResourceAmount,
): EggGamePrizes {
  const usual = (eggs: Floor["eggs"], place: number): Floor => ({ eggs, great: [eventPrizes(great[place])] });
  return {
    floors: [
      ...[0, 1, 2].map((place) => usual(4, place)),
      usual(9, 3),
      {
        eggs: 9,
        great: [coupons(1), ...great.slice(0, 3).map((good) => eventPrizes(good, 5))],
        isShown: true,
      },
      usual(9, 0),
      usual(9, 1),
      usual(16, 2),
      usual(16, 3),
      {
        eggs: 16,
        great: [
          ...(outfit ? [outfit] : []),
          coupons(1),
          ...great.slice(1, 4).map((good) => eventPrizes(good, 8)),
        ],
        isShown: true,
      },
    ],
    small: [...materials.map(egg), amountOf("diamonds", 2)],
    stages: Object.fromEntries(
      [10, 20, 35, 50, 70].map((hammers, i) => [hammers, [eventPrizes(stages[i], 2)]]),
    ),
  };
}

/** By variant: the `moduleId` in `rows/events.ts`. */
export const prizesByVariant: Record<number, EggGamePrizes> = {
  1: gamePrizes(
    ["skillTickets", "petTickets", "heroPills", "ore", "crystals"],
    ["oldCoins", "ore", "crystals", "essence"],
    ["heroPills", "ore", "crystals", "essence", "spiritDust"],
    itemAmount(outfits[0].item),
  ),
  2: gamePrizes(
    ["skillTickets", "petTickets", "mountFeed", "feathers", "spiritDust"],
    ["contractPoints", "mountFeed", "feathers", "magicDust"],
    ["mountFeed", "feathers", "washStones", "magicDust", "magicTickets"],
  ),
};
