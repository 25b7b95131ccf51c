import { expect, test } from "vitest";
import { ActivityType, DynamicConfigData, ModelManager } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("everything");
const SHOP = "DayBuyView";

test("a pack is sold with what was chosen last, however slow the line", async () => {
  const { SelectBuy } = ActivityType;
  await client.command("Activity", SelectBuy, 2);
  await client.ask("Activity_SelectBuy_Select", { activityType: SelectBuy, id: 2, selectIndex: [1] });
  await client.open(SHOP);
  client.sandbox.setFaults({ slow: 800 });
  await client.tap(SHOP, "win.list_task.1.list_chose.0.btn_touch");
  await client.tap("DayBuyChoseGiftView", "win.list_icon.2");
  await client.tap("DayBuyChoseGiftView", "win.btn_ok");
  await client.tap(SHOP, "win.list_task.1.btn_buy");
  const { _args } = await client.screen("OnSaleBuyItemView");
  client.sandbox.setFaults({ slow: 0 });
  const [library] = ModelManager.DayBuyModel.getTaskItm(2)!.libIds;
  expect(_args.itemCells).toEqual([DynamicConfigData.t_SelectBuyItem[library].reward[2]]);
});
