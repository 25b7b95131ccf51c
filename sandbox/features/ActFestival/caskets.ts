/** The caskets in the snow: nine on a board, each filled from one of these pools. */
import { amountOf, coupons, eventPrizes, itemAmount, type ResourceAmount } from "../../catalogue";
import { BOX_CODE } from "../Bag/boxes";

interface Pool {
  /** Of a casket, in ten-thousandths; each of the pool comes as often as the others. */
  weight: number;
  isGreat?: boolean;
  prizes: ResourceAmount[];
}

/** Keys bring great prizes sooner than other draws, so the common ones are smaller. */
const part = (line: ResourceAmount): ResourceAmount => ({ ...line, amount: Math.ceil(line.amount / 3) });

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
      part(eventPrizes("skillTickets")),
      part(eventPrizes("petTickets")),
      part(eventPrizes("heroPills")),
      part(eventPrizes("ore")),
      part(eventPrizes("crystals")),
      part(eventPrizes("feathers")),
    ],
  },
];
