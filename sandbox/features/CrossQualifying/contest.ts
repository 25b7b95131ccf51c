/** What the contest between servers asks and pays. */
import { amountOf } from "../../catalogue";
import { DANS, GROUP_SIZE, PROMOTION_COUNT } from "../Arena/dans";

export const FREE_TRIES = 5;
/** Diamonds for each further try of a day. */
export const TRY_PRICES = [20, 40, 60, 80, 100];

export const POSITIONING_MATCHES = 10;
/** For a fight, won or lost. */
export const FIGHT_PAY = [amountOf("arenaPoints", 20)];

/** The template of the letter that pays a stage. */
export const STAGE_MAIL = 821;

const NOBODY = [-1, -1];

/** From the lowest. A stage pays by the dan to which it has led. */
export const dans = DANS.map((danName, i) => ({
  dan: i + 1,
  danIcon: `${i + 1}`,
  danName,
  reward: [amountOf("arenaPoints", [150, 200, 260, 320, 390, 460, 530, 600][i])],
  upgrade: i + 1 < DANS.length ? [1, PROMOTION_COUNT] : NOBODY,
  demotion: i > 0 ? [GROUP_SIZE - PROMOTION_COUNT + 1, GROUP_SIZE] : NOBODY,
}));

/** By wins. The positioning matches lead to the fifth dan at most; the rest is won from others. */
export const positions = [0, 2, 4, 7, 10].map((winCount, i) => ({ id: i, dan: i + 1, winCount }));
