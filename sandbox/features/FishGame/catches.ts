/** What bites: which fish, how good it is, and what comes with it. */
import { type Dice, measure, type Player, type ResourceAmount } from "#rules";
import { FISH_STARS, FISHING, gemChance, gemsFoundAt, sourceShare, starChances } from "../../balance";
import { amountOf, itemAmount } from "../../catalogue";
import { gems, gemTypes } from "../Equip/gems";
import { allFish, BAITS, contest, waters } from "./species";

export type Fish = Records["FishRecord"];

const WEIGHT_UNITS = 10_000;

/** The fish that bite at a place, each with its weight among them. The contest's come to its own baits. */
export function bitesAt(player: Player, place: number, bait: number, rod: number) {
  const water = isContestBait(bait) ? contest : waters.find(({ id }) => id === place);
  return (water?.fish ?? [])
    .filter((one) => one.rod <= rod)
    .map((one) => ({ ...one, weight: player.row("t_FishWeight", one.code).weight }));
}

export const isContestBait = (bait: number) => bait === BAITS.golden || bait === BAITS.silver;

/** All baits but the worm are worth a grasshopper. */
export const chancesOf = (rod: number, bait: number) => starChances(rod, bait !== BAITS.worm);

export function rollFish(player: Player, luck: Dice, place: number, bait: number, rod: number): Fish {
  const { code } = luck.pick(bitesAt(player, place, bait, rod), ({ weight }) => weight);
  const chances = chancesOf(rod, bait);
  return fishOf(
    player,
    code,
    luck.pick(
      chances.map((_, i) => i + 1),
      (_, i) => chances[i],
    ),
    luck.next(),
  );
}

/** The larger among those of a star are the better ones. */
export function fishOf(player: Player, fishId: number, star: number, share: number): Fish {
  const [least, most] = allFish.find(({ code }) => code === fishId)?.kilos ?? [1, 1];
  const [, from, to] = player.row("t_Fish", fishId)[star].attMax;
  const kilos = least * (most / least) ** ((star - 1 + share) / FISH_STARS);
  return {
    fishId,
    star,
    weight: Math.round(WEIGHT_UNITS * kilos),
    attVal: Math.round(from + share * (to - from)),
  };
}

/** Now and then a fish that is sold has a gem or a grasshopper in its belly. */
export function findIn(player: Player, luck: Dice): ResourceAmount[] {
  const chapter = measure(player, "ChapterPass");
  const { level, amount } = gemsFoundAt(chapter);
  const daily = amount * gemTypes.length * sourceShare("gems", "fishing", chapter);
  if (luck.happens(gemChance(daily)))
    return [itemAmount(luck.pick(gems.filter((gem) => gem.level === level)).code)];
  return luck.happens(FISHING.hopper) ? [itemAmount(BAITS.hopper)] : [];
}

/** What a fish pays that the player keeps. */
export const rewardForKeeping = (price: ResourceAmount) => [
  amountOf("fishCoins", Math.max(1, Math.round(Number(price.amount) * FISHING.keptPays))),
];
