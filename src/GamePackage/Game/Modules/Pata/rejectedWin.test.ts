import { expect, test } from "vitest";
import { playing } from "../../../../../tests/client";
import { killMonsters } from "../Battle/fightShortcuts";

const client = playing("oneHour");
/** Far above what the heroes can strike down in time. */
const TOO_HIGH = 299;
/** Frames, of a minute. */
const ENOUGH = 30 * 60;

test("a fight for a floor is over for who has won it, also when the win isn't believed", async () => {
  await client.stopFighting();
  await client.command("Tower", TOO_HIGH);
  await client.open("PataView");
  await client.tap("PataView", "btn_go");
  await client.tap("PataTeamView", "btn_go");
  const fight = await client.screen("PataFightView");
  let frames = 0;
  await killMonsters(client, fight, () => fight._isClosing || ++frames > ENOUGH);
  await client.wait(1);
  expect(client.visibleViews()).not.toContain("PataFightView");
});
