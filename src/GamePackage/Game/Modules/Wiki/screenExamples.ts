/*
 * Lists states in which the handbook's windows can be shown; the sets are a page of the pets'
 * window, hence the shared `open`.
 */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const open = (client: ClientDriver) => client.open("PetMainPageView", { page: "WikiView" });

async function raisePets(client: ClientDriver) {
  // Takes at most six pets, so the tab can also show sets that lack members.
  for (const { itemId } of Object.values(ModelManager.PetModel.rows).slice(0, 6))
    await client.give(itemId, 30);
  ModelManager.PetModel.reqLevelUpBatch();
  await client.wait(0.5);
}

export default {
  WikiView: { open },
  "WikiView:pets": { open, before: raisePets, after: (client) => client.tap("WikiView", "tabList.1") },
  "WikiView:late": { open, player: "everything" },
  WikiResonanceView: {},
  "WikiResonanceView:late": { player: "everything" },
} satisfies Examples;
