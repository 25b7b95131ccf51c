import { expect, test } from "vitest";
import { ViewManager } from "#core";
import { ModelManager } from "#game";
import { playing } from "../../../../../tests/client";
import { beatBoss, loseFight, meetBoss } from "./testing";

const client = playing("tenMinutes");

test("a lost boss brings advice, and the advice leads to its window", async () => {
  await meetBoss(client);
  await loseFight(client);
  await client.screen("ChapterFailedView");
  await client.pass(1);
  await client.tap("ChapterFailedView", "winHead.list_tips.2.btn_go");
  await client.screen("PlayerMainView");
  expect(ViewManager.isShow("ChapterFailedView")).toBe(false);
  await client.goHome();
});

test("the advice to train opens the training sheet, above which the boss can be tried again", async () => {
  await client.enter("tenMinutes2");
  await meetBoss(client);
  await loseFight(client);
  await client.screen("ChapterFailedView");
  await client.pass(1);
  await client.tap("ChapterFailedView", "winHead.list_tips.0.btn_go");
  await client.pass(1);
  expect([ViewManager.isShow("ChapterFailedView"), client.isSeen("MainUIView", "trainPanel")]).toEqual([
    false,
    true,
  ]);
  await client.tap("MainUIView", "MainUIChapter.com_title.btn_boss");
  await beatBoss(client);
});

test("the last boss of a point shows the run to the next, and the fight goes on", async () => {
  await client.command("Chapters", 10);
  await client.comeBack(0);
  await beatBoss(client);
  const { playerNode, point2 } = (await client.screen("WorldMapView")).ui.mapPanel.ui;
  const start = playerNode.y;
  await client.pass(1.5);
  expect(playerNode.y).toBeLessThan(start);
  expect(playerNode.y).toBeGreaterThan(point2.y);
  await client.until(() => !ViewManager.getView("WorldMapView"));
  await beatBoss(client);
  expect(ModelManager.ChapterModel.ChapterId).toBe(12);
});

test("a gift that is offered at a new point waits until the map has shown the way", async () => {
  await client.enter("oneHour");
  await client.command("Chapters", 30);
  await client.comeBack(0);
  await beatBoss(client);
  await client.screen("WorldMapView");
  expect(ViewManager.isShow("GiftPanelView")).toBe(false);
  await client.screen("GiftPanelView");
  expect(ViewManager.isShow("WorldMapView")).toBe(false);
});
