/*
 * Walks through the rating window with a simulated client and a mocked `openAddress`. It is one
 * long test in which every step relies on the state left by the steps before, so their order
 * matters.
 */
import { expect, test, vi } from "vitest";
import { ViewManager } from "#core";
import { ModelManager } from "#game";
import { playing } from "../../../../../tests/client";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import { globals } from "../../../../main/globals";

const VIEW = "GoogleGradeView";
const openAddress = vi.fn();
const client = playing("oneHour", { device: { openAddress } });

test("only players from one store are asked for a rating, and satisfied ones also for a review in the store", async () => {
  await client.stopFighting();
  const model = ModelManager.GoogleGradeModel;
  expect(model.isCanOpenAgent()).toBe(false);
  globals.__AGENT_CODE__ = "somegoogle";
  const switches = LoadingConfig.publicSetting.data;
  switches.closeScore = 1;
  expect(model.isCanOpenAgent()).toBe(false);
  switches.closeScore = 0;
  model.checkOpen();
  // Closed before it was visible, so this must not count as an answer: the next `checkOpen` has to
  // show the window.
  ViewManager.close(VIEW);
  await client.wait(1);
  model.checkOpen();
  await client.screen(VIEW);
  await client.tap(VIEW, "win.btn_submit");
  expect(client.text()).toContain("请先进行评分~");
  const before = client.money("Diamond");
  await client.tap(VIEW, "win.list_star.3");
  // Slow replies keep the first request pending during the second tap. One reward of 50 and one
  // opened address show that the second tap had no effect.
  client.sandbox.setFaults({ slow: 800 }, 1500);
  for (const _tap of [1, 2]) await client.tap(VIEW, "win.btn_submit");
  await client.takeReward();
  expect([client.money("Diamond") - before, openAddress.mock.calls.length]).toEqual([50, 1]);
  // With this flag cleared, only the stored mark can still keep the window closed.
  model.isReceive = false;
  model.checkOpen();
  await client.wait(1);
  expect(client.isSeen(VIEW)).toBe(false);
});
