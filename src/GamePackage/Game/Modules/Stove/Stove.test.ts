/*
 * Checks automatic refining and the furnace's upgrades, from the stored settings up to whole runs
 * in a client with a sandbox game. The functions for settings and filters are called directly; the
 * other tests tap through the windows and read the results from the models. The runs are repeated
 * with the filter applied by the server and by the client. What a batch yields isn't fixed, so
 * those tests wait for a condition instead of counting batches. For the countdown of an upgrade,
 * time is skipped, or the server's clock or the network is replaced by a spy, which the same test
 * restores.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import {
  DynamicConfigData,
  FightAttrType,
  ModelManager,
  ModuleId,
  qualityOfPiece,
  RedManager,
  RollTips,
} from "#game";
import { NetWork } from "#net";
import type { UIList } from "#uikit";
import { goods } from "../../../../../sandbox/currenciesAndMaterials";
import { HOUR, playing } from "../../../../../tests/client";
import {
  type AutoStoveInfo,
  defaultSettings,
  passesFilter,
  readSettings,
  serverFilter,
} from "./AutoStoveInfo";
import { filterOnClientFrom, strengthenWornPieces } from "./testing";

const client = playing("oneHour");
const SETTINGS = "StoveAutoEquipView";
const UPGRADE = "StoveUpgradeView";
const { crit, dodge, stun } = FightAttrType;

const equip = () => ModelManager.EquipModel;
const stove = () => ModelManager.StoveModel;
const stamina = () => client.money("Talent");
const isRefining = () => equip().refining !== "off";

/**
 * The settings are put into the model before the window opens, and its button then starts the run
 * with them. Fields that are left out keep their defaults, such as one piece per batch and a
 * minimum quality of 3.
 */
async function startRun(settings: Partial<AutoStoveInfo>) {
  stove().setAutoStoveInfo({ ...defaultSettings(), ...settings });
  await client.tap("MainUIView", "equipMakeItem.btnAutoStove");
  await client.screen(SETTINGS);
  await client.tap(SETTINGS, "btn_Get");
}

describe("the filter of automatic refining", () => {
  // It has crit and dodge but not stun. Its quality reaches the default minimum of 3, but not 6.
  const piece = {
    id: 20105,
    type: 1,
    level: 1,
    specialAttr: { [crit]: { id: crit, value: 1 }, [dodge]: { id: dodge, value: 1 } },
  };
  // Both helpers also switch their pair on. The case with an unused pair therefore has to switch
  // it off after the spread, as the later property wins.
  const first = (a: number, b: number) => ({ isCheck1: true, autoSAttrType1: a, autoSAttrType2: b });
  const second = (a: number, b: number) => ({ isCheck2: true, autoSAttrType3: a, autoSAttrType4: b });

  // In the third case the piece lacks stun, so the pair fails. In the fourth, the first pair fails
  // for the same reason, but the second one matches. In the last, the pair of zeros accepts
  // everything, so the missing stun no longer matters.
  test.each([
    ["a quality below the minimum", { autoQuality: 6, ...first(crit, 0) }, false],
    ["an unused attribute pair", { ...first(stun, 0), isCheck1: false }, true],
    ["only one attribute of a pair", first(crit, stun), false],
    ["the attributes of the second pair", { ...first(stun, 0), ...second(dodge, crit) }, true],
    ["a pair that accepts any attribute", { ...first(0, 0), ...second(stun, 0) }, true],
  ])("the filter of automatic refining keeps or sells a piece as expected: %s", (_case, settings, kept) =>
    expect(passesFilter(piece, { ...defaultSettings(), ...settings })).toBe(kept),
  );

  test("the server gets no attribute pairs if one pair accepts any piece: it would sell pieces that lack the other", () => {
    // If only the pair of zeros were dropped, this would be stun, from the second pair.
    expect(serverFilter({ ...defaultSettings(), ...first(0, 0), ...second(stun, 0) }).autoSAttrType3).toBe(0);
  });

  // Each text fails in its own way: the first can't be parsed, the second parses but has no
  // properties to read, the third has a value of the wrong type, and the last has numbers below
  // the minimum, which is 1 for quality and batch size and 0 for attributes.
  test.each([
    "{",
    "null",
    '{"autoQuality":"high"}',
    '{"autoQuality":-1,"autoMaxCount":-1,"autoSAttrType1":-1}',
  ])("the stored text %s is replaced by the default settings of automatic refining", (text) => {
    expect(readSettings(text)).toEqual(defaultSettings());
  });
});

/**
 * The index counts from 0. The box for the batch size lies directly in the window, the others
 * inside its conditions.
 */
async function pick(name: "comboBox1" | "comboBox5", index: number) {
  const { ui } = await client.screen(SETTINGS);
  const box = name === "comboBox5" ? ui[name] : ui.conditions.ui[name];
  // A tap is needed only if the list isn't open yet.
  if (!box.dropdown?.parent) await client.tap(box);
  const entry = box.dropdown?.getChild<UIList>("list")?.getChildAt(index);
  await client.tap(entry);
}

test("choosing the largest batch, which needs a privilege card, opens that card's window", async () => {
  await client.enterNew("oneHour");
  await client.open(SETTINGS);
  await pick("comboBox5", 7);
  await client.until(() => client.visibleViews().includes(ModuleId.PrivilegeLian_qi.view), "the card", 3);
  expect(client.isSeen(SETTINGS)).toBe(false);
});

test("the settings of automatic refining refuse a locked batch size, never offer an attribute twice in a pair, and survive a new login", async () => {
  await client.enterNew("oneHour");
  await client.open(SETTINGS);
  expect(RedManager.getTips("v_autoNum_change")).toBe(true);
  // The entry with index 2 is still locked, and the message names furnace level 8 as the
  // condition. The next pick, index 1, is a batch of two and is accepted.
  await pick("comboBox5", 2);
  expect(client.text()).toContain("熔炉等级达到8级解锁");
  await pick("comboBox5", 1);
  const areConditionsSeen = () => client.isSeen(SETTINGS, "conditions.comboBox1");
  expect(areConditionsSeen()).toBe(false);
  await client.tap(SETTINGS, "conditions.head");
  await pick("comboBox1", 1);
  await client.tap(SETTINGS, "conditions.btn_check1");
  const { comboBox1, comboBox2, comboBox3 } = (await client.screen(SETTINGS)).ui.conditions.ui;
  const wanted = comboBox1.value;
  // The second box completes the pair of the first, so it must not offer the same attribute. The
  // third belongs to the other pair and still may.
  expect([comboBox2.values.includes(wanted), comboBox3.values.includes(wanted)]).toEqual([false, true]);
  await client.tap(SETTINGS, "colorSelButton");
  // Entry 4 of the list, counted from 0, stands for quality 5.
  await client.tap(SETTINGS, "blackbgCloseTemp.colorSePanel.list.4");
  await client.comeBack();
  await client.wait(1);
  // Compared only after the new login, so values that existed just in the open window would be
  // missing here.
  expect(stove().getAutoStoveInfo()).toMatchObject({
    autoMaxCount: 2,
    autoQuality: 5,
    autoSAttrType1: wanted,
    isCheck1: true,
  });
  expect(RedManager.getTips("v_autoNum_change")).toBe(false);
  await client.open(SETTINGS);
  // This time the conditions are visible without a tap on their head.
  expect(areConditionsSeen()).toBe(true);
});

test('after a furnace upgrade, players who chose "always the largest batch" get the new batch size', async () => {
  // The window must open before the settings are read, because it is the window that selects the
  // largest batch.
  const opened = async () => {
    await client.open(SETTINGS);
    return [stove().getAutoStoveInfo().autoMaxCount, client.text(SETTINGS, "comboBox5")];
  };
  await client.enterNew("oneHour");
  expect(await opened()).toEqual([1, "一个"]);
  await client.tap(SETTINGS, "btn_checkItemMax");
  await client.close(SETTINGS);
  await client.command("FurnaceLevelUp", 11);
  expect(await opened()).toEqual([6, "六个"]);
});

// The number is the day passed to the sandbox. The client's filter is set to begin at 3, so day 1
// leaves the filtering to the server, and day 3 is the first on which the client does it.
describe.each([
  ["the server", 1],
  ["the client", 3],
])("automatic refining with a filter applied by %s", (_who, day) => {
  beforeEach(async () => {
    filterOnClientFrom(3);
    await client.command("UpdateOpenDt", day);
    await client.enterNew("oneHour");
    await client.stopFighting();
    // The server also keeps pieces that are better than the worn ones. Strong worn pieces leave
    // the choice to the filter.
    strengthenWornPieces(client);
  });

  test("automatic refining continues behind a window, pauses for a piece that passes the filter, and ends when the stamina runs out", async () => {
    expect(stove().isLimitAuto()).toBe(day === 1);
    await startRun({ autoMaxCount: 2, autoQuality: 6 });
    await client.open("BagView");
    const passed = await client.until(
      () =>
        equip()
          .getEquipTempList()
          .find((one) => qualityOfPiece(one) >= 6),
      "a fine piece",
      400,
    );
    // Gives the run time to come to rest before the amount is read. The same amount five seconds
    // later then proves the pause.
    await client.wait(5);
    const waitingAt = stamina();
    await client.wait(5);
    expect([stamina(), equip().getEquipTempList()]).toEqual([waitingAt, [passed]]);

    await client.close("BagView");
    await client.tap("MainUIView", "equipMakeItem.equipWaitLookBtn");
    await client.screen("EquipComparisonView");
    // Changed in place while the run is on hold. No further piece can pass, so after the sale the
    // run goes on until the stamina is used up.
    stove().getAutoStoveInfo().autoQuality = 99;
    await client.tap("EquipComparisonView", "btnSell");
    await client.until(() => client.text().includes("体力不足，自动炼器停止"), "the end of the stamina", 400);
    // Less than 2 is too little for another batch of two pieces.
    expect([stamina() < 2, stove().isAutoRunning, equip().hasEquipTemp()]).toEqual([true, false, false]);
  });

  test("automatic refining suggests a stricter filter after stopping three times in a row for pieces worse than the worn ones", async () => {
    // Pieces of every quality pass a minimum of 1, so the run stops after each batch of one.
    await startRun({ autoMaxCount: 1, autoQuality: 1 });
    const suggestsStricterFilter = () => client.text("EquipComparisonView").includes("调高保留品质");
    // A better piece interrupts the row of three, so the number of stops varies. The limit of 30
    // only keeps the loop from going on endlessly.
    for (let stops = 0; stops < 30 && !stove().isFilterLow; stops++) {
      const [piece] = await client.until(() => {
        const waiting = equip().getEquipTempList();
        return client.isSeen("EquipComparisonView") && waiting.length > 0 && waiting;
      }, "a piece");
      // The window must show the suggestion exactly when the model calls the filter low.
      expect(suggestsStricterFilter()).toBe(stove().isFilterLow);
      await client.tap("EquipComparisonView", equip().isBetter(piece) ? "btnReplace" : "btnSell");
      await client.until(() => !equip().isWaiting(piece));
      await client.wait(1);
    }
    await client.screen("EquipComparisonView");
    await client.wait(0.1);
    expect(suggestsStricterFilter()).toBe(true);
    // Nothing stricter could be suggested now, and the model must notice that without another
    // stop.
    stove().getAutoStoveInfo().autoQuality = 10;
    expect(stove().isFilterLow, "with the strictest one").toBe(false);
  });

  test("automatic refining continues after the furnace's skin was changed, and stops at a tap", async () => {
    await client.give("Talent", 100);
    // The strictest minimum and the added stamina keep the run from stopping for another reason
    // during the test.
    await startRun({ autoQuality: 10 });
    await client.tap("MainUIView", "equipMakeItem.btnChange");
    await client.screen("StoveChangeView");
    await client.tap("StoveChangeView", "itemList.1");
    await client.tap("StoveChangeView", "foot.btn_Get");
    await client.close("StoveChangeView");
    const before = stamina();
    await client.wait(10);
    // More than 4 units must be gone: with 100 before, at most 95 may be left.
    expect([equip().getFurnaceInfo().useFigue, stamina() < before - 4]).toEqual([1002, true]);
    await client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
    // Leaves time for a batch that is already under way. Only after that must the amount stand
    // still.
    await client.wait(3);
    const stoppedAt = stamina();
    await client.wait(5);
    expect([stamina(), isRefining()]).toEqual([stoppedAt, false]);
  });

  test("automatic refining goes on by itself after the connection was lost for some seconds", async () => {
    await client.give("Talent", 100);
    await startRun({ autoQuality: 10 });
    // Makes sure that the run is in progress when the server stops answering.
    await client.until(() => equip().equipAutoStoveInfo, "a batch");
    client.sandbox.game.freeze();
    await client.wait(20);
    // Read only after the interruption, so a lower amount later shows that new batches were made
    // since then.
    const before = stamina();
    await client.wait(10);
    expect([stamina() < before, client.visibleViews()]).toEqual([true, ["MainUIView"]]);
  });

  test("automatic refining doesn't continue after the player has closed the comparison without a decision", async () => {
    await startRun({ autoQuality: 1 });
    await client.screen("EquipComparisonView");
    await client.wait(0.4);
    await client.tap("EquipComparisonView", "win.frame.closeButton");
    // Once nothing is waiting, a run that was only on hold would continue. Closing the window
    // undecided must have ended it for good.
    equip().reqSell([...equip().equipData.keys()]);
    await client.wait(3);
    expect([equip().hasEquipTemp(), isRefining()]).toEqual([false, false]);
  });

  test("automatic refining ends if the server refuses a batch", async () => {
    // More than the furnace's level allows. The settings window would refuse this size, so the run
    // is started by its event instead.
    stove().getAutoStoveInfo().autoMaxCount = 20;
    Dispatcher.dispatchEvent("Stove_Begin_Auto", true);
    await client.wait(0.5);
    expect([client.text().includes("熔炉等级不足"), isRefining()]).toEqual([true, false]);
  });
});

test("automatic refining doesn't start without enough stamina for a whole batch", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  // One unit short of a batch of two: at a cost of 5 per piece, this would be 9 where 10 are
  // needed.
  await client.setAmount("Talent", 2 * Number(stove().cost.amount) - 1);
  await startRun({ autoMaxCount: 2 });
  await client.screen("ItemNotEnoughView");
  expect([client.visibleViews(), isRefining()]).toEqual([
    ["MainUIView", SETTINGS, "ItemNotEnoughView"],
    false,
  ]);
});

test("choosing a furnace skin that the player doesn't own shows where to get it", async () => {
  await client.enterNew("oneHour");
  await client.open("StoveChangeView");
  await client.tap("StoveChangeView", "itemList.5");
  await client.tap("StoveChangeView", "foot.txt_desc");
  expect(client.visibleViews()).toEqual(["MainUIView"]);
});

describe("upgrading the furnace", () => {
  test("a furnace upgrade takes several stages and a countdown, can be finished with speed-up items, and shows new chances", async () => {
    await client.enterNew("oneHour");
    const { level, consumeStage } = equip().furnaceLevel;
    await client.tap("MainUIView", "equipMakeItem.equipMakeLevelBtn");
    await client.screen(UPGRADE);
    await client.tap(UPGRADE, "btnUp");
    // The upgrade can't start before all its stages have been bought, which the loop below does
    // with one tap each.
    await client.until(() => client.text().includes("购买进度未完成"), "the refusal");
    for (let stage = 0; stage < consumeStage; stage++) await client.tap(UPGRADE, "btn_Buy");
    await client.tap(UPGRADE, "btnUp");
    await client.wait(10);
    // The wait has used up ten seconds of the countdown. Of 600 seconds, 590 would be left, which
    // gives 9 full minutes and the text 09: in the bar.
    const minutes = Math.floor((equip().furnaceLevel.upTime - 10) / 60);
    expect(client.text(UPGRADE, "progress.bar_exp")).toContain(`0${minutes}:`);
    expect(RedManager.getTips("M_StoveUp")).toBe(false);
    await client.tap(UPGRADE, "btnOneKey");
    await client.screen("UseItemView");
    await client.tap("UseItemView", "btn_ok");
    await client.wait(0.5);
    // The furnace has reached the next level by now, so its chances are those of that level. A
    // weight of 12345 would be shown as 12.345%.
    const { weight } = DynamicConfigData.t_FurnaceUp[level + 1].randomQuality[3];
    expect(client.text(UPGRADE, "odds.list.3.curNum")).toBe(`${(weight / 1000).toFixed(3)}%`);
    expect(client.text()).toContain("熔炉升级成功");
    expect(client.text("MainUIView", "equipMakeItem.equipMakeLevelBtn.txt_level")).toBe(`${level + 1}`);
  });

  test("qualities that the furnace can't make even at its next level hang on a rack, with the level that brings them", async () => {
    await client.enterNew("oneHour");
    await client.open(UPGRADE);
    expect(client.text(UPGRADE, "odds.list")).not.toContain("完美");
    expect(client.text(UPGRADE, "odds.rack.list.0")).toBe("12级");
  });

  describe("during the countdown of a furnace upgrade", () => {
    const level = () => equip().furnaceLevel.level;
    const answer = async (button: "yesBtn" | "noBtn") => {
      await client.tap("AlertView", button);
      await client.wait(0.5);
    };

    beforeEach(async () => {
      await client.enterNew("oneHour");
      await client.give("Gold", 1e7);
      // Counts down from the number of stages, which the model may change as soon as the replies
      // arrive; the number of requests stays fixed.
      for (let stage = equip().furnaceLevel.consumeStage; stage > 0; stage--)
        await client.request("Furnace_UpStage", {});
      // The request is sent directly, so its reply is handed to the model here to make the
      // countdown known to the client.
      equip().UpdateFurnaceData((await client.request("Furnace_LevelUp", {})).furnace);
      // Without speed-up items, the button for finishing at once asks for diamonds instead.
      await client.setAmount(goods.furnaceHaste.code, 0);
      await client.give("Diamond", 1000);
      await client.open(UPGRADE);
    });

    test("a furnace upgrade can be finished with diamonds if the player has no speed-up items, after confirming the price", async () => {
      const [before, diamonds] = [level(), client.money("Diamond")];
      await client.tap(UPGRADE, "btnOneKey");
      // The price is the number in front of the currency's name. If the text has none, this
      // becomes NaN and the comparison below fails.
      const price = Number(client.text("AlertView").match(/(\d+)元宝/)?.[1]);
      // A refusal must leave the level as it was, and the question can then be asked again.
      await answer("noBtn");
      expect(level()).toBe(before);
      await client.tap(UPGRADE, "btnOneKey");
      await answer("yesBtn");
      expect([level(), diamonds - client.money("Diamond")]).toEqual([before + 1, price]);
    });

    test("a player without enough diamonds to finish a furnace upgrade is shown where to get some", async () => {
      await client.setAmount("Diamond", 0);
      await client.tap(UPGRADE, "btnOneKey");
      await answer("yesBtn");
      expect(client.isSeen("ItemNotEnoughView")).toBe(true);
    });

    test("the confirmation of the price closes when the furnace upgrade ends", async () => {
      await client.tap(UPGRADE, "btnOneKey");
      await client.screen("AlertView");
      await client.skip(stove().secondsLeft);
      await client.until(() => !client.isSeen("AlertView"), "the end of the question", 5);
    });

    test("a furnace upgrade is shortened by watching a video", async () => {
      const before = level();
      await client.tap(UPGRADE, "btnVideo");
      await client.tap("CopyConsumeVideoView", "win.btn_video");
      await client.watchVideo();
      // One video is enough here to end the whole remaining countdown.
      expect(level()).toBe(before + 1);
    });

    test.each([
      ["offered", async () => {}],
      [
        "watched",
        async () => {
          await client.tap("CopyConsumeVideoView", "win.btn_video");
          await client.screen("AdView");
        },
      ],
    ])("a furnace upgrade may end while a video is %s, without showing an error", async (_when, accept) => {
      const before = level();
      const refused = vi.spyOn(RollTips, "showError");
      await client.tap(UPGRADE, "btnVideo");
      await client.screen("CopyConsumeVideoView");
      await accept();
      // The countdown runs out while the offer or the video is still open.
      await client.skip(stove().secondsLeft);
      await client.until(() => level() > before, "the next level", 5);
      // Only the second case still has a video running. It ends when there is nothing left to
      // shorten, which must not raise an error.
      if (client.isSeen("AdView")) await client.watchVideo();
      await client.wait(1);
      expect([client.isSeen("CopyConsumeVideoView"), refused.mock.calls]).toEqual([false, []]);
      refused.mockRestore();
    });
  });

  test("the furnace shows no red dot during an upgrade's countdown, which follows the server's clock, not the device's", async () => {
    const { ServerTimeModel } = ModelManager;
    const { level, consumeStage: stage } = equip().furnaceLevel;
    // An hour ago by the device's clock, so by that clock the countdown is over in both checks.
    // Only the replaced server time tells them apart.
    const upTime = Date.now() - HOUR * 1000;
    const isLitAt = async (serverTime: number) => {
      const clock = vi.spyOn(ServerTimeModel, "getServerTimeMS").mockReturnValue(serverTime);
      // The red dot is worked out while the clock is replaced. The wait afterwards is for the
      // result to appear.
      stove().chackRed();
      clock.mockRestore();
      await client.wait(1);
      return RedManager.getTips("M_StoveUp");
    };
    equip().furnaceInfo = { level, stage, upTime };
    // All stages are paid, so only the time decides: one second before the end the dot is off, and
    // at the exact end it is on.
    expect([await isLitAt(upTime - 1000), await isLitAt(upTime)]).toEqual([false, true]);
  });

  test("if the server still reports a countdown of the furnace's upgrade that has ended, the client asks again only at intervals", async () => {
    await client.open(UPGRADE);
    const overdue = { level: 8, stage: 4, upTime: 1 };
    let asked = 0;
    const send = vi.spyOn(NetWork, "send").mockImplementation((name, _body, onReply) => {
      // The reply comes at once and repeats the overdue countdown. A client that asked again
      // immediately would do so without end, so the answers stop after 99 and the test can fail
      // with a number.
      if (name === "Furnace_GetInfo" && ++asked < 100) onReply?.({ furnace: overdue } as never);
      return 0;
    });
    equip().UpdateFurnaceData(overdue);
    await client.wait(5);
    send.mockRestore();
    // One request for each reply would give 100. Three within five seconds show that the client
    // waits in between.
    expect(asked).toBe(3);
  });

  test("the furnace shows a red dot as soon as the player has exactly enough gold for the next stage", async () => {
    await client.enterNew("oneHour");
    await client.stopFighting();
    const isLitWith = async (gold: number) => {
      await client.setAmount("Gold", gold);
      await client.wait(1);
      return RedManager.getTips("M_StoveUp");
    };
    const price = Number(equip().furnaceLevel.consume[0].amount);
    // The checks run in this order on the same player. The last one shows that the dot also goes
    // out again when the gold falls one short.
    expect([await isLitWith(price - 1), await isLitWith(price), await isLitWith(price - 1)]).toEqual([
      false,
      true,
      false,
    ]);
  });
});
