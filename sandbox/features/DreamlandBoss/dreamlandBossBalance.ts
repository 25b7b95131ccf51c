import {
  damageAt,
  defenseAt,
  hpAt,
  oneTo,
  opensAt,
  piecewiseLinear,
  roundToSignificant,
} from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";

export const DREAM_FIGHT = 207_001;

/** `doors`: when the entrance opens. */
export const PERIODS = [
  { doors: "12:27:00", start: "12:30:00" },
  { doors: "20:57:00", start: "21:00:00" },
];
export const FIGHT_SECONDS = 600;
/** Bots count, too. With fewer, players only get `PAY.apply`. */
export const MIN_PARTICIPANTS = 3;

/** How long a bot survives, and its damage in percent of the normal damage. */
export const BOT_FIGHTS = { seconds: [120, 420], form: [65, 95] } as const;
const average = ([lowest, highest]: readonly [number, number]) => (lowest + highest) / 2;
export const AVERAGE_BOT_SECONDS = average(BOT_FIGHTS.seconds);
/** In total, as seconds of the normal damage. */
const AVERAGE_BOT_DAMAGE = AVERAGE_BOT_SECONDS * (average(BOT_FIGHTS.form) / 100);

const AVERAGE_PARTICIPANTS = 7;
const guildDamageAt = (chapter: number) => AVERAGE_PARTICIPANTS * AVERAGE_BOT_DAMAGE * damageAt(chapter);

const LEVELS = { count: 60, first: guildDamageAt(opensAt.guildBoss - 12), growth: 1.32 };
/** By a guild member, if the boss's level suits the guild's strength. */
const SURVIVED_HITS = 110;

const guildChapter = piecewiseLinear(oneTo(400).map((chapter) => [guildDamageAt(chapter), chapter]));

export const levels = oneTo(LEVELS.count).map((hardLv) => {
  const healthValue = roundToSignificant(LEVELS.first * LEVELS.growth ** (hardLv - 1));
  const chapter = guildChapter(healthValue);
  return {
    hardLv,
    healthValue,
    attcackValue: roundToSignificant(defenseAt(chapter) + hpAt(chapter) / SURVIVED_HITS),
  };
});

export const levelFor = (damage: number) =>
  Math.max(1, levels.findLast(({ healthValue }) => healthValue <= damage)?.hardLv ?? 1);

/**
 * For one fight. Manuals are only paid for the first fight of a day, so that players who can only take part once a day
 * get as many.
 */
export const PAY = {
  apply: [amountOf("merit", 4)],
  join: { merit: 4, manuals: 10 },
  /** All lower places get the last entry. */
  ranks: [
    { merit: 7, manuals: 14 },
    { merit: 6, manuals: 12 },
    { merit: 5, manuals: 10 },
    { merit: 4, manuals: 8 },
  ],
  /** For each member who has fought, when the guild defeats a higher level of the boss than ever before. */
  kill: { merit: 5, manuals: 5 },
};
