import { opensAt } from "./featureUnlocks";
import { oneTo, piecewiseLinear, roundToSignificant } from "./mathFunctions";
import { CHAPTERS, CHAPTERS_IN_FIRST_HOUR, chapterAtLevel } from "./progressSpeed";

/** Of the player's strength and gold per chapter, after the first hour. */
export const GROWTH = 1.05;

/** `from`: the chapter with the value `first`. */
export function growing(first: number, afterAnHour: number, from: number) {
  return (chapter: number) =>
    first *
    (afterAnHour / first) **
      ((Math.min(chapter, CHAPTERS_IN_FIRST_HOUR) - from) / (CHAPTERS_IN_FIRST_HOUR - from)) *
    GROWTH ** Math.max(0, chapter - CHAPTERS_IN_FIRST_HOUR);
}

/** Final values. 0.5, the middle of the first chapter, corresponds to player level 1. */
export const attackAt = growing(30, 90_000, 0.5);
export const hpAt = growing(300, 900_000, 0.5);
export const defenseAt = growing(2, 3000, 0.5);
/** HP per second. All of it comes from training. */
export const recoveryAt = (chapter: number) => hpAt(chapter) / 250;

/** Of a typical player of this level. Every player starts with the values of level 1. */
export const heroAttack = (level: number) => roundToSignificant(attackAt(chapterAtLevel(level)));
export const heroHp = (level: number) => roundToSignificant(hpAt(chapterAtLevel(level)));
export const heroDefense = (level: number) => roundToSignificant(defenseAt(chapterAtLevel(level)));

// Attack and HP are the sum of all features' points × (1 + the sum of all bonuses).

/** 0.5 means 50 %. */
export const bonusAt = piecewiseLinear([
  [0, 0],
  [CHAPTERS_IN_FIRST_HOUR, 0.5],
  [130, 3],
  [CHAPTERS, 9],
]);

/** Relative to each other, once all features are unlocked. */
export const pointShares = {
  equipment: 30,
  training: 25,
  grade: 10,
  magicEquipment: 10,
  mount: 5,
  hiddenWeapon: 5,
  backDecoration: 5,
  gems: 5,
  elixirs: 5,
};

export const bonusShares = {
  skills: 15,
  pets: 15,
  talents: 10,
  treasures: 10,
  research: 10,
  contract: 10,
  spirits: 10,
  roles: 5,
  handbook: 5,
  washing: 5,
  breakthrough: 5,
  guild: 5,
  fishing: 4,
  extras: 7,
};

export type PointSystem = keyof typeof pointShares;
export type BonusSystem = keyof typeof bonusShares;
export type System = PointSystem | BonusSystem;

/**
 * Of a feature's planned strength, given when it unlocks, so that players notice it. After `CHAPTERS_TO_SHARE` more
 * chapters it gives all of it.
 */
const FIRST_STEP = 0.4;
export const CHAPTERS_TO_SHARE = 10;

/** Divides a total, such as the player's attack, among the unlocked features. What a feature gives never decreases. */
function divided<S extends System>(shares: Partial<Record<S, number>>, whole: (chapter: number) => number) {
  const systems = Object.keys(shares) as S[];
  const weight = (system: S, chapter: number) => {
    const age = (chapter - opensAt[system]) / CHAPTERS_TO_SHARE;
    return age < 0 ? 0 : (shares[system] ?? 0) * Math.min(1, FIRST_STEP + (1 - FIRST_STEP) * age);
  };
  const curve = (system: S) => {
    let highest = 0;
    return piecewiseLinear(
      oneTo(CHAPTERS + 1 - opensAt[system]).map((step) => {
        const chapter = opensAt[system] + step - 1;
        const all = systems.reduce((sum, other) => sum + weight(other, chapter), 0);
        highest = Math.max(highest, (whole(chapter) * weight(system, chapter)) / all);
        return [chapter, highest];
      }),
    );
  };
  const curves = new Map(systems.map((system) => [system, curve(system)]));
  return (system: S, chapter: number) =>
    chapter < opensAt[system] ? 0 : (curves.get(system)?.(chapter) ?? 0);
}

const attackPoints = divided(pointShares, (chapter) => attackAt(chapter) / (1 + bonusAt(chapter)));
const hpPoints = divided(pointShares, (chapter) => hpAt(chapter) / (1 + bonusAt(chapter)));
/**
 * As a share of the bonus on attack. Small, because only treasures, talents, the guild's talents and rerolled equipment
 * give one.
 */
const DEFENSE_BONUS = 0.035;
const defensePoints = divided(
  { ...pointShares, training: 0 },
  (chapter) => defenseAt(chapter) / (1 + DEFENSE_BONUS * bonusAt(chapter)),
);
const bonuses = divided(bonusShares, bonusAt);

/** Not rounded. */
export const pointsOf = (system: PointSystem, chapter: number) => ({
  attack: attackPoints(system, chapter),
  hp: hpPoints(system, chapter),
  defense: defensePoints(system, chapter),
});

/** On attack and HP, in units of 1/10,000. */
export const bonusOf = (system: BonusSystem, chapter: number) =>
  Math.round(10_000 * bonuses(system, chapter));

/** Bonus on attack, HP or both, in units of 1/10,000. From `ornament` on it is multiplied by the thing's quality. */
export const EXTRAS = {
  careerStage: 290,
  /** Of the second furnace skin. Each further one gives this much more than the one before. */
  furnaceLook: 40,
  /** Profile decoration, such as an avatar frame. */
  ornament: 10,
  outfitLevel: 12,
  /** A companion with stars: with one star, and for each further star. */
  senior: 12,
  seniorStar: 4,
};

/**
 * In units of 1/10,000. A typical player has no blessings: after a free half hour of each, they need a video or money.
 */
export const BLESSINGS = {
  gold: { first: 2000, step: 200 },
  attack: { first: 1000, step: 50 },
  skillDamage: { first: 1500, step: 150 },
};
export const VIP_LEVEL_BONUS = 50;
