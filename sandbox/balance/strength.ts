/** How strong a player on time is, and where that comes from. */
import { oneTo, piecewiseLinear, roundToSignificant } from "./curves";
import { opensAt } from "./openings";
import { CHAPTERS, chapterAtLevel, FIRST_HOUR } from "./pace";

/** After the first hour strength and gold grow by this factor with each chapter. */
export const GROWTH = 1.05;

/** From `first` at chapter `from` fast to `afterAnHour`, and on by `GROWTH`. */
export function growing(first: number, afterAnHour: number, from: number) {
  return (chapter: number) =>
    first *
    (afterAnHour / first) ** ((Math.min(chapter, FIRST_HOUR) - from) / (FIRST_HOUR - from)) *
    GROWTH ** Math.max(0, chapter - FIRST_HOUR);
}

/** Final values at a chapter. Level 1 stands in the middle of the first. */
export const attackAt = growing(30, 90_000, 0.5);
export const hpAt = growing(300, 900_000, 0.5);
export const defenseAt = growing(2, 3000, 0.5);
/** Hit points that come back each second; training gives them all. */
export const recoveryAt = (chapter: number) => hpAt(chapter) / 250;

/** The same by level; everybody starts with the values of level 1. */
export const heroAttack = (level: number) => roundToSignificant(attackAt(chapterAtLevel(level)));
export const heroHp = (level: number) => roundToSignificant(hpAt(chapterAtLevel(level)));
export const heroDefense = (level: number) => roundToSignificant(defenseAt(chapterAtLevel(level)));

// Where it comes from: attack and life are points × (1 + bonus)

/** The whole bonus; 0.5 is 50 %. */
export const bonusAt = piecewiseLinear([
  [0, 0],
  [FIRST_HOUR, 0.5],
  [130, 3],
  [CHAPTERS, 9],
]);

/** The systems' shares beside each other, once everything is open. */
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

/** A system gives this part of its share when it opens, so that the opening shows, and all of it so many chapters later. */
const FIRST_STEP = 0.4;
export const CHAPTERS_TO_SHARE = 10;

/** What each system carries of a whole, chapter by chapter. The open ones carry the rest, and none gives anything back. */
function divided<S extends System>(shares: Partial<Record<S, number>>, whole: (chapter: number) => number) {
  const systems = Object.keys(shares) as S[];
  const weight = (system: S, chapter: number) => {
    const age = (chapter - opensAt[system]) / CHAPTERS_TO_SHARE;
    return age < 0 ? 0 : (shares[system] ?? 0) * Math.min(1, FIRST_STEP + (1 - FIRST_STEP) * age);
  };
  const course = (system: S) => {
    let most = 0;
    return piecewiseLinear(
      oneTo(CHAPTERS + 1 - opensAt[system]).map((step) => {
        const chapter = opensAt[system] + step - 1;
        const all = systems.reduce((sum, other) => sum + weight(other, chapter), 0);
        most = Math.max(most, (whole(chapter) * weight(system, chapter)) / all);
        return [chapter, most];
      }),
    );
  };
  const courses = new Map(systems.map((system) => [system, course(system)]));
  return (system: S, chapter: number) =>
    chapter < opensAt[system] ? 0 : (courses.get(system)?.(chapter) ?? 0);
}

const attackPoints = divided(pointShares, (chapter) => attackAt(chapter) / (1 + bonusAt(chapter)));
const hpPoints = divided(pointShares, (chapter) => hpAt(chapter) / (1 + bonusAt(chapter)));
/** Defense can't be trained, and only treasures, talents and washing give it a bonus: this part of that of attack. */
const DEFENSE_BONUS = 0.035;
const defensePoints = divided(
  { ...pointShares, training: 0 },
  (chapter) => defenseAt(chapter) / (1 + DEFENSE_BONUS * bonusAt(chapter)),
);
const bonuses = divided(bonusShares, bonusAt);

/** All that a system gives a player on time at a chapter, as `attack`, `hp` and `defense`. Not rounded. */
export const pointsOf = (system: PointSystem, chapter: number) => ({
  attack: attackPoints(system, chapter),
  hp: hpPoints(system, chapter),
  defense: defensePoints(system, chapter),
});

/** All that a system gives a player on time at a chapter, as `attackPercent` and again as `hpPercent`, in ten-thousandths. */
export const bonusOf = (system: BonusSystem, chapter: number) =>
  Math.round(10_000 * bonuses(system, chapter));

/**
 * What the small things give, which together are the `extras`, in ten-thousandths of attack and life: each stage of the
 * career, each further look of the furnace, and for each step of their quality an ornament, a level of an outfit, and a
 * senior companion with each further star.
 */
export const EXTRAS = {
  careerStage: 290,
  furnaceLook: 40,
  ornament: 10,
  outfitLevel: 12,
  senior: 12,
  seniorStar: 4,
};

/**
 * Blessings are had for a video, so a player on time has none. At their last levels they and the VIP level, which grows
 * with them, put a player less than five chapters ahead.
 */
export const BLESSINGS = {
  gold: { first: 2000, step: 200 },
  attack: { first: 1000, step: 50 },
  skillDamage: { first: 1500, step: 150 },
};
export const VIP_LEVEL_BONUS = 50;
