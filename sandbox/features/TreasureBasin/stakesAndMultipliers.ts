/** The treasure basin is a game with coupons. All winnings are whole numbers. */
import { oneTo } from "../../balance";
import { byPosition } from "../../table";

export const RATES = [1.1, 1.2, 1.3, 1.5, 1.8, 2, 2.5, 3];
export const WEIGHTS = [24, 22, 18, 14, 10, 7, 4, 1];

/** Stakes, in the order in which they are played. `yuan`: what the player must have spent since the event began. */
const FREE = [10, 20, 30, 50];
const EARNED: [stake: number, yuan: number][] = [
  [60, 30],
  [80, 98],
  [100, 198],
  [200, 328],
];

const FIRST_TASK = 901;
const VARIANT = 1;
const CENTS = 100;

const draws = [
  ...FREE.map((voucher) => ({ voucher, taskId: [] as number[] })),
  ...EARNED.map(([voucher], i) => ({ voucher, taskId: [FIRST_TASK + i] })),
];

export const treasureBasin = {
  [VARIANT]: byPosition(
    draws.map((draw, i) => ({ id: i + 1, ...draw, rate: RATES.map((rate) => ({ rate })) })),
  ),
};

export const treasureBasinTasks = Object.fromEntries(
  oneTo(EARNED.length).map((place) => [
    FIRST_TASK + place - 1,
    { recordId: FIRST_TASK + place - 1, count: CENTS * EARNED[place - 1][1] },
  ]),
);
