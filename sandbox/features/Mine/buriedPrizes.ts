import { HARD_BRICK, PLAIN_BRICK } from "../../../src/GamePackage/Game/Digging/groundRules";
import {
  CHAPTERS,
  chapterAtMinute,
  dailyIncomeFrom,
  MINUTES_A_DAY,
  minutesUntil,
  opensAt,
} from "../../balance";
import { amountOf, itemAmount } from "../../currenciesAndMaterials";
import { ITEM_CODE } from "../Bag/itemRows";

/** By the names of their pictures. Crystals are counted in heaps, which are larger at greater depth. */
export const PRIZES = {
  crystal: amountOf("crystals", 1),
  cluster: amountOf("crystals", 2),
  chest: amountOf("crystals", 5),
  sycee: amountOf("diamonds", 2),
  shovel: itemAmount(ITEM_CODE.shovel, 3),
  rocket: itemAmount(ITEM_CODE.rocket),
  bomb: itemAmount(ITEM_CODE.bomb),
};
export type Prize = keyof typeof PRIZES;

export const isTool = (prize: Prize) => ["shovel", "rocket", "bomb"].includes(prize);

/** Bricks with a prize break at one hit. `weight`: share in ten-thousandths. */
export const BRICKS: { id: number; prize?: Prize; weight: number }[] = [
  { id: PLAIN_BRICK, weight: 6860 },
  { id: HARD_BRICK, weight: 2000 },
  { id: 11, prize: "crystal", weight: 700 },
  { id: 12, prize: "shovel", weight: 200 },
  { id: 13, prize: "rocket", weight: 90 },
  { id: 14, prize: "bomb", weight: 90 },
  { id: 15, prize: "sycee", weight: 60 },
];

/** `shape`: key of `ROOM_SHAPES`, which has the width and the number of prizes. */
export const ROOMS: { id: number; shape: number; prizes: Prize[]; weight: number }[] = [
  { id: 1001, shape: 1, prizes: ["cluster"], weight: 4 },
  { id: 1002, shape: 3, prizes: ["chest"], weight: 1 },
  { id: 1003, shape: 3, prizes: ["shovel"], weight: 2 },
  { id: 1004, shape: 2, prizes: ["crystal", "sycee"], weight: 3 },
  { id: 1005, shape: 4, prizes: ["cluster", "crystal"], weight: 3 },
  { id: 1006, shape: 4, prizes: ["crystal", "bomb"], weight: 1 },
  { id: 1007, shape: 5, prizes: ["rocket", "crystal"], weight: 1 },
  { id: 1008, shape: 5, prizes: ["chest", "sycee"], weight: 1 },
  { id: 1009, shape: 6, prizes: ["cluster", "sycee", "shovel", "crystal"], weight: 2 },
];

/** Of a cell or room, in the order of its slots. */
export const prizesOf = (id = 0): Prize[] =>
  ROOMS.find((room) => room.id === id)?.prizes ??
  BRICKS.flatMap((brick) => (brick.id === id && brick.prize) || []);

/** To automatic digging, as a number of hits with the shovel. */
const WORTH: Record<Prize, number> = {
  crystal: 2,
  cluster: 3,
  chest: 5,
  sycee: 4,
  shovel: 3,
  rocket: 5,
  bomb: 5,
};
export const worthOf = (id = 0) => prizesOf(id).reduce((sum, prize) => sum + WORTH[prize], 0);

/** Of a visit in which the player uses up all tools. */
const DAILY_VISIT = { metres: 200, heaps: 105 };

/** Of a player who visits the mine daily. The first visit is on the day on which it opens. */
export function depthAt(chapter: number) {
  const minutes = minutesUntil(chapter) - minutesUntil(opensAt.mine);
  return minutes > 0 ? Math.round(DAILY_VISIT.metres * (1 + minutes / MINUTES_A_DAY)) : 0;
}

export function heapAt(depth: number) {
  const days = Math.max(0, depth / DAILY_VISIT.metres - 1);
  const minutes = minutesUntil(opensAt.mine) + days * MINUTES_A_DAY;
  const [crystals] = dailyIncomeFrom("mine", Math.min(CHAPTERS, chapterAtMinute(minutes)));
  return (crystals?.amount ?? 0) / DAILY_VISIT.heaps;
}
