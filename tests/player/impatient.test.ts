/*
 * Repeats the first hour with a client that taps everything twice, and asks for the same share of
 * the planned progress as from a player who taps once. The tests share the client and the player:
 * later ones continue the same game, and the last compares what client and sandbox hold after it.
 */
import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { chapterAtMinute } from "../../sandbox/balance";
import { MINUTE, playing } from "../client";
import { stateOnBothSides } from "./clientAndServerState";
import { SimulatedPlayer } from "./SimulatedPlayer";

const client = playing("fresh");
const player = new SimulatedPlayer(client);
const TASK_TIMEOUT = 5 * MINUTE;

// Each part of the hour is a test of its own, so that slow machines have enough time for it.
test.each([10, 25, 40, 60])(
  "after %i minutes a new player who taps everything twice has at least three quarters of the planned progress",
  async (minute) => {
    client.tapsTwice = true;
    if (player.playedSeconds === 0) await player.begin("freshImpatient");
    // After the test for 25 minutes, the one for 40 plays 15 more.
    await player.play(minute * MINUTE - player.playedSeconds, TASK_TIMEOUT);
    const share = (ModelManager.ChapterModel.ChapterMaxId - 1) / chapterAtMinute(minute);
    expect(share).toBeGreaterThanOrEqual(0.75);
  },
);

test("client and sandbox have the same data about the player", async () => {
  const { inClient, inSandbox } = await stateOnBothSides(client);
  expect(inClient).toEqual(inSandbox);
});
