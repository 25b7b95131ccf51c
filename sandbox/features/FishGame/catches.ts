/*
 * Decides which fish bites, how good it is and what else it brings. `rollFish` draws a species
 * from `bitesAt`, then a star level, then a share within that level, and `fishOf` turns these into
 * weight and attribute value without any chance of its own. All randomness comes from the `Dice`
 * passed in.
 */
import { type Dice, measure, type Player, type ResourceAmount } from "#rules";
import { FISH_STARS, FISHING, gemChance, gemsFoundAt, sourceShare, starChances } from "../../balance";
import { amountOf, itemAmount } from "../../currenciesAndMaterials";
import { gems, gemTypes } from "../Equip/gemCatalogue";
import { allFish, BAITS, contest, waters } from "./fishKindsPlacesAndBaits";

export type Fish = Records["FishRecord"];

/**
 * Per kilo. Weights are stored as whole numbers, and a fish of 0.02 kilos still gets 200.
 */
const WEIGHT_UNITS = 10_000;

/** `weight`: relative chance, not the fish's weight. */
export function bitesAt(player: Player, place: number, bait: number, rod: number) {
  // A contest bait overrides the place. An unknown place gives an empty list.
  const water = isContestBait(bait) ? contest : waters.find(({ id }) => id === place);
  return (water?.fish ?? [])
    .filter((one) => one.rod <= rod)
    .map((one) => ({ ...one, weight: player.row("t_FishWeight", one.code).weight }));
}

export const isContestBait = (bait: number) => bait === BAITS.golden || bait === BAITS.silver;

export const chancesOf = (rod: number, bait: number) => starChances(rod, bait !== BAITS.worm);

export function rollFish(player: Player, random: Dice, place: number, bait: number, rod: number): Fish {
  const { code } = random.pick(bitesAt(player, place, bait, rod), ({ weight }) => weight);
  const chances = chancesOf(rod, bait);
  return fishOf(
    player,
    code,
    random.pick(
      chances.map((_, i) => i + 1),
      (_, i) => chances[i],
    ),
    random.next(),
  );
}

/** `share`: the fish's value within its star level, from 0 to 1. */
export function fishOf(player: Player, fishId: number, star: number, share: number): Fish {
  // The weight grows by an equal factor per star, not by an equal amount. A fish of 0.2 to 2 kilos
  // weighs about 0.63 halfway up, stored as 6325.
  const [minKilos, maxKilos] = allFish.find(({ code }) => code === fishId)?.kilos ?? [1, 1];
  const [, from, to] = player.row("t_Fish", fishId)[star].attMax;
  const kilos = minKilos * (maxKilos / minKilos) ** ((star - 1 + share) / FISH_STARS);
  return {
    fishId,
    star,
    weight: Math.round(WEIGHT_UNITS * kilos),
    attVal: Math.round(from + share * (to - from)),
  };
}

/** For a fish that the player sells. */
export function rollItemInFish(player: Player, random: Dice): ResourceAmount[] {
  const chapter = measure(player, "ChapterPass");
  const { level, amount } = gemsFoundAt(chapter);
  const daily = amount * gemTypes.length * sourceShare("gems", "fishing", chapter);
  // A fish holds one item at most: the hopper is only rolled for when there is no gem.
  if (random.happens(gemChance(daily)))
    return [itemAmount(random.pick(gems.filter((gem) => gem.level === level)).code)];
  return random.happens(FISHING.hopper) ? [itemAmount(BAITS.hopper)] : [];
}

/**
 * Rounding could give 0 for a cheap fish, so at least one coin is paid.
 */
export const rewardForKeeping = (price: ResourceAmount) => [
  amountOf("fishCoins", Math.max(1, Math.round(Number(price.amount) * FISHING.keptPays))),
];
