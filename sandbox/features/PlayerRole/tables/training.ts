import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { FIXED_PRICE } from "../../../../src/GamePackage/Game/Modules/PlayerRole/Training/trainingPrice";
import {
  CHAPTERS,
  FURNACE_SHARE,
  goldBetween,
  pointsOf,
  qiPerTraining,
  recoveryAt,
  rounded,
  START,
  TRAINING_LEVELS,
  upTo,
} from "../../../balance";
import { table } from "../../../table";

const { attack, hp, hpRecover, crit, critDamage, doubleAttack, tribleAttack, attackSpeed } = FightAttrType;

/** After so many levels the price list is renewed. */
const BANDS = { long: 20, short: 10 };
/** A new player can pay for two levels. */
const LEAST_PRICE = START.gold / 2;
/** A band adds at least this part of what is there, also while new systems take over their shares. */
const LEAST_GAIN = 0.03;

interface Course {
  length: keyof typeof TRAINING_LEVELS;
  /** The part of the training gold that goes into it. */
  share: number;
  /** All that it has given a player on time by a chapter. Points keep up with the player, chances grow evenly. */
  total: (chapter: number) => number;
}

const chance = (perChapter: number): Course => ({
  length: "short",
  share: 0.06,
  total: (chapter) => perChapter * chapter,
});

const courses: Record<number, Course> = {
  [attack]: { length: "long", share: 0.3, total: (chapter) => pointsOf("training", chapter).attack },
  [hp]: { length: "long", share: 0.3, total: (chapter) => pointsOf("training", chapter).hp },
  [hpRecover]: { length: "long", share: 0.1, total: recoveryAt },
  [crit]: chance(10),
  [critDamage]: chance(50),
  [doubleAttack]: chance(10),
  [tribleAttack]: chance(5),
  [attackSpeed]: chance(20),
};

/** Within a band the price grows by the same factor from level to level; each level adds `gain`, and `qi` to the grade. */
function bandsOf({ length, share, total }: Course) {
  const [levels, band] = [TRAINING_LEVELS[length], BANDS[length]];
  const chapterOf = (level: number) => (CHAPTERS * (level - 1)) / levels;
  const priceOf = (level: number) =>
    Math.max(LEAST_PRICE, share * (1 - FURNACE_SHARE) * goldBetween(chapterOf(level), chapterOf(level + 1)));
  let given = 0;
  return upTo(levels / band).map((number) => {
    const minLevel = (number - 1) * band + 1;
    const first = rounded(priceOf(minLevel));
    const price = first === Number(FIXED_PRICE) ? first + 1 : first;
    const next = Math.max(price, rounded(priceOf(minLevel + band)));
    const due = total(chapterOf(minLevel + band)) - given;
    const gain = rounded(Math.max(band, due, LEAST_GAIN * given) / band);
    given += gain * band;
    return {
      minLevel,
      // The last level is reached, but not paid for.
      maxLevel: Math.min(levels - 1, number * band),
      costGold: String(price),
      costGoldParam: Math.floor(10_000 * (next / price) ** (1 / band)),
      gain,
      qi: qiPerTraining(chapterOf(minLevel)),
    };
  });
}

export const t_Attribute = Object.fromEntries(
  Object.entries(courses).map(([attribute, course]) => [attribute, bandsOf(course)]),
);

/** Which attribute must reach which level first. */
const unlocks: [attribute: number, unlock: number[]][] = [
  [attack, []],
  [hp, []],
  [hpRecover, [hp, 10]],
  [crit, [attack, 30]],
  [critDamage, [crit, 20]],
  [attackSpeed, [attack, 60]],
  [doubleAttack, [critDamage, 50]],
  [tribleAttack, [doubleAttack, 100]],
];

export const t_AttributeUnlock = table({
  key: "att",
  rows: unlocks.map(([att, unlock], i) => ({ att, unlock, sort: i + 1 })),
});
