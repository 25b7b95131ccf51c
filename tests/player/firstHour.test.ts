import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { chapterAtMinute } from "../../sandbox/balance";
import { MINUTE, playing } from "../client";
import { stateOnBothSides } from "./playerState";
import { SimulatedPlayer } from "./SimulatedPlayer";

const client = playing("fresh");
const player = new SimulatedPlayer(client);
const PATIENCE = 5 * MINUTE;

// The hour is played in parts, so that a slow machine has its time limit for each.
test.each([10, 25, 40, 60])(
  "by minute %i a new player is no more than a quarter behind the plan",
  async (minute) => {
    if (player.played === 0) await player.begin("freshPlayer");
    await player.play(minute * MINUTE - player.played, PATIENCE);
    const share = (ModelManager.ChapterModel.ChapterMaxId - 1) / chapterAtMinute(minute);
    expect(share).toBeGreaterThanOrEqual(0.75);
  },
);

test("all that the hour has opened gets used", async () => {
  // What has only just opened is given some minutes.
  for (let minutes = 0; minutes < 5 && player.unused.length > 0; minutes++) await player.play(MINUTE);
  expect(player.unused).toEqual([]);
  expect([...player.done]).toEqual(
    expect.arrayContaining(["skills", "pets", "career", "tower", "treasures", "mount", "hiddenWeapon"]),
  );
});

test("client and sandbox agree on what the player owns", async () => {
  const { inClient, inSandbox } = await stateOnBothSides(client);
  expect(inClient).toEqual(inSandbox);
});
