import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { chapterAtMinute } from "../../sandbox/balance";
import { MINUTE, playing } from "../client";
import { stateOnBothSides } from "./playerState";
import { SimulatedPlayer } from "./SimulatedPlayer";

const client = playing("fresh");
const player = new SimulatedPlayer(client);
const PATIENCE = 5 * MINUTE;

// In parts, as the first hour is.
test.each([10, 25, 40, 60])(
  "by minute %i a newcomer who taps everything twice keeps to the plan",
  async (minute) => {
    client.isImpatient = true;
    if (player.played === 0) await player.begin("freshImpatient");
    await player.play(minute * MINUTE - player.played, PATIENCE);
    const share = (ModelManager.ChapterModel.ChapterMaxId - 1) / chapterAtMinute(minute);
    expect(share).toBeGreaterThanOrEqual(0.75);
  },
);

test("client and sandbox agree on what they own", async () => {
  const { inClient, inSandbox } = await stateOnBothSides(client);
  expect(inClient).toEqual(inSandbox);
});
