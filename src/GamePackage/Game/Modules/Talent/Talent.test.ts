/*
 * Drives the talent page as a player would, by taps, and sends some requests directly to see the
 * server refuse them. Results are read from the model, the red dots and the page's text. The tests
 * share one client and depend on their order: the slow-connection tests continue from the levels
 * that the test before them left behind.
 */
import { expect, test, vi } from "vitest";
import { DynamicConfigData, ModelManager, MoneyType, RedManager, RollTips } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
const PAGE = "TalentView";
const [FIRST, SECOND, HIGH] = [10011, 10021, 20011];
const levelOf = (id: number) => ModelManager.TalentModel.getTalentLevelById(id);
const raise = () => client.tap(PAGE, "talentWin.btnPanel.btn_upgrade");
/**
 * A reset takes two taps, because the page asks for confirmation first.
 */
const reset = async () => {
  await client.tap(PAGE, "talentWin.btnPanel.btn_reset");
  await client.tap("AlertView", "yesBtn");
};

test("a talent is raised to its maximum, then the next one is selected; a reset refunds everything", async () => {
  await client.stopFighting();
  await client.give("Diamond", 500);
  await client.give("Talent", 1000);
  await client.open("PlayerMainView", { page: PAGE });
  await reset();
  // Measured after a first reset, so that levels the player already had don't distort the
  // comparison.
  const [stamina, diamonds, powerBefore] = [client.money("Talent"), client.money("Diamond"), client.power()];
  // Nothing is active now, so this reset only shows a message. It costs no fee, or the diamonds
  // compared below would be off by two fees.
  await reset();
  expect(client.text()).toContain("还未激活任意经脉");
  await expect(client.request("Talent_LevelUp", { id: SECOND })).rejects.toThrow("Talent_TalentNotUnlock");

  // Five taps fill the first talent, the page then selects the second one, and the sixth tap
  // raises that to level 1.
  for (let tap = 0; tap < 6; tap++) await raise();
  await client.wait(1);
  expect([levelOf(FIRST), levelOf(SECOND)]).toEqual([5, 1]);
  expect(client.power()).toBeGreaterThan(powerBefore);
  expect(client.money("Talent")).toBeLessThan(stamina);
  expect([FIRST, SECOND].map((id) => RedManager.getTips(`V_Talent_upgrade_1_${id}`))).toEqual([false, true]);
  await expect(client.request("Talent_LevelUp", { id: FIRST })).rejects.toThrow("Talent_TalentMaxLevel");

  await reset();
  expect([levelOf(FIRST), client.power()]).toEqual([0, powerBefore]);
  const [fee] = DynamicConfigData.t_TalentConst[0].resetCost;
  // The talent currency comes back in full, while the fee for the one real reset stays paid.
  expect([client.money("Talent"), client.money("Diamond")]).toEqual([stamina, diamonds - fee.amount]);
  await raise();
  await client.restart(60);
  expect(levelOf(FIRST)).toBe(1);
});

test("quick taps on a slow connection raise a talent to its maximum without an error message", async () => {
  await client.open("PlayerMainView", { page: PAGE });
  client.sandbox.game.faults.set({ slow: 300 });
  // The first talent is still at level 1, so four taps suffice. The other two must be neither
  // shown as errors nor spent on the second talent.
  for (let tap = 0; tap < 6; tap++) await raise();
  await client.wait(1);
  client.sandbox.game.faults.set({ slow: 0 });
  expect([levelOf(FIRST), levelOf(SECOND)]).toEqual([5, 0]);
  expect(client.text()).not.toContain("已满级");
});

test("quick taps on a slow connection raise a talent by as many levels as the player can pay for, without an error message", async () => {
  const refused = vi.spyOn(RollTips, "showError");
  const { amount } = ModelManager.TalentModel.getAttrConfigById(SECOND).cost[0];
  // Enough for two levels, since the cost of a talent doesn't depend on its level. Two of the four
  // taps below can't be paid for.
  await client.setAmount("Talent", 2 * amount);
  client.sandbox.game.faults.set({ slow: 300 });
  for (let tap = 0; tap < 4; tap++) await raise();
  await client.wait(1);
  client.sandbox.game.faults.set({ slow: 0 });
  expect([levelOf(SECOND), refused.mock.calls]).toEqual([2, []]);
  refused.mockRestore();
});

test("the talents' red dot appears when a talent can be paid for, and disappears when it can't", async () => {
  await client.goHome();
  await client.stopFighting();
  const isLit = async () => {
    await client.wait(1);
    return RedManager.getTips("V_Talent_upgrade_1");
  };
  await client.command("Bag", 4, MoneyType.Talent);
  expect(await isLit()).toBe(false);
  await client.give("Talent", 1000);
  expect(await isLit()).toBe(true);
});

test("the second tree of talents can't be used before it is unlocked", async () => {
  // Having the currency must not be enough: the tab, the red dot and the server all depend on the
  // tree being open.
  await client.give("TalentBreak", 10_000);
  await client.open("PlayerMainView", { page: PAGE });
  expect(client.find(PAGE, "talentWin.btn_tab2").touchable).toBe(false);
  expect(RedManager.getTips("V_Talent_upgrade_2")).toBe(false);
  await expect(client.request("Talent_LevelUp", { id: HIGH })).rejects.toThrow("Talent_TalentNotOpen");
});
