import { expect, test } from "vitest";
import { ActivityType, ModelManager, screenCenterOf } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("everything");

test("while a purchase is unanswered, a shop offers only what will be left of the article", async () => {
  await client.stopFighting();
  const activityType = ActivityType.GuildShop;
  const [{ limit, cost }] = Object.values(ModelManager.GiftModel.getGiftConfigByType(activityType)!);
  const [{ type, code }] = cost;
  await client.command("AddRas", type, code, 0, "1000");
  await client.open("GuildShopView", { activityType });
  const choose = async () => {
    // Don't tap the item's picture, which would show its details.
    await client.tapAt(screenCenterOf(client.find("GuildShopView", "win.list_shop.0.txt_price")));
    return (await client.screen("BuyItemView")).ui.pgBar.max;
  };
  expect(await choose()).toBe(limit);
  await client.tap("BuyItemView", "btn_add");
  client.sandbox.setFaults({ slow: 1000 });
  await client.tap("BuyItemView", "btn_ok");
  await client.wait(0.5);
  expect(await choose()).toBe(limit - 2);
  client.sandbox.setFaults({ slow: 0 });
});
