/** The bell of the guild's trial: how hard it is to strike, and what is in the boxes that it brings. */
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

export const TRIAL_FIGHT = 206_001;
export const TRIAL_SECONDS = 60;
export const damagePerFight = (chapter: number) => TRIAL_SECONDS * damageAt(chapter);

/** The chapter at which a player on time gets through a level. */
const levelChapter = piecewiseLinear([
  [1, opensAt.guild - 13],
  [40, 45],
  [80, 140],
  [100, 240],
  [120, 300],
]);
/** A hero on time for a level can take so many of its blows. */
const BLOWS = 45;

/** The damage of one fight that ends a level. */
export const damageForLevel = (level: number) =>
  level === 0 ? 0 : roundToSignificant(damagePerFight(levelChapter(level)));

export const trialLevels = oneTo(120).map((level) => {
  const chapter = levelChapter(level);
  return {
    level,
    healthValue: damageForLevel(level) - damageForLevel(level - 1),
    attcackValue: roundToSignificant(defenseAt(chapter) + hpAt(chapter) / BLOWS),
  };
});

export enum TrialBox {
  Normal = 1,
  High = 2,
}

/** With this luck in ten-thousandths a level that brings a normal box brings a high one too. */
export const HIGH_BOX_CHANCE = 1500;

export const trialBoxKinds = [
  { id: TrialBox.Normal, name: "铜箱", reward: [amountOf("merit", 3)] },
  { id: TrialBox.High, name: "金箱", reward: [amountOf("merit", 5)], later: [amountOf("manuals", 5)] },
];

export const TRIAL_TICKETS = { most: 3, hours: 8 };
