import { expect, test } from "vitest";
import { TestType } from "#rules";
import { payFor } from "../features/Recharge/testing";
import { TestWorld } from "./testWorld";

test("test commands of other devices than the host's change nothing, but buying still works", () => {
  const world = new TestWorld();
  const guest = world.enter("everything1", 1, false);
  const look = () => JSON.stringify(world.store.state);
  const before = look();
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

test("a player's stored state can't grow without limit", () => {
  const hero = new TestWorld().enter("everything");
  hero.player.record.features.padding = "x".repeat(
    999_000 - JSON.stringify(hero.player.record.features).length,
  );
  const grow = () => hero.request("Test_Cmd", { type: TestType.BatchAddItem, value1: 2, value3: 1 });
  expect(grow).toThrow("NotEnoughSpace");
  expect(() => hero.request("Mail_GetMail", { page: 1 })).not.toThrow();
});
