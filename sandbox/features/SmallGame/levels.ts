import { amountOf, eventPrizes, type Good, itemAmount } from "../../currenciesAndMaterials";
import type { DisplayOptions } from "../Activity/event";

/** What each level pays, besides tokens for the festival's draws. */
const LEVELS: Good[] = ["heroPills", "mountFeed", "ore", "heroPills", "feathers", "mountFeed", "heroPills"];
const PRIZES_PER_LEVEL = 3;
const TOKENS = 2;

export interface Level {
  level: number;
  /** First day of the event on which the level can be played. */
  openDays: number;
  reward: ReturnType<typeof amountOf>[];
}

export const LEVEL_COUNT = LEVELS.length;

const levelsFor = (token: number) =>
  LEVELS.map(
    (good, i): Level => ({
      level: i + 1,
      openDays: i + 1,
      reward: [eventPrizes(good as "ore", PRIZES_PER_LEVEL), itemAmount(token, TOKENS)],
    }),
  );

/**
 * For each level of the trial game: the card game that players who come through certain links can play before the main
 * game.
 */
const TRIAL_LEVEL_DIAMONDS = 10;

export const frontLevels = LEVELS.map((_, i) => ({
  level: i + 1,
  rewards: [amountOf("diamonds", TRIAL_LEVEL_DIAMONDS)],
}));

export enum SmallGame {
  Cards = 1001,
  River = 1002,
}

const NAMES = { [SmallGame.Cards]: "拣药", [SmallGame.River]: "引水送灯" };

export type Levels = Record<number, Level>;

export const gameDisplayOptions = (gameType: SmallGame, activeBg: string, token: number): DisplayOptions => ({
  gameType,
  gameName: NAMES[gameType],
  activeBg,
  datas: Object.fromEntries(levelsFor(token).map((row) => [row.level, row])) satisfies Levels,
});
