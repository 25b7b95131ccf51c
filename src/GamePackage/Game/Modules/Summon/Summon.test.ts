/*
 * Plays summons in a simulated client and checks what the player sees and pays. One `client`
 * serves all the tests: `enter` switches the account, and the open page, tickets and summon level
 * that one test leaves behind are often what the next starts from, so their order counts. Some
 * tests tap buttons and read texts, others call the models directly. `wait` lets animations and
 * replies happen, and `skip` jumps over cooldowns and days.
 */
import { describe, expect, onTestFinished, test, vi } from "vitest";
import { ViewManager } from "#core";
import {
  ActivityType,
  DAY,
  DynamicConfigData,
  GameResType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  RedManager,
  SummonTimesType,
  SummonType,
} from "#game";
import { SDKUtil } from "#login";
import { playing } from "../../../../../tests/client";
import { buyWithCoupons } from "../Recharge/testing";
import { nextBatchAt, planReveal } from "./rewardRevealTiming";
import { constants, SummonTimesNeed, ticketOf } from "./summonKindsAndBatches";

const LIFETIME_CARDS = [3, 302, 303];
const { Skill, Pet, GodEquip } = SummonType;
const client = playing("oneHour");
const tickets = (type: SummonType) => client.ownedAmount(ticketOf(type).ticket);
const fragment = (model: string) =>
  Object.values(ModelManager.PetModel.rows).filter((pet) => pet.model === model)[0].itemId;
const entryOf = (code: number) => ({ type: GameResType.Item, code, amount: 1 });

/**
 * Must be called inside a running test, because `onTestFinished` belongs to it. The spy is then
 * restored even if an expectation fails.
 */
function forThisTest<Spy extends { mockRestore(): void }>(spy: Spy) {
  onTestFinished(() => spy.mockRestore());
  return spy;
}

/**
 * Waits half a second after the tap because `checkShowLevelUpWin` announces a new level only when
 * the result window is no longer shown.
 */
async function closeResult() {
  await client.screen("SummonRewardView");
  await client.tap("SummonRewardView", "resultPanel.btn_close");
  await client.wait(0.5);
}

describe("showing a summon's result", () => {
  // The best reward has its own cell outside the list. Cells of rewards not yet revealed are
  // invisible, so the length tells how far the reveal has come.
  const cards = () => {
    const { best, list_reward } = client.find("SummonRewardView", "resultPanel").ui;
    return [best, ...list_reward.getRows()].filter(({ visible }) => visible);
  };

  test("common rewards of a summon appear quickly, with a pause before and after a rare one", () => {
    const codes = ["rabbit", "fox", "crab", "tiger", "owl", "rabbit"].map(fragment);
    // Times are scaled so that 1200 stands for 1. Common rewards are 10 apart, or 1/120; tiger,
    // the fourth, comes 600, or a half, after crab, and owl 600 after tiger.
    expect(planReveal(codes.map(entryOf)).map(({ at }) => Math.round(1200 * at))).toEqual([
      0, 10, 20, 620, 1220, 1230,
    ]);
  });

  test("a reward of the fourth quality counts as rare only if it is the player's first of its kind", async () => {
    await client.enter("fresh");
    const revealedAsRare = async (amount: number) => {
      await client.give(fragment("panda"), amount);
      return planReveal(Array(amount).fill(entryOf(fragment("panda")))).map(({ isRare }) => isRare);
    };
    // The calls run one after the other. The first meets panda as something new; by the second it
    // is known, so both copies count as common although their quality is the same.
    expect([await revealedAsRare(1), await revealedAsRare(2)]).toEqual([[true], [false, false]]);
  });

  test("the next automatic summon starts after the 21st reward, but not before all new kinds of rewards are shown", async () => {
    const result = () => {
      const all = planReveal([...Array(30).fill(fragment("rabbit")), fragment("tiger")].map(entryOf));
      return all.findIndex(({ at }) => at === nextBatchAt(all));
    };
    await client.give(fragment("tiger"), 1);
    // Both calls plan the same 31 rewards. The first has to wait for tiger at index 30; after that
    // tiger is no longer new, and the second gives index 20, the 21st reward.
    expect([result(), result()]).toEqual([30, 20]);
    await client.enter("oneHour");
  });

  test("a rare reward appears after a pause, with a flash and a vibration unless the player has disabled it", async () => {
    const shakes = forThisTest(vi.spyOn(SDKUtil, "playShakeToPhone"));
    const args = { type: Pet, rewards: ["rabbit", "dragon", "fox"].map(fragment).map(entryOf) };
    await client.open("SummonRewardView", args);
    // Opening the window again starts the reveal anew, so the waits below count from here. They
    // end at 0.3, 0.7 and 1.2 seconds: rabbit is there from the start, dragon follows after 0.5
    // and fox after 1.
    ViewManager.open("SummonRewardView", args);
    const seen = [];
    for (const wait of [0.3, 0.4, 0.5]) {
      await client.wait(wait);
      seen.push(cards().length);
    }
    expect(seen).toEqual([1, 2, 3]);
    const flashes = shakes.mock.calls.length;
    ModelManager.SettingModel.data.blink = 0;
    ViewManager.open("SummonRewardView", args);
    await client.wait(2);
    expect([flashes > 0, shakes.mock.calls.length]).toEqual([true, flashes]);
    await client.goHome();
  });

  test("a tap shows a summon's remaining rewards at once, and can't close the window before the player has seen them", async () => {
    const args = { type: Pet, rewards: ["dragon", "tiger", "fawn", "ember"].map(fragment).map(entryOf) };
    await client.open("SummonRewardView", args);
    await client.wait(0.5);
    const before = cards().length;
    await client.tap("SummonRewardView", "resultPanel.btn_skip");
    expect([before < 4, cards().length]).toEqual([true, 4]);
    await client.tap("SummonRewardView", "resultPanel.btn_skip");
    await client.wait(0.6);
    expect(client.isSeen("SummonRewardView", "resultPanel.btn_skip")).toBe(false);
    await client.goHome();
  });

  test("pieces of magic equipment that differ only in their stars can be distinguished", async () => {
    const pieces = Object.entries(DynamicConfigData.t_GodEquip).slice(0, 3);
    await client.open("SummonRewardView", {
      type: GodEquip,
      rewards: pieces.map(([code]) => entryOf(+code)),
    });
    await client.wait(3);
    expect(
      cards()
        .map((cell) => cell.ui.card.pageOf("stars"))
        .sort(),
    ).toEqual(["1", "2", "3"]);
    await client.goHome();
  });

  test("equal rewards are shown as one with their number, and the best reward is shown separately at the top", async () => {
    const rewards = ["rabbit", "tiger", "rabbit", "fox", "rabbit"].map(fragment).map(entryOf);
    await client.open("SummonRewardView", { type: Pet, rewards });
    await client.wait(3);
    expect({
      gate: client.texts("SummonRewardView", "resultPanel.best"),
      others: client.texts("SummonRewardView", "resultPanel.list_reward"),
    }).toEqual({ gate: ["啸林虎崽"], others: ["3", "竹林兔", "赤尾狐"] });
    await client.goHome();
  });
});

describe("the summon page", () => {
  test("by default the summon page opens the last tab with a red dot; opening a summon's module from there still selects its kind", async () => {
    RedManager.updateValue("V_GIFT_WEEK", true);
    await client.wait(0.1);
    await client.open("SummonMainView");
    await client.screen("LimitGiftView");
    await client.goHome();
    ModuleUtil.openModule(ModuleId.Summon_Pet.id);
    expect((await client.screen("SummonView")).curType).toBe(Pet);
    await client.comeBack();
  });

  test("opening a summon's module selects its kind, also if the page was hidden; a locked kind says why", async () => {
    // Pet comes twice: the second time the hidden page last showed Skill, so it has to take the
    // kind from the module.
    for (const [module, type] of [
      [ModuleId.Summon_Pet, Pet],
      [ModuleId.Summon, Skill],
      [ModuleId.Summon_Pet, Pet],
    ] as const) {
      await client.goHome();
      ModuleUtil.openModule(module.id);
      expect((await client.screen("SummonView")).curType).toBe(type);
    }
    await client.wait(0.5);
    await client.tap("SummonView", "btn_type4");
    expect([client.text(), (await client.screen("SummonView")).curType]).toEqual([
      expect.stringContaining("后解锁"),
      Pet,
    ]);
  });

  test("a player who goes to the shop for diamonds comes back to the same kind of summon", async () => {
    ModuleUtil.openModule(ModuleId.Summon_Pet.id);
    await client.screen("SummonView");
    ModuleUtil.openModule(ModuleId.Recharge.id);
    await client.screen("ShopView");
    // ShopView is a tab of the same window, so tapping the first tab returns to a SummonView that
    // isn't told a kind and must have kept its own.
    await client.tap("SummonMainView", "tabBar.0");
    expect((await client.screen("SummonView")).curType).toBe(Pet);
  });

  test("several summons in a row announce the new summon level once, when the results are closed", async () => {
    await client.command("Summon", Pet, 1);
    await client.setAmount(ticketOf(Pet).ticket, 2 * constants().summonConsume + 4);
    await client.tap("SummonView", "btn_summon2");
    await client.screen("SummonRewardView");
    await client.wait(0.5);
    await client.tap("SummonRewardView", "resultPanel.btn_summon2");
    await client.wait(1);
    expect([tickets(Pet), client.isSeen("SummonView", "levelUpWin")]).toEqual([4, false]);
    await closeResult();
    const { level } = ModelManager.SummonModel.getSummonData(Pet);
    // The banner starts from Lv.1 although there were two summons, because the level from before
    // the first is kept. The end is read from the model, as the batches may raise the level more
    // than once.
    expect(client.texts("SummonView", "levelUpWin")).toEqual(expect.arrayContaining(["Lv.1", `Lv.${level}`]));
    // Together with the half second in `closeResult` this makes 2.5 seconds, more than the 2.2 for
    // which the banner is shown.
    await client.wait(2);
    expect(client.isSeen("SummonView", "levelUpWin")).toBe(false);
  });

  test("a new summon level is also announced if its reply arrives after the previous result was closed", async () => {
    const { SummonModel } = ModelManager;
    await client.command("Summon", Pet, 2);
    // Draws needed to get from level 2 to 3. A small batch brings 15, so for 100 draws, for
    // example, tickets for 7 batches would be given.
    const draws = DynamicConfigData.t_Summon[Pet][2].exp;
    await client.give(ticketOf(Pet).ticket, Math.ceil(draws / SummonTimesNeed.One) * constants().summonCost);
    // Stops one small batch before the new level: with 100 draws to go from 0, at 90, because 90 +
    // 15 is no longer below 100. The result window stays open for the taps below.
    do {
      SummonModel.doSummon(Pet, SummonTimesType.One);
      await client.wait(0.3);
    } while (SummonModel.getSummonData(Pet).exp + SummonTimesNeed.One < draws);
    await client.wait(0.5);
    client.sandbox.setFaults({ slow: 1500 }, 3000);
    await client.tap("SummonRewardView", "resultPanel.btn_summon1");
    // Closes the old result while the reply is on its way. Old and new level are both still 2, so
    // `checkShowLevelUpWin` announces nothing and keeps the old one for the next result.
    await client.tap("SummonRewardView", "resultPanel.btn_close");
    await client.wait(0.5);
    await closeResult();
    expect(client.texts("SummonView", "levelUpWin")).toEqual(expect.arrayContaining(["Lv.2", "Lv.3"]));
    await client.wait(5);
  });

  test("on a slow connection quick taps summon once, and the price of another batch is only shown after the reply", async () => {
    await client.setAmount(ticketOf(Pet).ticket, 2 * constants().summonCost - 1);
    client.sandbox.setFaults({ slow: 1500 }, 3000);
    // `buy` ignores the second and third tap because a summon is still waiting for its reply.
    // Until then the tickets it takes are unknown, and a price in money could be wrong.
    for (const button of ["btn_summon1", "btn_summon1", "btn_summon2"] as const)
      await client.tap("SummonView", button);
    await client.wait(5);
    expect([tickets(Pet), client.isSeen("AlertView")]).toEqual([constants().summonCost - 1, false]);
    await closeResult();
    await client.setAmount(ticketOf(Pet).ticket, 4);
  });

  test("missing tickets are paid with money after a confirmation, which can be disabled per kind for one day", async () => {
    const { SummonModel } = ModelManager;
    // Any text but an empty one makes the answer depend only on whether the question is muted for
    // this kind.
    const needsConfirmation = (type: SummonType) =>
      !SummonModel.checkItemEnouth({ costList: [], des: "?" }, type);
    const missing = constants().summonCost - 4;
    const price = missing * ticketOf(Pet).price.amount;
    await client.give("Diamond", price);
    const diamonds = client.money("Diamond");
    expect(client.texts("SummonView", "btn_summon1")).toEqual(["召唤15次", `${price}`, "4"]);
    await client.tap("SummonView", "btn_summon1");
    await client.screen("AlertView");
    expect(client.text("AlertView", "label")).toMatch(new RegExp(`${price}\\s*购买\\s*${missing}`));
    await client.tap("AlertView", "checkBox");
    await client.tap("AlertView", "yesBtn");
    await closeResult();
    // The 4 tickets are used up as well as the money. Muting holds for Pet only, since the
    // question's key ends with the kind.
    expect([
      diamonds - client.money("Diamond"),
      tickets(Pet),
      needsConfirmation(Pet),
      needsConfirmation(Skill),
    ]).toEqual([price, 0, false, true]);
    await client.skip(DAY);
    expect(needsConfirmation(Pet)).toBe(true);
  });

  test("a video gives a free summon, then has a cooldown and a daily limit", async () => {
    const video = forThisTest(vi.spyOn(SDKUtil, "playVideo")).mockImplementation((_kind, _id, done) =>
      done(),
    );
    // Tells which of the three buttons shows: ready, cooling down or used up for today. The red
    // dot beside it must agree.
    const state = () => [
      ["btn_video", "btn_cd", "btn_noTimes"].find((name) => client.isSeen("SummonView", name)),
      RedManager.getTips("AD_SUMMON_3"),
    ];
    const summon = async () => {
      await client.tap("SummonView", "btn_video");
      await client.screen("SummonVideoView");
      await client.tap("SummonVideoView", "btn_video");
      await closeResult();
    };
    await summon();
    expect([video.mock.calls[0].slice(0, 2), state()]).toEqual([
      [1, Pet],
      ["btn_cd", false],
    ]);
    await client.skip(constants().adSummonCd);
    // The red dots are checked once a second, so without this pause the old state could still be
    // read.
    await client.wait(1);
    // Each video adds a draw to the next one, up to a maximum: `original` + 0 for the first,
    // `original` + 1 now. One of today's two videos is left.
    expect([state(), client.texts("SummonView", "btn_video")]).toEqual([
      ["btn_video", true],
      [`召唤${constants().original + 1}次`, "1/2"],
    ]);
    client.sandbox.game.faults.set({ slow: 1500 }, 3000);
    await client.tap("SummonView", "btn_video");
    await client.tap("SummonVideoView", "btn_video");
    await client.tap("SummonView", "btn_video");
    expect(client.isSeen("SummonVideoView")).toBe(false);
    await closeResult();
    await client.skip(constants().adSummonCd);
    expect(state()).toEqual(["btn_noTimes", false]);
    await client.open("SummonVideoView", { type: Pet });
    expect(client.text("SummonVideoView")).toContain("今日剩余0次");
    await client.close("SummonVideoView");
  });

  test("the window with the summons' chances opens at the player's summon level, and can be paged down to the first", async () => {
    await client.tap("SummonView", "btn_help");
    await client.screen("SummonRateView");
    expect(client.text("SummonRateView", "win")).toContain("当前");
    while (client.isSeen("SummonRateView", "win.btn_sub")) await client.tap("SummonRateView", "win.btn_sub");
    // Names and chances alternate in the list. `draw` counts in millionths: 250_000 gives 25%.
    expect(client.texts("SummonRateView", "win.list_rate")).toEqual(
      DynamicConfigData.t_SummonShow[Pet][1].flatMap(({ name, draw }) => [name, `${draw / 10_000}%`]),
    );
    await client.goHome();
  });
});

describe("repeated summons", () => {
  const isAuto = () => client.isSeen("SummonRewardView", "resultPanel.btn_stop");
  const start = async () => {
    ModelManager.SummonModel.doSummon(Skill, SummonTimesType.One);
    await client.screen("SummonRewardView");
    await client.wait(0.3);
    await client.tap("SummonRewardView", "resultPanel.btn_auto");
  };

  test("automatic summoning needs a privilege card", async () => {
    await client.give(ticketOf(Skill).ticket, 200);
    await start();
    expect([isAuto(), client.text()]).toEqual([false, expect.stringContaining("终身卡三级解锁")]);
    await client.goHome();
  });

  test("automatic summoning uses up the tickets, and spends money only if its confirmation is disabled", async () => {
    for (const grade of LIFETIME_CARDS) await buyWithCoupons(client, ActivityType.Privilege, grade);
    await client.goHome();
    const batch = constants().summonConsume * ticketOf(Skill).price.amount;
    await client.give("Diamond", 3 * batch);
    const diamonds = client.money("Diamond");
    await start();
    await client.until(() => !isAuto(), "the last tickets");
    expect([tickets(Skill) < constants().summonConsume, client.money("Diamond")]).toEqual([true, diamonds]);
    await client.tap("SummonRewardView", "resultPanel.btn_auto");
    await client.screen("AlertView");
    // Muting the question lets the following batches be paid without stopping to ask, until the
    // money no longer covers one.
    await client.tap("AlertView", "checkBox");
    await client.tap("AlertView", "yesBtn");
    await client.screen("ItemNotEnoughView");
    expect([isAuto(), client.money("Diamond") < batch]).toEqual([false, true]);
    await client.goHome();
  });

  test("automatic summoning ends if a summon is lost with the connection", async () => {
    await client.give(ticketOf(Skill).ticket, 300);
    await start();
    // No reply arrives from here on. After 6 seconds the client is still waiting for one; after 16
    // it has given up but keeps the result open.
    client.sandbox.game.freeze();
    await client.wait(6);
    // `btn_skip` covers the window, so that a tap beside the buttons doesn't close it.
    expect([isAuto(), client.isSeen("SummonRewardView", "resultPanel.btn_skip")]).toEqual([true, true]);
    await client.wait(10);
    expect([isAuto(), client.isSeen("SummonRewardView")]).toEqual([false, true]);
    await client.goHome();
  });

  test.each(["btn_stop", "btn_close"] as const)(
    "automatic summoning sends no more requests after %s",
    async (button) => {
      await client.give(ticketOf(Skill).ticket, 300);
      await start();
      // Taps at the last moment before the next request, when a countdown that keeps running would
      // soon cost tickets.
      await client.until(
        () => client.text("SummonRewardView", "resultPanel.txt_time") === "1",
        "the countdown",
      );
      const left = tickets(Skill);
      await client.tap("SummonRewardView", `resultPanel.${button}`);
      await client.wait(10);
      expect(tickets(Skill)).toBe(left);
      await client.goHome();
    },
  );
});

test("from a certain level the summon buttons offer larger batches, and magic equipment has a daily limit for paying with money", async () => {
  await client.enter("everything");
  const { SummonModel, PackModel, PlayerModel } = ModelManager;
  const sizes = [SummonTimesNeed.One, SummonTimesNeed.Two] as const;
  // Below the level the sizes are used as they are, 15 and 35. From it each button moves one step
  // up, to 35 and 175. Magic equipment has 1 and 10 at either level.
  const offered = (type: SummonType, level: number) => {
    PlayerModel.level = level;
    return sizes.map((size) => SummonModel.getSummonCostShow(type, size));
  };
  const largerBatchLevel = SummonModel.getChangeLv();
  expect([
    offered(Skill, largerBatchLevel - 1),
    offered(Skill, largerBatchLevel),
    offered(GodEquip, largerBatchLevel),
  ]).toEqual([
    [15, 35],
    [35, 175],
    [1, 10],
  ]);
  forThisTest(vi.spyOn(PackModel, "getItemsFromAllPackByCode")).mockReturnValue(4);
  const price = () =>
    SummonModel.getCostList(GodEquip, SummonTimesNeed.Two).costList.map(({ code, amount }) => [code, amount]);
  const { ticket } = ticketOf(GodEquip);
  expect(price()).toEqual([
    [ticket, 4],
    [MoneyType.Diamond, 6 * ticketOf(GodEquip).price.amount],
  ]);
  // Once the daily limit is reached, `getCostInfo` asks for all 10 tickets although only 4 are
  // held, so money can't replace the missing 6.
  SummonModel.summonInfo[GodEquip] = { replaceCount: constants().dayReplaceCount };
  expect(price()).toEqual([[ticket, 10]]);
});

test("if the player reaches the level for larger summons during a confirmation, they still pay the confirmed price", async () => {
  await client.enter("oneHour4");
  await client.stopFighting();
  const { SummonModel } = ModelManager;
  // Without tickets the whole price is paid with money, so the diamonds alone show what was
  // charged.
  await client.setAmount(ticketOf(Pet).ticket, 0);
  const price = SummonModel.getCostNeed(SummonTimesNeed.One) * ticketOf(Pet).price.amount;
  await client.give("Diamond", 10 * price);
  const diamonds = client.money("Diamond");
  SummonModel.buy(Pet, SummonTimesNeed.One);
  await client.screen("AlertView");
  // From this level the same button would stand for the larger batch, but `buy` has settled the
  // number of draws before asking.
  await client.command("RoleLevel", SummonModel.getChangeLv());
  await client.tap("AlertView", "yesBtn");
  await client.screen("SummonRewardView");
  expect(diamonds - client.money("Diamond")).toBe(price);
});

test("a better piece of magic equipment that wasn't offered before logout isn't offered to the next account", async () => {
  await client.enter("everything2");
  for (const { type } of ModelManager.MagicEquipModel.worn)
    await client.request("GodEquip_UnWear", { partType: type });
  await client.goHome();
  ModelManager.SummonModel.doSummon(GodEquip, SummonTimesType.Two);
  await client.screen("SummonRewardView");
  // Leaves while the result is still open, so nothing has been offered yet when the account
  // changes.
  await client.enter("oneHour3");
  expect(ViewManager.isShow("MagicEquipComparisonView")).toBe(false);
});

test("app store reviewers see only the summons, and get the free one without a video", async () => {
  // Must come before the window is created, because it reads `isIosReview` only then to choose its
  // tabs.
  forThisTest(vi.spyOn(SDKUtil, "isIosReview")).mockReturnValue(true);
  await client.enter("oneHour2");
  const { ui } = await client.open("SummonMainView");
  await client.tap("SummonView", "btn_video");
  await client.screen("SummonRewardView");
  expect(ui.tabBar.numItems).toBe(1);
});
