/** Players get elixirs as idle rewards, in all grades that their chapter has unlocked. */
import {
  CHAPTERS,
  DAILY_PLAY_MINUTES,
  idleItemFactorAt,
  incomePerDay,
  MAX_IDLE_MINUTES,
  MINUTES_A_DAY,
  minutesUntil,
  oneTo,
  opensAt,
  pointsOf,
  roundToSignificant,
} from "../../balance";

export const KINDS = [
  { points: "attack", name: "烈阳丹", raises: "攻击" },
  { points: "hp", name: "长青丹", raises: "生命" },
  { points: "defense", name: "磐石丹", raises: "防御" },
] as const;

const GRADE_NAMES = ["一转", "二转", "三转", "四转", "五转", "六转"];
const FIRST_QUALITY = 2;

/** That unlocks the grade. For the grade after the last one this is the last chapter. */
const chapterOfGrade = (grade: number) =>
  Math.round(opensAt.elixirs + ((CHAPTERS - opensAt.elixirs) * (grade - 1)) / GRADE_NAMES.length);

export const grades = GRADE_NAMES.map((name, i) => ({ grade: i + 1, name, from: chapterOfGrade(i + 1) }));

/** Of each unlocked elixir, without bonuses from research. */
export function eachPerDay(chapter: number) {
  const unlockedCount = KINDS.length * grades.filter(({ from }) => from <= chapter).length;
  return unlockedCount && Math.max(1, Math.round(incomePerDay("elixirs", chapter) / unlockedCount));
}

/**
 * Players get more elixirs than planned by this share, because idle rewards also accumulate while they are playing. The
 * maximum of each elixir is higher by as much, so that players can use all they get.
 */
const EXTRA_WHILE_PLAYING = DAILY_PLAY_MINUTES / MAX_IDLE_MINUTES;

/** Of each elixir, by a player with normal progress. */
export function foundBetween(from: number, to: number) {
  const days = (chapter: number) => (minutesUntil(chapter + 1) - minutesUntil(chapter)) / MINUTES_A_DAY;
  const chapters = oneTo(Math.max(0, to - from)).map((i) => from + i - 1);
  const found = (chapter: number) => eachPerDay(chapter) * idleItemFactorAt(chapter) * days(chapter);
  return Math.floor(chapters.reduce((sum, chapter) => sum + found(chapter), 0));
}

/**
 * What one elixir of each grade adds to the attribute. Whenever players reach a new grade, all elixirs that they have
 * found until then add up to the planned strength.
 */
function worthsOf(points: (typeof KINDS)[number]["points"]) {
  const worths: number[] = [];
  for (const { grade, from } of grades) {
    const end = chapterOfGrade(grade + 1);
    const given = worths.reduce((sum, worth, i) => sum + worth * foundBetween(grades[i].from, end), 0);
    worths.push(roundToSignificant((pointsOf("elixirs", end)[points] - given) / foundBetween(from, end)));
  }
  return worths;
}

export const elixirs = KINDS.flatMap((kind, index) =>
  worthsOf(kind.points).map((worth, i) => ({
    ...kind,
    ...grades[i],
    code: 54_001 + 10 * i + index,
    name: grades[i].name + kind.name,
    quality: FIRST_QUALITY + i,
    worth,
    limit: Math.round((1 + EXTRA_WHILE_PLAYING) * foundBetween(grades[i].from, CHAPTERS)),
  })),
).sort((a, b) => a.code - b.code);
