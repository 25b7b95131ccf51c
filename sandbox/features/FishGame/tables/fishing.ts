import { bonusAttributes } from "../../../attributesFromBalance";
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
import { amountOf } from "../../../currenciesAndMaterials";
import { byTwoColumns, table } from "../../../table";
import { allFish, BAITS, contest, waters } from "../fishKindsPlacesAndBaits";
import { GREEN, RED } from "../lineTensionZones";

/**
 * The line tension gauge goes from 0 to 100. Time in the `green` zone catches the fish, time in the `red` zone loses
 * it.
 */
export const t_FishConst = table({
  key: "id",
  refers: { itemId1: "t_item", itemId2: "t_item" },
  check({ green: [green], red: [red], escapeTime }) {
    if (green.end - green.start < 20)
      return "`green` must be at least 20 wide, or automatic fishing can't stay in it";
    if (red.start < green.end) return "`red` must start above the end of `green`";
    return (
      escapeTime < 5 &&
      "`escapeTime` must be at least 5 seconds, or the fish escapes during the bite's animation"
    );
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

/** Times in seconds. `chance`: that the gauge is needed at all, in ten-thousandths. */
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

/** Levels of the rod. `fishId`: price of the next level. `attribute`: the total bonus at this level. */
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

/** By quality, among the fish of one place. */
const BITE_FREQUENCY: Record<number, number> = { 2: 10, 3: 8, 4: 6, 5: 4, 6: 2, 7: 1 };

export const t_FishWeight = table({
  key: "id",
  refers: { id: "t_item" },
  rows: allFish.map(({ code, color }) => ({
    id: code,
    quality: color,
    weight: BITE_FREQUENCY[color],
    placeId: waters.find(({ fish }) => fish.some((one) => one.code === code))?.id ?? 0,
  })),
});

const kinds = waters.flatMap(({ fish }) => fish).length;

/** `attMax`: the attribute, and its lowest and highest bonus. */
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

/** Share of each fishing place in the total bonus for complete sets of fish. */
const SET_PARTS = [1 / 6, 1 / 3, 1 / 2];

/**
 * Bonuses for catching every fish of a place, and for catching every one with the highest number of stars. The latter
 * is extra: normal progress isn't expected to reach it.
 */
export const t_FishWikiAtt = byTwoColumns(
  waters.flatMap(({ group }, i) =>
    [1, FISH_STARS].map((star, index) => ({
      group,
      id: index + 1,
      star,
      att: bonusAttributes(Math.round(SET_PARTS[i] * FISHING.shares.sets * bonusOf("fishing", CHAPTERS))),
    })),
  ),
  "group",
  "id",
);

/** In the fishing contest. */
export const t_FishPoint = table({
  key: "star",
  rows: oneTo(FISH_STARS).map((star) => ({ star, point: star === FISH_STARS ? 60 : 4 + 2 * star })),
});

export const t_FishIndex = table({
  key: "id",
  refers: { id: "t_item" },
  rows: contest.fish.map(({ code }) => ({ id: code })),
});
