/** The golden eggs: what each floor hides, and what many hammers bring. */
import {
  amountOf,
  coupons,
  type EventPrizeGood,
  eventPrizes,
  itemAmount,
  type ResourceAmount,
} from "../../catalogue";
import { outfits } from "../Appearance/appearanceRows";

interface Floor {
  /** 4, 9 or 16 eggs. */
  eggs: 4 | 9 | 16;
  /** What one of them hides; of several the player chooses. */
  great: ResourceAmount[];
  /** It is told of from afar. */
  isShown?: boolean;
}

export interface Clutch {
  floors: Floor[];
  /** Each of the other eggs hides one of these, all alike. */
  small: ResourceAmount[];
  /** By the number of hammers. */
  stages: Record<number, ResourceAmount[]>;
}

/** The floor after the last is this one again; and from this one on a whole floor is broken at a stroke. */
export const LOOP_FLOOR = 1;
export const ONE_KEY_FLOOR = 4;

/** A third of an ordinary prize: of the eggs on a floor half are given away. */
const egg = (material: EventPrizeGood): ResourceAmount => {
  const line = eventPrizes(material);
  return { ...line, amount: Math.ceil(line.amount / 3) };
};

function clutch(
  materials: EventPrizeGood[],
  great: EventPrizeGood[],
  stages: EventPrizeGood[],
  look?: ResourceAmount,
): Clutch {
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
          ...(look ? [look] : []),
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

/** By the variant that the calendar names. */
export const clutches: Record<number, Clutch> = {
  1: clutch(
    ["skillTickets", "petTickets", "heroPills", "ore", "crystals"],
    ["oldCoins", "ore", "crystals", "essence"],
    ["heroPills", "ore", "crystals", "essence", "spiritDust"],
    itemAmount(outfits[0].item),
  ),
  2: clutch(
    ["skillTickets", "petTickets", "mountFeed", "feathers", "spiritDust"],
    ["contractPoints", "mountFeed", "feathers", "magicDust"],
    ["mountFeed", "feathers", "washStones", "magicDust", "magicTickets"],
  ),
};
