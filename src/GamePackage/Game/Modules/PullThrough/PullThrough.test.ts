/*
 * Plays breakthroughs through the real client and a sandbox server. The tests buy stages on the
 * page, attempt the breakthrough and check what is seen, what it costs and when the result
 * appears. Replies are slowed down where the order of reply, tap and window matters. Most of the
 * waits are tied to the animation's times, so a change to those affects these tests too.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, SpineObj, ViewManager } from "#core";
import { ModelManager, RedManager, SexType } from "#game";
import { RPCReq } from "#net";
import { opensAt } from "../../../../../sandbox/balance";
import { fastForwardTo } from "../../../../../sandbox/servers/core/playerSetup";
import { playing } from "../../../../../tests/client";
import { stageAt } from "./PullThroughModel";

const client = playing("oneHour");
const PAGE = "PullThroughView";
const RESULT = "PullThroughSuccessView";
const stage = () => ModelManager.PullThroughModel.info?.id;
const open = () => client.open("PlayerMainView", { page: PAGE });

// Each test starts with a new player, because bought stages and spent money would change the next
// test's start.
beforeEach(async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
});

test("no stage of a breakthrough can be bought before the feature opens; a player whose grade of cultivation is too low is taken to the window where it is raised", async () => {
  await expect(client.request("PullThrough_Update", {})).rejects.toThrow("PullThrough_NotOpen");
  await client.command("Chapters", 84);
  await client.give("TalentBreak", 100_000);
  await client.comeBack(1);
  await open();
  // The red dot stays off although there is enough money, because it also needs the stage's
  // condition to be met.
  expect([client.text(PAGE, "attrList.0.v1"), RedManager.getTips("M_PULLTHROUGH")]).toEqual(["0%", false]);
  await client.tap(PAGE, "btn_upgrade");
  await client.screen("GradeView");
  // The server checks the condition as well, so the refusal doesn't depend on the page's own
  // check.
  await expect(client.request("PullThrough_Update", {})).rejects.toThrow("ConditionNotSatisfied");
});

test("the button for many stages stops before the breakthrough, which can be repeated; a failure costs half", async () => {
  client.onServer((player) => fastForwardTo(player, opensAt.breakthrough));
  await client.give("TalentBreak", 100_000);
  await client.comeBack(1);
  await open();
  const weak = client.power();
  await client.tap(PAGE, "btn_upgrade");
  expect(stage()).toBe(1);
  // After stage 1 the next one is ordinary, so the server refuses a breakthrough.
  await expect(client.request("PullThrough_PullThrough", {})).rejects.toThrow("PullThrough_ErrorData");
  await client.tap(PAGE, "btn_autoUpgrade");
  // Stage 9 is the breakthrough, so buying many stages ends at 8, and the page swaps its buttons.
  expect([stage(), client.isSeen(PAGE, "btn_upgrade")]).toEqual([8, false]);
  expect(client.power()).toBeGreaterThan(weak);

  const price = stageAt(9)?.expend[0].amount ?? 0;
  client.sandbox.game.faults.set({ slow: 200 });
  // An attempt can fail and leave the player at stage 8, so it is repeated until one succeeds.
  while (stage() === 8) {
    const before = client.money("TalentBreak");
    // The second tap comes before the reply to the first.
    for (const _tap of [1, 2]) await client.tap(PAGE, "btn_breakthrough");
    await client.wait(0.4);
    expect(client.text()).not.toContain("渡劫数据错误");
    // About 2.4 seconds have passed since the taps, less than the 2.5 that the bar takes, so the
    // result must still be hidden. One second later it must be there.
    await client.wait(2);
    expect(ViewManager.isOpenView(RESULT)).toBe(false);
    await client.wait(1);
    const succ = stage() === 9;
    expect(client.text()).toContain(succ ? "渡劫成功" : "渡劫失败");
    // This also proves that the second tap was ignored: two attempts would have cost more than one
    // price or one half.
    expect(before - client.money("TalentBreak")).toBe(succ ? price : Math.ceil(price / 2));
    await client.tap(RESULT, "btn_ok");
  }
  client.sandbox.game.faults.set({ slow: 0 });
  // The title names the next stage, not the reached one: after stage 9 that is the first stage of
  // the second cycle.
  expect(client.text(PAGE, "nowTitle")).toBe("第二周天·涌泉");
});

test("a breakthrough's added power is shown together with its result, also if the player has left the page", async () => {
  client.onServer((player) => fastForwardTo(player, opensAt.breakthrough));
  await client.give("TalentBreak", 100_000);
  await client.comeBack(1);
  await open();
  await client.tap(PAGE, "btn_autoUpgrade");
  // Leaves the power notice of the stages just bought time to go, since the loop expects to see
  // none.
  await client.wait(5);
  while (stage() === 8) {
    await client.tap(PAGE, "btn_breakthrough");
    await client.wait(1);
    // The model holds the notice back from the request until the animation closes, as it would
    // give the result away.
    expect([client.isSeen("PullThroughAnimationView"), client.isSeen("FightPointAddView")]).toEqual([
      true,
      false,
    ]);
    await client.screen(RESULT);
    await client.tap(RESULT, "btn_ok");
  }
  expect(client.isSeen("FightPointAddView")).toBe(true);

  await client.tap(PAGE, "btn_autoUpgrade");
  // The reply must come after `goHome`, so that it finds the page closed. The result then opens
  // directly, without the animation.
  client.sandbox.game.faults.set({ slow: 800 });
  await client.tap(PAGE, "btn_breakthrough");
  await client.goHome();
  client.sandbox.game.faults.set({ slow: 0 });
  await client.screen(RESULT);
  expect(client.isSeen("PullThroughAnimationView")).toBe(false);
});

test("the figure on the breakthroughs' page changes with the player's sex, and the career page shows a new name, also while another window is above", async () => {
  const bodies = () =>
    client
      .find(PAGE, "figure")
      .node.children.flatMap((part) => (part instanceof SpineObj ? part.getSpinePath() : []));
  const { PlayerModel } = ModelManager;
  await open();
  const [before] = bodies();
  // Switches to the other sex, whichever the player has, so the figure is sure to change.
  PlayerModel.reqModifySex(PlayerModel.sex === SexType.Male ? SexType.Female : SexType.Male, () => {});
  await client.wait(1);
  // Exactly one body, and not the old one: the former figure was removed rather than covered.
  expect([bodies().length, bodies().includes(before)]).toEqual([1, false]);
  await client.open("PlayerMainView", { page: "CareerInfoView" });
  PlayerModel.reqRename("听雨");
  await client.wait(1);
  expect(client.text("CareerInfoView", "CareerInfo.name")).toBe("听雨");
});

// 5.2 seconds is just over the animation's limit of 5, after which its timer closes it. The back
// key takes the other way to the same `closeView`.
test.each([
  ["the animation never sends its event", () => client.wait(5.2)],
  ["the player skips the animation with the back key", () => Dispatcher.dispatchEvent("Close_Top_View")],
])("a breakthrough's result is shown even if %s", async (_what, end) => {
  // Without a listener the lightning can't end the animation, which leaves only the timer or the
  // key.
  const spy = vi.spyOn(SpineObj.prototype, "setEventListener").mockImplementation(() => {});
  onTestFinished(() => spy.mockRestore());
  await client.goHome();
  await client.open("PullThroughAnimationView", { id: 8, succ: false });
  await end();
  await client.wait(0.5);
  expect([ViewManager.isOpenView(RESULT), ViewManager.isOpenView("PullThroughAnimationView")]).toEqual([
    true,
    false,
  ]);
});

test("a breakthrough's animation doesn't wait for the automatic furnace", async () => {
  client.onServer((player) => fastForwardTo(player, opensAt.breakthrough));
  await client.give("TalentBreak", 100_000);
  await client.comeBack(1);
  await open();
  await client.tap(PAGE, "btn_autoUpgrade");
  // The furnace request leaves 0.2 seconds after the breakthrough's. At 0.7 seconds the first
  // reply has arrived and the second is still pending, so a window that waited for all replies
  // would not be open yet.
  client.sandbox.game.faults.set({ slow: 600 });
  await client.tap(PAGE, "btn_breakthrough");
  await client.wait(0.2);
  ModelManager.StoveModel.reqFurnace("Furnace_GetInfo");
  await client.wait(0.5);
  expect([RPCReq.isPending("Furnace_GetInfo"), client.isSeen("PullThroughAnimationView")]).toEqual([
    true,
    true,
  ]);
  client.sandbox.game.faults.set({ slow: 0 });
  await client.screen(RESULT);
});
