/*
 * Plays the game through a client whose connection is dead, slow or loses replies, and checks that
 * an action is neither forgotten nor done twice. A typical test prepares the player on a good
 * line, brings in the fault, taps or opens something, waits for the recovery and then compares
 * what the client shows or owns. The tests share one client, so many return to the main screen at
 * the end or begin with a new player.
 */
import { describe, expect, onTestFinished, test, vi } from "vitest";
import { UiKitUtil, ViewManager } from "#core";
import { CopyType, DynamicConfigData, ModelManager, RankType, RollTips, ViewGroup } from "#game";
import { grant, itemAmount, moneyAmount } from "#rules";
import { UIPackage } from "#uikit";
import { opensAt } from "../sandbox/balance";
import { killMonsters } from "../src/GamePackage/Game/Modules/Battle/endFightForTests";
import { finishGradeTask } from "../src/GamePackage/Game/Modules/Grade/testing";
import { strengthenWornPieces } from "../src/GamePackage/Game/Modules/Stove/testing";
import { MINUTE, playing } from "./client";
import { VIDEO_SECONDS } from "./driver/ClientDriver";

const client = playing("oneHour");

/** Until the client has noticed a dead connection, restored it, and sent lost queries again. */
const RECOVERY_SECONDS = 14;

/** Opened as soon as it arrives. */
const RED_PACKET = 70_004;

/**
 * Stage and gold are read together, so that an upgrade without payment is noticed as well as a
 * payment without upgrade. A furnace without a stage counts as 0.
 */
const furnace = () => [ModelManager.EquipModel.getFurnaceInfo().stage ?? 0, client.money("Gold")];

test.each([
  ["never arrived", () => client.sandbox.game.freeze(), 0],
  ["was done, and the reply got lost", () => client.sandbox.setFaults({ lostReplies: 1 }, 1000), 1],
])(
  "an upgrade that %s when the connection died is paid as often as it is done, and can be repeated",
  async (_case, fail, done) => {
    await client.stopFighting();
    await client.give("Gold", 1e8);
    await client.open("StoveUpgradeView");
    const [stage, gold] = furnace();
    // The fault must come after the window has opened and the old values were read, so that it
    // hits the purchase alone.
    fail();
    await client.tap("StoveUpgradeView", "btn_Buy");
    await client.wait(RECOVERY_SECONDS);
    const price = ModelManager.EquipModel.furnaceLevel.consume[0].amount;
    // With `done` 0 both values are unchanged after the recovery. With `done` 1 the stage is one
    // higher and the price was paid once, though the client never got the first reply.
    expect(furnace()).toEqual([stage + done, gold - done * Number(price)]);
    // Shows that the button works again after the failed attempt: the stage ends one above the
    // start in the first case and two above it in the second.
    await client.tap("StoveUpgradeView", "btn_Buy");
    expect(furnace()[0]).toBe(stage + done + 1);
    await client.goHome();
  },
);

test("a celebration window whose request was lost closes by itself", async () => {
  await client.open("GradeUpView");
  client.sandbox.game.freeze();
  // Five seconds more than the recovery, 19 in all, leave the window time to close.
  await client.wait(RECOVERY_SECONDS + 5);
  expect(client.isSeen("GradeUpView")).toBe(false);
});

test("a window opened while the connection is dead gets its data later", async () => {
  client.sandbox.game.freeze();
  // Opened after the freeze, so its query goes out on the dead connection.
  await client.open("PublcRankView", { type: RankType.Tower });
  await client.wait(RECOVERY_SECONDS);
  expect(client.texts("PublcRankView")).not.toContain(DynamicConfigData.Desc.guild_tips10);
  await client.goHome();
});

test("a page requested during a short gap in the connection opens soon after it", async () => {
  // A phone changes to another radio cell: a request is lost, and the phone doesn't notice.
  const lost = vi.spyOn(client.sandbox, "request").mockImplementation(() => new Promise(() => {}));
  // Cuts the second way to the server too. The mocked `request` neither resolves nor rejects, so
  // the client gets no error that could tell it about the gap.
  client.sandbox.game.freeze();
  await client.tap("MainUIView", "mainBottom.list_mainBtns.5");
  await client.wait(3);
  // The promises handed out so far stay pending for good. The page can therefore open only if the
  // client asks for it again.
  lost.mockRestore();
  await client.until(() => client.isSeen("SummonMainView"), "the shop", 10);
  await client.goHome();
});

test.each([
  ["FriendMainView", "friend_str4"],
  ["ArenaRecordView", "arena_noRecords"],
] as const)("on a slow connection %s isn't called empty before that is known", async (view, textKey) => {
  const emptyMessage = DynamicConfigData.Desc[textKey];
  // Must be set before the window opens, or its data could arrive before the first check.
  client.sandbox.setFaults({ slow: 1500 });
  ViewManager.openByName(view);
  await client.screen(view);
  expect(client.text(view)).not.toContain(emptyMessage);
  client.sandbox.setFaults({ slow: 0 });
  await client.wait(3);
  // Here the list really is empty. Seeing the message now proves that the check above looked for a
  // text that this window can show.
  expect(client.text(view)).toContain(emptyMessage);
  await client.goHome();
});

describe("on a slow connection the second of two taps causes no error message", () => {
  test.each<[what: string, prepare: () => Promise<unknown>, tap: () => Promise<unknown>]>([
    [
      "sending a hero into battle",
      async () => {
        await client.open("PlayerUpgradeView");
        await client.tap("PlayerUpgradeView", "list_role.1");
      },
      () => client.tap("PlayerUpgradeView", "btn_use"),
    ],
    [
      "a research",
      async () => {
        await client.command("Chapters", 60);
        await client.give("Crystal", 2000);
        await client.comeBack(1);
        await client.open("ResearchView");
      },
      () => client.tap("ResearchView", "showItemPanel.btn_upgrade"),
    ],
    [
      "claiming a grade's task",
      async () => {
        // The tap below goes to the first row of the list, so the first task is the one to finish.
        finishGradeTask(client, ModelManager.GradeModel.tasks[0]);
        await client.open("GradeView");
      },
      () => client.tap("GradeView", "taskList.0"),
    ],
    [
      "claiming a preview's reward",
      () => client.open("FuncPreviewView"),
      () => client.tap("FuncPreviewView", "funcList.0.btn_collect"),
    ],
  ])("%s", async (_what, prepare, tap) => {
    await prepare();
    await client.wait(1);
    // Watches only from here on, so that messages during the preparation don't count.
    const refusal = vi.spyOn(RollTips, "showError");
    // Slows the replies just for a limited time, and only once the window is ready.
    client.sandbox.game.faults.set({ slow: 500 }, 3000);
    // The second tap follows without waiting for the first one's reply, so the client itself must
    // hold it back.
    for (const _tap of [1, 2]) await tap();
    // Lets late replies come in; a refusal would otherwise appear after the check.
    await client.wait(2);
    expect(refusal).not.toHaveBeenCalled();
    refusal.mockRestore();
    await client.goHome();
  });
});

test("an outfit unlocked by two taps on a slow connection isn't upgraded as well", async () => {
  const [{ code }] = DynamicConfigData.Fashionable[1][1].cost;
  await client.give(code, 50);
  await client.open("PlayerSettingView", { index: 1 });
  client.sandbox.game.faults.set({ slow: 500 }, 3000);
  for (const _tap of [1, 2]) await client.tap("PlayerSettingView", "arraySettingView.btn_unlock");
  await client.wait(2);
  // Level 1 is the outfit as unlocked. A second tap taken for an upgrade would have made it 2.
  expect(ModelManager.PlayerModel.fashionableData[1].level).toBe(1);
  await client.goHome();
});

test("what the game asks for by itself during an outage is done once the connection is back", async () => {
  await client.enterNew("oneHour");
  const { ManorModel, PetModel, StoveModel } = ModelManager;
  await client.stopFighting();
  await client.command("Chapters", opensAt.manor + 1);
  ModelManager.ChapterModel.updateChapterData();
  await client.wait(1);
  await client.give("Crystal", 2000);
  await client.give("Talent", 5000);
  strengthenWornPieces(client);
  await client.goHome();
  // Spreading the current settings keeps the player's other choices; just the count and the
  // quality are replaced.
  StoveModel.setAutoStoveInfo({ ...StoveModel.getAutoStoveInfo(), autoMaxCount: 1, autoQuality: 10 });
  await client.tap("MainUIView", "equipMakeItem.btnAutoStove");
  await client.tap("StoveAutoEquipView", "btn_Get");
  await client.open("ResearchView");
  await client.tap("ResearchView", "showItemPanel.btn_upgrade");
  await client.wait(1);
  // Leaves two seconds, so that the research ends during the outage that begins below.
  await client.skip(ModelManager.ResearchModel.getTimeLeft() - 2);
  const level = ManorModel.getManorLevel();

  // The experience that the current level asks for, so that the grant is worth one level of the
  // manor.
  const experience = Number(DynamicConfigData.t_ManorLevel[level].exp);
  const gains = [itemAmount(RED_PACKET, 2), moneyAmount("DrugManorExp", experience)];
  client.onServer((player) => grant(player, gains, "Test_Panel"));
  // Long enough for the grant to reach the client, but so short that what the client then asks for
  // by itself falls into the outage.
  await client.wait(0.02);
  client.sandbox.game.freeze();
  // This window opens on the dead line too; the three squads expected below show that its data
  // still come.
  await client.open("PetMainPageView");
  await client.wait(2 * RECOVERY_SECONDS);
  // One comparison for all results, so that a failure shows them side by side. No packets left
  // means that both were opened.
  expect({
    packets: client.ownedAmount(RED_PACKET),
    manor: ManorModel.getManorLevel() - level,
    squads: Object.keys(PetModel.plans),
    isRefining: StoveModel.isAutoRunning,
    isResearchShown: client.isSeen("ResearchEndView"),
  }).toEqual({ packets: 0, manor: 1, squads: ["1", "2", "3"], isRefining: true, isResearchShown: true });
  await client.goHome();
});

test("every window can be closed while it is still loading", async () => {
  // The mock never reports that a package has arrived, so the windows stay in their loading state.
  // What it returns is a function that does nothing.
  const loading = vi.spyOn(UiKitUtil, "loadPackage").mockReturnValue(() => {});
  onTestFinished(() => loading.mockRestore());
  // The background of these windows depends on their arguments, so they can't open without.
  const viewArguments: Record<string, object> = {
    ActivityPreviewView: { showContent: {} },
    SceneBossPlayerView: [3, 1],
    SceneBossBattleView: [3, 1, 14],
  };
  for (const name of ViewGroup.names()) {
    // Windows that are already there have finished loading and would not test anything.
    if (ViewManager.getView(name)) continue;
    // Makes every package look absent, so that opening has to load it. The mock lasts just for the
    // two calls below, because the screens that keep running need their packages.
    const lookUp = vi.spyOn(UIPackage, "getByName").mockReturnValue(undefined as never);
    // The second call meets a window that is still loading from the first.
    for (let time = 0; time < 2; time++)
      Reflect.apply(ViewManager.open, ViewManager, [name, viewArguments[name] ?? {}]);
    lookUp.mockRestore();
    ViewManager.close(name);
    // Gives late work of the closed window a chance to run. There is no explicit check: the test
    // relies on errors to make it fail.
    await client.wait();
  }
});

describe("rewards that are still on their way", () => {
  /** The message about the lost connection may get in the way of a tap. */
  async function tapRepeatedly(tap: () => Promise<void>, unwanted: "AdView" | "CopyFightView") {
    const isEither = () => client.isSeen(unwanted) || client.isSeen("AwardShowView");
    // Stops as soon as either window appears. The 200 rounds with 0.3 seconds each allow for at
    // least a minute, well beyond the recovery.
    for (let taps = 0; taps < 200 && !isEither(); taps++) {
      await tap().catch(() => {});
      await client.wait(0.3);
    }
    expect(client.visibleViews()).not.toContain(unwanted);
  }

  test("no second video is shown while the reward for the first one is still on its way", async () => {
    const WHEEL = "ActivityLuckyPlateView";
    await client.enterNew("everything");
    await client.stopFighting();
    for (let turn = 0; turn < 3; turn++) {
      await client.request("Activity_OnlineTurntable_ChooseReward", {});
      await client.skip(6 * MINUTE);
    }
    await client.comeBack();
    await client.stopFighting();
    await client.open(WHEEL);
    await client.tap(WHEEL, "btn_lottery");
    await client.screen("AdView");
    await client.wait(VIDEO_SECONDS);
    // The video is over but its window still open, so the request for the reward is made on the
    // dead connection.
    client.sandbox.game.freeze();
    await client.tap("AdView", "btn_close");
    await tapRepeatedly(() => client.tap(WHEEL, "btn_lottery"), "AdView");
  });

  test("no second fight for a dungeon's last ticket begins while the reward of the first one is still on its way", async () => {
    const { Copy1 } = CopyType;
    await client.enterNew("everything");
    await client.stopFighting();
    // With exactly one ticket the first fight uses up the last, and another could begin only on an
    // outdated count.
    await client.setAmount(DynamicConfigData.t_CopyConst[Copy1].itemId, 1);
    await client.open("CopyEnterView", { id: Copy1 });
    await client.tap("CopyEnterView", "copyEnter.btn_enter");
    const fight = await client.screen("CopyFightView");
    await client.wait(3);
    // Frozen before the monsters fall, so that the victory can't be reported until the connection
    // is back.
    client.sandbox.game.freeze();
    await killMonsters(client, fight);
    await tapRepeatedly(() => client.tap("CopyEnterView", "copyEnter.btn_enter"), "CopyFightView");
  });
});
