/*
 * Brings one client into states in which red dots change, through progress, a new day or a change
 * of account. Each test ends with `expectSameDotsAfterLogin`, so none has to name the dots it
 * expects.
 */
import { test } from "vitest";
import { DynamicConfigData, GameResType, ItemType, ModelManager, MoneyType } from "#game";
import { LoginUtil } from "#login";
import { grant, itemAmount } from "#rules";
import { opensAt, taskAfter } from "../sandbox/balance";
import { isUnstackable, itemRow } from "../sandbox/servers/core/bags";
import { DAY, playing } from "./client";
import { expectSameDotsAfterLogin } from "./driver/expectSameDotsAfterLogin";

const client = playing("fresh");

/** Players can't collect a stock of these in the bag. */
const NO_STOCK = [ItemType.Role, ItemType.Equip, ItemType.Money];

test("features that open for a player who can pay for everything get their red dots", async () => {
  // `Object.values` of a numeric enum returns its names as well as its numbers; the filter keeps
  // the numbers.
  const moneys = Object.values(MoneyType).filter((code) => typeof code === "number");
  const items = Object.values(DynamicConfigData.t_item).filter(({ type }) => !NO_STOCK.includes(type));
  client.onServer((player) => {
    const riches = moneys.map((code) => ({ type: GameResType.Money, code, amount: 100_000 }));
    const goods = items.map(({ code }) =>
      itemAmount(code, isUnstackable(player, itemRow(player, code)) ? 1 : 100),
    );
    grant(player, [...riches, ...goods], "Test_Panel");
  });
  await client.stopFighting();
  // Goes up one chapter at a time: for chapter 1 the commands get `taskAfter(1)` and 2. The pause
  // gives the client time for each step before the next.
  for (let chapter = 1; chapter <= opensAt.magicEquipment; chapter++) {
    await client.command("Task", taskAfter(chapter));
    await client.command("Chapters", chapter + 1);
    ModelManager.ChapterModel.updateChapterData();
    await client.wait(0.5);
  }
  await expectSameDotsAfterLogin(client);
});

test("on a new day red dots appear for players who are online, including those that disappear for a day once seen", async () => {
  // Opening a view counts as seeing it, so dots that go away once seen have to come back after the
  // skipped day.
  for (const name of ["ContractView", "ArenaView", "RunChampionshipView"] as const) {
    await client.open(name);
    await client.goHome();
  }
  await client.skip(DAY);
  await expectSameDotsAfterLogin(client);
});

test("after a login that was cut off, the next account on the device sees nothing of the last one's", async () => {
  await client.goToLogin();
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.until(() => ModelManager.PlayerModel.userid, "the player's data");
  // The player's data has arrived but the main screen hasn't been awaited, so the restart falls
  // into the middle of the login.
  await client.restartServers();
  const isAlert = (name: string) => name.startsWith("AlerSystView");
  await client.tap(await client.until(() => client.visibleViews().find(isAlert), "an alert"), "okBtn");
  await client.until(() => LoginUtil.LoginModel.getLoginServerInfo(), "a server");
  client.account = "newcomer";
  LoginUtil.LoginModel.setUserName(client.account);
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.screen("MainUIView");
  await expectSameDotsAfterLogin(client);
});
