/** What lies on the wheel: twelve prizes, which grow with the world's age. */
import type { ResourceAmount } from "#rules";
import { goldPerMinute, type Income, incomePerDay } from "../../balance";
import { amountOf, type Good, itemAmount } from "../../catalogue";

/** An ordinary prize is this part of a day's income; two places hold more, and seldom win. */
const [ORDINARY, GREAT] = [1 / 40, 1 / 8];

/**
 * What gold is worth doubles within days, and a newcomer may come to an old world. So it lies there in bags, each with so
 * many minutes of the winner's own chapter.
 */
export const MONEYBAG = { code: 70_021, minutes: 15 };

/** What a prize is to who has won that chapter. */
export const contentsAt = (chapter: number, prize: ResourceAmount) =>
  prize.code === MONEYBAG.code
    ? amountOf("gold", Number(prize.amount) * MONEYBAG.minutes * goldPerMinute(chapter))
    : prize;

function prize(good: Good & Income, part: number, chapter: number) {
  const amount = (whole: number) => Math.max(1, Math.round(whole * part));
  const day = incomePerDay(good, chapter);
  if (good !== "gold") return amountOf(good, amount(day));
  return itemAmount(MONEYBAG.code, amount(day / (goldPerMinute(chapter) * MONEYBAG.minutes)));
}

/** In the order of the places: what is there, and how often it comes, in ten-thousandths. */
type Place = [good: Good & Income, odds: number, part?: number];

/** All of this is in use when the wheel opens. */
// biome-ignore format: a table
const places = (third: Place, sixth: Place): Place[] => [
  ["gold", 150, GREAT], ["skillTickets", 1150], ["ore", 1050], third,
  ["petTickets", 1150], ["gold", 700], ["stamina", 150, GREAT], ["oldCoins", 1050],
  ["heroPills", 1150], sixth, ["mountFeed", 1050], ["stamina", 700],
];

const early = places(["furnaceHaste", 650], ["researchHaste", 1050]);
const later = places(["crystals", 650], ["contractPoints", 1050]);

/** `days` are those of the world, `chapter` is where a player on time stands in them. */
export const wheels = [
  { days: [1, 7], chapter: 60, places: early },
  { days: [8, 14], chapter: 130, places: later },
  { days: [15, 29], chapter: 210, places: later },
  { days: [30, 44], chapter: 255, places: later },
  { days: [45, 100_000], chapter: 285, places: later },
].map(({ days, chapter, places }, i) => ({
  poolId: i + 1,
  days,
  prizes: places.map(([good, odds, part = ORDINARY]) => ({ odds, reward: prize(good, part, chapter) })),
}));

/** Turns a day for nothing, and for a video; so many seconds lie between two. */
export const TURNS = { times: 3, advTimes: 2, cd: 5 * 60 };
