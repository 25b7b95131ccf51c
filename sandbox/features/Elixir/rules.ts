/*
 * Lets players absorb elixirs, up to a maximum of each, for a permanent gain in attributes. The
 * feature stores just the counts in `taken`; `attributes` derives the gain from them whenever it
 * is called. Both requests check their conditions first and then go through `take`, which pays the
 * items and raises the count. `fastForward` sets the counts directly, without items.
 */
import {
  itemAmount,
  levelOf,
  ownedAmount,
  type Player,
  pay,
  refuse,
  requireOpen,
  rules,
  storedState,
} from "#rules";
import { elixirs, foundBetween } from "./elixirs";

type Elixir = Tables["t_InternalDan"];

const TAKE = { one: 1, all: 2 };

const taken = storedState("Elixir", (): Record<number, Records["InternalDanCount"]> => ({}));

const countOf = (player: Player, { id }: Elixir) => taken(player)[id]?.count ?? 0;
const remainingLimit = (player: Player, elixir: Elixir) => elixir.upperLimit - countOf(player, elixir);
/**
 * The owned amount is a bigint, so it is converted before the comparison with the limit.
 */
const usableAmount = (player: Player, elixir: Elixir) =>
  Math.min(remainingLimit(player, elixir), Number(ownedAmount(player, itemAmount(elixir.id))));

function take(player: Player, elixir: Elixir, amount: number) {
  const { id } = elixir;
  // Paying comes first, so a refused payment leaves the count as it was.
  pay(player, [itemAmount(id, amount)], "InternalDan_Take");
  taken(player)[id] = { id, count: countOf(player, elixir) + amount };
  return { amount };
}

export default rules({
  InternalDan_info: (player) => ({ internalDan: { danOp: taken(player) } }),

  InternalDan_Take(player, { type, code }) {
    requireOpen(player, "ElixirView", "InternalDan_NotOpen");
    const elixir = player.row("t_InternalDan", code);
    if (type !== TAKE.one && type !== TAKE.all) refuse("ParamError");
    if (levelOf(player) < elixir.limitLv) refuse("InternalDan_NotOpen");
    if (remainingLimit(player, elixir) <= 0) refuse("InternalDan_UpperLimit");
    // At least 1, so that a player without the item gets the refusal from `pay` and not a success
    // with amount 0.
    return take(player, elixir, type === TAKE.one ? 1 : Math.max(1, usableAmount(player, elixir)));
  },

  InternalDan_OneKeyTake(player) {
    requireOpen(player, "ElixirView", "InternalDan_NotOpen");
    // Includes elixirs that are at their maximum, so that the refusal below can tell this case
    // from an empty bag.
    const held = player
      .rows("t_InternalDan")
      .filter(({ id, limitLv }) => levelOf(player) >= limitLv && ownedAmount(player, itemAmount(id)) > 0n);
    const ready = held.filter((elixir) => remainingLimit(player, elixir) > 0);
    if (ready.length === 0) refuse(held.length > 0 ? "InternalDan_UpperLimit" : "ItemNotEnough");
    for (const elixir of ready) take(player, elixir, usableAmount(player, elixir));
    return {};
  },

  // Three elixirs with a value of 20 add 60, for example.
  attributes: (player) =>
    Object.values(taken(player)).flatMap(({ id: code, count }) =>
      player.row("t_InternalDan", code).attr.map(({ id, value }) => ({ id, value: value * count })),
    ),

  // Replaces the counts with what normal progress would have brought. Grades that start at this
  // chapter or later give 0 and get no entry.
  fastForward(player, { chapter }) {
    for (const { code: id, from } of elixirs) {
      const count = foundBetween(from, chapter);
      if (count > 0) taken(player)[id] = { id, count };
    }
  },
});
