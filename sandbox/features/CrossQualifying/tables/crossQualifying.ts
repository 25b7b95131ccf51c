import { attackAt, CHAPTERS, levelAt, oneTo, opensAt } from "../../../balance";
import { amountOf, goods } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { dans, FIGHT_PAY, POSITIONING_MATCHES, positions, TRY_PRICES } from "../contestBalance";

export const t_CrossQualifying = table({ key: "dan", rows: dans });

/** `qualifyingReward`: for a challenge. `matchReward`: for a positioning match. */
export const t_CrossQualifyingConst = table({
  key: "id",
  refers: { itemId: "t_item" },
  rows: [
    {
      id: 0,
      itemId: goods.crossTickets.code,
      positioningMatch: POSITIONING_MATCHES,
      qualifyingReward: FIGHT_PAY,
      matchReward: FIGHT_PAY,
    },
  ],
});

export const t_CQPositioningMatch = table({ key: "id", rows: positions });

export const t_CQPurchase = table({
  key: "id",
  rows: TRY_PRICES.map((price, i) => ({ id: i + 1, cost: [amountOf("diamonds", price)] })),
});

/** Combat power of a typical player as a multiple of the attack, about the same in every chapter. */
const POWER = 2.1;
/** Chapters between two computer opponents. */
const EVERY = 5;
const FIRST = opensAt.crossArena / 2;

const chapters = oneTo(CHAPTERS / EVERY)
  .map((step) => step * EVERY)
  .filter((chapter) => chapter >= FIRST);
const danAt = (chapter: number) => Math.ceil((dans.length * (chapter - FIRST + 1)) / (CHAPTERS - FIRST + 1));

export const t_CQPositioningRobot = table({
  key: "id",
  rows: chapters.map((chapter, i) => ({
    id: -(i + 1),
    chapter,
    level: levelAt(chapter),
    dan: danAt(chapter),
    power: `${Math.round(POWER * attackAt(chapter))}`,
  })),
});
