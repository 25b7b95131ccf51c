/*
 * Checks what privilege cards change in play: the tests buy cards with coupons, then use the
 * features that the cards affect through a driven client. Expected numbers come largely from the
 * tables and from `getPrivilegeValue`, so they follow changes of balance. All tests share one
 * client, but each enters as a player of its own, and days pass by skipping time.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { FileCacheManager } from "#core";
import {
  ActivityType,
  PrivilegeCardType as Card,
  CopyType,
  DynamicConfigData,
  ModelManager,
  PrivilegeAddType,
  RedManager,
} from "#game";
import { FileDataType } from "#login";
import { DAY, playing } from "../../../../../../tests/client";
import { chapterBattle, loseFight, meetBoss } from "../../Chapter/testing";
import { FurnaceFigure } from "../../MainUI/Furnace/FurnaceFigure";
import { buyWithCoupons } from "../../Recharge/testing";

const client = playing("oneHour");
/**
 * Sums over the cards in the player's records, so read it after the purchase; without a matching
 * card it is 0.
 */
const effect = (type: PrivilegeAddType) => ModelManager.PrivilegeModel.getPrivilegeValue(type);
const tickets = (id: number) => ModelManager.CopyModel.getCopyTimesLeft(id);

/**
 * Buys all grades in the order of the card's chain. A card without grades has an empty list and is
 * bought by its own id.
 */
const buyCard = (card: Card) => {
  const grades = ModelManager.PrivilegeModel.getTypeIdList(card);
  return buyWithCoupons(client, ActivityType.Privilege, ...(grades.length > 0 ? grades : [card]));
};

let players = 0;
// A new name for each test (`oneHour1`, `oneHour2` and so on) keeps cards bought in one test out
// of the next. Restoring the mocks removes the spy on the furnace's prototype.
beforeEach(async () => {
  vi.restoreAllMocks();
  await client.enter(`oneHour${++players}`);
});

test("the month card speeds up the furnace and adds a dungeon ticket, from the first day to the last", async () => {
  const produce = vi.spyOn(FurnaceFigure.prototype, "produce");
  const { Copy1 } = CopyType;
  const { ticket } = DynamicConfigData.t_CopyConst[Copy1];
  // Plays one day: sells a piece of equipment from the furnace, then sweeps until no ticket is
  // left. Returns the second argument of the day's first `produce` call, which is the speed, and
  // the number of sweeps.
  const day = async () => {
    await client.goHome();
    // Otherwise `calls[0]` would still be the call of an earlier day.
    produce.mockClear();
    await client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
    await client.screen("EquipComparisonView");
    await client.tap("EquipComparisonView", "btnSell");
    await client.goHome();
    let sweeps = 0;
    for (; tickets(Copy1) > 0; sweeps++) await client.request("Copy_Sweep", { id: Copy1, level: 1 });
    return [produce.mock.calls[0][1], sweeps];
  };
  await client.stopFighting();
  await buyCard(Card.k_Monthly);
  // Effects are in ten-thousandths: 2,000 would give a speed of 1.2.
  const withCard = [1 + effect(PrivilegeAddType.FurnaceSpeedUp) / 10_000, ticket + 1];
  expect(withCard[0]).toBeGreaterThan(1);
  expect(await day()).toEqual(withCard);
  await client.skip(DAY);
  expect(await day()).toEqual(withCard);
  // One day has already passed since the purchase, so skipping the card's whole duration surely
  // goes past its end.
  await client.skip(DynamicConfigData.t_Privilege[Card.k_Monthly].time);
  // On the first day after the card's end, the player still has tickets from its last day.
  await day();
  await client.skip(DAY);
  expect(await day()).toEqual([1, ticket]);
});

test("a card's red dot is lit until the daily reward is claimed, and again the next day", async () => {
  const isLit = async () => {
    // `redCheck` only registers the check with the manager, so the dot may change a moment later.
    await client.wait(1);
    return RedManager.getTips(`V_ACTIVITY_${ActivityType.Privilege}_${Card.k_Monthly}_reward`);
  };
  await client.stopFighting();
  await buyCard(Card.k_Monthly);
  expect(await isLit()).toBe(true);
  ModelManager.PrivilegeModel.reqGetDayReward(Card.k_Monthly);
  await client.takeReward();
  expect(await isLit()).toBe(false);
  await client.skip(DAY);
  expect(await isLit()).toBe(true);
});

test("each grade of the life card adds its tickets once, and its battle speed-ups for videos", async () => {
  await client.stopFighting();
  const copies = [CopyType.Copy2, CopyType.Copy3, CopyType.Copy4, CopyType.MountCopy];
  const before = copies.map(tickets);
  await buyCard(Card.k_Life);
  // All grades are owned now, yet each of the four dungeons has gained exactly one ticket, so none
  // is counted twice.
  expect(copies.map(tickets)).toEqual(before.map((count) => count + 1));
  await client.open("MainUICopyView");
  const left = tickets(CopyType.Copy2);
  expect(client.text("MainUICopyView", "list_copy.2")).toContain(`${left}/${left}`);
  // No ticket has been used, so the daily count must equal what is left.
  expect(copies.map((id) => ModelManager.CopyModel.dailyTicketCount(id))).toEqual(copies.map(tickets));

  const { free, ad, time } = DynamicConfigData.t_Speed[0];
  const speedUp = () => client.request("Activity_SpeedPrivilege_GetSpeedUp", {});
  expect(effect(PrivilegeAddType.QuickFight)).toBeGreaterThan(0);
  // Uses up every speed-up of the day: 1 free, 2 for videos and 3 from the card would make 6
  // requests. The one after the loop must then be refused.
  for (let left = free + ad + effect(PrivilegeAddType.QuickFight); left > 0; left--) {
    await speedUp();
    await client.skip(time + 1);
  }
  expect(ModelManager.SpeedPrivilegeModel.videos.left).toBe(0);
  await expect(speedUp()).rejects.toThrow("SpeedPrivilege_TimesDone");
});

test("the ad-free card grants the extra ticket and idle income of videos without playing one", async () => {
  await client.stopFighting();
  await buyCard(Card.k_Ad);
  const { Copy1 } = CopyType;
  // With no tickets left, the single one awaited below can only come from the video button.
  while (tickets(Copy1) > 0) await client.request("Copy_Sweep", { id: Copy1, level: 1 });
  await client.open("MainUICopyView");
  await client.tap("MainUICopyView", "list_copy.1.btn_video");
  await client.until(() => tickets(Copy1) === 1);
  await client.goHome();
  await client.open("HangUpView");
  await client.tap("HangUpView", "win.btn_exReward");
  await client.takeReward();
  expect(client.isSeen("AdView")).toBe(false);
});

test("the refining card unlocks the largest batch", async () => {
  await client.stopFighting();
  await client.give("Talent", 100);
  const batch = (count: number) => client.request("Furnace_GetEquipByCount", { count });
  // The batch has to fail before the purchase; otherwise its success at the end would prove
  // nothing about the card.
  await expect(batch(30)).rejects.toThrow("Furnace_FurnaceLevelError");
  await client.open("StoveAutoEquipView");
  await client.tap("StoveAutoEquipView", "btn_checkItemMax");
  await buyCard(Card.k_Lian_qi);
  const { comboBox5: box } = (await client.screen("StoveAutoEquipView")).ui;
  expect(box.value).toBe(effect(PrivilegeAddType.FurnaceThirty));
  const largest = box.values.length - 1;
  // If the box had no `accepts`, the optional call would give undefined and the comparison with
  // true would fail.
  expect([box.values[largest], box.accepts?.(largest, box.values[largest])]).toEqual([
    effect(PrivilegeAddType.FurnaceThirty),
    true,
  ]);
  const stamina = client.money("Talent");
  await batch(effect(PrivilegeAddType.FurnaceThirty));
  // Each piece costs one `Talent`, so the amount spent equals the size of the batch.
  expect(stamina - client.money("Talent")).toBe(effect(PrivilegeAddType.FurnaceThirty));
});

test("with the fight card's automatic mode on, a lost boss fight starts again by itself", async () => {
  await buyCard(Card.k_Fight);
  FileCacheManager.setBoolForKey(FileDataType.Auto_Challenge_Boss, true);
  await meetBoss(client);
  await loseFight(client);
  const scene = await chapterBattle(client);
  // The effect of this privilege is a delay, not a bonus.
  const delay = effect(PrivilegeAddType.AutoChallengeBoss);
  await client.wait(delay - 1);
  // Just before the delay ends the new battle must not have begun, which shows that the restart
  // waits for it.
  expect(scene.getBattleTime()).toBe(0);
  await client.until(() => scene.getBattleTime() > 0, "the boss", 5);
});

test("the research card shortens research", async () => {
  await client.command("Chapters", 35);
  await client.give("Crystal", 2000);
  await client.comeBack(1);
  await client.stopFighting();
  await buyCard(Card.k_Research);
  await client.open("ResearchView");
  await client.tap("ResearchView", "showItemPanel.btn_upgrade");
  const [levels] = Object.values(DynamicConfigData.t_ResearchData);
  // The table has minutes. The effect raises the speed, so it divides the time: 10 minutes with an
  // effect of 2,500 take 600 / 1.25 = 480 seconds, not 450.
  const seconds = (60 * levels[1].time) / (1 + effect(PrivilegeAddType.ResearchReduceTime) / 10_000);
  // The card must save more than 4 seconds, because the next check tolerates a difference of 2 and
  // could otherwise accept an unshortened time.
  expect(seconds).toBeLessThan(60 * levels[1].time - 4);
  expect(Math.abs(ModelManager.ResearchModel.getTimeLeft() - seconds)).toBeLessThan(2);
});
