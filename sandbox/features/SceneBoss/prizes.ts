/** What a kill in the valleys pays. */
import { DIAMONDS, goldPerMinute } from "../../balance";
import { amountOf, dailyPay, itemAmount } from "../../catalogue";
import type { TitleAward } from "../Appearance/appearanceRows";

/** A day has so many kills of full worth, the card adds some, and after them come so many for gold alone. */
export const KILLS = { paid: 3, withCard: 2, forGold: 5 };

/** Minutes of a chapter's gold for the first, the second and the third; the last is everybody's. */
const GOLD_MINUTES = [2, 1, 1, 0.5];

export const goldFor = (chapter: number, rank: number) =>
  amountOf(
    "gold",
    Math.ceil(goldPerMinute(chapter) * (GOLD_MINUTES[rank - 1] ?? GOLD_MINUTES[GOLD_MINUTES.length - 1])),
  );

const { kill, precious } = DIAMONDS.sceneBoss;

/** The day's materials are divided among its kills, each kind with another in front. */
export const killPay = (chapter: number, place: number) => [
  amountOf("diamonds", kill),
  ...dailyPay("sceneBoss", chapter).flatMap((line, i) => {
    const until = (one: number) => Math.round((line.amount * one) / KILLS.paid);
    const turn = (place + i) % KILLS.paid;
    const share = until(turn + 1) - until(turn);
    return share > 0 ? [{ ...line, amount: share }] : [];
  }),
];

/** The valleys' own title. */
export const keeperTitle = {
  id: 161,
  name: "守谷人",
  picture: "peaks",
  color: 8,
  obtainDesc: "击败野外首领，偶尔获得",
  itemId: 45_261,
} satisfies TitleAward;

/** One kill in so many brings something precious: the title first, then a purse. */
export const PRECIOUS = {
  oneIn: 10,
  title: itemAmount(keeperTitle.itemId),
  purse: amountOf("diamonds", precious),
};

const FIRST_KILL_MINUTES = 10;

/** For the first fall of each beast. */
export const firstKill = (chapter: number) => amountOf("gold", FIRST_KILL_MINUTES * goldPerMinute(chapter));
