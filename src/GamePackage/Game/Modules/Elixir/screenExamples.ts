/*
 * Describes example states of the elixir screens for a `ClientDriver`: a list with some elixirs, a
 * complete one and a folded one, then the windows for taking and for the totals.
 */
import { DynamicConfigData } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const open = (client: ClientDriver) => client.open("PlayerMainView", { page: "ElixirView" });

async function giveSome(client: ClientDriver) {
  for (const code of [54001, 54002, 54003]) await client.give(code, 7);
}

export default {
  ElixirView: {
    open,
    // This entry names no player with everything, so chapter and level are raised first. The
    // client logs in again before it gets the elixirs.
    async before(client) {
      await client.command("Chapters", 60);
      await client.command("RoleLevel", 72);
      await client.comeBack();
      await giveSome(client);
    },
  },
  "ElixirView:complete": {
    open,
    player: "everything",
    // An amount equal to the limit is enough for any count taken before. The wait leaves time for
    // the replies and the animation.
    async after(client) {
      for (const { id, upperLimit } of Object.values(DynamicConfigData.t_InternalDan))
        await client.give(id, upperLimit);
      await client.tap("ElixirView", "btn_OneKey");
      await client.wait(3);
    },
  },
  "ElixirView:folded": {
    open,
    player: "everything",
    before: giveSome,
    async after(client) {
      for (const group of [0, 1, 2, 3] as const)
        await client.tap("ElixirView", `elixirList.${group}.btnTitle`);
    },
  },
  ElixirUseView: {
    before: giveSome,
    args: () => ({ config: DynamicConfigData.t_InternalDan[54041], count: 12 }),
  },
  ElixirAttrReview: { player: "everything" },
  "ElixirAttrReview:none": {},
} satisfies Examples;
