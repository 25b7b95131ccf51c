/** The bell of the guild's trial: how hard it is to strike, and what is in the boxes that it brings. */
import { damageAt, defenseAt, hpAt, line, opensAt, rounded, upTo } from "../../balance";
import { amountOf } from "../../catalogue";

export const TRIAL_FIGHT = 206_001;
export const TRIAL_SECONDS = 60;
export const inOneFight = (chapter: number) => TRIAL_SECONDS * damageAt(chapter);

/** The chapter at which a player on time gets through a level. */
const levelChapter = line([
  [1, opensAt.guild - 13],
  [40, 45],
  [80, 140],
  [100, 240],
  [120, 300],
]);
/** A hero on time for a level can take so many of its blows. */
const BLOWS = 45;

/** The damage of one fight that ends a level. */
export const markOf = (level: number) => (level === 0 ? 0 : rounded(inOneFight(levelChapter(level))));

export const trialLevels = upTo(120).map((level) => {
  const chapter = levelChapter(level);
  return {
    level,
    healthValue: markOf(level) - markOf(level - 1),
    attcackValue: rounded(defenseAt(chapter) + hpAt(chapter) / BLOWS),
  };
});

export enum Box {
  Normal = 1,
  High = 2,
}

/** With this luck in ten-thousandths a level that brings a normal box brings a high one too. */
export const HIGH_BOX = 1500;

export const boxes = [
  { id: Box.Normal, name: "铜箱", reward: [amountOf("merit", 3)] },
  { id: Box.High, name: "金箱", reward: [amountOf("merit", 5)], later: [amountOf("manuals", 5)] },
];

export const TICKETS = { most: 3, hours: 8 };
