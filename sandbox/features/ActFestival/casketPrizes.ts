/** Each of the nine caskets is filled from one of these pools. */
import {
  amountOf,
  coupons,
  eventPrizes,
  itemAmount,
  type ResourceAmount,
} from "../../currenciesAndMaterials";
import { BOX_CODE } from "../Bag/boxFormat";

interface Pool {
  /** In ten-thousandths. All prizes of the pool have the same chance. */
  weight: number;
  isGreat?: boolean;
  prizes: ResourceAmount[];
}

/**
 * Players can buy new caskets until there is a grand prize among them, so the common prizes are only a third of the
 * usual event prize.
 */
const third = (resource: ResourceAmount): ResourceAmount => ({
  ...resource,
  amount: Math.ceil(resource.amount / 3),
});

export const pools: Pool[] = [
  {
    weight: 160,
    isGreat: true,
    prizes: [
      coupons(1),
      eventPrizes("washStones", 8),
      eventPrizes("essence", 8),
      eventPrizes("magicDust", 8),
    ],
  },
  {
    weight: 1440,
    prizes: [
      amountOf("diamonds", 10),
      eventPrizes("tamingItems"),
      itemAmount(BOX_CODE.charm),
      eventPrizes("wishItems"),
    ],
  },
  {
    weight: 8400,
    prizes: [
      third(eventPrizes("skillTickets")),
      third(eventPrizes("petTickets")),
      third(eventPrizes("heroPills")),
      third(eventPrizes("ore")),
      third(eventPrizes("crystals")),
      third(eventPrizes("feathers")),
    ],
  },
];
