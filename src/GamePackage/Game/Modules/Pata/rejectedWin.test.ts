import { expect, test } from "vitest";
import { playing } from "../../../../../tests/client";
import { killMonsters } from "../Battle/endFightForTests";

const client = playing("oneHour");
/** A floor far above what the heroes can win in time. */
const TOO_HIGH = 299;
/** A minute: the fight is over by then. */
const MAX_FRAMES = 30 * 60;

test("the window of a fight in the tower closes after a win, even if the server rejects the result", async () => {
  await client.stopFighting();
  await client.command("Tower", TOO_HIGH);
  await client.open("PataView");
  await client.tap("PataView", "btn_go");
  await client.tap("PataTeamView", "btn_go");
  const fight = await client.screen("PataFightView");
  let frames = 0;
  await killMonsters(client, fight, () => fight._isClosing || ++frames > MAX_FRAMES);
  await client.wait(1);
  expect(client.visibleViews()).not.toContain("PataFightView");
});
