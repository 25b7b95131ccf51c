import { expect, test } from "vitest";
import { ModelManager, ModuleId, ModuleUtil } from "#game";
import { chapterAfter } from "../../sandbox/balance";
import { MINUTE, playing } from "../client";
import { closeBooks } from "./books";
import { errands } from "./errands";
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
    const share = (ModelManager.ChapterModel.ChapterMaxId - 1) / chapterAfter(minute);
    expect(share).toBeGreaterThanOrEqual(0.75);
  },
);

test("all that the hour has opened gets used", async () => {
  const opened = Object.entries(errands)
    .filter(([, { module }]) => module && ModuleUtil.moduleOpen(ModuleId[module].id, false))
    .map(([name]) => name);
  const unused = () => opened.filter((name) => !player.done.has(name));
  // What has only just opened is given some minutes.
  for (let minutes = 0; minutes < 5 && unused().length > 0; minutes++) await player.play(MINUTE);
  expect(opened).toEqual(
    expect.arrayContaining(["skills", "pets", "career", "tower", "treasures", "mount", "hiddenWeapon"]),
  );
  expect(unused()).toEqual([]);
});

test("client and sandbox agree on what the player owns", async () => {
  const { inClient, inSandbox } = await closeBooks(client);
  expect(inClient).toEqual(inSandbox);
});
