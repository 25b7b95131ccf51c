/** The caskets in the snow: nine on a board, each filled from one of these pools. */
import { amountOf, coupons, type Line, prizes, things } from "../../catalogue";
import { BOX } from "../Bag/boxes";

interface Pool {
  /** Of a casket, in ten-thousandths; each of the pool comes as often as the others. */
  weight: number;
  isGreat?: boolean;
  prizes: Line[];
}

/** Keys bring great prizes sooner than other draws, so the common ones are smaller. */
const part = (line: Line): Line => ({ ...line, amount: Math.ceil(line.amount / 3) });

export const pools: Pool[] = [
  {
    weight: 160,
    isGreat: true,
    prizes: [coupons(1), prizes("washStones", 8), prizes("essence", 8), prizes("magicDust", 8)],
  },
  {
    weight: 1440,
    prizes: [amountOf("diamonds", 10), prizes("tamingItems"), things(BOX.charm), prizes("wishItems")],
  },
  {
    weight: 8400,
    prizes: [
      part(prizes("skillTickets")),
      part(prizes("petTickets")),
      part(prizes("heroPills")),
      part(prizes("ore")),
      part(prizes("crystals")),
      part(prizes("feathers")),
    ],
  },
];
