/*
 * Plays the war banner through a game client and compares texts, money, power and model state with
 * what the rules demand. `openEntries` unlocks the first three positions through the model, while
 * `sign` draws new bonuses through the window as a player would. Tests that need another player
 * than `oneHour` enter the game with one first. Some tests slow down or suppress replies to check
 * what happens while a request is pending.
 */
import { expect, test, vi } from "vitest";
import { DynamicConfigData, ModelManager, RedManager, screenCenterOf } from "#game";
import { NetWork } from "#net";
import { playing } from "../../../../../tests/client";
import { readWeights } from "./ContractModel";

const client = playing("oneHour");
const VIEW = "ContractView";
const model = () => ModelManager.ContractModel;

async function openEntries() {
  await client.setAmount("Contract", 1000);
  // Skips positions that are already unlocked, so it works for a player with some progress. The
  // next line waits for the replies, as `reqActivate` returns nothing to await.
  for (const pos of [1, 2, 3]) if (!model().getContractInfo(1, pos)) model().reqActivate(1, pos);
  await client.until(() => model().entriesOf(1).length >= 3);
}

/** Draws new bonuses, and confirms the warning that a good one would be lost. */
async function sign() {
  await client.tap(VIEW, "btn_do");
  // Gives the warning time to appear. It isn't shown for each draw, so it is answered only if
  // seen.
  await client.wait(0.5);
  if (client.isSeen("AlertView")) await client.tap("AlertView", "yesBtn");
  await client.wait(1);
}

test("a table can also contain the weights of the war banner's qualities as text", () => {
  expect(readWeights("[1,6000][12,40]")).toEqual([
    { quality: 1, weight: 6000 },
    { quality: 12, weight: 40 },
  ]);
});

test("the war banner's first three bonuses can be unlocked from the start; one that the player locks is kept, and raises the price of new ones", async () => {
  await client.give("Contract", 1000);
  await client.wait(1);
  expect(([model().redKey, "M_Contract"] as const).map(RedManager.getTips)).toEqual([true, true]);
  await client.open(VIEW);
  // Opening the window puts out both the player's own key and the `M_Contract` key above it.
  expect(([model().redKey, "M_Contract"] as const).map(RedManager.getTips)).toEqual([false, false]);
  const [points, weak] = [client.money("Contract"), client.power()];
  await client.tap(VIEW, "btn_do");
  expect(client.text()).toContain("请先去解锁词条");
  // Slow replies let the second tap on row 0 come before the first reply, so position 1 is
  // requested twice. That must cause neither an error message nor an extra bonus; row 3 is still
  // closed at this level, which leaves three.
  client.sandbox.game.faults.set({ slow: 200 });
  for (const row of [0, 0, 1, 2, 3] as const) await client.tap(VIEW, `list.${row}`);
  await client.wait(0.5);
  client.sandbox.game.faults.set({ slow: 0 });
  expect(client.text()).not.toContain("战旗数据错误");
  expect(model().entriesOf(1)).toHaveLength(3);
  expect(client.power()).toBeGreaterThan(weak);
  // Bypasses the window to show that the server refuses the closed position, too.
  await expect(client.request("Contract_Activate", { id: 1, pos: 4 })).rejects.toThrow("ContractErrorData");

  await sign();
  await client.tap(VIEW, "list.0.lock");
  // The index into `cost` is the number of locked bonuses: the first price applies without a lock,
  // the second with one.
  const [plain, withOneKept] = DynamicConfigData.t_ContractConst[0].cost;
  expect(client.text(VIEW, "btn_do")).toContain(String(withOneKept.amount));
  // Copied because the model changes entries in place, as `reqLockAttr` does with `isLock`; a
  // reference would follow such changes.
  const [kept, ...others] = structuredClone(model().entriesOf(1));
  await sign();
  expect(model().entriesOf(1)[0]).toEqual(kept);
  expect(model().entriesOf(1).slice(1)).not.toEqual(others);
  // One draw without a lock and one with a single lock; the difference also proves that unlocking
  // the three positions was free.
  expect(client.money("Contract")).toBe(points - plain.amount - withOneKept.amount);

  // Now two of three bonuses are locked, and the server must refuse the last, or a draw would have
  // nothing to replace.
  await client.tap(VIEW, "list.1.lock");
  await expect(client.request("Contract_LockAttr", { id: 1, pos: 3, isLock: true })).rejects.toThrow(
    "NotLockAll",
  );
  // The second set is still closed, so the tap gives a hint and the selection stays on the first.
  await client.tap(VIEW, "planlist.1");
  expect([client.text(), client.find(VIEW, "planlist").selectedIndex]).toEqual([
    expect.stringContaining("6级后开启"),
    0,
  ]);
  const before = structuredClone(model().contractData);
  await client.restart(60);
  expect(model().contractData).toEqual(before);
});

test("drawing new bonuses raises the war banner's level, which unlocks the next position", async () => {
  await openEntries();
  await client.open(VIEW);
  await client.tap(VIEW, "list.3");
  expect(model().entriesOf(1)).toHaveLength(3);
  // The limit of 20 ends the loop if the level never rises, so the test fails at the next check
  // instead of hanging.
  for (let signings = 0; model().level === 1 && signings < 20; signings++) await sign();
  expect(client.text(VIEW, "txtlv")).toBe("战旗Lv.2");
  // The same tap had no effect at level 1; now it unlocks the fourth position.
  await client.tap(VIEW, "list.3");
  expect(model().entriesOf(1)).toHaveLength(4);
});

test("a new level of the war banner that completes a step of its battle pass lights the pass's red dot", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  // Unlock the battle pass.
  await client.command("Chapters", 112);
  await client.comeBack();
  await client.stopFighting();
  await openEntries();
  await client.setAmount("Contract", 10_000_000);
  await client.open(VIEW);
  // Without data for the pass this is 0, and `level < firstStep` makes the next check fail instead
  // of letting the test pass untried.
  const firstStep = ModelManager.BattleFlagFundModel.getMo(101)?.getLevelConfigs()[0].chapter ?? 0;
  const isLit = () => RedManager.getTips("V_ACTIVITY_101_REWARD");
  expect([model().level < firstStep, isLit()]).toEqual([true, false]);
  for (let signings = 0; model().level < firstStep && signings < 300; signings++) await sign();
  expect(isLit()).toBe(true);
});

test("if the war banner's window is closed and reopened before the reply, it shows the new bonuses", async () => {
  await openEntries();
  await client.open(VIEW);
  const shown = () => client.texts(VIEW, "list");
  // The delay outlasts closing and reopening, so the reply reaches a new window and not the one
  // that asked.
  client.sandbox.game.faults.set({ slow: 3000 });
  await sign();
  await client.close(VIEW);
  await client.open(VIEW);
  client.sandbox.game.faults.set({ slow: 0 });
  await client.wait(4);
  // Taken before another reopening, which draws afresh from the model. Equal texts prove that the
  // open window updated itself.
  const afterwards = shown();
  await client.close(VIEW);
  await client.open(VIEW);
  expect(afterwards).toEqual(shown());
});

test("a request for new bonuses of the war banner that gets no reply blocks the next one only for a limited time", async () => {
  await openEntries();
  // Nothing is sent and no reply comes, so `waitSign` stays set and the second call must be
  // dropped.
  const send = vi.spyOn(NetWork, "send").mockReturnValue(0);
  model().reqContractSign(1);
  model().reqContractSign(1);
  expect(send).toHaveBeenCalledTimes(1);
  send.mockRestore();
  // Just longer than the model's limit of 10 seconds, after which a request must go through again.
  await client.wait(11);
  const done = vi.fn();
  model().reqContractSign(1, done);
  await client.until(() => done.mock.calls.length > 0);
});

test("each edit button renames its own set of the war banner's bonuses, replacing the best ones needs a confirmation, and only the active set counts", async () => {
  await client.enter("everything");
  await client.open(VIEW);
  expect(client.text(VIEW, "lvprogressbar")).toBe(DynamicConfigData.Desc.common_maxlevel);
  await client.tap(VIEW, "planlist.2.btn_edit");
  await client.type("ContractNameEditView", "edittext.txt_input", "破阵");
  await client.tap("ContractNameEditView", "Btn");
  expect(([0, 1, 2] as const).map((tab) => client.find(VIEW, `planlist.${tab}.title`).text)).toEqual([
    "方案一",
    "方案二",
    "破阵",
  ]);
  const best = structuredClone(model().entriesOf(1));
  await client.tap(VIEW, "planlist.0");
  await client.tap(VIEW, "btn_do");
  // Declining the warning must leave the bonuses untouched.
  await client.tap("AlertView", "noBtn");
  expect(model().entriesOf(1)).toEqual(best);
  const strong = client.power();
  await client.tap(VIEW, "planlist.1");
  await client.tap(VIEW, "btn_switch");
  expect([model().currentSquadId, client.isSeen(VIEW, "btn_switch")]).toEqual([2, false]);
  // The best bonuses still exist in the first set, so the lower power shows that only the active
  // set counts.
  expect(client.power()).toBeLessThan(strong);
  await client.comeBack();
  await client.open(VIEW);
  // After coming back, the window selects the active set, the second, and the new name of the
  // third is still there.
  expect([client.find(VIEW, "planlist").selectedIndex, client.text(VIEW, "planlist.2")]).toEqual([1, "破阵"]);
});

test("a double tap that unlocks a bonus of the war banner doesn't lock it against new ones", async () => {
  await client.enterNew("oneHour");
  await client.setAmount("Contract", 1000);
  await client.open(VIEW);
  await client.tap(VIEW, "list.0");
  client.tapsTwice = true;
  // The point is taken from the lock before the tap, so both taps land there: the first unlocks
  // the bonus, and the second must not count as locking it.
  await client.tapAt(screenCenterOf(client.find(VIEW, "list.1.lock")));
  client.tapsTwice = false;
  await client.wait(0.5);
  expect(model().getContractInfo(1, 2)).toMatchObject({ isLock: false });
});
