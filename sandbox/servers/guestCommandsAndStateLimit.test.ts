/*
 * Checks what `Test_Cmd` may do when its sender isn't on the host's machine, and how large one
 * player's record may grow. The first and last test drive a `TestWorld` directly, while the second
 * starts a whole sandbox and connects two clients to it. State is compared before and after the
 * commands.
 */
import { expect, test } from "vitest";
import { TestType } from "#rules";
import { payFor } from "../features/Recharge/testing";
import { LocalSocket } from "./LocalSocket";
import { startSandbox } from "./startSandbox";
import { GameClient } from "./testClient";
import { TestWorld } from "./testWorld";

test("test commands of other devices than the host's change nothing, but buying still works", () => {
  const world = new TestWorld();
  const guest = world.enter("everything1", 1, false);
  // The whole state as text, so a change to the guest's own record counts too.
  const look = () => JSON.stringify(world.store.state);
  const before = look();
  // A numeric enum lists its names among its values; the filter keeps the numbers. `Recharge` is
  // left out because it is the purchase tested below.
  for (const type of Object.values(TestType).filter(
    (id) => typeof id === "number" && id !== TestType.Recharge,
  )) {
    const { ret } = guest.request("Test_Cmd", {
      type: Number(type),
      value1: 1,
      value2: 2,
      value3: 999,
      msg: "9",
    });
    expect(ret, TestType[Number(type)]).toBe(1);
  }
  expect(look()).toBe(before);
  const diamonds = guest.ownedAmount("Diamond");
  payFor(guest, 0, 6, 6);
  expect(guest.ownedAmount("Diamond")).toBeGreaterThan(diamonds);
});

test("a guest who uses the host's account name can't move the world's clock, neither before nor after the login", async () => {
  const sandbox = await startSandbox({ commands: true });
  const host = await new GameClient(sandbox).enter("yun");
  const sender = { address: "192.168.1.2", isOnServerMachine: false, isSameOrigin: false };
  const guest = new GameClient({ ...sandbox, openSocket: () => new LocalSocket(sandbox.game, sender) });
  const { ahead } = sandbox.store.state;
  const command = { type: TestType.ServerSpeedup, value1: 2, value3: 1000 };
  // The guest gives the host's account name, but its socket carries a sender from another address.
  // One command goes out before `DoLogin` and one after it.
  await guest.authenticate("yun");
  await guest.request("Test_Cmd", command, host.last("SwitchConfirm").reportStart + 1);
  await guest.push("DoLogin", { playerId: host.last("SwitchConfirm").intUid });
  await guest.request("Test_Cmd", command);
  expect(sandbox.store.state.ahead).toBe(ahead);
  await sandbox.close();
});

test("a player's stored state can't grow without limit", () => {
  const hero = new TestWorld().enter("everything");
  // Fills the features to just over 999,000 letters of JSON: the padding makes up the difference,
  // and its key and quotes come on top.
  hero.player.record.features.padding = "x".repeat(
    999_000 - JSON.stringify(hero.player.record.features).length,
  );
  const grow = () => hero.request("Test_Cmd", { type: TestType.BatchAddItem, value1: 2, value3: 1 });
  expect(grow).toThrow("NotEnoughSpace");
  // A full record blocks only what would enlarge it; reading mail must still work.
  expect(() => hero.request("Mail_GetMail", { page: 1 })).not.toThrow();
});
