/** What the ladder between servers asks and pays. */
import { amountOf } from "../../catalogue";
import { DANS, GROUP_SIZE, PROMOTION_COUNT } from "./dans";

/** Tickets to which each day fills up. */
export const TICKETS = 5;
/** Diamonds for each further ticket of a day. */
export const TICKET_PRICES = [20, 40, 60, 80, 100];
/** For a fight, won or lost. */
export const FIGHT_PAY = [amountOf("arenaPoints", 10)];

/** The templates of the letters that bring what nobody has claimed. */
export enum LadderMail {
  Day = 831,
  Season = 832,
}

/** The last place of each band. */
const BANDS = [1, 2, 3, 10, GROUP_SIZE, 2 * GROUP_SIZE];
const points = (amount: number) => [amountOf("arenaPoints", amount)];

/** From the lowest. The places of `maintain` keep their dan: those above them rise, those below fall. */
export const dans = DANS.map((rank, i) => ({
  dan: i + 1,
  icon: `${i + 1}`,
  rank,
  maintain: [
    i + 1 < DANS.length ? PROMOTION_COUNT + 1 : 1,
    i > 0 ? GROUP_SIZE - PROMOTION_COUNT : 2 * GROUP_SIZE,
  ],
  stagereward: points(100 + 40 * i),
  bands: BANDS.map((max, band) => ({
    min: (BANDS[band - 1] ?? 0) + 1,
    max,
    reward: points([40, 35, 30, 25, 20, 15][band] + 2 * i),
  })),
}));

/** From which dan on each of the five may help, and the battle second at which they first do. */
export const ASSISTS = [2, 3, 5, 6, 7].map((rank, i) => ({ pos: i + 1, rank, CD: 1000 * (i + 2) }));
