/*
 * Drives the heroes' windows through one shared test client: the tests tap or hold buttons and
 * then read texts, visibility, model values and the number of pills left. They build on each other
 * and need their order. The upgrade window opened by the first test stays open until the test that
 * closes it in the middle of a hold, and the test without any pill relies on the one before it
 * having used them all.
 */
import { expect, test, vi } from "vitest";
import { Scheduler, ViewManager } from "#core";
import { AttrbuteConfiger, DynamicConfigData, ModelManager, RollTips } from "#game";
import { DAY, playing } from "../../../../../tests/client";

const client = playing("oneHour");
const VIEW = "PlayerUpgradeView";
/**
 * A function, so that the table is read while a test runs and not while this module loads.
 */
const pill = () => DynamicConfigData.t_HeroConst[0].item;
const pills = () => client.ownedAmount(pill());

test("a hero at the maximum level of a stage can take the next stage, and then use pills again", async () => {
  await client.open(VIEW);
  const [total, power] = [client.text(VIEW, "txt_stageEffect"), client.power()];
  expect(client.isSeen(VIEW, "btn_upgrade")).toBe(false);
  await client.tap(VIEW, "btn_stage");
  await client.tap("PlayerRoleStageView", "btn_stage");
  expect(client.isSeen("PlayerRoleStageView")).toBe(false);
  expect(client.text(VIEW, "show.stage")).toBe("二阶");
  expect(client.text(VIEW, "txt_stageEffect")).not.toBe(total);
  // Index 5 is the sixth entry of the list, one more than the five bonuses in the hero table.
  expect(client.find(VIEW, "skill.owner").getItem(5)?.pageOf("state")).toBe("lit");
  expect(client.power()).toBeGreaterThan(power);
  const before = pills();
  await client.tap(VIEW, "btn_upgrade");
  expect(pills()).toBe(before - 1);
});

test("holding the button for a hero's level uses pills until there are none left", async () => {
  await client.command("Bag", 5, pill());
  await client.give(pill(), 9);
  await client.wait(3);
  const before = client.text(VIEW, "levelRow");
  await client.longPress(client.find(VIEW, "btn_upgrade"), 2);
  expect(pills()).toBe(0);
  expect(client.text(VIEW, "levelRow")).not.toBe(before);
  // The step that finds no pill leaves this window open, and it must be gone before the next test
  // holds the button.
  await client.close("ItemNotEnoughView");
});

test("holding the button without any pill says only once that there is none", async () => {
  const refusal = vi.spyOn(ModelManager.PlayerModel, "checkCostEnough");
  await client.longPress(client.find(VIEW, "btn_upgrade"), 1);
  // One call in the whole hold shows that the refused step ended the repetition. A hold that went
  // on would ask again at each step.
  expect([pills(), refusal.mock.calls.length]).toEqual([0, 1]);
  refusal.mockRestore();
  await client.close("ItemNotEnoughView");
});

test("holding the button for a hero's level while replies are slow causes no error", async () => {
  const refusal = vi.spyOn(RollTips, "showError");
  // With late replies several requests are under way at once, and the owned amount lags behind
  // them. The button has to count these requests itself, or it would ask for more pills than the
  // player has.
  client.sandbox.game.faults.set({ slow: 500 }, 4000);
  await client.give(pill(), 20);
  await client.longPress(client.find(VIEW, "btn_upgrade"), 3);
  await client.wait(2);
  expect([pills(), refusal.mock.calls]).toEqual([0, []]);
  refusal.mockRestore();
});

test("a window interrupts a player who holds the button for a hero's level, a toast doesn't", async () => {
  await client.give(pill(), 100);
  await client.wait(3);
  // Returns how many pills go after `happens` has run at 0.8 of a hold of 2: the amount owned at
  // that moment minus the amount at the end. With 90 then and 70 at the end, the result is 20.
  const pillsUsedAfter = async (happens: () => void) => {
    let then = 0;
    Scheduler.scheduleOnce(0.8, () => {
      happens();
      then = pills();
    });
    await client.longPress(client.find(VIEW, "btn_upgrade"), 2);
    return then - pills();
  };
  expect(await pillsUsedAfter(() => RollTips.show("江湖路远"))).toBeGreaterThan(10);
  // The limit is above zero because requests sent before the window opened may still be answered
  // afterwards.
  expect(await pillsUsedAfter(() => ViewManager.open("PlayerSkillView", { curHeroId: 1 }))).toBeLessThan(5);
  await client.close("PlayerSkillView");
});

test("a hero's level with a bonus stops the held button and shows the bonus; the table still has five bonuses", async () => {
  const { ownSkill } = DynamicConfigData.t_Hero[1];
  // One level below the first bonus, so the next rise in level reaches it.
  await client.command("RoleLevel", ownSkill[0].level - 1);
  await client.give(pill(), 200);
  await client.wait(3);
  await client.longPress(client.find(VIEW, "btn_upgrade"), 5);
  expect(client.text("PlayerSkillGetView", "gain.txt_effect")).toBe(
    AttrbuteConfiger.getGainStr(ownSkill[0].type, ownSkill[0].value),
  );
  // The hold goes on for long after this level and there are plenty of pills, so an equal level
  // shows that the bonus stopped the button.
  expect(ModelManager.PlayerModel.level).toBe(ownSkill[0].level);
  await client.tap("PlayerSkillGetView", "btn_ok");
  expect([client.find(VIEW, "skill.owner").numItems, ownSkill.length]).toEqual([6, 5]);
});

test("if the heroes' window closes while the button for a hero's level is held, no more pills are used", async () => {
  const before = pills();
  let atClosing = before;
  // Not awaited yet, because the timer below has to close the window while the button is still
  // down.
  const held = client.longPress(client.find(VIEW, "btn_upgrade"), 3);
  setTimeout(() => {
    ViewManager.close(VIEW);
    atClosing = pills();
  }, 500);
  await held;
  // Without this check the test would also pass if the hold had never used a pill.
  expect(atClosing).toBeLessThan(before);
  // The request for one more pill may already have been sent.
  expect(atClosing - pills()).toBeLessThanOrEqual(1);
  // Pills are left, so a lack of them isn't what ended the use.
  expect(pills()).toBeGreaterThan(0);
});

test("another hero is sent into battle, and stays there after a restart", async () => {
  // The page lies under the window, so its hero can be read once the window is closed.
  await client.open("PlayerMainView", { page: "PlayerRoleView" });
  await client.open(VIEW);
  await client.tap(VIEW, "list_role.1");
  await client.tap(VIEW, "btn_use");
  expect(client.isSeen(VIEW, "list_role.1.zhuangbei")).toBe(true);
  await client.close(VIEW);
  expect(client.text("PlayerRoleView", "roleBg")).toContain("赤焰刀客");
  await client.restart();
  expect(ModelManager.PlayerRoleModel.roleInfo.id).toBe(2);
});

test("the button for the heroes' video disappears after the reward, and is back the next day", async () => {
  await client.open(VIEW);
  const before = pills();
  await client.tap(VIEW, "show.btn_video");
  await client.watchVideo();
  expect(pills()).toBeGreaterThan(before);
  expect(client.isSeen(VIEW, "show.btn_video")).toBe(false);
  await client.skip(DAY);
  expect(client.isSeen(VIEW, "show.btn_video")).toBe(true);
});

test("two quick taps raise the hero by one stage only", async () => {
  await client.command("RoleLevel", 100);
  await client.give(pill(), 500);
  await client.give(DynamicConfigData.t_Hero[1].heroPieceId, 100);
  const stage = () => ModelManager.PlayerRoleModel.getRoleStage(1);
  const before = stage();
  await client.open("PlayerRoleStageView", { curHeroId: 1 });
  const button = client.find("PlayerRoleStageView", "btn_stage");
  // Both clicks come in the same turn, so the second one arrives before any reply to the first.
  for (const _tap of [1, 2]) button.fireClick();
  await client.wait(1);
  expect(stage()).toBe(before + 1);
});
