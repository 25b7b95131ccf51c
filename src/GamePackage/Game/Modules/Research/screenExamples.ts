/*
 * Tells how to bring the research views into showable states. An entry can prepare the player in
 * before, open the view its own way, pass args, or act after.
 */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const FIRST = 101;

async function begin(client: ClientDriver) {
  await client.command("Chapters", 35);
  await client.give("Crystal", 500);
  await client.give(51001, 20);
  // The raw request leaves the model untouched, so the reply is handed over by hand.
  ModelManager.ResearchModel.takeCurrent((await client.request("Research_Research", { id: FIRST })).data);
}

export default {
  ResearchView: { player: "everything" },
  "ResearchView:idle": { before: (client) => client.command("Chapters", 35) },
  "ResearchView:running": {
    before: begin,
    after: (client) => client.tap("ResearchView", "list_research.2.item_2"),
  },
  ResearchSpeedView: {
    before: begin,
    async open(client) {
      await client.open("ResearchView");
      await client.tap("ResearchView", "btn_speed");
    },
  },
  ResearchEndView: { args: { id: FIRST, level: 2 } },
} satisfies Examples;
