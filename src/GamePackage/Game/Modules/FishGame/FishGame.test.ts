import { expect, test } from "vitest";
import { opensAt } from "../../../../../sandbox/balance";
import { playing } from "../../../../../tests/client";
import { fishOnce } from "./testing";

const client = playing("oneHour");
const WORM = 900_001;

test("on the first evening a catch costs a worm, fills the handbook and makes the player stronger", async () => {
  await client.stopFighting();
  await client.command("Chapters", opensAt.fishing + 1);
  await client.restart();
  await client.stopFighting();
  const before = { worms: client.held(WORM), power: client.power(), coins: client.money("FishGame") };
  await client.open("FishGameView");
  expect(await fishOnce(client)).toBe(true);
  expect(client.held(WORM)).toBe(before.worms - 1);
  expect(client.text("FishInfoView")).toContain("新鱼入册");
  await client.tap("FishInfoView", "win.btn_collect");
  await client.pass(1);
  expect(client.power()).toBeGreaterThan(before.power);
  expect(client.money("FishGame")).toBeGreaterThan(before.coins);
  expect(client.text("FishGameView")).toContain("图鉴收集：1/8");
});
