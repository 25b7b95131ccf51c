/** The real guides on the real screens. */
import { beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import {
  ActivityType,
  DynamicConfigData,
  GameResType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  openTaskModule,
  RecordType,
  RollTips,
  showTaskHint,
} from "#game";
import { grant, itemAmount } from "#rules";
import { chapterProgress } from "../../../../../sandbox/features/Chapter/progress";
import { playing } from "../../../../../tests/client";
import { finishGradeTask, gatherQi } from "../Grade/testing";
import {
  endFirstGuide,
  enterGuided,
  enterWithOnlyGuide,
  followGuides,
  followHand,
  pointedTarget,
} from "./testing";

/**
 * All tests share this client, so each of them, or the `beforeEach` of its group, first enters an
 * account. Changed settings must be undone for the next test.
 */
const client = playing("fresh");
const taskId = () => ModelManager.MainTaskModel.getCurMainTaskId();
const topView = () => ModelManager.GuideModel.getTopView()?.window._viewName;

/**
 * The nine bubble texts in the order in which the hand shows them. The length matters as well: it
 * tells the first test when to stop collecting, and gives the reload test its cases of 0 to 8
 * taps.
 */
const FIRST_MINUTE = [
  ...["炉火正旺，先炼把剑", "好剑！快佩上它", "取名", "任务完成，领取奖励"],
  ...["金币可以用来练功", "先练攻击", "再练一级", "跟着任务走，越走越强", "收功，去看看战况"],
];

/** Claims the reward of the chapter's last main task. */
async function claimChapter(chapter: number) {
  await client.command("Chapters", chapter + 1);
  // There are three main tasks per chapter, so chapter 5 ends with task 15. `claimFirstChapter`
  // agrees: claiming the last task of chapter 1 brings up task 4.
  await client.command("Task", 3 * chapter);
  await client.tap("MainUIView", "taskPanel");
}

async function claimFirstChapter() {
  // The reward can only be claimed once the task counts as finished, which may take a while after
  // the guides have ended.
  await client.until(() => ModelManager.MainTaskModel.isFinished);
  await client.tap("MainUIView", "taskPanel");
  expect(taskId()).toBe(4);
}

function delayReplies(ms: number) {
  client.sandbox.setFaults({ slow: ms });
  // Vitest runs this even if the test fails, so a delay can't leak into later tests through the
  // shared client.
  onTestFinished(() => client.sandbox.setFaults({ slow: 0 }));
}

test.each([0, 800])(
  "a player who only taps where the hand points gets through the first minute, up to winning the first chapter, with replies after %i ms",
  async (slow) => {
    // Set before entering, so that the login is slow too. The next test enters first and only then
    // slows the replies.
    delayReplies(slow);
    await enterGuided(client, `freshAfter${slow}`);
    const tapped = await followGuides(client);
    // With slow replies `followGuides` ends too early: the next guide only starts after the reply to the claim of a
    // task.
    while (tapped.length < FIRST_MINUTE.length) tapped.push(...(await followGuides(client)));
    expect(tapped).toEqual(FIRST_MINUTE);
    client.sandbox.setFaults({ slow: 0 });
    // The guide has the player choose a name, so the placeholder name must be gone from the
    // avatar.
    expect(client.text("MainUIView", "MainUIAvatar")).not.toContain("无名少侠");
    await client.until(() => client.text("MainUIView", "taskPanel.desc") === "通关第1关");
    await claimFirstChapter();
  },
);

test("a player who taps as soon as the hand points also reaches the training task's reward with replies after 800 ms", async () => {
  await enterGuided(client, "freshQuick");
  delayReplies(800);
  // Ends when task 3 is reached, or after about ten seconds without a hand: each look without one
  // adds 0.6, and any hand resets the sum. In the second case the check below fails.
  for (let idle = 0; idle < 10 && taskId() < 3; ) {
    await client.wait(0.6);
    const isPointing = !!pointedTarget(client);
    idle = isPointing ? 0 : idle + 0.6;
    // Taps wherever the hand is at this moment, without waiting for the effect of the last tap.
    // With slow replies the same target may thus be tapped more than once.
    if (isPointing) await client.tapAt(client.find("GuideType2View", "$hand").localToGlobal());
  }
  expect(taskId()).toBe(3);
});

// `back` lists the extra texts expected after a reload. Its length also makes the account names
// differ: "fresh30" and "fresh31".
test.each([
  ["", []],
  [", also after a reload", ["还有一件等你决定"]],
])("an idle player is led to the task, then to the furnace, and to the first sale%s", async (when, back) => {
  await enterGuided(client, `fresh3${back.length}`);
  await followGuides(client);
  await claimFirstChapter();
  // The first hand leads to the task and its text isn't checked; the second has to be the hint at
  // the furnace.
  await followHand(client, 20);
  expect(await followHand(client)).toBe("点熔炉炼制装备");
  // The first piece is already waiting when the loop starts. Each pass puts one on and forges the
  // next, so after two passes a third piece is open, the one to be sold.
  for (const _piece of ["robe", "boots"]) {
    await client.tap("EquipComparisonView", "btnReplace");
    await client.wait(0.5);
    await client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
  }
  await client.screen("EquipComparisonView");
  await client.until(() => pointedTarget(client));
  if (when) await client.comeBack();
  // The reload adds one text in front, the reminder of the undecided piece; the hint to sell
  // follows in both cases.
  expect(await followGuides(client)).toEqual([...back, "不如身上的，卖掉换金币"]);
  expect(ModelManager.EquipModel.getEquipTempList()).toEqual([]);
});

describe("after the first minute's guides", () => {
  beforeEach(async () => {
    // Must come before `enterNew`, so that the first minute's guides don't start. Each test then
    // names the guide that it needs, if any, in `enterWithOnlyGuide`.
    client.showsGuides = false;
    await client.enterNew("fresh");
  });

  test("a player who sells the second sword before the guide to that begins isn't led to another sale", async () => {
    await enterWithOnlyGuide(client, "firstSellEquip");
    const forge = () => client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
    for (const _piece of ["sword", "robe", "boots"]) {
      await forge();
      await client.tap("EquipComparisonView", "btnReplace");
      await client.wait(0.5);
    }
    // Only the second sword is forged with slow replies. The player sells it at once, which leaves
    // the guide without a piece to point at.
    delayReplies(800);
    await forge();
    await client.tap("EquipComparisonView", "btnSell");
    // Long enough for several delayed replies, so a guide that starts late would be noticed.
    await client.wait(3);
    expect([ModelManager.EquipModel.getEquipTempList(), pointedTarget(client)]).toEqual([[], undefined]);
  });

  test("the guides use the reward of chapter 3 to summon and equip skills", async () => {
    await enterWithOnlyGuide(client, "skillLock");
    await claimChapter(3);
    expect(await followGuides(client)).toHaveLength(6);
    expect(topView()).toBe("MainUIView");
    expect(ModelManager.SkillEquipModel.freePosition).toBe(-1);
    expect(ModelManager.MainTaskModel.isFinished).toBe(true);
  });

  test("a player who skips the tasks is led to the summons once they have tickets", async () => {
    await enterWithOnlyGuide(client, "skillLock");
    await client.command("Chapters", 16);
    ModelManager.ChapterModel.updateChapterData();
    await client.wait(2);
    // A precondition of the test: the module is open but no guide runs yet. Otherwise the guide
    // below might have begun without the tickets.
    expect([ModuleUtil.moduleOpen(ModuleId.SkillEquip.id), ModelManager.GuideModel.isBusy]).toEqual([
      true,
      false,
    ]);
    const { skillSummonCost, summonCost } = DynamicConfigData.t_SummonConst[0];
    await client.give(skillSummonCost, summonCost);
    expect(await followGuides(client)).toHaveLength(6);
  });

  test("the guides use the reward of chapter 5 to upgrade the furnace, even if the training panel covers it or the connection is slow", async () => {
    await enterWithOnlyGuide(client, "taskGot15");
    // Compared at the end: the upgrade must be paid from the chapter's reward, not from what the
    // player had before.
    const gold = client.money("Gold");
    // Opens the panel that covers the furnace. By the time the hand points, the guide must have
    // closed it.
    await client.tap("MainUIView", "btn_train");
    delayReplies(800);
    await claimChapter(5);
    await client.until(() => pointedTarget(client));
    expect(client.isSeen("MainUIView", "trainPanel")).toBe(false);
    expect(await followGuides(client)).toHaveLength(4);
    await client.until(() => ModelManager.MainTaskModel.isFinished, "the furnace's second level", 2);
    expect(client.money("Gold")).toBeGreaterThanOrEqual(gold);
  });

  test("a player who has already upgraded the furnace isn't led to a second upgrade that is too expensive", async () => {
    // Done before the guide is enabled, so the furnace is already upgraded when the chapter's
    // reward is claimed.
    await client.command("FurnaceLevelUp", 2);
    await enterWithOnlyGuide(client, "taskGot15");
    await claimChapter(5);
    await client.wait(3);
    expect(ModelManager.GuideModel.IsGuiding()).toBe(false);
  });

  test("automatic refining is shown after the furnace's upgrade", async () => {
    await enterWithOnlyGuide(client, "taskGot16");
    // The same object is read again after the guide, to show that the lock changes from "locked"
    // to "open".
    const button = client.find("MainUIView", "equipMakeItem.btnAutoStove");
    expect(button.pageOf("lock")).toBe("locked");
    await claimChapter(5);
    await client.command("FurnaceLevelUp", 2);
    await client.tap("MainUIView", "taskPanel");
    await followGuides(client);
    // The first piece may already wait for a decision.
    expect([button.pageOf("lock"), ModelManager.EquipModel.refining !== "off"]).toEqual(["open", true]);
  });

  test("the guide leads through the first grade, also on a slow connection", async () => {
    await enterWithOnlyGuide(client, "levelUpgrade");
    // Tasks and Qi are completed before the replies are slowed, so the delay affects only the
    // guide itself.
    for (const task of ModelManager.GradeModel.tasks) finishGradeTask(client, task);
    await gatherQi(client);
    delayReplies(800);
    expect(await followGuides(client)).toHaveLength(6);
    expect([ModelManager.GradeModel.getCurLevel(), topView()]).toEqual([2, "MainUIView"]);
  });

  test("a new guide doesn't interrupt a player who is looking at a reward", async () => {
    await enterWithOnlyGuide(client, "skillLock");
    // The reward has to be open before the guide is requested. The request must then neither lock
    // the screen nor get lost: once the reward is taken, the hand appears without a second
    // request.
    RollTips.showReward([{ type: GameResType.Money, code: MoneyType.Gold, amount: 1 }]);
    await client.screen("AwardShowView");
    Dispatcher.dispatchEvent("guide_open", { guideName: "skillLock", gRepeat: true });
    await client.wait(0.2);
    expect(client.isSeen("GuideView", "loader_lockClick")).toBe(false);
    await client.takeReward();
    await client.until(() => pointedTarget(client));
    // The guide has only begun, so its window is closed here instead of being played to the end.
    ViewManager.close("GuideView");
  });

  test("the guides use the reward of chapter 8 to summon a pet and take it into the fight", async () => {
    await enterWithOnlyGuide(client, "petLock");
    await claimChapter(8);
    expect(await followGuides(client)).toHaveLength(7);
    expect([ModelManager.PetModel.freePosition, ModelManager.MainTaskModel.isFinished]).toEqual([-1, true]);
    expect(topView()).toBe("MainUIView");
  });

  test("a player who waits for a chapter is led to the idle furnace, or to training and the boss that has won", async () => {
    await client.command("Chapters", 10);
    // Task 30 is the last of chapter 10. `claimChapter(10)` would set the chapters to 11; with 10
    // the task stays unfinished, so a tap on it gives a hint and not a reward.
    await client.command("Task", 30);
    client.onServer((player) => Object.assign(chapterProgress(player), { bossFlag: true }));
    await enterWithOnlyGuide(client);
    await client.stopFighting();
    await client.give("Talent", 100);
    await client.tap("MainUIView", "taskPanel");
    expect(await followHand(client)).toBe("让熔炉自己炼");

    await client.goHome();
    // The bag changes between two taps on the same task, and the first hint has been followed by
    // then. The second tap therefore gets another hint, which also opens the training panel.
    await client.command("Bag", 4, MoneyType.Talent);
    await client.tap("MainUIView", "taskPanel");
    expect(await followHand(client)).toBe("练强了，再战首领");
    expect(client.isSeen("MainUIView", "trainPanel")).toBe(true);
  });

  test("a player who has claimed all rewards of the grade is shown the next step at once", async () => {
    await client.command("Task", 3);
    await enterWithOnlyGuide(client, "levelUpgrade");
    await gatherQi(client);
    await client.open("GradeView");
    // `index` is used as the row in the view as well, so the list has to show the tasks in the
    // model's order, even after some are claimed.
    for (const [index, task] of ModelManager.GradeModel.tasks.entries()) {
      finishGradeTask(client, task);
      await client.wait(0.2);
      await client.tap("GradeView", `taskList.${index}`);
      await client.screen("AwardShowView");
      // Lets time pass while the reward covers the screen. After the last one is closed, the next
      // step still has to be shown within the short limit below.
      await client.wait(5);
      await client.tap("AwardShowView", "awardPanel.btn_ok");
    }
    expect(await followHand(client, 1.5)).toBe("破境！");
  });
});

test("every hint finds all of its targets", async () => {
  await enterGuided(client, "everything");
  await client.stopFighting();
  // Steps and records are numbered from 1, so `guide[1][1]` is the first record. If that is weak,
  // the whole guide is a hint.
  const hints = Object.entries(DynamicConfigData.GuideConfig_module).filter(
    ([, guide]) => guide[1][1].isWeak,
  );
  // The first three names are prefixes, the last two must match completely. Task hints are covered
  // by the next test, and "Flop" has its own test further down.
  const ownHints = hints.filter(
    ([name]) => !/^(taskClick|dailyTaskClick|moduleOpen|flopCards$|Flop$)/.test(name),
  );
  // Many summoning tasks have the same hint.
  const distinct = new Map(ownHints.map(([name, guide]) => [JSON.stringify(guide), { name, guide }]));
  const missed: string[] = [];
  for (const { name: guideName, guide } of distinct.values()) {
    await client.wait(2);
    await client.goHome();
    Dispatcher.dispatchEvent("guide_open", { guideName, gRepeat: true });
    // A hint passes if every record of its first step was followed: two texts for three records
    // count as a miss. Names are collected, so one failure doesn't hide the others.
    if ((await followGuides(client)).length < Object.keys(guide[1]).length) missed.push(guideName);
  }
  expect(missed).toEqual([]);
});

test("a tap on any kind of task shows a hint, or opens a window that needs none", async () => {
  const { t_Task, t_TaskDaily } = DynamicConfigData;
  // Keyed by the hint's name: a task with `recordType` 5 and `p1` 2 gives "taskClick5_2". Tasks
  // with the same name are tried only once, with the window of the last one.
  const moduleIdByHint = new Map([
    ...Object.values(t_Task).map(
      (task) => [`taskClick${task.recordType}_${task.p1}`, task.windowId] as const,
    ),
    ...Object.values(t_TaskDaily)
      .filter(({ recordType }) => recordType !== RecordType.DayLogin)
      .map((task) => [`dailyTaskClick${task.id}`, task.windowId] as const),
  ]);
  const withoutHint: string[] = [];
  await enterGuided(client, "everything");
  await client.stopFighting();
  await client.command("Tower", 5);
  // Once all is reached, these windows lack the button at which the task's hint points.
  const { features } = client.sandbox.store.state.players.find(({ account }) => account === client.account)!;
  for (const kind of ["Mount", "HiddenWeapons", "BackDecoration"])
    Object.assign(features[kind]!, { level: 50 });
  delete features.Collection;
  // The features were changed directly in the sandbox's store, so the client has to come back to
  // load them.
  await client.comeBack();
  await client.stopFighting();
  for (const [name, moduleId] of moduleIdByHint) {
    // The previous hint may still be showing, and its hand would be taken for that of the next
    // one.
    ViewManager.close("GuideView");
    await client.goHome();
    await client.wait(0.3);
    openTaskModule(moduleId);
    showTaskHint(name);
    await client.wait(1.5);
    // A hint that exists must show a hand or the training panel. For a task without one it is
    // enough that a window has opened above the home screen.
    const isWritten = name in ModelManager.GuideModel.guide_AllConfig;
    const isLed = isWritten
      ? pointedTarget(client) || client.isSeen("MainUIView", "trainPanel")
      : topView() !== "MainUIView";
    if (!isLed) withoutHint.push(name);
  }
  expect(withoutHint).toEqual([]);
});

test.each(FIRST_MINUTE.map((_, taps) => taps))(
  "after a reload following %i taps the guide still leads to the same end",
  async (taps) => {
    await enterGuided(client, `freshReload${taps}`);
    for (let tap = 0; tap < taps; tap++) await followHand(client);
    await client.comeBack();
    // The number of taps still needed depends on where the reload happened, so the loop stops at
    // task 3, or after nine taps if the guide is stuck.
    for (let tap = 0; taskId() < 3 && tap < FIRST_MINUTE.length; tap++) await followHand(client, 20);
    await client.wait(1);
    // A guide may still be running after task 3 is reached; it is played to its end before the
    // final state is compared.
    if (pointedTarget(client)) await followGuides(client);
    expect([taskId(), ModelManager.GuideModel.IsGuiding()]).toEqual([3, false]);
    expect(ModelManager.EquipModel.getEquipTempList()).toEqual([]);
  },
);

test("a hint leads from the home screen to the card flip game, and ends where tokens can be claimed", async () => {
  await enterGuided(client, "everything");
  // In the first week, the button of the seven-day tasks takes the place of the home button that leads to the card flip
  // game.
  vi.spyOn(ModelManager.SevenDayTaskModel, "isOpen").mockReturnValue(false);
  await client.command("Activity", ActivityType.Flop, 2);
  await client.goHome();
  // The guide was already requested when the event started, but for this player all guides count as seen. With
  // `gRepeat` it runs nevertheless.
  await client.wait(1);
  Dispatcher.dispatchEvent("guide_open", { guideName: "Flop", gRepeat: true });
  expect(await followGuides(client)).toHaveLength(6);
  await client.screen("FlopShopView");
});

test("the guides to skills and pets begin in spite of missing tickets, a lost request and new logins", async () => {
  // Enters the same account again, which stands for a new login. It happens three times: after the
  // first guide, while the tickets are missing, and in the middle of the guide to the skills.
  const comeBack = () => enterGuided(client, client.account);
  await enterGuided(client, "freshLate");
  await endFirstGuide(client);
  await comeBack();
  await client.command("Chapters", 15);
  ModelManager.ChapterModel.updateChapterData();
  await client.wait(5);
  await comeBack();
  const { skillSummonCost, petSummonCost } = DynamicConfigData.t_SummonConst[0];
  // 100 of each kind of ticket, granted together, so both guides become possible at the same
  // moment.
  const tickets = [skillSummonCost, petSummonCost].map((code) => itemAmount(code, 100));
  client.onServer((player) => grant(player, tickets, "Test_Panel"));
  await client.wait(0.02);
  // Follows the grant after only 20 ms, which makes for the lost request of the title. The guide
  // to the skills must still begin.
  client.sandbox.game.freeze();
  await client.until(() => pointedTarget(client)?.guideName === "skillLock", "the guide to the skills");
  await comeBack();
  // Plays on from wherever the new login resumes until the pet guide takes over. There is no limit
  // here on the number of taps.
  while (pointedTarget(client)?.guideName !== "petLock") await followHand(client);
});
