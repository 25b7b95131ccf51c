/*
 * Describes the states in which the mine's windows are displayed as examples. The mine's own
 * window needs a prepared player and sometimes some digging, while the result window gets invented
 * arguments, one set with rewards and one without.
 */
import { BOMB, ROCKET, SHOVEL } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";
import { digWithFinger } from "./testing";

const enter = async (client: Visitor) => {
  await client.command("Chapters", 35);
  await client.comeBack(1);
};

export default {
  MineView: { before: enter },
  "MineView:dug": { before: enter, after: (client) => digWithFinger(client, 22) },
  "MineView:loud": {
    before: enter,
    // Uses each tool in turn, so that the frames of the strip catch their effects.
    after: (client) => digWithFinger(client, 6, [SHOVEL, ROCKET, BOMB]),
    strip: { frames: 8, every: 0.15 },
  },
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
