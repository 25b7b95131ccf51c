import { expect, test } from "vitest";
import { ActivityType, ModelManager, screenCenterOf } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("everything");

test("while a purchase is unanswered, a shop offers only what will be left of the article, and nothing if it is the last", async () => {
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
  await client.takeReward();
  for (let left = limit - 2; left > 1; left--) await client.tap("BuyItemView", "btn_add");
  await client.tap("BuyItemView", "btn_ok");
  for (const _tap of [1, 2])
    await client.tapAt(screenCenterOf(client.find("GuildShopView", "win.list_shop.0.txt_price")));
  await client.wait(3);
  expect(client.isSeen("BuyItemView")).toBe(false);
  client.sandbox.setFaults({ slow: 0 });
});

test("goods that a higher guild level unlocks are on sale at once, also while the shop is open", async () => {
  await client.goHome();
  await client.open("GuildShopView", { activityType: ActivityType.GuildShop });
  expect(client.text("GuildShopView", "win.list_shop")).toMatch(/宗门\d级/);
  const ADD_EXP = 1;
  await client.command("Guild", ADD_EXP, 20_000);
  expect(client.text("GuildShopView", "win.list_shop")).not.toMatch(/宗门\d级/);
});

test("goods of the arena's shop that a chapter unlocks are on sale at once, and the list stays where it is", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.open("ActivityLimitShopView", { activityType: ActivityType.CrossQualifyingShop });
  const shelves = client.find("ActivityLimitShopView", "win.shopList");
  expect(client.text("ActivityLimitShopView", "win.shopList")).toMatch(/通关第\d+关/);
  shelves.scrollPane!.posY = 50;
  ModelManager.ChapterModel.setProgress({ id: 160, maxId: 160 });
  await client.wait(1);
  expect(client.text("ActivityLimitShopView", "win.shopList")).not.toMatch(/通关第\d+关/);
  expect(shelves.scrollPane!.posY).toBe(50);
});
