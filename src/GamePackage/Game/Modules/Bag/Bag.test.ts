/*
 * Plays through the bag's window and the dialogs for opening, combining, choosing, buying and
 * using items, and compares what they show with the amounts the client owns. The tests share one
 * player; before each of them the client just returns to the home screen, so items, red dots and
 * money carry over and the order matters, as with the first two tests. Tests that need a certain
 * stock set it through client.setAmount or client.give, or empty the bag by command. The second to
 * last test enters a new player, with whom the last one goes on.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Dispatcher, Scheduler, ViewManager } from "#core";
import {
  BagType,
  DynamicConfigData,
  GameResType,
  ItemTips,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  RedManager,
} from "#game";
import { removeItems } from "../../../../../sandbox/servers/core/bags";
import { sendLoginData } from "../../../../../sandbox/servers/core/sendLoginData";
import { playing } from "../../../../../tests/client";
import { shownView } from "../../../../../tests/driver/visibleUi";

const client = playing("oneHour");
const [COAL, ORE, GEM_BOX, FURNACE_BOX] = [51002, 53003, 36005, 70003];
const item = (code: number, amount = 1) => ({ type: GameResType.Item, code, amount });
const diamonds = (amount: number) => ({ type: GameResType.Money, code: MoneyType.Diamond, amount });

async function openTab(tab: number) {
  await client.open("BagView");
  await client.tap("BagView", `tabBar.${tab}`);
  await client.wait(0.5);
}

beforeEach(() => client.goHome());

test("fragments that can be combined come first, light their tab's red dot until it is opened, and can be combined", async () => {
  expect(RedManager.getTips("V_BAG_FRAGMENT")).toBe(true);
  await openTab(1);
  expect([client.text("BagView", "txt_itemName"), client.text("BagView", "btn_use")]).toEqual([
    "锦衣残片",
    "合成",
  ]);
  expect(RedManager.getTips("V_BAG_FRAGMENT")).toBe(false);
  await client.tap("BagView", "btn_use");
  await client.tap("BagExchangeView", "numberComp.btn_max");
  // Combining takes 40 fragments and there are 47, so the maximum is 1 and another plus must not
  // raise it. Afterwards 47 - 40 = 7 are left.
  await client.tap("BagExchangeView", "numberComp.btn_add");
  expect(client.text("BagExchangeView", "txt_num1")).toBe("47/40");
  await client.tap("BagExchangeView", "btn_ok");
  await client.takeReward();
  expect([client.ownedAmount(46001), client.isSeen("BagExchangeView")]).toEqual([7, false]);
});

test("with too few fragments nothing is combined, and the dialog stays open", async () => {
  await openTab(1);
  await client.tap("BagView", "btn_use");
  expect(client.find("BagExchangeView", "btn_ok").grayed).toBe(true);
  // The gray button still takes taps, and answers with the text of error 105 instead of closing
  // the dialog.
  await client.tap("BagExchangeView", "btn_ok");
  await client.wait(0.3);
  expect(client.text()).toContain(DynamicConfigData.ErrorCodeDict[105].desc);
  expect([client.ownedAmount(46002), client.isSeen("BagExchangeView")]).toEqual([8, true]);
});

test("the description of a fragment says how many the player has", async () => {
  ItemTips.show({ type: GameResType.Item, code: 46002 });
  await client.screen("ItemTipsView");
  await client.wait(0.5);
  expect(client.text("ItemTipsView")).toContain("拥有 8");
  await client.close("ItemTipsView");
});

test("a choice box gives the selected option; another tap on an option describes it, but not a double tap", async () => {
  const before = client.ownedAmount(ORE);
  await openTab(2);
  await client.tap("BagView", "list_bag.2");
  await client.tap("BagView", "btn_use");
  // With the flag set a tap counts as a double tap: the first half selects the option, and the
  // second must not be taken for the tap that opens the description.
  client.tapsTwice = true;
  await client.tap("BagChoseView", "list_icon.1");
  client.tapsTwice = false;
  await client.wait(0.5);
  expect(client.isSeen("ItemTipsView")).toBe(false);
  await client.tap("BagChoseView", "list_icon.1");
  await client.screen("ItemTipsView");
  await client.close("ItemTipsView");
  await client.tap("BagChoseView", "numberComp.btn_max");
  await client.tap("BagChoseView", "btn_use");
  await client.takeReward();
  expect([client.ownedAmount(ORE) - before, client.ownedAmount(70011)]).toEqual([100, 0]);
});

test("gift boxes can be opened one by one or all at once; then the next remaining item is selected", async () => {
  const before = client.money("Gold");
  await openTab(2);
  await client.tap("BagView", "list_bag.1");
  await client.tap("BagView", "btn_use");
  await client.tap("BagBatchView", "btn_ok");
  await client.takeReward();
  expect([client.ownedAmount(70001), client.text("BagView", "txt_num")]).toEqual([2, "拥有 2"]);
  await client.tap("BagView", "btn_use");
  await client.tap("BagBatchView", "numberComp.btn_max");
  await client.tap("BagBatchView", "btn_ok");
  await client.takeReward();
  // Three boxes have been opened by now, one and then the remaining two, so this asks for at least
  // 5,000 from each on average.
  expect(client.money("Gold") - before).toBeGreaterThanOrEqual(15_000);
  expect([client.ownedAmount(70001), client.text("BagView", "txt_itemName")]).toEqual([0, "炉火礼包"]);
});

test("a dialog opened while boxes are being opened offers only the remaining ones, and closes with the last one", async () => {
  await client.setAmount(FURNACE_BOX, 5);
  await openTab(2);
  // Keeps the first opening pending, so that the dialog can be opened again before its reply
  // arrives.
  client.sandbox.game.faults.set({ slow: 1000 }, 3000);
  await client.tap("BagView", "btn_use");
  await client.tap("BagBatchView", "numberComp.btn_add");
  await client.tap("BagBatchView", "btn_ok");
  await client.tap("BagView", "btn_use");
  await client.takeReward();
  await client.tap("BagBatchView", "numberComp.btn_max");
  // Of the 5 boxes 2 were opened, the default 1 plus one tap on the plus button, which leaves 3 as
  // the new maximum.
  expect([client.text("BagBatchView", "numberComp.txt_number"), client.ownedAmount(FURNACE_BOX)]).toEqual([
    "3",
    3,
  ]);
  await client.setAmount(FURNACE_BOX, 0);
  await client.wait(1);
  expect(client.isSeen("BagBatchView")).toBe(false);
});

test("a dialog that stays open during a reconnect is updated with the server's amounts", async () => {
  const loseWhileReconnecting = async (boxes: number) => {
    // Removes the boxes on the server and then sends the login data again, which the open dialog
    // has to follow: 5 chosen of 5 becomes 2, and with none left it closes.
    client.onServer((player) => {
      removeItems(player, FURNACE_BOX, boxes);
      sendLoginData(player);
    });
    await client.wait(0.5);
  };
  await client.setAmount(FURNACE_BOX, 5);
  await openTab(2);
  await client.tap("BagView", "btn_use");
  await client.tap("BagBatchView", "numberComp.btn_max");
  await loseWhileReconnecting(3);
  expect(client.text("BagBatchView", "numberComp.txt_number")).toBe("2");
  await loseWhileReconnecting(2);
  expect(client.isSeen("BagBatchView")).toBe(false);
});

test("the number of boxes to open can also be typed", async () => {
  await client.setAmount(FURNACE_BOX, 5);
  await openTab(2);
  await client.tap("BagView", "btn_use");
  const counts = [];
  // The count stays between 1 and the 5 owned: empty and 0 become 1, and 999 becomes 5.
  for (const typed of ["3", "", "0", "999"]) {
    await client.type("BagBatchView", "numberComp.txt_input", typed);
    counts.push(client.text("BagBatchView", "numberComp.txt_number"));
  }
  expect(counts).toEqual(["3", "1", "1", "5"]);
  await client.close("BagBatchView");
});

test("a held plus button stops when the finger lifts, even if the bag has changed meanwhile", async () => {
  await client.setAmount(FURNACE_BOX, 200);
  await openTab(2);
  await client.tap("BagView", "btn_use");
  // Fires in the middle of the 2.5 second press. The event carries no changes, yet it reaches
  // whatever listens for a changed bag while the finger is down.
  Scheduler.scheduleOnce(1.5, () =>
    Dispatcher.dispatchEvent("Bag_ItemOpers", { reasonType: 0, itemOpers: [] }),
  );
  await client.longPress(client.find("BagBatchView", "numberComp.btn_add"), 2.5);
  const count = client.text("BagBatchView", "numberComp.txt_number");
  // A press that had not ended would go on raising the number during these two seconds.
  await client.wait(2);
  expect(client.text("BagBatchView", "numberComp.txt_number")).toBe(count);
  await client.setAmount(FURNACE_BOX, 0);
});

test("a gem box is opened for one option, and the player is told what it gave", async () => {
  await client.give(GEM_BOX, 2);
  const data = ModelManager.PackModel.getGemBag()
    .sort_bagDatas()
    .filter((one) => one.getItemCode() === GEM_BOX)[0];
  // Options are numbered from 1 here and list rows from 0, so option 3 is list_icon.2.
  const [gem] = DynamicConfigData.t_ChoiceBoxReward[GEM_BOX][3].reward;
  const [before, listener] = [client.ownedAmount(gem.code), vi.fn()];
  Dispatcher.addEventListener("bagUseItem_complete", listener, { name: "gems" });
  await client.open("BoxChoseView", { bagType: BagType.EquipGem, data });
  await client.tap("BoxChoseView", "list_icon.2");
  await client.tap("BoxChoseView", "btn_up");
  await client.takeReward();
  expect([
    client.ownedAmount(gem.code) - before,
    client.ownedAmount(GEM_BOX),
    listener.mock.calls.length,
  ]).toEqual([1, 1, 1]);
});

test("a choice of spirits shows all attributes of each one", async () => {
  const SPIRIT_BOX = 81907;
  await client.give(SPIRIT_BOX, 1);
  const bag = ModelManager.PackModel.getPackByType(DynamicConfigData.t_item[SPIRIT_BOX].category)!;
  const data = bag.sort_bagDatas().find((stack) => stack.getItemCode() === SPIRIT_BOX)!;
  const { ui } = await client.open("BoxChoseView", { bagType: BagType.WarriorSpirit, data });
  const { numItems, scrollPane } = ui.listAttr;
  expect(numItems).toBe(3);
  // Three rows alone would not prove that they can be seen: they must also fit into the list
  // without scrolling.
  expect(scrollPane!.contentHeight).toBeLessThanOrEqual(scrollPane!.viewHeight);
  await client.goHome();
});

test("an item's button opens the place where it can be used; items that can't be used have no button", async () => {
  const [PILL, COAT, VOUCHER] = [5000, 45001, 10017];
  await client.command("Bag", 1);
  await client.open("BagView");
  expect([client.isSeen("BagView", "emptyList"), client.isSeen("BagView", "btn_use")]).toEqual([true, false]);
  await client.give(VOUCHER, 1);
  await client.wait(0.5);
  expect([client.text("BagView", "txt_itemName"), client.isSeen("BagView", "btn_use")]).toEqual([
    "代金券",
    false,
  ]);
  const places = [];
  for (const code of [PILL, COAT, COAL]) {
    // The bag is emptied on each round, so the item just given is the one selected when the window
    // opens.
    await client.command("Bag", 1);
    await client.give(code, 1);
    await client.open("BagView");
    await client.tap("BagView", "btn_use");
    await client.wait(0.5);
    places.push(client.visibleViews().at(-1));
    if (code === COAT) expect(client.isSeen("PlayerSettingView", "arraySettingView")).toBe(true);
  }
  expect(places).toEqual(["PlayerUpgradeView", "PlayerSettingView", "StoveUpgradeView"]);
});

// The columns are money, price, limit, number already bought and expected maximum. The smaller of
// what is affordable and what the limit leaves counts: 1000 / 50 = 20 against 10 - 4 = 6 gives 6,
// and 120 / 50 = 2 beats 6. With no limit, here -1, 5000 affordable pieces are cut to 1000. The
// result does not fall below 1, even with 0 money.
test.each([
  ["a limit that the player can afford", 1000, 50, 10, 4, 6],
  ["a limit that the player can't afford", 120, 50, 10, 4, 2],
  ["no limit", 5000, 1, -1, 0, 1000],
  ["a limit that is used up", 5000, 1, 10, 10, 1],
  ["a limit on something free", 0, 0, 5, 2, 3],
  ["no currency left", 0, 50, undefined, 0, 1],
])(
  "the maximum count when buying with %s",
  async (_case, money, price, maxConfigBuyNum, buyItemTimes, maxCount) => {
    ModelManager.PlayerModel.updateMoney(MoneyType.Diamond, money);
    const buyFun = vi.fn();
    const args = { itemCell: item(ORE), costItem: diamonds(price), maxConfigBuyNum, buyItemTimes, buyFun };
    const { ui } = await client.open("BuyItemView", args);
    // Holding the plus button reaches the small maxima within a second; 1000 needs the bar, which
    // is dragged as far as the plus button.
    if (maxCount < 10) await client.longPress(ui.btn_add, 1);
    else await client.drag(ui.pgBar, ui.btn_add);
    expect(ui.txt_num.text).toBe(`数量:${maxCount}`);
    await client.tap(ui.btn_ok);
    await client.wait(0.5);
    expect(buyFun.mock.calls).toEqual(money < price ? [] : [[maxCount]]);
    expect(ViewManager.isShow("BuyItemView")).toBe(money < price);
  },
);

test("the number of speed-up items is limited to what the waiting time needs, and is at least one", async () => {
  await client.give(COAL, 20);
  const okCb = vi.fn();
  // 125 minutes at 10 minutes per item need 12.5 items, rounded up to 13, which cover 130 minutes
  // or 02:10:00.
  const { ui } = await client.open("UseItemView", { itemConfig: item(COAL), leftTime: 125 * 60, okCb });
  expect([ui.txt_num.text, ui.txt_time.text]).toEqual(["13", "02:10:00"]);
  for (const typed of ["50", "0", "-3", "abc", "8.7"]) {
    await client.type("UseItemView", "txt_input", typed);
    await client.tap(ui.btn_ok);
  }
  // Starts from the 8 that 8.7 was cut to: 18 is held at 13, then 13 - 10 = 3, and 3 - 10 is
  // raised to 1.
  for (const button of [ui.btn_addTen, ui.btn_subTen, ui.btn_subTen]) {
    await client.tap(button);
    await client.tap(ui.btn_ok);
  }
  expect(okCb.mock.calls.flat()).toEqual([13, 1, 1, 1, 8, 13, 3, 1]);

  await client.setAmount(COAL, 0);
  // With no item left the callback isn't called a ninth time; the window gives way to the one for
  // missing items.
  await client.tap(ui.btn_ok);
  await client.screen("ItemNotEnoughView");
  expect([okCb.mock.calls.length, client.isSeen("UseItemView")]).toEqual([8, false]);
});

test("the choice of a reward starts with the first one that has the given code", async () => {
  // Two rewards share the code and differ in amount, so the result shows which was picked: index
  // 1, not 2.
  const [rewards, okFun] = [[item(COAL), item(ORE, 1), item(ORE, 2)], vi.fn()];
  await client.open("BoxChoseGiftView", { rewards, choseItemCode: ORE, okFun });
  await client.tap("BoxChoseGiftView", "win.btn_ok");
  expect(okFun.mock.calls).toEqual([[1, rewards[1]]]);
});

test("a link in a description lists the heroes of its quality and marks the current one", async () => {
  const { quality, name } = DynamicConfigData.t_Hero[ModelManager.PlayerRoleModel.roleInfo.id];
  const { ui } = await client.open("EnumView", { openType: 1, quality: String(quality) });
  // Expects exactly one marked row; a second mark would make the list longer than the expected
  // one.
  const inUse = ui.list.getRows().filter((row) => row.ui.inUse.visible);
  expect(inUse.map((row) => [row.ui.txt_name.text, row.pageOf("state")])).toEqual([[name, "owned"]]);
});

/** Not always running. */
const { SevenDaySign, ChapterActivity, WiveActivityTaskView, Flop, FlopShop } = ModuleId;
const EVENTS = [SevenDaySign, ChapterActivity, WiveActivityTaskView, Flop, FlopShop].map(({ id }) => id);

test("every place where items come from or are used opens its window", async () => {
  await client.enterNew("everything");
  // Collects the names so that a failure lists each place that didn't open, not just the first.
  const lost: string[] = [];
  for (const { name, module, args } of Object.values(DynamicConfigData.t_itemSource)) {
    if (EVENTS.includes(module) || !ModuleUtil.isOpen(module)) continue;
    ModuleUtil.openModule(module, true, args);
    await client.wait(0.5);
    // Some modules show one page of a larger window; then the page named in the arguments is
    // looked for, not the module's own view.
    const screen = args?.page ?? ModuleUtil.getInfoById(module)?.view;
    if (!shownView(screen ?? "")) lost.push(name);
    await client.goHome();
  }
  expect(lost).toEqual([]);
});

test("the window of an empty bag is low until the bag has items, and its button opens a place to find some", async () => {
  const height = () => client.find("BagView", "frame")?.height;
  await client.command("Bag", 1);
  await client.open("BagView");
  const low = height();
  await client.give(COAL, 1);
  await client.wait(0.5);
  const full = height();
  expect(full - low).toBeGreaterThan(200);
  await client.command("Bag", 1);
  await client.wait(0.5);
  // Emptying the bag while the window is open must bring back the exact first height, not just a
  // lower one.
  expect(height()).toBe(low);
  await client.tap("BagView", "emptyList.btn_go");
  await client.wait(0.5);
  expect(client.visibleViews()).toEqual(["MainUIView"]);
});
