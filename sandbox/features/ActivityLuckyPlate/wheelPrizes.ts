/** Most of the twelve prizes grow with the server's age. */
import type { ResourceAmount } from "#rules";
import { goldPerMinute, incomePerDay, type ResourceName } from "../../balance";
import { amountOf, type Good, itemAmount } from "../../currenciesAndMaterials";

/** Value of a prize, as a share of a day's income. */
const [ORDINARY, GREAT] = [1 / 40, 1 / 8];

/**
 * Gold prizes are money bags, worth some minutes of the winner's own income. No fixed amount would suit everybody,
 * because new players also join old servers.
 */
export const MONEYBAG = { code: 70_021, minutes: 15 };

/** `chapter`: the last one that the player has won. */
export const contentsAt = (chapter: number, prize: ResourceAmount) =>
  prize.code === MONEYBAG.code
    ? amountOf("gold", Number(prize.amount) * MONEYBAG.minutes * goldPerMinute(chapter))
    : prize;

function prize(good: Good & ResourceName, part: number, chapter: number) {
  const amount = (whole: number) => Math.max(1, Math.round(whole * part));
  const day = incomePerDay(good, chapter);
  if (good !== "gold") return amountOf(good, amount(day));
  return itemAmount(MONEYBAG.code, amount(day / (goldPerMinute(chapter) * MONEYBAG.minutes)));
}

/** Odds in ten-thousandths. */
type Place = [good: Good & ResourceName, odds: number, part?: number];

/** Only materials that are already available when the wheel is unlocked. */
// biome-ignore format: a table
const places = (fourth: Place, tenth: Place): Place[] => [
  ["gold", 150, GREAT], ["skillTickets", 1150], ["ore", 1050], fourth,
  ["petTickets", 1150], ["gold", 700], ["stamina", 150, GREAT], ["oldCoins", 1050],
  ["heroPills", 1150], tenth, ["mountFeed", 1050], ["stamina", 700],
];

const early = places(["furnaceHaste", 650], ["researchHaste", 1050]);
const later = places(["crystals", 650], ["contractPoints", 1050]);

/** `days`: since the server opened; `chapter`: one that players with normal progress reach in that time. */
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

/** Free turns and turns for a video per day, and the seconds between two turns. */
export const TURNS = { times: 3, advTimes: 2, cd: 5 * 60 };
