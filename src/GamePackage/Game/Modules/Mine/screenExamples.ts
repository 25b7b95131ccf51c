/*
 * Sets up example states of the mine's windows, through steps taken before and after a window
 * opens or through ready-made arguments. Digging and blasting stand in `after` because the helpers
 * they use look up MineView and throw if it isn't open.
 */
import { BOMB, type MineItemType, ROCKET } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { blast, digWithFinger } from "./testing";

const enter = async (client: ClientDriver) => {
  await client.command("Chapters", 35);
  await client.comeBack(1);
};

const blasted = (tool: MineItemType) => ({
  before: enter,
  async after(client: ClientDriver) {
    await digWithFinger(client, 9);
    // Does nothing if no step with this tool is found, so the strip would then show just the dug
    // ground.
    await blast(client, tool);
  },
  strip: { frames: 16, every: 0.1 },
});

export default {
  MineView: { before: enter },
  "MineView:dug": { before: enter, after: (client) => digWithFinger(client, 22) },
  "MineView:rocket": blasted(ROCKET),
  "MineView:bomb": blasted(BOMB),
  MineAutoView: { before: enter },
  MineAutoSucessView: {
    args: {
      depth: 1200,
      newDepth: 1368,
      reward: [
        { type: 2, code: 6, amount: 214 },
        { type: 2, code: 2, amount: 33 },
        { type: 3, code: 50001, amount: 51 },
        { type: 3, code: 50002, amount: 8 },
      ],
    },
  },
  "MineAutoSucessView:empty": { args: { depth: 1200, newDepth: 1203, reward: [] } },
  MineHelpView: {},
} satisfies Examples;
