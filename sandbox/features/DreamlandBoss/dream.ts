/** The dream behind the guild's portal: when it can be entered, how hard it is, and what it pays. */
import {
  damageAt,
  defenseAt,
  hpAt,
  oneTo,
  opensAt,
  piecewiseLinear,
  roundToSignificant,
} from "../../balance";
import { amountOf } from "../../catalogue";

export const DREAM_FIGHT = 207_001;

/** Twice a day, by the clock: the doors open, and later it begins. */
export const PERIODS = [
  { doors: "12:27:00", start: "12:30:00" },
  { doors: "20:57:00", start: "21:00:00" },
];
export const SECONDS = 600;
/** So many members must have signed up. */
export const PARTY = 3;

/** Seconds for which a fellow stands against it, and their form in percent. */
export const BOT_FIGHTS = { seconds: [120, 420], form: [65, 95] } as const;
const USUAL = ((120 + 420) / 2) * ((65 + 95) / 200);

/** What a usual guild of a chapter deals together. */
const GUESTS = 7;
const togetherAt = (chapter: number) => GUESTS * USUAL * damageAt(chapter);

const LEVELS = { count: 60, first: togetherAt(opensAt.guildBoss - 12), growth: 1.32 };
/** Whoever is of a guild that a level suits can take so many of its blows. */
const BLOWS = 110;

/** The chapter of a guild that deals so much. */
const guildChapter = piecewiseLinear(oneTo(400).map((chapter) => [togetherAt(chapter), chapter]));

export const levels = oneTo(LEVELS.count).map((hardLv) => {
  const healthValue = roundToSignificant(LEVELS.first * LEVELS.growth ** (hardLv - 1));
  const chapter = guildChapter(healthValue);
  return {
    hardLv,
    healthValue,
    attcackValue: roundToSignificant(defenseAt(chapter) + hpAt(chapter) / BLOWS),
  };
});

/** The hardest that so much damage would break. */
export const levelFor = (damage: number) =>
  Math.max(1, levels.findLast(({ healthValue }) => healthValue <= damage)?.hardLv ?? 1);

// For one of the two periods; manuals come with the first fight of a day alone, for who can come but once

export const PAY = {
  apply: [amountOf("merit", 4)],
  join: { merit: 4, manuals: 10 },
  /** By rank, from the first down; all others get the last. */
  ranks: [
    { merit: 7, manuals: 14 },
    { merit: 6, manuals: 12 },
    { merit: 5, manuals: 10 },
    { merit: 4, manuals: 8 },
  ],
  /** The first time that a guild breaks a difficulty. */
  kill: { merit: 5, manuals: 5 },
};
