import { amountOf } from "../../currenciesAndMaterials";
import { DANS, GROUP_SIZE, PROMOTION_COUNT } from "./rankTiers";

/** Filled up to this number each day. */
export const TICKETS = 5;
/** For a day's additional tickets, in diamonds. */
export const TICKET_PRICES = [20, 40, 60, 80, 100];
/** For each duel, won or lost. Players who leave a duel get nothing. */
export const FIGHT_PAY = [amountOf("arenaPoints", 10)];

/** Templates of the mails with unclaimed rewards. */
export enum LadderMail {
  Day = 831,
  Season = 832,
}

/** The last place of each. All places in a band get the same reward. */
const BANDS = [1, 2, 3, 10, GROUP_SIZE];
const points = (amount: number) => [amountOf("arenaPoints", amount)];

/** Players in the places of `maintain` stay in their tier; those above are promoted, those below are demoted. */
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
 * `rank`: the tier that unlocks the helper. `CD`: milliseconds from the start of the fighting until the helper's first
 * strike.
 */
export const ASSISTS = [2, 3, 5, 6, 7].map((rank, i) => ({ pos: i + 1, rank, CD: 1000 * (i + 2) }));
