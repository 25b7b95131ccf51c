import { beforeEach, expect, test } from "vitest";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
const [ROLE, COPIES, SHOP] = [0, 2, 5];

const choose = (page: number) => client.tap("MainUIView", `mainBottom.list_mainBtns.${page}`);

/** On a line on which a page takes a moment to come. */
beforeEach(async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  client.sandbox.setFaults({ slow: 500 });
});

test("the copies' page, left before it has come, doesn't throw the player out of the next one", async () => {
  await choose(COPIES);
  await choose(ROLE);
  client.sandbox.setFaults({ slow: 0 });
  await client.wait(5);
  expect(client.isSeen("PlayerMainView")).toBe(true);
});

test("a second tap on a page's button doesn't call off the page that is on its way", async () => {
  await choose(SHOP);
  expect(client.isSeen("SummonMainView")).toBe(false);
  await choose(SHOP);
  client.sandbox.setFaults({ slow: 0 });
  await client.wait(5);
  expect(client.isSeen("SummonMainView")).toBe(true);
});
