/*
 * Checks that taps on the bottom bar end on the right page when loading is slow. Each test starts
 * with the sandbox slowed down, taps twice, then lifts the delay and waits before it looks.
 */
import { beforeEach, expect, test } from "vitest";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
/**
 * Places in the bottom bar's list, counted from 0.
 */
const [ROLE, COPIES, SHOP] = [0, 2, 5];

const choose = (page: number) => client.tap("MainUIView", `mainBottom.list_mainBtns.${page}`);

beforeEach(async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  client.sandbox.setFaults({ slow: 500 });
});

test("if the player leaves the dungeon page before it has loaded, the next page stays open", async () => {
  await choose(COPIES);
  await choose(ROLE);
  client.sandbox.setFaults({ slow: 0 });
  await client.wait(5);
  expect(client.isSeen("PlayerMainView")).toBe(true);
});

test("a second tap on a page's button doesn't cancel the page while it is loading", async () => {
  await choose(SHOP);
  // Proves that the page is still loading when the second tap comes.
  expect(client.isSeen("SummonMainView")).toBe(false);
  await choose(SHOP);
  client.sandbox.setFaults({ slow: 0 });
  await client.wait(5);
  expect(client.isSeen("SummonMainView")).toBe(true);
});
