/*
 * Plays through the elixir feature with a client and a sandbox server: red dots, taking one or
 * all, slow connections, level limits and totals. The tests share one client and must run in
 * order. The first unlocks the feature and opens `ElixirView`, which the next three go on using.
 * The last one enters as another player, for whom the feature is still locked.
 */
import { expect, test, vi } from "vitest";
import {
  AttrbuteConfiger,
  DynamicConfigData,
  FightAttrType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  RollTips,
} from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
/**
 * These numbers serve both as keys of `t_InternalDan` and as item codes in the bag.
 */
const [ATTACK, LIFE, BEST] = [54001, 54002, 54051];

test("an elixir in the bag shows a red dot, also after a login, until the maximum of its kind was taken", async () => {
  await client.command("Chapters", 46);
  await client.command("RoleLevel", 70);
  await client.comeBack();
  const { upperLimit } = DynamicConfigData.t_InternalDan[ATTACK];
  // Without this check, a dot that was already there would make the next ones pass.
  expect(RedManager.getTips("M_ELIXIR")).toBe(false);
  await client.give(ATTACK, upperLimit);
  // The dot needs a queued check and a reply from the server, so it can't be expected at once.
  await client.wait(0.5);
  expect(RedManager.getTips("M_ELIXIR")).toBe(true);
  await client.comeBack();
  await client.wait(1);
  expect(RedManager.getTips("M_ELIXIR")).toBe(true);

  await client.open("PlayerMainView", { page: "ElixirView" });
  await client.tap("ElixirView", "elixirList.0.rechargeList.0");
  await client.screen("ElixirUseView");
  // The first number in the text is the count taken so far, the other one is the limit.
  const count = () => Number(client.text("ElixirUseView", "card.txt_limit").match(/\d+/));
  const before = count();
  await client.tap("ElixirUseView", "btn_use_one");
  await client.wait(0.3);
  expect([count(), client.ownedAmount(ATTACK)]).toEqual([before + 1, upperLimit - 1]);
  await client.tap("ElixirUseView", "btn_use_all");
  await client.wait(1);
  await client.tap("ElixirView", "elixirList.0.rechargeList.0");
  expect(client.text()).toContain("吸收已达上限");
  // As many as the limit were given, so the number taken before the test is left over. With a
  // limit of 10 and 2 taken earlier, 8 are used and 2 remain. They no longer cause a dot.
  expect([client.ownedAmount(ATTACK), RedManager.getTips("M_ELIXIR")]).toEqual([before, false]);
});

test("on a slow connection a double tap requests the last elixir only once", async () => {
  const refusal = vi.spyOn(RollTips, "showError");
  await client.setAmount(LIFE, 1);
  await client.tap("ElixirView", "elixirList.0.rechargeList.1");
  client.sandbox.game.faults.set({ slow: 500 }, 2000);
  // The first tap finds no pending request and needs one elixir. The next ones count the pending
  // request, need two and send nothing.
  for (let taps = 0; taps < 3; taps++) await client.tap("ElixirUseView", "btn_use_one");
  await client.wait(3);
  expect([client.ownedAmount(LIFE), refusal.mock.calls]).toEqual([0, []]);
  await client.close("ElixirUseView");
});

test("on a slow connection a player can take the last elixir of one kind right after that of another", async () => {
  const kinds = [LIFE, LIFE + 1];
  for (const code of kinds) await client.setAmount(code, 1);
  client.sandbox.game.faults.set({ slow: 1500 }, 5000);
  await client.tap("ElixirView", "elixirList.0.rechargeList.1");
  // Taking all closes the window at once, so the other kind can be opened while this request is
  // still pending. Pending requests are counted per code, so they don't block the other kind.
  await client.tap("ElixirUseView", "btn_use_all");
  await client.tap("ElixirView", "elixirList.0.rechargeList.2");
  await client.tap("ElixirUseView", "btn_use_one");
  await client.wait(5);
  expect(kinds.map((code) => client.ownedAmount(code))).toEqual([0, 0]);
  await client.close("ElixirUseView");
});

test('"take all" takes only elixirs that the player\'s level allows, and the totals include all grades', async () => {
  const rows = DynamicConfigData.t_InternalDan;
  // One level below the limit is the highest at which the best elixir is still locked.
  await client.command("RoleLevel", rows[BEST].limitLv - 1);
  await client.wait(3);
  for (const code of [LIFE, BEST]) await client.give(code, 2);
  await client.give(LIFE + 10, 3);
  await client.tap("ElixirView", "btn_OneKey");
  await client.wait(0.5);
  expect([client.ownedAmount(LIFE), client.ownedAmount(BEST)]).toEqual([0, 2]);
  // This request goes past the client's own level check and shows that the server refuses it too.
  await expect(client.request("InternalDan_Take", { type: 1, code: BEST })).rejects.toThrow(
    "InternalDan_NotOpen",
  );
  const best = client.find("ElixirView", "elixirList.5");
  // The three values are the group's dot, the lock of its first cell, and whether "take all" is
  // grayed.
  const look = () => [
    best.ui.img_red.visible,
    best.ui.rechargeList.getItem(0)?.pageOf("isLock"),
    client.find("ElixirView", "btn_OneKey").grayed,
  ];
  // The dot shows although the elixir is locked, because it ignores the level. The button respects
  // the level, and nothing else is left to take.
  expect(look()).toEqual([true, "locked", true]);
  await client.command("RoleLevel", rows[BEST].limitLv);
  expect(look()).toEqual([true, "free", false]);

  const { internalDan } = await client.request("InternalDan_info", {});
  // The expected total is computed from the server's counts: 3 elixirs that give 100 life each add
  // 300. Elixirs of different grades count together if their first attribute is life.
  const life = Object.values(internalDan?.danOp ?? {})
    .filter(({ id }) => rows[id].attr[0].id === FightAttrType.hp)
    .reduce((sum, { id, count }) => sum + count * rows[id].attr[0].value, 0);
  await client.tap("ElixirView", "btnAttrs");
  await client.screen("ElixirAttrReview");
  await client.wait(0.3);
  expect(client.text("ElixirAttrReview", "panel.baseList.1")).toContain(
    AttrbuteConfiger.getAttrShowStr(FightAttrType.hp, life),
  );
});

test("elixirs that arrive before the feature is unlocked show a red dot as soon as it is; their link opens the hero's window", async () => {
  await client.enter("oneHour2");
  await client.give(ATTACK, 1);
  await client.wait(1);
  await client.command("Chapters", 46);
  // No login follows the command here, so the chapter data is updated by hand.
  ModelManager.ChapterModel.updateChapterData();
  await client.until(() => RedManager.getTips("M_ELIXIR"), "the dot");
  await client.goHome();
  ModuleUtil.openModule(ModuleId.ElixirView.id);
  // The link names the tab, but the tab has to appear inside its parent window.
  expect((await client.screen("ElixirView"))._parentWin?._viewName).toBe("PlayerMainView");
});
