/*
 * Plays through the rankings in a sandboxed client and compares the texts on the screen with the
 * rows in RankModel. The tests share one client and depend on their order: many start in the
 * window, or on the tab, where the test before them ended. Expected values are read from the model
 * when they are needed, because the rows change as players are renamed and days pass. Later tests
 * enter as other players to get other unlocks and purchases.
 */
import { expect, test } from "vitest";
import {
  ActivityType,
  ConstConfiger,
  DynamicConfigData,
  ModelManager,
  PrivilegeCardType,
  RankType,
} from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { DAY, playing } from "../../../../../tests/client";
import { unlockOfferBoss } from "../OfferRewardBoss/testing";
import { buyWithCoupons } from "../Recharge/testing";

const client = playing("oneHour");
/**
 * Reads the model at each call, so a comparison uses the rows of the latest reply.
 */
const rowsOf = (type: RankType) => ModelManager.RankModel.getRankList(type);
const [HUB, PAGE, POPUP, PANEL] = [
  "RankMainView",
  "RankServerView",
  "PublcRankView",
  "PlayerInfoView",
] as const;

test("the leaderboards show the first three on the podium and the others in the list", async () => {
  await client.stopFighting();
  // The player hasn't unlocked this ranking, so the first one (chapters) opens instead.
  await client.open(HUB, { page: PAGE, subType: RankType.WarriorSpirit });
  const rows = rowsOf(RankType.Chapter);
  const names = (["rankRole_1", "rankRole_2", "rankRole_3", "list_rank.0"] as const).map((place) =>
    client.text(PAGE, `${place}.txt_name`),
  );
  // Four names: three from the podium and one from the first row of the list, which must continue
  // with the fourth place.
  expect(names).toEqual(rows.slice(0, 4).map(({ name }) => name));
  expect(client.text(PAGE, "list_rank.0.txt_rank")).toBe("4");
  // An index from 0, so a player at index 5 has place 6. The player has to be listed, since -1
  // would give "0", which the page doesn't show.
  const own = rows.findIndex(({ id }) => id === ModelManager.PlayerModel.userid);
  expect(client.text(PAGE, "myRank.txt_rank")).toBe(`${own + 1}`);
});

test("a tap on a ranking's locked tab shows a toast and doesn't change the ranking", async () => {
  const locks = client
    .find(PAGE, "tabBar")
    .getRows()
    .map((tab) => tab.pageOf("lock"));
  expect(locks).toEqual(["open", "locked", "locked", "locked"]);
  await client.tap(PAGE, "tabBar.1");
  // The toast names the stage that unlocks guilds, which is the lock of tab 1.
  expect(client.text()).toContain(`第${opensAt.guild}关`);
  expect((await client.screen(PAGE)).ui.tabBar.selectedIndex).toBe(0);
  expect(client.text(PAGE, "rankRole_1.txt_name")).toBe(rowsOf(RankType.Chapter)[0].name);
});

test("if two players are tapped on a slow connection, the second one's profile opens", async () => {
  // Slow replies let the second tap happen before the first profile has arrived. Without the
  // delay, the two requests wouldn't overlap.
  client.sandbox.setFaults({ slow: 500 }, 1500);
  for (const place of ["rankRole_1", "rankRole_2"] as const) await client.tap(PAGE, `${place}.touch`);
  await client.wait(2);
  expect(client.text(PANEL, "identity.txtname")).toBe(rowsOf(RankType.Chapter)[1].name);
  await client.close(PANEL);
});

test("a tap on the first player opens their profile with their own equipment, and their attributes can be compared", async () => {
  const [first] = rowsOf(RankType.Chapter);
  await client.tap(PAGE, "rankRole_1.touch");
  const { _args: panel } = await client.screen(PANEL);
  expect(client.text(PANEL, "identity.txtname")).toBe(first.name);
  expect(client.text(PANEL, "identity.txtLevel")).toBe(`lv.${first.level}`);
  await client.tap(PANEL, "gear.equip3");
  // The expected item comes from the panel's arguments, so showing the player's own item from the
  // same slot would fail.
  expect((await client.screen("EquipNewTipsView"))._args).toMatchObject({
    isMe: false,
    data: panel.equips?.[3],
  });
  await client.close("EquipNewTipsView");
  await client.tap(PANEL, "stage.btnattcompare");
  expect((await client.screen("AttsCompareView"))._args.attrs[1]).toBeGreaterThan(0);
  await client.close("AttsCompareView");
  await client.tap(PANEL, "btn_home");
  await client.screen("ManorOtherView");
  await client.goHome();
});

test("a player whom the server doesn't know has no profile", async () => {
  ModelManager.PlayerModel.openPlayerInfo(ModelManager.LoginModel.getUnitServerId(), 987_654_321);
  // Waits for the server's error first. Without that, the next check would pass simply because no
  // reply had come yet.
  await client.until(() => client.text().includes("参数错误125"));
  expect(client.text()).not.toContain("侠客信息");
});

test("the tower's ranking opens on its own tab, and title and rows change with the tabs", async () => {
  await client.open("PataView");
  await client.tap("PataView", "btnList.0");
  await client.screen(POPUP);
  // Row 0 of the list is the fourth place, below the podium, hence the index 3 in the expected
  // rows.
  const shown = () => [client.text(POPUP, "frame.title"), client.text(POPUP, "list_rank.0.txt_attr1_2")];
  expect(shown()).toEqual(["试炼塔排行", `${rowsOf(RankType.Tower)[3].value}层`]);
  await client.tap(POPUP, "list_type.0");
  expect(shown()).toEqual(["关卡排行", `第${rowsOf(RankType.Chapter)[3].value}关`]);
});

test("a ranking that arrives after its tab was left isn't drawn", async () => {
  client.sandbox.game.faults.set({ slow: 500 }, 1500);
  // The window is still on tab 0 from the test before. Leaving it and returning at once puts the
  // tower's reply on its way while chapters are selected.
  await client.tap(POPUP, "list_type.1");
  await client.tap(POPUP, "list_type.0");
  // Collects what is shown in each of 45 frames. A check at the end alone would miss the tower's
  // rows if they appeared briefly and were then replaced.
  const seen = new Set<string>();
  for (let frames = 0; frames < 45; frames++) {
    await client.wait();
    seen.add(client.text(POPUP, "list_rank.0.txt_attr1_2"));
  }
  expect([...seen]).toEqual([`第${rowsOf(RankType.Chapter)[3].value}关`]);
});

test("the side bar opens the ranking by chapters", async () => {
  await client.goHome();
  const { ui } = await client.open("PlayerLeftBarView");
  // Found by its label, so the test doesn't depend on the order of the menu.
  const button = ui.list_menu.getRows().find(({ text }) => text === DynamicConfigData.Desc.Leftbar_Rank);
  await client.tap(button ?? expect.unreachable("the side bar has no such button"));
  await client.screen(PAGE);
  expect(client.text(PAGE, "rankRole_1.txt_attr")).toBe(`关卡：${rowsOf(RankType.Chapter)[0].value}`);
});

test("two buttons offer the privilege card for fights, until the player owns its highest grade or the server has been open for too long", async () => {
  const buttons = ["btn_fight", "btn_fight2"] as const;
  const seen = () => buttons.map((button) => client.isSeen(PAGE, button));
  for (const button of buttons) {
    await client.tap(PAGE, button);
    await client.screen("FightCardView");
    await client.close("FightCardView");
    await client.wait(0.5);
  }
  // Buys all the ids in the card's list, so that no higher grade is left to offer.
  await buyWithCoupons(
    client,
    ActivityType.Privilege,
    ...ModelManager.PrivilegeModel.getTypeIdList(PrivilegeCardType.k_Fight),
  );
  expect(seen()).toEqual([false, false]);

  // Another player, so that the purchases above can't be what hides the buttons; here it is the
  // number of days.
  await client.enter("oneHour2");
  await client.stopFighting();
  await client.skip(ConstConfiger.getValueByKey("CombatPrivileges") * DAY);
  await client.open(HUB, { page: PAGE });
  expect(seen()).toEqual([false, false]);
});

test("another player's magic equipment shows its own details, and can't be changed", async () => {
  await client.tap(PAGE, "rankRole_1.touch");
  const { _args: panel } = await client.screen(PANEL);
  await client.tap(PANEL, "gear.btn_switch");
  await client.tap(PANEL, "gear.magicEquips.0.itemCell");
  const { _args: tips } = await client.screen("MagicEquipNewTipsView");
  // The cells count from 0 and the holes from 1, so the tapped cell 0 shows hole 1.
  expect(tips.data?.wearItemId).toBe(panel.godEquip?.holeDatas?.[1].wearItemId);
  expect(client.text("MagicEquipNewTipsView")).toContain("攻击");
  expect(client.isSeen("MagicEquipNewTipsView", "win.buttons")).toBe(false);
});

test("a player on the same server is listed in the ranking and in their profile with exactly the name that they typed", async () => {
  // A second client in the same sandbox, on the same server, so that both players appear in one
  // ranking.
  const friend = new GameClient(client.sandbox);
  await friend.enter("everything", ModelManager.LoginModel.getUnitServerId());
  // `[b]` is markup if it isn't escaped, and would then vanish from the text. Both places have to
  // show it as typed.
  await friend.request("Player_Rename", { name: "[b]阿青" });
  await client.goHome();
  // Opened anew after the renaming, so that the ranking is requested again.
  await client.open(HUB, { page: PAGE, subType: RankType.Chapter });
  expect(client.text(PAGE, "rankRole_1.txt_name")).toBe("[b]阿青");
  await client.tap(PAGE, "rankRole_1.touch");
  await client.screen(PANEL);
  expect(client.text(PANEL, "identity.txtname")).toBe("[b]阿青");
});

test("after a tap on a ranking's tab on a slow connection, the old rows stay until the new ones have been loaded", async () => {
  await client.enter("everything");
  await client.stopFighting();
  await client.open(HUB, { page: PAGE });
  const { list_rank } = (await client.screen(PAGE)).ui;
  const rows = () => list_rank.getRows().map(({ ui }) => [ui.txt_rank.text, ui.txt_rankStr.text]);
  // Scrolled down, so that the comparison also notices if the list jumps to the top before the new
  // rows are there.
  list_rank.scrollToView(30);
  await client.wait(0.5);
  const before = rows();
  client.sandbox.game.faults.set({ slow: 800 }, 2000);
  await client.tap(PAGE, "tabBar.2");
  await client.wait(0.5);
  // After 500 ms the reply, delayed by 800 ms, is still under way. The second wait makes it 1000
  // ms, and the new rows have to be there.
  expect(rows()).toEqual(before);
  await client.wait(0.5);
  // Place 4 in the first row shows that the list went back to the top, and 分 that the values are
  // now points.
  expect(rows()[0]).toEqual(["4", expect.stringMatching(/分$/)]);
});

const RACE = ActivityType.SummonRank;
// Each case has a part of the test's name, the window whose texts are compared, and the steps that
// open it.
test.each([
  [
    "of the bounty boss",
    "OfferRankView",
    async () => {
      await client.open("OfferEnterView");
      await client.tap("OfferEnterView", "stage.btnrank");
    },
  ],
  ["of a race", "RankActivityMainView", () => client.open("RankActivityMainView", { activityType: RACE })],
  ["of the guilds", HUB, () => client.open(HUB, { page: PAGE, subType: RankType.GuildCombat })],
] as const)(
  "the ranking %s shows the new day's rows if it stays open overnight",
  async (_of, window, open) => {
    await client.enterNew("everything");
    await unlockOfferBoss(client, 299);
    await client.command("Activity", RACE, 2);
    const rows = async () => {
      await client.wait(3);
      // Leaves out countdowns, which differ between two readings even if the rows are the same:
      // texts with a digit before 分, 秒 or a colon, and texts with 天.
      return client.texts(window).filter((text) => !/\d[分秒:]|天/.test(text));
    };
    await open();
    const yesterday = await rows();
    // The window stays open while the day passes, so `today` shows what it has updated by itself.
    await client.skip(DAY);
    const today = await rows();
    await client.goHome();
    await open();
    // The reopened window is the standard for the one that stayed open. The last check makes sure
    // that the night changed something at all, since otherwise the first would prove nothing.
    expect(today).toEqual(await rows());
    expect(today).not.toEqual(yesterday);
  },
);
