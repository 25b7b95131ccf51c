/*
 * Defines what can be won in each treasure hunt, and with what chance. `board` adds the groups
 * that all hunts share to the grand prize and the materials of one hunt, so a hunt lists only what
 * is its own. The tables are derived from `boards`, and they depend on the order of the groups:
 * the grand prize first, the common prizes last.
 */
import {
  amountOf,
  coupons,
  type EventPrizeGood,
  eventPrizes,
  itemAmount,
  type ResourceAmount,
} from "../../currenciesAndMaterials";
import { BOX_CODE } from "../Bag/boxFormat";
import { hiddenWeapons } from "../HiddenWeapons/hiddenWeapons";
import { mounts } from "../Mount/mountCatalogue";

interface Group {
  name: string;
  /** In ten-thousandths. */
  odds: number;
  /** All have the same chance. */
  prizes: ResourceAmount[];
}

export interface Board {
  /** Represents the grand prize. */
  figure: { model: string; animation: string; size: number; y: number };
  /** The one with the grand prize comes first. */
  groups: Group[];
  /** By total number of draws. */
  stages: Record<number, ResourceAmount[]>;
}

/** Maximum number of draws from one grand prize to the next. */
export const CERTAIN_AFTER = 70;

/**
 * The odds add up to 10000: 50 + 200 + 1200 + 8550. A group's odds are split among its prizes, so
 * with ten materials each has 855, or 8.55%. The groups before the materials hold five prizes, and
 * the board's total must equal `BOARD_PRIZE_COUNT`, so a material can't be added or dropped alone.
 */
const board = (
  { figure, ...grand }: Pick<Board, "figure"> & Pick<Group, "name" | "prizes">,
  materials: EventPrizeGood[],
  stages: EventPrizeGood[],
): Board => ({
  figure,
  groups: [
    { ...grand, odds: 50 },
    { name: "稀世珍品", odds: 200, prizes: [coupons(1), itemAmount(BOX_CODE.charm)] },
    { name: "意外之喜", odds: 1200, prizes: [itemAmount(BOX_CODE.redPacket), amountOf("diamonds", 10)] },
    { name: "沿途所得", odds: 8550, prizes: materials.map((good) => eventPrizes(good)) },
  ],
  stages: Object.fromEntries(
    [10, 20, 35, 50, 70].map((draws, i) => [draws, [i === 2 ? coupons(1) : eventPrizes(stages[i], 12)]]),
  ),
});

/** By variant: the `moduleId` in `rows/events.ts`. */
export const boards: Record<number, Board> = {
  1: board(
    {
      name: "镇山之宝",
      prizes: [itemAmount(hiddenWeapons.box)],
      figure: { model: "weapon/lotus", animation: "animation", size: 0.8, y: 96 },
    },
    [
      "skillTickets",
      "petTickets",
      "heroPills",
      "ore",
      "crystals",
      "oldCoins",
      "washStones",
      "researchHaste",
      "contractPoints",
      "essence",
    ],
    ["ore", "crystals", "crystals", "essence", "spiritDust"],
  ),
  2: board(
    {
      name: "沧海遗珍",
      prizes: [itemAmount(mounts.box)],
      figure: { model: "mount/tiger", animation: "stand", size: 0.5, y: 0 },
    },
    [
      "skillTickets",
      "petTickets",
      "mountFeed",
      "feathers",
      "crystals",
      "tamingItems",
      "washLocks",
      "spiritDust",
      "magicDust",
      "wishItems",
    ],
    ["mountFeed", "feathers", "feathers", "magicDust", "magicTickets"],
  ),
};
