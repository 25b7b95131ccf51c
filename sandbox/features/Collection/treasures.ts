/*
 * Turns the skill catalogue into a flat list of treasures and derives their bonuses and prices
 * from the balance. All tables are computed once, on import, in the order written, because the
 * last bonus and the prices depend on the number of treasures. `plannedTreasures` reads the bonus
 * curve backwards, from the bonus planned for a chapter to a level and a number of treasures.
 */
import {
  bonusOf,
  CHAPTERS,
  chapterOfStep,
  exponentialCurve,
  incomeBetween,
  incomePerDay,
  oneTo,
  opensAt,
  stepAt,
  TREASURES,
} from "../../balance";
import { TREASURE_SKILLS } from "../Battle/skills/catalogue";

export const treasures = TREASURE_SKILLS.flatMap(({ mainType, name: kind, skills }) =>
  skills.map((skill, i) => {
    // `i` restarts with each main type: the third skill of type 2 gets id 203 and item 58203. Ids
    // stay distinct up to 100 skills in a type.
    const id = 100 * mainType + i + 1;
    return { id, item: 58_000 + id, mainType, kind, skill, quality: skill.rank ?? 1 };
  }),
);

export const LEVELS = TREASURES.levels;
const { firstBonus: FIRST_BONUS, findShare: FIND_SHARE } = TREASURES;
/**
 * An equal share for each treasure of the bonus planned for the last chapter. `bonusAtLevel` rises
 * in a straight line from `FIRST_BONUS` at level 1 to this at the highest level.
 */
const LAST_BONUS = bonusOf("treasures", CHAPTERS) / treasures.length;

/** On attack. The bonus on hit points is the same. */
export const bonusAtLevel = (level: number) =>
  Math.round(FIRST_BONUS + ((LAST_BONUS - FIRST_BONUS) * (level - 1)) / (LEVELS - 1));

const levelChapter = chapterOfStep("treasures", LEVELS);

export function plannedTreasures(chapter: number) {
  const level = stepAt(levelChapter, LEVELS, chapter);
  // Level 0 gives 0 at once, without a division. Otherwise a planned bonus of 1000 at 300 for each
  // treasure gives 3.33, rounded to 3.
  const found = level && Math.round(bonusOf("treasures", chapter) / bonusAtLevel(level));
  return { level, found: Math.min(treasures.length, found) };
}

/** They add up to `total` or slightly more. */
function prices(steps: number, first: number, total: number) {
  // Raises the last price by 2% a round until the sum is enough. `first` must be above 0, or
  // `last` would never grow and the loop never end.
  for (let last = first; ; last *= 1.02) {
    const all = oneTo(steps).map(exponentialCurve(first, last, steps));
    if (all.reduce((sum, price) => sum + price) >= total) return all;
  }
}

const firstDay = incomePerDay("oldCoins", opensAt.treasures);
const allCoins = incomeBetween("oldCoins", opensAt.treasures, CHAPTERS);

/**
 * The share of coins not spent here is split evenly between the treasures for `levelPrices`, so
 * the two tables together use up about the whole income.
 */
export const findPrices = prices(treasures.length, firstDay / 17, FIND_SHARE * allCoins);
/** The first one is for reaching level 2. */
export const levelPrices = prices(
  LEVELS - 1,
  firstDay / 50,
  ((1 - FIND_SHARE) * allCoins) / treasures.length,
);
