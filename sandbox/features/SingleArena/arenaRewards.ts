/** In this arena, players of one server fight. */
import { DIAMONDS } from "../../balance";
import { amountOf, type ResourceAmount } from "../../currenciesAndMaterials";
import { titles } from "./titlesAndRobe";

/** Per day. */
export const FREE_TRIES = 5;
/** At most `aDay`; on average one for `oneIn` pieces of equipment. */
export const FURNACE_TICKETS = { aDay: 10, oneIn: 1500 };
/** For a day's additional tickets, in diamonds. */
export const TICKET_PRICES = [20, 40, 60, 80, 100];
/** For each duel, won or lost. Players who leave a duel get nothing. */
export const FIGHT_PAY = [amountOf("arenaPoints", 20)];

/** Template ids. */
export enum ArenaMail {
  Day = 811,
  Season = 812,
}

export enum Term {
  Day = 1,
  Season = 2,
}

/** `last`: the place at which the band ends. `points`: arena points per day. */
const BANDS = [
  { last: 1, points: 100, title: titles[0] },
  { last: 2, points: 90, title: titles[1] },
  { last: 3, points: 80, title: titles[1] },
  { last: 10, points: 70, title: titles[1] },
  { last: 20, points: 60 },
  { last: 30, points: 50 },
  { last: 50, points: 40 },
];

const bandsOf = (kind: Term, payOf: (place: number) => ResourceAmount[]) =>
  BANDS.map(({ last, title }, i) => ({
    kind,
    id: i + 1,
    min: (BANDS[i - 1]?.last ?? 0) + 1,
    max: last,
    reward: payOf(i),
    titleReward: kind === Term.Day ? (title?.id ?? 0) : 0,
  }));

const { ranks, season } = DIAMONDS.arena;

export const bands = [
  ...bandsOf(Term.Day, (i) => [amountOf("diamonds", ranks[i]), amountOf("arenaPoints", BANDS[i].points)]),
  ...bandsOf(Term.Season, (i) => [amountOf("diamonds", season * ranks[i])]),
];
