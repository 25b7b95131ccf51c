/*
 * Lets the line to the game server fail at the moment of a request, waits until the client has
 * mended it, and checks that the player neither pays twice nor gets stuck. The tests share one
 * client, so the upgrade test works with differences from the stage and gold it finds.
 */
import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { playing } from "./client";

const client = playing("oneHour");

/** Seconds in which a dead line is noticed, taken up again and asked what it has swallowed. */
const MENDING = 14;

const furnace = () => [ModelManager.EquipModel.getFurnaceInfo().stage ?? 0, client.money("Gold")];

test.each([
  ["never arrived", () => client.sandbox.game.freeze(), 0],
  ["was done, and the reply got lost", () => client.sandbox.setFaults({ lostReplies: 1 }, 1000), 1],
])(
  "an upgrade that %s in a dying line is paid as often as it is done, and can go on",
  async (_case, fail, done) => {
    await client.stopFighting();
    await client.give("Gold", 1e8);
    await client.open("StoveUpgradeView");
    const [stage, gold] = furnace();
    fail();
    await client.tap("StoveUpgradeView", "btn_Buy");
    await client.pass(MENDING);
    const price = ModelManager.EquipModel.furnaceLevel.consume[0].amount;
    // A request that never arrived has done = 0, so stage and gold are unchanged. If just the
    // reply was lost, done = 1: one stage more, and the price paid once.
    expect(furnace()).toEqual([stage + done, gold - done * Number(price)]);
    await client.tap("StoveUpgradeView", "btn_Buy");
    expect(furnace()[0]).toBe(stage + done + 1);
    await client.goHome();
  },
);

test("a celebration whose question got lost ends by itself", async () => {
  await client.open("GradeUpView");
  client.sandbox.game.freeze();
  await client.pass(MENDING + 5);
  expect(client.isSeen("GradeUpView")).toBe(false);
});
