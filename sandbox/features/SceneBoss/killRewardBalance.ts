import { DIAMONDS, goldPerMinute } from "../../balance";
import { amountOf, dailyPay, itemAmount } from "../../currenciesAndMaterials";
import type { TitleAward } from "../Appearance/appearanceCatalogue";

/** Per day: kills with full rewards, extra ones with the privilege card, and then those that pay only gold. */
export const KILLS = { paid: 3, withCard: 2, forGold: 5 };

/** By rank in damage. */
const GOLD_MINUTES = [2, 1, 1, 0.5];

export const goldFor = (chapter: number, rank: number) =>
  amountOf(
    "gold",
    Math.ceil(goldPerMinute(chapter) * (GOLD_MINUTES[rank - 1] ?? GOLD_MINUTES[GOLD_MINUTES.length - 1])),
  );

const { kill, precious } = DIAMONDS.sceneBoss;

/**
 * The day's amount of each material is split over `KILLS.paid` kills; the privilege card's extra kills pay such shares
 * again. The remainders of different materials fall on different kills.
 */
export const killPay = (chapter: number, place: number) => [
  amountOf("diamonds", kill),
  ...dailyPay("sceneBoss", chapter).flatMap((resource, i) => {
    const totalAfter = (kills: number) => Math.round((resource.amount * kills) / KILLS.paid);
    const turn = (place + i) % KILLS.paid;
    const share = totalAfter(turn + 1) - totalAfter(turn);
    return share > 0 ? [{ ...resource, amount: share }] : [];
  }),
];

export const keeperTitle = {
  id: 161,
  name: "守谷人",
  picture: "peaks",
  color: 8,
  obtainDesc: "击败野外首领，偶尔获得",
  itemId: 45_261,
} satisfies TitleAward;

/** On average, one fully rewarded kill in `oneIn` pays a rare reward: the title the first time, then diamonds. */
export const RARE_REWARD = {
  oneIn: 10,
  title: itemAmount(keeperTitle.itemId),
  purse: amountOf("diamonds", precious),
};

const FIRST_KILL_MINUTES = 10;

/** Of each boss, by each player. */
export const firstKill = (chapter: number) => amountOf("gold", FIRST_KILL_MINUTES * goldPerMinute(chapter));
