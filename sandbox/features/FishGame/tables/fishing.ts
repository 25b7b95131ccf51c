import { bonusAttributes } from "../../../attributes";
import {
  bonusOf,
  CHAPTERS,
  FISH_STARS,
  FISHING,
  fishBonus,
  fishPrice,
  oneTo,
  ROD_LEVELS,
  upgradeSteps,
} from "../../../balance";
import { amountOf } from "../../../catalogue";
import { byTwoColumns, table } from "../../../table";
import { GREEN, RED } from "../gauge";
import { allFish, BAITS, contest, waters } from "../species";

/** On the gauge from 0 to 100; `green` lands the fish and `red` loses it. */
export const t_FishConst = table({
  key: "id",
  refers: { itemId1: "t_item", itemId2: "t_item" },
  check({ green: [green], red: [red], escapeTime }) {
    // Played by itself, the gauge rests 20 below the green's end; and the struggle must be over before a fish can escape.
    if (green.end - green.start < 20) return "automatic fishing never rests in so narrow a green";
    if (red.start < green.end) return "a fish would be landed and lost at once";
    return escapeTime < 5 && "no fish has so little patience";
  },
  rows: [
    {
      id: 0,
      itemId1: BAITS.worm,
      itemId2: BAITS.hopper,
      escapeTime: 10,
      minTime: 2,
      maxTime: 5,
      increase: 40,
      decrease1: 15,
      decrease2: 40,
      green: [GREEN],
      red: [RED],
    },
  ],
});

/** By a fish's quality: the seconds in the green that land it, those in the red that lose it, and how often it fights at all. */
export const t_FishQTE = table({
  key: "quality",
  rows: oneTo(7).map((quality) => ({
    quality,
    successTime: 1.5 + quality * 0.35,
    failureTime: 1.75 - quality * 0.125,
    chance: Math.min(10_000, 1500 * quality),
  })),
});

export const t_FishPlace = table({
  key: "id",
  rows: waters.map(({ id, name, rod }) => ({
    id,
    name,
    unlockLevel: rod,
    dayScene: `fish_${id}_day`,
    nightScene: `fish_${id}_night`,
    dayWave: "day",
    nightWave: "night",
  })),
});

const steps = upgradeSteps("fishing", ROD_LEVELS, "fishCoins", { gives: FISHING.shares.rod });

/** `fishId` is the price of the next level, `attribute` all that the rod gives at this one. */
export const t_FishLevel = table({
  key: "level",
  rows: steps.map(({ step, bonus }, i) => ({
    level: step,
    fishId: steps[i + 1] ? [amountOf("fishCoins", steps[i + 1].price)] : [],
    attribute: bonusAttributes(bonus),
  })),
});

export const t_FishActivity = table({
  key: "id",
  refers: { id: "t_item" },
  rows: [{ id: BAITS.golden }, { id: BAITS.silver }],
});

/** How often a fish bites beside the others of its place, by its quality. */
const RARITY: Record<number, number> = { 2: 10, 3: 8, 4: 6, 5: 4, 6: 2, 7: 1 };

export const t_FishWeight = table({
  key: "id",
  refers: { id: "t_item" },
  rows: allFish.map(({ code, color }) => ({
    id: code,
    quality: color,
    weight: RARITY[color],
    placeId: waters.find(({ fish }) => fish.some((one) => one.code === code))?.id ?? 0,
  })),
});

const kinds = waters.flatMap(({ fish }) => fish).length;

/** By fish and star: the attribute with its least and its largest value, and what the fish is sold for. */
export const t_Fish = byTwoColumns(
  allFish.flatMap(({ code, attribute }) =>
    oneTo(FISH_STARS).map((star) => {
      const from = Math.round(fishBonus(star - 0.4, kinds));
      return {
        id: code,
        star,
        attMax: [attribute, from, Math.round(fishBonus(star + 0.4, kinds))],
        sellReward: [amountOf("fishCoins", Math.round(fishPrice(star)))],
      };
    }),
  ),
  "id",
  "star",
);

export const t_FishWiki = byTwoColumns(
  [...waters, contest].flatMap(({ group, fish }) =>
    fish.map(({ code, rod }, i) => ({ group, id: i + 1, fishId: code, lock: rod })),
  ),
  "group",
  "id",
);

/** What the waters carry of the sets' share: the further out, the more. */
const SET_PARTS = [1 / 6, 1 / 3, 1 / 2];

/** Every fish of a water, and every king. The kings' reward is beyond what a player on time has. */
export const t_FishWikiAtt = byTwoColumns(
  waters.flatMap(({ group }, i) =>
    [1, FISH_STARS].map((star, place) => ({
      group,
      id: place + 1,
      star,
      att: bonusAttributes(Math.round(SET_PARTS[i] * FISHING.shares.sets * bonusOf("fishing", CHAPTERS))),
    })),
  ),
  "group",
  "id",
);

/** Contest points by star. */
export const t_FishPoint = table({
  key: "star",
  rows: oneTo(FISH_STARS).map((star) => ({ star, point: star === FISH_STARS ? 60 : 4 + 2 * star })),
});

export const t_FishIndex = table({
  key: "id",
  refers: { id: "t_item" },
  rows: contest.fish.map(({ code }) => ({ id: code })),
});
