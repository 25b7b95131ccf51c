/** How strong a player on time is, where that comes from, and what the monsters set against it. */
import { line, rounded, upTo } from "./curves";
import { opensAt } from "./openings";
import { CHAPTERS, chapterAtLevel, FIRST_HOUR, minutesUntil } from "./pace";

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
export const heroAttack = (level: number) => rounded(attackAt(chapterAtLevel(level)));
export const heroHp = (level: number) => rounded(hpAt(chapterAtLevel(level)));
export const heroDefense = (level: number) => rounded(defenseAt(chapterAtLevel(level)));

// Where it comes from: attack and life are points × (1 + bonus)

/** The whole bonus; 0.5 is 50 %. */
export const bonusAt = line([
  [0, 0],
  [FIRST_HOUR, 0.5],
  [130, 3],
  [CHAPTERS, 9],
]);

/** Shares in percent, once everything is open. */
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
    return line(
      upTo(CHAPTERS + 1 - opensAt[system]).map((step) => {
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
/** Defense can't be trained, and has no bonus. */
const defensePoints = divided({ ...pointShares, training: 0 }, defenseAt);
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

/** What the worn skills together, and the pets together, add to the hero's own blows. */
export const SKILL_DAMAGE = 0.25;
export const PET_DAMAGE = 0.25;
/** Critical hits, double hits and dodging stay below this from all sources together, in ten-thousandths. */
export const MOST_CHANCE = 6000;
/** Critical and double hits and a quicker arm add this factor with each chapter. */
const LUCK = 1.005;

/** Damage a second; the hero strikes once a second. */
export function damageAt(chapter: number) {
  const helpers = (chapter > opensAt.skills ? SKILL_DAMAGE : 0) + (chapter > opensAt.pets ? PET_DAMAGE : 0);
  return attackAt(chapter) * (1 + helpers) * LUCK ** chapter;
}

// The monsters

/** A chapter's waves, and what its boss is worth in common monsters. */
export const WAVES = [3, 4, 4];
export const BOSS = { hp: 10, attack: 2.2, seconds: 120 };
const MONSTERS = WAVES.reduce((sum, count) => sum + count);
/** Seconds of a chapter in which nobody fights. */
const MARCH = 8;

/** Seconds that a player on time needs for a common monster. After the first hour fights get no longer. */
export function secondsPerMonster(chapter: number) {
  const timed = Math.max(1, Math.min(chapter, FIRST_HOUR));
  return (60 * (minutesUntil(timed) - minutesUntil(timed - 1)) - MARCH) / (MONSTERS + BOSS.hp);
}

/** A chapter is fought on the way from the strength of the one before to its own. */
const during = (chapter: number) => chapter - 0.5;

/** A common monster that suits a player on time. Other fights scale it: a foe that lasts 20 s has `20 * damageAt(c)`. */
export const monsterHp = (chapter: number) =>
  rounded(damageAt(during(chapter)) * secondsPerMonster(chapter), 3);

/** Beaten one by one, the monsters of the waves together live as long as 26 single ones, and strike once a second. */
const LIFETIMES = WAVES.reduce((sum, count) => sum + (count * (count + 1)) / 2, 0);
/** The part of the player's hit points that the waves cost, beyond what comes back meanwhile. */
const WAVES_COST = 0.25;

export function monsterAttack(chapter: number) {
  const seconds = secondsPerMonster(chapter);
  const harm = WAVES_COST * hpAt(during(chapter)) + MONSTERS * seconds * recoveryAt(during(chapter));
  return rounded(defenseAt(during(chapter)) + harm / (LIFETIMES * seconds), 3);
}
