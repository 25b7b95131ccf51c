/*
 * Describes example states of the elixir screens for a `Visitor`: the list, open or folded, the
 * window for taking, and the totals with and without elixirs.
 */
import { DynamicConfigData } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

const open = (client: Visitor) => client.open("PlayerMainView", { page: "ElixirView" });

async function giveSome(client: Visitor) {
  for (const code of [54001, 54003, 54012, 54041]) await client.give(code, 7);
}

export default {
  ElixirView: { open, before: giveSome },
  "ElixirView:folded": {
    open,
    player: "everything",
    before: giveSome,
    async after(client) {
      // `as const` keeps the numbers as literal types, so that the path below is typed exactly.
      for (const group of [0, 1, 2, 3] as const)
        await client.tap("ElixirView", `elixirList.${group}.btnTitle`);
    },
  },
  ElixirUseView: {
    before: giveSome,
    // The count is made up and needs no elixirs taken before.
    args: () => ({ config: DynamicConfigData.t_InternalDan[54041], count: 12 }),
  },
  ElixirAttrReview: { player: "everything" },
  "ElixirAttrReview:none": {},
} satisfies Examples;
