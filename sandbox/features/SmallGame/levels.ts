import { amountOf, eventPrizes, type Good, itemAmount } from "../../catalogue";
import type { DisplayOptions } from "../Activity/event";

/** What one game brings on each day of its week: as much as three ordinary draws, and what its festival draws with. */
const LEVELS: Good[] = ["heroPills", "mountFeed", "ore", "heroPills", "feathers", "mountFeed", "heroPills"];
const DRAWS = 3;
const TOKENS = 2;

export interface Level {
  level: number;
  /** The day of the event from which it can be played. */
  openDays: number;
  reward: ReturnType<typeof amountOf>[];
}

export const LEVEL_COUNT = LEVELS.length;

const levelsFor = (token: number) =>
  LEVELS.map(
    (good, i): Level => ({
      level: i + 1,
      openDays: i + 1,
      reward: [eventPrizes(good as "ore", DRAWS), itemAmount(token, TOKENS)],
    }),
  );

/** What each level pays that is played before the game, on the way in. */
const WELCOME = 10;

export const frontLevels = LEVELS.map((_, i) => ({ level: i + 1, rewards: [amountOf("diamonds", WELCOME)] }));

export enum SmallGame {
  Cards = 1001,
  River = 1002,
}

const NAMES = { [SmallGame.Cards]: "拣药", [SmallGame.River]: "引水送灯" };

export type Levels = Record<number, Level>;

/** How an event shows a small game; the client plays whichever is named here. `token` is what the event draws with. */
export const shownGame = (gameType: SmallGame, activeBg: string, token: number): DisplayOptions => ({
  gameType,
  gameName: NAMES[gameType],
  activeBg,
  datas: Object.fromEntries(levelsFor(token).map((row) => [row.level, row])) satisfies Levels,
});
