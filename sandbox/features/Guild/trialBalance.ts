/** The guild's trial is a fight against a bell. */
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

export const TRIAL_FIGHT = 206_001;
export const TRIAL_SECONDS = 60;
export const damagePerFight = (chapter: number) => TRIAL_SECONDS * damageAt(chapter);

/** In which a player with normal progress passes the level. */
const levelChapter = piecewiseLinear([
  [1, opensAt.guild - 13],
  [40, 45],
  [80, 140],
  [100, 240],
  [120, 300],
]);
/** By a hero with normal progress for the level. */
const SURVIVED_HITS = 45;

/** In one fight, for this level and all before it. */
export const damageForLevel = (level: number) =>
  level === 0 ? 0 : roundToSignificant(damagePerFight(levelChapter(level)));

export const trialLevels = oneTo(120).map((level) => {
  const chapter = levelChapter(level);
  return {
    level,
    healthValue: damageForLevel(level) - damageForLevel(level - 1),
    attcackValue: roundToSignificant(defenseAt(chapter) + hpAt(chapter) / SURVIVED_HITS),
  };
});

export enum TrialBox {
  Normal = 1,
  High = 2,
}

/** Chance that a level which brings a normal box also brings a high one, in ten-thousandths. */
export const HIGH_BOX_CHANCE = 1500;

/** `later` replaces `reward` once the player has unlocked the guild's second talent tree. */
export const trialBoxKinds = [
  { id: TrialBox.Normal, name: "铜箱", reward: [amountOf("merit", 3)] },
  { id: TrialBox.High, name: "金箱", reward: [amountOf("merit", 5)], later: [amountOf("manuals", 5)] },
];

export const TRIAL_TICKETS = { max: 3, hours: 8 };
