import { ownedAmount as held, mergeAmounts, moneyAmount, type Player, type ResourceAmount } from "#rules";
import { amountOf, goods } from "../../currenciesAndMaterials";
import { isUnlocked, nextLevelOf, researchState, secondsFor } from "./researchState";

export const SECONDS_OF_HASTE = 60 * (goods.researchHaste.effect ?? 1);

/**
 * One level after another from the top of the tree, as far as the player's crystals last. Levels are finished with
 * speed-up items, then with diamonds if `withDiamonds`. Otherwise the first level that the items can't finish keeps
 * running.
 */
export function plan(player: Player, withDiamonds: boolean) {
  const { diamondCount } = player.row("t_ResearchConst", 0);
  const levels = { ...researchState(player).levels };
  const steps: { id: number; seconds: number }[] = [];
  const cost: ResourceAmount[] = [];
  const left = (resource: ResourceAmount) =>
    Number(held(player, resource)) -
    Number(mergeAmounts(cost).find(({ code }) => code === resource.code)?.amount ?? 0);
  const canResearch = (node: Tables["t_Research"]) =>
    isUnlocked(node, levels) &&
    nextLevelOf(player, node.id, levels)?.cost.every((resource) => left(resource) >= resource.amount);
  const nodes = player.rows("t_Research");

  for (let node = nodes.find(canResearch); node; node = nodes.find(canResearch)) {
    const { id } = node;
    const level = player.row("t_ResearchData", id)[(levels[id] ?? 0) + 1];
    const duration = secondsFor(player, level.time);
    const items = Math.min(left(amountOf("researchHaste", 0)), Math.ceil(duration / SECONDS_OF_HASTE));
    const seconds = Math.max(0, duration - items * SECONDS_OF_HASTE);
    cost.push(...level.cost, amountOf("researchHaste", items));
    if (withDiamonds) cost.push(moneyAmount("Diamond", diamondCount * Math.ceil(seconds / 60)));
    steps.push({ id, seconds: withDiamonds ? 0 : seconds });
    levels[id] = (levels[id] ?? 0) + 1;
    if (seconds > 0 && !withDiamonds) break;
  }
  return { steps, cost: mergeAmounts(cost).filter(({ amount }) => amount > 0) };
}
