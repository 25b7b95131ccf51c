import { amountOf } from "../../currenciesAndMaterials";
import { DANS, GROUP_SIZE, PROMOTION_COUNT } from "../Arena/rankTiers";

export const FREE_TRIES = 5;
/** For a day's additional challenges, in diamonds. */
export const TRY_PRICES = [20, 40, 60, 80, 100];

export const POSITIONING_MATCHES = 10;
/** For each duel, won or lost. Players who leave a duel get nothing. */
export const FIGHT_PAY = [amountOf("arenaPoints", 20)];

export const STAGE_MAIL = 821;

const NO_RANKS = [-1, -1];

/** Rank tiers, from the lowest. The reward depends on the tier reached at the end of a stage. */
export const dans = DANS.map((danName, i) => ({
  dan: i + 1,
  danIcon: `${i + 1}`,
  danName,
  reward: [amountOf("arenaPoints", [150, 200, 260, 320, 390, 460, 530, 600][i])],
  upgrade: i + 1 < DANS.length ? [1, PROMOTION_COUNT] : NO_RANKS,
  demotion: i > 0 ? [GROUP_SIZE - PROMOTION_COUNT + 1, GROUP_SIZE] : NO_RANKS,
}));

/** The rank tier in which a player begins, by won positioning matches. */
export const positions = [0, 2, 4, 7, 10].map((winCount, i) => ({ id: i, dan: i + 1, winCount }));
