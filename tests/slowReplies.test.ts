/*
 * Plays against a sandbox whose replies are held back and taps again before they arrive, to check
 * that the player pays what the game showed. The usual path is to set an amount of money, open a
 * window, call `delayReplies`, tap, note the price, then call `waitForReplies` and compare what is
 * left. Prices have to be read before the tap that pays, since a reply may change the text. The
 * tests share one client; before each of them the delay is removed and a new account entered.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { runAsTap } from "#engine";
import {
  ActivityMap,
  ActivityType,
  DynamicConfigData,
  EquipType,
  ModelManager,
  RollTips,
  screenCenterOf,
} from "#game";
import { NetWork } from "#net";
import type { UIObject } from "#uikit";
import { TOKEN } from "../sandbox/features/EventParts/drawTokens";
import { HERBS } from "../sandbox/features/Manor/gardenBalance";
import { playing } from "./client";

const client = playing("oneHour");

/** So that the player taps again before the replies arrive. */
const delayReplies = (milliseconds = 1500) => client.sandbox.setFaults({ slow: milliseconds });
/**
 * Milliseconds. A window that is opened while a request is pending waits long enough for a reply with the first delay,
 * but not for one with the second.
 */
const DELAYS = [1500, 5000];
/**
 * The longest delay in use is 5000 ms, so a reply to a request sent just before this call arrives
 * within the six seconds. The last second is for requests that follow from those replies, which
 * are then answered without delay.
 */
async function waitForReplies() {
  await client.wait(6);
  client.sandbox.setFaults({ slow: 0 });
  await client.wait(1);
}
/** Waits longer than `client.open`: the window may open only with the reply to a pending request. */
async function reopen(window: "PlayerRoleStageView" | "SexEditView" | "NameEditView", args = {}) {
  ViewManager.openByName(window, args);
  await client.screen(window);
}
/**
 * Answers yes to the game's question, if there is one, and returns whether there was. Without the
 * 0.3 s, an alert that is still opening would be taken for none.
 */
async function confirmIfAsked() {
  await client.wait(0.3);
  const isAsked = client.isSeen("AlertView");
  if (isAsked) await client.tap("AlertView", "yesBtn");
  return isAsked;
}

/**
 * Looks at the direct children of the button's node. Children without an owner or a package item
 * compare as undefined, so they don't count.
 */
const hasSpinner = ({ node }: UIObject) =>
  node.children.some(({ owner }) => (owner as UIObject | null)?.packageItem?.name === "ButtonSpinner");

// The delay goes first: a test that failed halfway may have left it on, and entering would be slow
// too.
beforeEach(async () => {
  client.sandbox.setFaults({ slow: 0 });
  await client.enterNew("everything");
});

test("after one wish and ten more 0.2 s later, the player sees everything that was paid for", async () => {
  const [TREE, POPUP] = ["ActPrayLotteryView", "ActPrayLotteryRewardView"] as const;
  await client.command("Activity", ActivityType.PrayLottery1, 2);
  await client.setAmount(TOKEN.wish, 50);
  await client.open(TREE, { activityConfig: ActivityMap.actConfigByActType[ActivityType.PrayLottery1] });
  client.sandbox.setFaults({ slow: 500 }, 3000);
  // The first reply takes 500 ms, so it is still pending when the player taps for ten more.
  await client.tap(TREE, "bottom_node.btn_one");
  await client.wait(0.1);
  await client.tap(TREE, "bottom_node.btn_ten");
  await client.wait(4);
  const seen = client.find(POPUP, "win.list_reward").numItems;
  // Of 50 tokens, 49 are left if the second tap was ignored, and then one reward is on the list.
  // If it counted, 50 - 1 - 10 = 39 are left and the list must have gone on to the ten. "39 1"
  // would mean that ten wishes were paid for but not shown.
  expect(["49 1", "39 10"]).toContain(`${client.ownedAmount(TOKEN.wish)} ${seen}`);
});

const BANNER = "ContractView";
const banner = () => ModelManager.ContractModel;
/**
 * Evaluated at each use, so a look after a reply gets the entries of the squad that is current
 * then.
 */
const entries = () => banner().entriesOf(banner().currentSquadId);

test("locking an attribute of the war banner and drawing the others again at once costs what the button shows, or the player is asked to wait", async () => {
  await client.setAmount("Contract", 5000);
  await client.open(BANNER);
  for (const entry of entries()) entry.quality = 1; // So low that the game doesn't ask before replacing it.
  delayReplies();
  await client.tap(BANNER, "list.0.lock");
  // Read between the two taps: this is the price in front of the player when he decides to draw,
  // while the lock is still pending.
  const shown = Number(client.text(BANNER, "btn_do").match(/\d+/)?.[0]);
  await client.tap(BANNER, "btn_do");
  const isToldToWait = client.text().includes(DynamicConfigData.Desc.common_oneMoment);
  await waitForReplies();
  // With a price of 20, say, 4980 must be left, or 5000 if the player was told to wait. A message
  // together with a payment fails, as does any other amount.
  expect(5000 - client.money("Contract")).toBe(isToldToWait ? 0 : shown);
});

test.each([
  [200, false],
  [800, true],
  [2000, true],
])("a button whose reply takes %i ms shows a spinner meanwhile: %s", async (delay, isExpected) => {
  await client.open("ArenaMainView", { page: "SingleArenaView" });
  delayReplies(delay);
  const button = client.find("SingleArenaView", "btn_go");
  await client.tap(button);
  const wasEarly = hasSpinner(button);
  await client.wait(0.5);
  // The look right after the tap must find no spinner in any of the cases. The next one comes 0.5
  // s later: a reply after 200 ms is in by then, those after 800 and 2000 ms are not.
  expect([wasEarly, hasSpinner(button)]).toEqual([false, isExpected]);
  await client.screen("ArenaSelectBattleView");
  await client.wait(0.5);
  expect(hasSpinner(button)).toBe(false);
});

// In the second case the first and the last choice are the same loadout, so a client that dropped
// the repeated request, or let the reply for 3 win, would end with 3.
test.each([
  [[2, 3], 3],
  [[2, 3, 2], 2],
])("if the loadouts %j are chosen one after the other, the last one counts", async (plans, last) => {
  const { CollectionModel, EquipModel } = ModelManager;
  delayReplies(800);
  for (const plan of plans) {
    runAsTap(() => CollectionModel.ReplaceCollectionSquad(plan));
    runAsTap(() => EquipModel.reqWearPlan(plan));
    // The choices are 0.3 s apart and the replies take 0.8 s, so the third choice, at about 0.6 s,
    // still comes before the first reply.
    await client.wait(0.3);
  }
  await waitForReplies();
  expect([CollectionModel.currentSquadId, EquipModel.equipSquadId]).toEqual([last, last]);
});

test("the game asks before it replaces a good attribute of the war banner whose unlocking is still pending", async () => {
  await client.open(BANNER);
  // The test needs a locked first attribute to unlock, whatever the account starts with.
  if (!entries()[0].isLock) await client.tap(BANNER, "list.0.lock");
  await client.wait(0.5);
  // The locked attribute is the one of high quality, so a question can only be about losing that
  // one.
  for (const entry of entries()) entry.quality = entry.isLock ? 13 : 1;
  const [{ value }] = entries();
  delayReplies();
  await client.tap(BANNER, "list.0.lock");
  await client.tap(BANNER, "btn_do");
  // Has to come before the wait for the replies: what counts is whether the game asks while the
  // unlocking is pending.
  const isAsked = await confirmIfAsked();
  await waitForReplies();
  // If the game asked, the answer was yes and the value may change. If it didn't, the first
  // attribute must have kept its value.
  expect(isAsked || entries()[0].value === value).toBe(true);
});

const SLOT = EquipType.Attack;
const gemModel = () => ModelManager.EquipGemModel;
const weapon = () => ModelManager.EquipModel.getWearEquipByType(SLOT)!;
const WASHING = "EquipRefreshView";

/** Milliseconds: at the second tap, the first result is still on its way, or has only just arrived. */
test.each([1500, 300])(
  "the game doesn't offer to replace good attributes before the player has seen them (replies after %i ms)",
  async (delay) => {
    for (const money of ["Contract", "EquipWash"] as const) await client.setAmount(money, 1000);
    // Each result now passes for a good one, so the test doesn't depend on what the draw brings.
    for (const model of [banner(), gemModel()]) vi.spyOn(model, "getHaveHighColor").mockReturnValue(true);
    const send = vi.spyOn(NetWork, "send");
    // `confirmIfAsked` takes 0.3 s itself, so the second tap follows the first by at least 0.65 s.
    // With 300 ms the first reply has been in for about 0.35 s by then; with 1500 ms it is still
    // out. The last call says yes to a late question too, so that a second draw offered there
    // would be sent and counted.
    const drawImpatiently = async (button: UIObject) => {
      delayReplies(delay);
      await client.tap(button);
      await confirmIfAsked();
      await client.wait(0.35);
      await client.tap(button);
      await waitForReplies();
      await confirmIfAsked();
    };
    await client.open(BANNER);
    await drawImpatiently(client.find(BANNER, "btn_do"));
    await client.open(WASHING, weapon());
    await drawImpatiently(client.find(WASHING, "btn_refresh"));
    // The spy lets the requests through and keeps their names. These are the two that draw, for
    // the banner and for the equipment.
    const draws = send.mock.calls.map(([name]) => name).filter((name) => /_(Sign|Wash)$/.test(name));
    // Comes before the expectation, so that a failure doesn't leave the mocked models to the next
    // test.
    vi.restoreAllMocks();
    expect(draws).toEqual(["Contract_Sign", "Equip_Wash"]);
  },
);

test("locking an attribute of a piece of equipment and re-rolling the others at once costs what the window shows", async () => {
  for (const money of ["EquipWash", "EquipWashLock"] as const) await client.setAmount(money, 1000);
  await client.open(WASHING, weapon());
  // A low quality, so that the game doesn't warn of losing a good attribute.
  for (const attribute of Object.values(gemModel().getEquipHole(SLOT)!.washs!)) attribute.color = 1;
  delayReplies();
  await client.tap(WASHING, "refreshlist.0.lock");
  // Looked up before the re-roll, as the player would see it with the lock's reply still pending.
  const showsLocks = client.isSeen(WASHING, "costs.costItem2");
  await client.tap(WASHING, "btn_refresh");
  await waitForReplies();
  // Fails only if the currency for locks was spent although the window didn't show this second
  // cost.
  expect(showsLocks || client.money("EquipWashLock") === 1000).toBe(true);
});

const RUBY = 35_100;
/**
 * The item code is the base plus the level, so level 6 is 35_106. Gives undefined if the player
 * has no such gem, hence the `?.` where it is used.
 */
const rubies = (level: number) =>
  gemModel()
    .getGems(SLOT, 1)
    .find((gem) => gem.getItemCode() === RUBY + level);

/** Level 1 by level 6. Taps the upgrade button before the reply arrives; the window opens with the reply. */
async function replaceGem() {
  await client.request("Equip_DressGem", { type: SLOT, pos: 1 });
  // Empties the stock of each level up to the first that the item table doesn't have, so that the
  // amounts set below are all there is.
  for (let level = 1; DynamicConfigData.t_item[RUBY + level]; level++)
    await client.setAmount(RUBY + level, 0);
  await client.setAmount(RUBY + 1, 10);
  await client.setAmount(RUBY + 6, 5);
  gemModel().reqEquipDressGem(SLOT, 1, rubies(1)?.getItemId());
  // The gem of level 1 is put in while replies are still quick; the exchange for level 6 is the
  // request that has to be pending.
  await client.wait(0.5);
  await client.open("EquipGemView", weapon());
  delayReplies();
  gemModel().reqEquipDressGem(SLOT, 1, rubies(6)?.getItemId());
  await client.tap("EquipGemView", "foot.btn_up");
  await client.screen("EquipGemUpView");
  await client.wait(0.5);
}

test("upgrading a gem costs what the window shows, even if the gem was being replaced", async () => {
  await replaceGem();
  const [held, need] = client.text("EquipGemUpView", "costItem").split("/").map(Number);
  await client.tap("EquipGemUpView", "btn_up");
  await waitForReplies();
  // One of the five gems of level 6 went into the weapon, so the window must say that 4 are held,
  // not 5. If it reads "4/2", the upgrade takes 2 and leaves 4 - 2 = 2.
  expect([held, client.ownedAmount(RUBY + 6)]).toEqual([4, 4 - need]);
});

test("replacing a gem doesn't show the message of an upgrade", async () => {
  await replaceGem();
  const toast = vi.spyOn(RollTips, "show");
  await waitForReplies();
  // `flat` puts the arguments of all calls into one list, so the text is found in whichever
  // position it was passed.
  expect(toast.mock.calls.flat()).not.toContain(DynamicConfigData.Desc.Roll_Tip7);
});

test.each(DELAYS)(
  "a hero's next stage costs what the window shows, even if the window was opened while the last stage was pending (replies after %s ms)",
  async (delay) => {
    const POPUP = "PlayerRoleStageView";
    const pill = DynamicConfigData.t_HeroConst[0].item;
    await client.enterNew("oneHour");
    await client.stopFighting();
    await client.command("RoleLevel", 100);
    await client.give(pill, 5000);
    await client.give(DynamicConfigData.t_Hero[1].heroPieceId, 500);
    await client.open(POPUP, { curHeroId: 1 });
    delayReplies(delay);
    await client.tap(POPUP, "btn_stage");
    await client.close(POPUP);
    await reopen(POPUP, { curHeroId: 1 });
    await waitForReplies();
    // The text gives what the player holds and then the price: "4900/100" becomes [4900, 100].
    const [shown, price] = client.text(POPUP, "costList").match(/\d+/g)!.map(Number);
    const before = client.ownedAmount(pill);
    await client.tap(POPUP, "btn_stage");
    await client.wait(1);
    // Both numbers count: the pills held according to the window must match the real stock, and
    // the price what the tap takes.
    expect([before, before - client.ownedAmount(pill)]).toEqual([shown, price]);
  },
);

test.each(DELAYS)("changing the sex is free if the window says so (replies after %s ms)", async (delay) => {
  const WINDOW = "SexEditView";
  await client.enterNew("oneHour");
  await client.setAmount("Diamond", 5000);
  const choose = async () => {
    // The row depends on the sex at the time of the call, so the second choice picks the other row
    // once the first change has gone through.
    await client.tap(WINDOW, `sexlist.${ModelManager.PlayerModel.sex === 1 ? 1 : 0}`);
    await client.tap(WINDOW, "sureBtn");
  };
  await client.open(WINDOW);
  delayReplies(delay);
  await choose();
  await client.close(WINDOW);
  await reopen(WINDOW);
  await waitForReplies();
  const isFree = client.text(WINDOW).includes("免费");
  await choose();
  await client.wait(1);
  // "免费" means free. This fails only if the window said so and diamonds are gone.
  expect(isFree && client.money("Diamond") < 5000).toBe(false);
});

test.each(DELAYS)("changing the name is free if the window says so (replies after %s ms)", async (delay) => {
  const WINDOW = "NameEditView";
  await client.enterNew("oneHour");
  await client.setAmount("Diamond", 5000);
  const { PlayerModel } = ModelManager;
  // The delay is part of each name, so the two runs of this test don't ask for the same names.
  PlayerModel.reqRename(`甲${delay}`);
  await client.open(WINDOW);
  await client.close(WINDOW);
  delayReplies(delay);
  runAsTap(() => PlayerModel.reqRename(`乙${delay}`));
  await reopen(WINDOW);
  await waitForReplies();
  const isFree = client.text(WINDOW).includes("免费");
  const name = `丙${delay}`;
  await client.type(WINDOW, "edittext.txt_input", name);
  await client.tap(WINDOW, "Btn");
  await client.until(() => PlayerModel.username === name);
  // The 5000 were set before the first of three renames, so a window that says free must find all
  // of them still there, and one that names a price must have taken some.
  expect(client.money("Diamond") === 5000).toBe(isFree);
});

test("additional attempts in the cross-server contest cost what the window shows", async () => {
  const WINDOW = "CqBuyItemView";
  await client.setAmount("Diamond", 1000);
  await client.open(WINDOW);
  delayReplies();
  // Takes the first number after "总价", the total price: "总价: 100" gives 100. Without a match it is
  // NaN, which equals no amount spent.
  const price = () => Number(client.text(WINDOW).match(/总价\D*(\d+)/)?.[1]);
  const first = price();
  await client.tap(WINDOW, "btn_ok");
  await client.tap(WINDOW, "btn_add");
  const second = price();
  await client.tap(WINDOW, "btn_ok");
  await waitForReplies();
  // The second tap may be ignored, replace the first or count as well. With prices of 100 and 200,
  // that allows 100, 200 or 300.
  expect([first, second, first + second]).toContain(1000 - client.money("Diamond"));
});

test("a purchase also works while the furnace is running by itself", async () => {
  const WINDOW = "CqBuyItemView";
  await client.setAmount("Diamond", 1000);
  await client.open(WINDOW);
  delayReplies();
  Dispatcher.dispatchEvent("Stove_Begin_Auto", true);
  const price = Number(client.text(WINDOW).match(/总价\D*(\d+)/)?.[1]);
  await client.tap(WINDOW, "btn_ok");
  await waitForReplies();
  expect(1000 - client.money("Diamond")).toBe(price);
});

test("a purchase waits for an earlier request whose reply was lost, and then costs what the player saw", async () => {
  const WINDOW = "CqBuyItemView";
  await client.setAmount("Diamond", 1000);
  await client.open(WINDOW);
  client.sandbox.setFaults({ lostReplies: 1 }, 1000);
  // This is the next request after the fault is set, so its reply is the one that gets lost, and
  // the purchase has to queue behind it.
  runAsTap(() => ModelManager.PlayerModel.reqRename("青崖客"));
  const price = Number(client.text(WINDOW).match(/总价\D*(\d+)/)?.[1]);
  await client.tap(WINDOW, "btn_ok");
  await client.wait(0.5);
  // The spinner shows that the purchase is waiting and hasn't been dropped.
  expect(hasSpinner(client.find(WINDOW, "btn_ok"))).toBe(true);
  await client.wait(15);
  expect(1000 - client.money("Diamond")).toBe(price);
});

test("seeds cost what the window shows, even if an earlier purchase has raised the price", async () => {
  const SHOP = "ActivityShopView";
  // Buys `more` seeds beyond the one the window starts with, and returns the price seen just
  // before the confirming tap. The later purchase first takes the reward that the earlier one
  // brought.
  const buy = async (more: number) => {
    await client.tapAt(screenCenterOf(client.find(SHOP, "win.list_shop.0.txt_price")));
    await client.screen("BuyItemView");
    await client.wait(0.5);
    if (more > 0) await client.takeReward();
    for (let i = 0; i < more; i++) await client.tap("BuyItemView", "btn_add");
    const price = Number(client.text("BuyItemView").match(/总价\D*(\d+)/)?.[1]);
    await client.tap("BuyItemView", "btn_ok");
    return price;
  };
  await client.setAmount(HERBS, 10_000);
  await client.open(SHOP, { activityType: 27, type: 2 });
  delayReplies();
  // The awaits run in order, so the second purchase starts once the first has been confirmed. Its
  // price is for two seeds.
  const prices = [await buy(0), await buy(1)];
  await waitForReplies();
  expect(10_000 - client.ownedAmount(HERBS)).toBe(prices[0] + prices[1]);
});

test("two quick taps on a free donation cost nothing", async () => {
  await client.setAmount("Diamond", 1000);
  await client.open("GuildDonateView");
  // No wait in between, so the second tap may come before the client knows that the free donation
  // has been used.
  for (const _tap of [1, 2]) await client.tap("GuildDonateView", "btn_donate");
  await client.wait(1);
  expect(client.money("Diamond")).toBe(1000);
});
