/** Prizes of the egg game: on each floor, and for the total number of hammers used. */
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
  /** The grand prize of a floor in the egg game. If there are several, the player chooses one. */
  great: ResourceAmount[];
  /** Whether a floor's grand prize is announced on earlier floors of the egg game. */
  isShown?: boolean;
}

export interface EggGamePrizes {
  floors: Floor[];
  /** Small prizes: each egg without the floor's grand prize gives one of them, all with the same chance. */
  small: ResourceAmount[];
  /** Rewards for the total number of hammers used in the egg game, by that number. */
  stages: Record<number, ResourceAmount[]>;
}

/** From this floor of the egg game on, the player can smash all eggs of a floor at once. */
export const ONE_KEY_FLOOR = 4;
/** The floor with which the egg game continues after its last floor, so that it never ends. */
export const LOOP_FLOOR = ONE_KEY_FLOOR;

/**
 * Returns the prize of an ordinary egg. It is only a third of the usual event prize, because a player who finds a
 * floor's grand prize gets the remaining eggs for free: on average half the eggs of the floor.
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

/** The prizes of each egg game, by the variant that the event calendar names. */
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
