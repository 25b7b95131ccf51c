/*
 * Plays boss fights to their end and checks which windows follow, in which order, and what holds
 * them back. A defeat leads to suggestions, a win at the end of a map point to the world map and
 * possibly an offer. Each test begins with a newly entered player; some then enter another one or
 * set the chapter first. The fights themselves run through the helpers of `testing`.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, SoundManager, ViewManager } from "#core";
import { DynamicConfigData, GameResType, ModelManager, MoneyType, RollTips } from "#game";
import { playing } from "../../../../../tests/client";
import { beatBoss, loseFight, meetBoss } from "./testing";

const client = playing("tenMinutes");

beforeEach(() => client.enterNew("tenMinutes"));

test("a defeat by the boss opens suggestions how to get stronger, and each leads to its window", async () => {
  await meetBoss(client);
  await loseFight(client);
  await client.screen("ChapterFailedView");
  expect(client.text()).not.toContain("请重新尝试");
  await client.wait(1);
  // The rows are addressed by position: 2 leads to `PlayerMainView`, while the tests below use 0
  // for training and 1 for equipment.
  await client.tap("ChapterFailedView", "winHead.list_tips.2.btn_go");
  await client.screen("PlayerMainView");
  expect(ViewManager.isShow("ChapterFailedView")).toBe(false);
});

test("the back key closes the suggestions after a defeat; losing to the same boss again only plays a sound", async () => {
  const sounds = vi.spyOn(SoundManager, "playSound");
  onTestFinished(() => sounds.mockRestore());
  // Counts from the start of the test, so the second defeat has to bring the number to 2. Other
  // sounds of the fight are left out.
  const defeatSounds = () => sounds.mock.calls.filter(([path]) => path === "Sound/ui/lost.wav").length;
  const lose = async () => {
    await meetBoss(client);
    await loseFight(client);
    // Gives the window time to open. Without the wait, the `false` expected after the second
    // defeat could merely mean that it was too early.
    await client.wait(3);
    return ViewManager.isShow("ChapterFailedView");
  };
  // The array is evaluated from left to right, so the sounds are counted after the fight is lost.
  expect([await lose(), defeatSounds()]).toEqual([true, 1]);
  ViewManager.goBack();
  // After a defeat, the boss has to be challenged through this button before `lose` can meet it
  // again.
  await client.tap("MainUIView", "MainUIChapter.com_title.btn_boss");
  expect([await lose(), defeatSounds()]).toEqual([false, 2]);
});

test("the suggestion to train, shown after a defeat, opens the training panel, above which the boss can be challenged again", async () => {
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
  // Returns only when the next chapter has begun, which proves that the challenge made above the
  // training panel was a real fight.
  await beatBoss(client);
});

test("the suggestion to make equipment, shown after a defeat, points a hand at the furnace", async () => {
  const { GuideConfig_module: guides } = DynamicConfigData;
  // Leaves a single guide in the configuration, so that no other one can show its hand instead.
  ModelManager.GuideModel.guide_AllConfig = { taskClick32_0: guides.taskClick32_0 };
  await meetBoss(client);
  await loseFight(client);
  await client.screen("ChapterFailedView");
  await client.wait(1);
  await client.tap("ChapterFailedView", "winHead.list_tips.1.btn_go");
  await client.until(() => client.text().includes("点熔炉炼制装备"), "the hand", 5);
  expect(ViewManager.isShow("ChapterFailedView")).toBe(false);
});

test("after the last boss of a map point, the hero runs to the next one on the map, and the battle continues", async () => {
  // Chapter 10 is the last of the first map point. Winning it leads to chapter 11 at point 2, and
  // the second win below to chapter 12.
  await client.command("Chapters", 10);
  await client.comeBack(0);
  await beatBoss(client);
  const { playerNode, point2 } = (await client.screen("WorldMapView")).ui.mapPanel.ui;
  const start = playerNode.y;
  // Half of the three seconds that the run takes, so the hero must be between the two points. `y`
  // shrinks on the way up.
  await client.wait(1.5);
  expect(playerNode.y).toBeLessThan(start);
  expect(playerNode.y).toBeGreaterThan(point2.y);
  // The map has to close by itself, as no tap does it here.
  await client.until(() => !ViewManager.getView("WorldMapView"));
  await beatBoss(client);
  expect(ModelManager.ChapterModel.ChapterId).toBe(12);
});

test("an offer for reaching a new map point opens only after the map has closed", async () => {
  await client.enterNew("oneHour");
  await client.command("Chapters", 30);
  await client.comeBack(0);
  await beatBoss(client);
  await client.screen("WorldMapView");
  // Checked while the map is on the screen. The next line then waits for the offer, by which time
  // the map must be gone.
  expect(ViewManager.isShow("GiftPanelView")).toBe(false);
  await client.screen("GiftPanelView");
  expect(ViewManager.isShow("WorldMapView")).toBe(false);
});

test("the windows after a boss fight wait until the player has closed the reward that they are looking at", async () => {
  await client.enterNew("oneHour");
  await client.command("Chapters", 30);
  await client.comeBack(0);
  // Opened before the fight, so that the reward is already on the screen when the win makes the
  // map and the offer due.
  RollTips.showReward([{ type: GameResType.Money, code: MoneyType.Gold, amount: 5 }]);
  await client.screen("AwardShowView");
  await beatBoss(client);
  await client.wait(3);
  // The exact list proves that neither the map nor the offer has opened, although three seconds
  // have passed since the win.
  expect(client.visibleViews()).toEqual(["MainUIView", "AwardShowView"]);
  await client.takeReward();
  await client.screen("GiftPanelView");
});

test("the hand that reminds the player of the current task disappears when the suggestions after a defeat open", async () => {
  await meetBoss(client);
  // With this guide alone, the `GuideView` awaited below can't belong to another one.
  ModelManager.GuideModel.guide_AllConfig = { taskClick: DynamicConfigData.GuideConfig_module.taskClick };
  Dispatcher.dispatchEvent("guide_open", { guideName: "taskClick", guideMode: 2, gRepeat: true });
  await client.screen("GuideView");
  await loseFight(client);
  await client.screen("ChapterFailedView");
  expect(ViewManager.isShow("GuideView")).toBe(false);
});
