/** Prices and rewards of the cross-server ladder. */
import { amountOf } from "../../currenciesAndMaterials";
import { DANS, GROUP_SIZE, PROMOTION_COUNT } from "./rankTiers";

/** Each day the player's ladder tickets are filled up to this number. */
export const TICKETS = 5;
/** Prices of a day's additional ladder tickets, in diamonds. */
export const TICKET_PRICES = [20, 40, 60, 80, 100];
/** Reward of each duel on the ladder, won or lost. Players who leave a duel get none. */
export const FIGHT_PAY = [amountOf("arenaPoints", 10)];

/** Templates of the mails with unclaimed ladder rewards. */
export enum LadderMail {
  Day = 831,
  Season = 832,
}

/** Bands of places on the ladder with the same reward: the last place of each. */
const BANDS = [1, 2, 3, 10, GROUP_SIZE];
const points = (amount: number) => [amountOf("arenaPoints", amount)];

/**
 * The rank tiers (dans), from the lowest. Players in the places of `maintain` stay in their dan; those above are
 * promoted, those below are demoted.
 */
export const dans = DANS.map((rank, i) => ({
  dan: i + 1,
  icon: `${i + 1}`,
  rank,
  maintain: [
    i + 1 < DANS.length ? PROMOTION_COUNT + 1 : 1,
    i > 0 ? GROUP_SIZE - PROMOTION_COUNT : GROUP_SIZE,
  ],
  stagereward: points(100 + 40 * i),
  bands: BANDS.map((max, band) => ({
    min: (BANDS[band - 1] ?? 0) + 1,
    max,
    reward: points([40, 35, 30, 25, 20][band] + 2 * i),
  })),
}));

/**
 * Rank tier that unlocks each of the five helpers in ladder duels, and the milliseconds from the start of the
 * fighting until the helper's first strike.
 */
export const ASSISTS = [2, 3, 5, 6, 7].map((rank, i) => ({ pos: i + 1, rank, CD: 1000 * (i + 2) }));
