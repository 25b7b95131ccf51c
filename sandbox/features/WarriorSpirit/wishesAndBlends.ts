/** Wishes give spirits, blends merge several into one. */

import { dice, grant, ownedAmount, type Player, pay, refuse, showReward, storedState } from "#rules";
import { itemAmount } from "../../currenciesAndMaterials";
import {
  dustOf,
  dustReward,
  grantSpirit,
  isInlaid,
  type OwnedSpirit,
  removeSpirit,
  setLevel,
  spiritsByUuid,
} from "./ownedSpirits";
import { dustIn, steps } from "./spiritLevels";
import { PINK, RED, spiritsOf } from "./spirits";

/**
 * `score` counts the wishes since the last red spirit, `count` all wishes made.
 */
export const wishes = storedState("WarriorSpirit.wishes", () => ({ score: 0, count: 0 }));

export function wish(player: Player, times: number) {
  if (times !== 1 && times !== 10) refuse("ParamError");
  const { consume, consume2, scoreMax } = player.row("t_WarriorSpiritCost", 0);
  // The first currency is used as far as it goes and the second covers the rest: ten wishes with 7
  // lanterns owned cost 7 times `consume` and 3 times `consume2`.
  const lanterns = Math.min(times, Number(ownedAmount(player, consume[0])));
  if (lanterns > 0) pay(player, consume, "WarriorSpirit_Wish", lanterns);
  if (lanterns < times) pay(player, consume2, "WarriorSpirit_Wish", times - lanterns);

  const state = wishes(player);
  const all = player.rows("t_WarriorSpiritWish");
  const red = all.filter(({ quality }) => quality >= RED);
  const random = dice(player, "WarriorSpirit.wishes");
  const drawn = Array.from({ length: times }, () => {
    // Once the score reaches its maximum, the choice is among red rows only. With a `scoreMax` of
    // 50, fifty wishes without red make the next one red. The score is updated inside the loop, so
    // this also works in the middle of ten wishes.
    const { quality, reward } = random.pick(state.score >= scoreMax ? red : all, ({ weight }) => weight);
    state.score = quality >= RED ? 0 : state.score + 1;
    return reward;
  });
  state.count += times;
  showReward(player, grant(player, drawn.flat(), "WarriorSpirit_Wish"));
  return state.score;
}

export function blend(player: Player, type: number, uuids?: string[]) {
  const { quality, rate } = player.row("t_WarriorSpiritBlend", type);
  const given = spiritsByUuid(player, uuids);
  // One inlaid spirit stops the whole blend, before the dice are thrown or anything is removed.
  if (given.some((spirit) => isInlaid(player, spirit))) refuse("WarriorSpirit_BlendEquip");
  const qualities = given.map((spirit) => spirit.quality);
  // Sorting both lists makes the order of the chosen spirits irrelevant: qualities 5, 4, 4 fit a
  // recipe of 4, 4, 5. `toSorted` copies, so the table's row stays as it is.
  if (qualities.toSorted().join() !== quality.toSorted().join()) refuse("ParamError");
  const succeeded = dice(player, "WarriorSpirit.blends").happens(rate);
  (succeeded ? merge : failBlend)(player, given);
  return succeeded;
}

/** Into one of another type. The dust spent on the merged spirits' levels pays for its level. */
function merge(player: Player, given: OwnedSpirit[]) {
  // Leaves out the types of all given spirits, so the result is never one that was just put in.
  const others = spiritsOf(PINK).filter(({ id }) => given.every(({ code }) => code !== id));
  const { id } = dice(player, "WarriorSpirit.blends").pick(others);
  const gathered = dustOf(given);
  // Finds the highest level that the gathered dust pays for. If levels 1, 2 and 3 hold 0, 10 and
  // 30 dust, 25 gathered gives level 2, and the other 15 are paid back below.
  const level = steps.findLastIndex(({ step }) => dustIn(step) <= gathered) + 1;
  for (const spirit of given) removeSpirit(player, spirit, "WarriorSpirit_Blend");
  setLevel(player, grantSpirit(player, id, "WarriorSpirit_Blend"), level);
  const rest = grant(player, dustReward(gathered - dustIn(level)), "WarriorSpirit_Blend");
  showReward(player, [itemAmount(id), ...rest]);
}

/**
 * A failure costs a single spirit, the red one with the lowest level; the others stay with the
 * player. This relies on a recipe with at least one red spirit.
 */
function failBlend(player: Player, given: OwnedSpirit[]) {
  const [lost] = given.filter(({ quality }) => quality === RED).sort((a, b) => a.level - b.level);
  removeSpirit(player, lost, "WarriorSpirit_Blend");
  // The dust in the lost spirit's levels is returned. At level 1 there is no refund and no reward
  // window.
  if (lost.level > 1) showReward(player, grant(player, dustReward(dustOf([lost])), "WarriorSpirit_Blend"));
}
