/** The elixirs: three kinds in six grades. Idle time brings those of every grade that the player has come to. */
import {
  CHAPTERS,
  DAILY_PLAY_MINUTES,
  idleStudiedAt,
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

/** The grades share the chapters evenly; one beyond the last begins at the end. */
const chapterOfGrade = (grade: number) =>
  Math.round(opensAt.elixirs + ((CHAPTERS - opensAt.elixirs) * (grade - 1)) / GRADE_NAMES.length);

export const grades = GRADE_NAMES.map((name, i) => ({ grade: i + 1, name, from: chapterOfGrade(i + 1) }));

/** How many a day brings of each elixir that is found at a chapter. */
export function eachPerDay(chapter: number) {
  const found = KINDS.length * grades.filter(({ from }) => from <= chapter).length;
  return found && Math.max(1, Math.round(incomePerDay("elixirs", chapter) / found));
}

/** The idle chest fills while the game is played, too, and no elixir is used up before the last day. */
const WHILE_PLAYING = DAILY_PLAY_MINUTES / MAX_IDLE_MINUTES;

/** How many of one elixir a player on time finds between two chapters. */
export function foundBetween(from: number, to: number) {
  const days = (chapter: number) => (minutesUntil(chapter + 1) - minutesUntil(chapter)) / MINUTES_A_DAY;
  const chapters = oneTo(Math.max(0, to - from)).map((i) => from + i - 1);
  const found = (chapter: number) => eachPerDay(chapter) * idleStudiedAt(chapter) * days(chapter);
  return Math.floor(chapters.reduce((sum, chapter) => sum + found(chapter), 0));
}

/** By grade: each makes up what the lower ones lack of the elixirs' share when the next begins. */
function worthsOf(points: (typeof KINDS)[number]["points"]) {
  const worths: number[] = [];
  for (const { grade, from } of grades) {
    const end = chapterOfGrade(grade + 1);
    const given = worths.reduce((sum, worth, i) => sum + worth * foundBetween(grades[i].from, end), 0);
    worths.push(roundToSignificant((pointsOf("elixirs", end)[points] - given) / foundBetween(from, end)));
  }
  return worths;
}

export const elixirs = KINDS.flatMap((kind, place) =>
  worthsOf(kind.points).map((worth, i) => ({
    ...kind,
    ...grades[i],
    code: 54_001 + 10 * i + place,
    name: grades[i].name + kind.name,
    quality: FIRST_QUALITY + i,
    worth,
    limit: Math.round((1 + WHILE_PLAYING) * foundBetween(grades[i].from, CHAPTERS)),
  })),
).sort((a, b) => a.code - b.code);
