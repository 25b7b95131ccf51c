/*
 * Tests the pedlar's packs from choosing items to the purchase window, the window for choosing,
 * and the list of recharge offers that follows the event. The event is switched by command, and
 * slow replies show that a choice counts before it is confirmed.
 */
import { expect, test } from "vitest";
import { ActivityType, DynamicConfigData, ModelManager } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("everything");
const SHOP = "DayBuyView";

test("the pedlar's packs are sold with the items chosen last, even on a slow connection", async () => {
  const { SelectBuy } = ActivityType;
  await client.command("Activity", SelectBuy, 2);
  // Saves item 1 first, so the test can tell whether the purchase uses this old choice or the new
  // one.
  await client.request("Activity_SelectBuy_Select", { activityType: SelectBuy, id: 2, selectIndex: [1] });
  await client.open(SHOP);
  client.sandbox.setFaults({ slow: 800 });
  await client.tap(SHOP, "win.list_task.1.list_chose.0.btn_touch");
  // Index 2 in the list is pick 3, which the model finds again at `reward[2]`.
  await client.tap("DayBuyChoseGiftView", "win.list_icon.2");
  await client.tap("DayBuyChoseGiftView", "win.btn_ok");
  await client.tap(SHOP, "win.list_task.1.btn_buy");
  const { _args } = await client.screen("OnSaleBuyItemView");
  client.sandbox.setFaults({ slow: 0 });
  const [library] = ModelManager.DayBuyModel.getTaskItm(2)!.libIds;
  expect(_args.itemCells).toEqual([DynamicConfigData.t_SelectBuyItem[library].reward[2]]);
});

test("a double tap on a slot of the pedlar's pack selects it, without describing the item in it", async () => {
  await client.goHome();
  const [first, second] = DynamicConfigData.t_SelectBuyItem[1].reward;
  await client.open("DayBuyChoseGiftView", {
    choseIndexList: [1, 1],
    rewards: [[first], [second]],
    okFun() {},
  });
  // The first tap selects the slot and redraws it with a clickable cell, which the second tap must
  // not reach.
  client.tapsTwice = true;
  await client.tap("DayBuyChoseGiftView", "win.list_chose.1");
  client.tapsTwice = false;
  await client.wait(0.5);
  expect(client.isSeen("ItemTipsView")).toBe(false);
});

test("the window with all recharge offers lists the pedlar while his event runs, and is updated while open", async () => {
  await client.goHome();
  await client.open("ActivityEnterView", { page: "RechargeActMainView" });
  const isListed = () => client.text("RechargeActMainView").includes("货郎");
  const [begin, end] = [2, 3];
  const seen = [isListed()];
  // The event is running at first, so it is ended and then begun again.
  for (const turn of [end, begin]) {
    await client.command("Activity", ActivityType.SelectBuy, turn);
    await client.wait(0.5);
    seen.push(isListed());
  }
  expect(seen).toEqual([true, false, true]);
});
