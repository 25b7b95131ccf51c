/*
 * Plays the warrior spirits' features through the real windows, from the trial to slots, breaking
 * down, merging and wishes. The tests share one client, and up to the last block also one player,
 * so they must run in order: each builds on the spirits, items and open windows that earlier ones
 * left behind. The last block enters as a fresh player for each floor.
 */
import { expect, test } from "vitest";
import { FightAttrType, ItemTips, ModelManager, RedManager, TimeLib } from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import { FLOORS, floorChapter } from "../../../../../sandbox/features/WarriorSpirit/trialFloors";
import { fastForwardTo } from "../../../../../sandbox/servers/core/playerSetup";
import { DAY, playing } from "../../../../../tests/client";
import { FIGHT_TIMEOUT_SECONDS, killHeroes, killMonsters } from "../Battle/endFightForTests";

const client = playing("oneHour");

/**
 * A wish uses up one LANTERN, raising a spirit's level costs DUST, and RED_BOX lets the player
 * choose a spirit.
 */
const [LANTERN, DUST, RED_BOX] = [52_003, 53_005, 81_907];
/** Item codes. The first two spirits belong to the same school, so only one of them can be in a slot. */
const [BLUE, PINK, OTHER_BLUE] = [81_001, 81_003, 81_041];
/**
 * The middle one comes out of the choice box; the other two are given later for the merge.
 */
const REDS = [81_012, 81_023, 81_043];

const model = () => ModelManager.WarriorSpiritModel;
/**
 * Includes spirits that are in slots.
 */
const all = () => model().recordsOf(model().getAllCellUidList(true));
/**
 * One entry for each open slot, undefined if it is empty, so the length also shows how many slots
 * are open.
 */
const inSlots = () =>
  model()
    .getOpenlist()
    .map((pos) => model().getPosData(pos)?.id);

/**
 * Puts on the first owned spirit with this id, through its window. The slot is not chosen here.
 */
async function inlay(id: number) {
  await client.open("WarriorSpiritItemView", { uid: all().find((spirit) => spirit.id === id)?.uid });
  await client.tap("WarriorSpiritItemView", "win.actions.btn_up");
}

test("in the spirits' trial, retreating or losing keeps the floor, a win gives a reward, and the next day gives another one", async () => {
  await client.command("Chapters", opensAt.spirits + 2);
  await client.comeBack();
  await client.stopFighting();
  await client.command("AddAttr", FightAttrType.attack, 100_000_000);
  await client.goHome();
  await client.open("WarriorSpiritCopyView");
  const fight = async () => {
    // Outlasts the view's minimum interval between fights, within which a second tap would be
    // ignored.
    await client.wait(1);
    await client.tap("WarriorSpiritCopyView", "btn_fight");
    return client.screen("WarriorSpiritFightView");
  };
  const { bat_time } = (await fight()).ui;
  // The bar starts full, so a lower value proves that the countdown runs before its text is
  // compared.
  await client.until(() => bat_time.value < bat_time.max, "the countdown");
  expect(client.text("WarriorSpiritFightView", "txt_time")).toBe(TimeLib.GetMinSecTime(bat_time.value));
  await client.tap("WarriorSpiritFightView", "btn_close");
  await killHeroes(client, await fight());
  // "Challenge failed, please try again." This toast comes with the reply to the lost fight, so
  // the floor read next is the one that the server confirmed.
  await client.until(() => client.text().includes("挑战失败，请重新尝试"), "the toast");
  expect(client.text("WarriorSpiritCopyView", "txt_lv")).toBe("第1层");

  await killMonsters(client, await fight());
  await client.takeReward();
  expect(client.text("WarriorSpiritCopyView", "txt_lv")).toBe("第2层");
  expect(all()).toHaveLength(1);
  // The daily reward depends on the floor reached by the last midnight, which is still 0 on the
  // first day.
  expect(client.isSeen("WarriorSpiritCopyView", "btn_reward")).toBe(false);

  await client.skip(DAY);
  // The new day turns the floor cleared yesterday into a claimable reward, which lights the dot on
  // the dungeon entry.
  expect(RedManager.getTips("M_COPY_8")).toBeTruthy();
  const lanterns = client.ownedAmount(LANTERN);
  await client.tap("WarriorSpiritCopyView", "btn_reward");
  await client.takeReward();
  expect(client.isSeen("WarriorSpiritCopyView", "btn_reward")).toBe(false);
  expect(client.ownedAmount(LANTERN)).toBeGreaterThan(lanterns);
  await client.goHome();
});

test("a spirit takes the first empty slot, or that of a spirit of its school; a slot shows a red dot if a better one is available", async () => {
  await client.give(BLUE, 1);
  await client.open("WarriorSpiritMainView");
  await inlay(BLUE);
  // This spirit is left over from the trial test and takes the second slot.
  await inlay(81_011);
  expect(RedManager.getTips("M_Set")).toBeFalsy();
  await client.give(PINK, 1);
  // PINK shares a school with BLUE, so it could only replace the spirit in slot 1; the empty slot
  // 3 gets no dot for it.
  expect([1, 2, 3].map((pos) => Boolean(RedManager.getTips(`M_Set_${pos}`)))).toEqual([true, false, false]);
  await inlay(PINK);
  // PINK has pushed out BLUE instead of taking slot 3.
  expect(inSlots()).toEqual([PINK, 81_011, undefined, undefined]);
  expect(model().getPosMaxPos()).toEqual({ quality: 8, itemId: PINK });
  // List positions count from 0, so this is slot 8, which is still locked. The text says which
  // progress opens it.
  await client.tap("WarriorSpiritSetView", "win.list_equip.7");
  expect(client.text()).toMatch(/通关.*开启/);
});

test("a spirit's window can raise its level, reset it after a confirmation, and remove it from its slot", async () => {
  await client.give(DUST, 1000);
  const dust = client.ownedAmount(DUST);
  // Position 1 in the list is slot 2, the one read with getPosData(2) below.
  await client.tap("WarriorSpiritSetView", "win.list_equip.1");
  expect(client.isSeen("WarriorSpiritSetView")).toBe(true);
  // There is nothing to reset at level 1.
  expect(client.isSeen("WarriorSpiritItemView", "win.btn_reset")).toBe(false);
  await client.tap("WarriorSpiritItemView", "win.btn_lv");
  expect(client.text("WarriorSpiritItemView", "win.txt_lv")).toBe("Lv.2");
  await client.tap("WarriorSpiritItemView", "win.btn_reset");
  expect(client.text()).toContain(`是否消耗${model().getResetCostList()[0].amount}元宝重置当前战魂?`);
  await client.tap("AlertView", "yesBtn");
  await client.takeReward();
  // Resetting gives back all the dust that was spent.
  expect([model().getPosData(2)?.lv, client.ownedAmount(DUST)]).toEqual([1, dust]);
  // Leaves every slot empty for the next test.
  for (const pos of [1, 0]) {
    await client.tap("WarriorSpiritSetView", `win.list_equip.${pos}`);
    await client.tap("WarriorSpiritItemView", "win.actions.btn_down");
  }
  expect(inSlots().filter(Boolean)).toEqual([]);
});

test("on a slow connection two spirits put on one after the other get a slot each", async () => {
  // Replies are slow enough for the second spirit to be put on while the first request may still
  // be open. If both aimed at the first empty slot, one of them would be missing below.
  client.sandbox.setFaults({ slow: 1500 }, 5000);
  for (const id of [PINK, 81_011]) await inlay(id);
  await client.wait(5);
  expect(inSlots()).toEqual([PINK, 81_011, undefined, undefined]);
  // The following tests expect empty slots again.
  for (const spirit of all()) model().reqDown(spirit);
  await client.wait(0.3);
});

test("a spirit marked for breaking down isn't broken down if it was put into a slot meanwhile", async () => {
  await client.give(OTHER_BLUE, 1);
  await client.tap("WarriorSpiritMainView", "tabBar.1");
  // Marks the spirits while OTHER_BLUE is still outside the slots; it is put on only after that,
  // with its mark in place.
  await client.tap("WarriorSpiritDecomposeView", "win.btn_all");
  await client.tap("WarriorSpiritMainView", "tabBar.0");
  await inlay(OTHER_BLUE);
  await client.tap("WarriorSpiritMainView", "tabBar.1");
  const dust = client.ownedAmount(DUST);
  // Has to be worked out before the button is tapped, while the spirits still exist. Returning []
  // from flatMap leaves out the two spirits that are expected to stay.
  const [worth] = model().getListDestroyReward(
    all().flatMap(({ id, uid }) => (id === PINK || id === OTHER_BLUE ? [] : uid)),
  );
  await client.tap("WarriorSpiritDecomposeView", "win.btn_up");
  await client.takeReward();
  expect(all().map(({ id }) => id)).toEqual([PINK, OTHER_BLUE]);
  // An exact match shows that nothing was paid for the spirit in the slot.
  expect(client.ownedAmount(DUST) - dust).toBe(worth.amount);
});

test("a choice box with warrior spirits gives the chosen one", async () => {
  await client.give(RED_BOX, 1);
  await client.tap("WarriorSpiritMainView", "tabBar.0");
  await client.tap("WarriorSpiritSetView", "win.tablist.0");
  await client.tap("WarriorSpiritSetView", "win.list_icon.0");
  // The second choice in the box, which is REDS[1] below.
  await client.tap("WarriorSpiritChoseView", "list_icon.1");
  await client.tap("WarriorSpiritChoseView", "btn_up");
  await client.takeReward();
  // A box that was still there would add a fourth entry.
  expect(
    model()
      .getAllCellAndChoseUidList()
      .map((uid) => model().getCellData(uid)?.id),
  ).toEqual([PINK, REDS[1], OTHER_BLUE]);
});

test("a pink spirit and two red ones complete a recipe for merging, and no fourth can be added", async () => {
  for (const code of [REDS[0], REDS[2]]) await client.give(code, 1);
  await client.tap("WarriorSpiritMainView", "tabBar.2");
  const tap = (path: `list_icon.${number}` | "pos1" | "btn_ok") =>
    client.tap("WarriorSpiritMixView", `win.${path}`);
  // One spirit alone doesn't complete a recipe, so the button answers with the toast "conditions
  // for merging not met" instead of a question.
  await tap("list_icon.3");
  await tap("btn_ok");
  expect(client.text()).toContain("不满足合成条件");
  // pos1 takes the first pick back. The next tap picks the pink spirit, after which the list
  // narrows to the qualities still needed; the second list_icon.0 is therefore a red spirit, not
  // the pink one again. With list_icon.1 the recipe is complete, and list_icon.2 is refused.
  for (const path of ["pos1", "list_icon.0", "list_icon.0", "list_icon.1", "list_icon.2"] as const)
    await tap(path);
  expect(client.text()).toContain("已经满足合成条件");
  // The recipe has three qualities, so the fourth slot is closed.
  expect((await client.screen("WarriorSpiritMixView")).ui.win.ui.pos4.pageOf("state")).toBe("closed");
  await tap("btn_ok");
  await client.tap("AlertView", "yesBtn");
  // There were five spirits. Merging can fail, so the test checks only that some were used up and
  // not what came out.
  expect(all().length).toBeLessThan(5);
  expect(ModelManager.WarriorSpiritMixModel.getCurUidList()).toEqual([]);
  await client.wait(1);
  await client.goHome();
});

test("ten wishes give ten spirits, quick taps wish once, and paying for missing lanterns needs a confirmation", async () => {
  const spirits = all().length;
  await client.setAmount(LANTERN, 14);
  expect(RedManager.getTips("WarriorSpiritLottery_enought")).toBeTruthy();
  await client.give("Diamond", 10_000);
  await client.open("WarriorSpiritLotteryView");
  await client.tap("WarriorSpiritLotteryView", "btn_ten");
  await client.wait(2);
  await client.takeReward();
  // Ten wishes took ten of the 14 lanterns. The remaining four are too few for another ten, and
  // the dot goes out.
  expect([all().length, client.ownedAmount(LANTERN)]).toEqual([spirits + 10, 4]);
  expect(RedManager.getTips("WarriorSpiritLottery_enought")).toBeFalsy();
  // Delays the reply so that the second and third taps fall into the wait for the first. Only one
  // wish may count: one more spirit and one lantern less.
  client.sandbox.setFaults({ slow: 500 }, 1000);
  for (const button of ["btn_one", "btn_one", "btn_ten"] as const)
    await client.tap("WarriorSpiritLotteryView", button);
  await client.wait(3);
  await client.takeReward();
  expect([all().length, client.ownedAmount(LANTERN)]).toEqual([spirits + 11, 3]);
  await client.tap("WarriorSpiritLotteryView", "btn_ten");
  // With three lanterns left, nothing may happen before the player agrees to pay for the other
  // seven.
  expect(all()).toHaveLength(spirits + 11);
  await client.tap("AlertView", "yesBtn");
  expect([all().length, client.ownedAmount(LANTERN)]).toEqual([spirits + 21, 0]);
  await client.wait(1);
  await client.goHome();
});

test("the screens opened from the links in the warrior spirits' window react to taps", async () => {
  await client.open("WarriorSpiritMainView");
  // Opens the window from an item code, not from the uid of an owned spirit.
  ItemTips.show({ type: 3, code: PINK });
  await client.screen("WarriorSpiritItemView");
  await client.tap("WarriorSpiritItemView", "win.frame.closeButton");
  await client.tap("WarriorSpiritSetView", "win.btn_get");
  await client.screen("ShopView");
  // The shop comes with the tab bar of SummonMainView, which has to work from here as well.
  await client.tap("SummonMainView", "tabBar.0");
  expect(client.isSeen("SummonView", "btn_summon1")).toBe(true);
});

test("after leaving a spirit's window to get dust, the details of items there don't show that spirit", async () => {
  await client.goHome();
  await client.setAmount(DUST, 0);
  // Any spirit except REDS[0] will do, since the name shown at the end must differ from this
  // one's.
  await client.open("WarriorSpiritItemView", { uid: all().find(({ id }) => id !== REDS[0])?.uid });
  await client.tap("WarriorSpiritItemView", "win.btn_lv");
  await client.screen("ItemNotEnoughView");
  // The first source of dust leads to the trial, away from the spirit's window that was open
  // before.
  await client.tap("ItemNotEnoughView", "win.list_source.0.btn_go");
  await client.screen("WarriorSpiritCopyView");
  ItemTips.show({ type: 3, code: REDS[0] });
  await client.screen("WarriorSpiritItemView");
  expect(client.text("WarriorSpiritItemView", "win.txt_name")).toBe(
    model().getWarriorconfigInfo(REDS[0])?.name,
  );
});

test.each([1, FLOORS / 2])(
  "a player with normal progress opens the spirits' trial from the dungeon page, wins after floor %i and gets onto its ranking",
  async (floor) => {
    // checkLv refuses floors whose openDay is still ahead, so time moves on first.
    await client.skip(30 * DAY);
    // The name contains the floor, so each run has a player of its own.
    await client.enter(`oneHour${floor}`);
    client.onServer((player) => fastForwardTo(player, Math.round(floorChapter(floor))));
    await client.comeBack();
    const { WarriorSpiritCopyModel: trial } = ModelManager;
    const cleared = trial.lv;
    const { ui } = await client.open("MainUICopyView");
    // Found by its title, so the test doesn't depend on the order of the dungeons.
    const index = ui.list_copy.getRows().findIndex((row) => row.ui.txt_name.text === "古寺夺宝");
    await client.tap("MainUICopyView", `list_copy.${index}.btn_enter`);
    await client.tap("WarriorSpiritCopyView", "btn_fight");
    await client.screen("WarriorSpiritFightView");
    // Keeps the report of the win pending after the fight window has closed, which the next tap
    // needs.
    client.sandbox.setFaults({ slow: 2000 });
    await client.until(() => !client.isSeen("WarriorSpiritFightView"), "the win", FIGHT_TIMEOUT_SECONDS);
    // While the report of a win is pending, the same floor can't be fought again.
    await client.tap("WarriorSpiritCopyView", "btn_fight");
    client.sandbox.setFaults({ slow: 0 });
    await client.until(() => trial.lv > cleared, "the floor");
    // The tap during the wait must not have opened a second fight.
    expect(client.isSeen("WarriorSpiritFightView")).toBe(false);
    await client.takeReward();
    await client.tap("WarriorSpiritCopyView", "btn_rank");
    await client.screen("RankServerView");
    const ownRank = () => client.text("RankServerView", "myRank");
    // The ranking may lag behind the win, so its text is polled until it shows one floor more than
    // before.
    await client.until(() => ownRank().includes(`古寺层数:${cleared + 1}`), "the own rank");
  },
);
