import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, SoundManager, ViewManager } from "#core";
import { DynamicConfigData, GameResType, ModelManager, MoneyType, RollTips } from "#game";
import { playing } from "../../../../../tests/client";
import { beatBoss, loseFight, meetBoss } from "./testing";

const client = playing("tenMinutes");

beforeEach(() => client.enterNew("tenMinutes"));

test("a lost boss brings advice, and the advice leads to its window", async () => {
  await meetBoss(client);
  await loseFight(client);
  await client.screen("ChapterFailedView");
  expect(client.text()).not.toContain("请重新尝试");
  await client.wait(1);
  await client.tap("ChapterFailedView", "winHead.list_tips.2.btn_go");
  await client.screen("PlayerMainView");
  expect(ViewManager.isShow("ChapterFailedView")).toBe(false);
});

test("the back key closes the advice; who loses to the same boss again has read it, but hears of it", async () => {
  const sounds = vi.spyOn(SoundManager, "playSound");
  onTestFinished(() => sounds.mockRestore());
  const sighs = () => sounds.mock.calls.filter(([path]) => path === "Sound/ui/lost.wav").length;
  const lose = async () => {
    await meetBoss(client);
    await loseFight(client);
    await client.wait(3);
    return ViewManager.isShow("ChapterFailedView");
  };
  expect([await lose(), sighs()]).toEqual([true, 1]);
  ViewManager.goBack();
  await client.tap("MainUIView", "MainUIChapter.com_title.btn_boss");
  expect([await lose(), sighs()]).toEqual([false, 2]);
});

test("the advice to train opens the training sheet, above which the boss can be tried again", async () => {
  await meetBoss(client);
  await loseFight(client);
  await client.screen("ChapterFailedView");
  await client.wait(1);
  await client.tap("ChapterFailedView", "winHead.list_tips.0.btn_go");
  await client.wait(1);
  expect([ViewManager.isShow("ChapterFailedView"), client.isSeen("MainUIView", "trainPanel")]).toEqual([
    false,
    true,
  ]);
  await client.tap("MainUIView", "MainUIChapter.com_title.btn_boss");
  await beatBoss(client);
});

test("the advice to refine leaves a hand at the furnace", async () => {
  const { GuideConfig_module: guides } = DynamicConfigData;
  ModelManager.GuideModel.guide_AllConfig = { taskClick32_0: guides.taskClick32_0 };
  await meetBoss(client);
  await loseFight(client);
  await client.screen("ChapterFailedView");
  await client.wait(1);
  await client.tap("ChapterFailedView", "winHead.list_tips.1.btn_go");
  await client.until(() => client.text().includes("点熔炉炼制装备"), "the hand", 5);
  expect(ViewManager.isShow("ChapterFailedView")).toBe(false);
});

test("the last boss of a point shows the run to the next, and the fight goes on", async () => {
  await client.command("Chapters", 10);
  await client.comeBack(0);
  await beatBoss(client);
  const { playerNode, point2 } = (await client.screen("WorldMapView")).ui.mapPanel.ui;
  const start = playerNode.y;
  await client.wait(1.5);
  expect(playerNode.y).toBeLessThan(start);
  expect(playerNode.y).toBeGreaterThan(point2.y);
  await client.until(() => !ViewManager.getView("WorldMapView"));
  await beatBoss(client);
  expect(ModelManager.ChapterModel.ChapterId).toBe(12);
});

test("a gift that is offered at a new point waits until the map has shown the way", async () => {
  await client.enterNew("oneHour");
  await client.command("Chapters", 30);
  await client.comeBack(0);
  await beatBoss(client);
  await client.screen("WorldMapView");
  expect(ViewManager.isShow("GiftPanelView")).toBe(false);
  await client.screen("GiftPanelView");
  expect(ViewManager.isShow("WorldMapView")).toBe(false);
});

test("what a boss brings waits until the player has taken the reward that they are looking at", async () => {
  await client.enterNew("oneHour");
  await client.command("Chapters", 30);
  await client.comeBack(0);
  RollTips.showReward([{ type: GameResType.Money, code: MoneyType.Gold, amount: 5 }]);
  await client.screen("AwardShowView");
  await beatBoss(client);
  await client.wait(3);
  expect(client.visibleViews()).toEqual(["MainUIView", "AwardShowView"]);
  await client.takeReward();
  await client.screen("GiftPanelView");
});

test("the hand that reminds a watching player of the task gives way to the advice", async () => {
  await meetBoss(client);
  ModelManager.GuideModel.guide_AllConfig = { taskClick: DynamicConfigData.GuideConfig_module.taskClick };
  Dispatcher.dispatchEvent("guide_open", { guideName: "taskClick", guideMode: 2, gRepeat: true });
  await client.screen("GuideView");
  await loseFight(client);
  await client.screen("ChapterFailedView");
  expect(ViewManager.isShow("GuideView")).toBe(false);
});
