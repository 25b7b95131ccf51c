/*
 * Tests the skills page against a running game: equipping, levelling, loadouts, casting delays and
 * the server's refusals. Most tests tap the page and then compare the model's slots or the visible
 * text. Within a `describe` block the tests share one client and run on from each other, so slots,
 * levels and open windows left by one are the starting point of the next, and their order matters.
 * Faults such as slow replies or a frozen game check that the client neither loses nor repeats a
 * change.
 */
import { describe, expect, test, vi } from "vitest";
import { ViewManager } from "#core";
import { DynamicConfigData, FightAttrType, ModelManager, RedManager } from "#game";
import { NetWork } from "#net";
import { UIList } from "#uikit";
import { playing } from "../../../../../tests/client";
import { describeSkillAtLevel } from "./SkillUpgradeView";

const client = playing("oneHour");
const [PAGE, DETAIL] = ["SkillEquipView", "SkillUpgradeView"] as const;

const model = () => ModelManager.SkillEquipModel;
const skillRows = () => Object.values(model().rows);
/**
 * Skill ids by slot position; a slot without a skill gives `undefined`.
 */
const worn = () => [0, 1, 2, 3, 4].map((pos) => model().slots[pos]?.id);
/** From owned skills, as the page shows it, and the player's total. */
function bonuses() {
  // The first figure is what the skills should add, the second the attribute's total from all
  // sources, so only their changes can be compared.
  const [attribute, bonus] = model().getAllSkillEffect();
  return [bonus, Number(ModelManager.PlayerRoleModel.getAttrValue(attribute))];
}
const openPage = () => client.open("PlayerMainView", { page: PAGE });

describe("equipping skills with three open slots", () => {
  test("skills can be taken off and put on; a tap on a locked or empty slot explains it", async () => {
    await openPage();
    const [, ...others] = worn();
    expect([RedManager.getTips("M_SKILL_equip"), client.isSeen(PAGE, "board.btn_preinstall")]).toEqual([
      false,
      false,
    ]);
    // Here `add` on a worn skill takes it off. The red dot must then appear, since a slot is free
    // and a skill is left to fill it.
    await client.tap(PAGE, "board.list_equip.0.add");
    await client.wait(0.5);
    expect([worn(), RedManager.getTips("M_SKILL_equip")]).toEqual([[undefined, ...others], true]);
    await client.tap(PAGE, "board.list_equip.0");
    expect(client.text()).toContain("请装配法术");
    await client.tap(PAGE, "board.list_equip.4");
    await client.until(() => client.text().includes("后解锁"));
    await client.tap(PAGE, "board.list_all.1.add");
    // Coming back loads the slots from the server again, which shows that the change was stored
    // there and not just displayed.
    await client.comeBack(60);
    expect(worn()).toEqual([skillRows()[1].id, ...others]);
  });

  test("without a free skill slot the player chooses one, from the list or the details; a new fragment cancels the choice", async () => {
    await openPage();
    // All three open slots are taken, so this tap only picks the skill; the tap on slot 1 then
    // decides where it goes.
    await client.tap(PAGE, "board.list_all.2.add");
    await client.tap(PAGE, "board.list_equip.1");
    expect(worn()[1]).toBe(skillRows()[2].id);
    await client.tap(PAGE, "board.list_all.3");
    await client.tap(DETAIL, "foot.btn_equip");
    expect(client.isSeen(PAGE, "board.pickedCell")).toBe(true);
    // The fragment cancels the pending choice. The next tap on slot 1 therefore opens the details
    // of the skill worn there, whose button offers to take it off, instead of replacing it.
    await client.give(skillRows()[0].itemId, 1);
    await client.tap(PAGE, "board.list_equip.1");
    expect([worn()[1], client.text(DETAIL, "foot.btn_equip")]).toEqual([skillRows()[2].id, "卸下"]);
  });

  test("opened from a slot, a skill's details switch between the equipped skills and can take off the one shown", async () => {
    const [first, second] = worn();
    // The details are still open on slot 1 from the test before. Two steps left go to slot 0 and
    // then round to slot 2, which is the one that ends up empty.
    for (const _ of [1, 2]) await client.tap(DETAIL, "btn_left");
    await client.tap(DETAIL, "foot.btn_equip");
    expect(worn().slice(0, 3)).toEqual([first, second, undefined]);
  });

  test("on a slow connection two skills equipped in quick succession get a slot each, and a second tap does nothing", async () => {
    // Slot 2 is empty already, so this leaves two free slots for the two skills.
    await client.tap(PAGE, "board.list_equip.1.add");
    await client.wait(0.3);
    const [first] = worn();
    client.sandbox.setFaults({ slow: 500 }, 3000);
    // The second tap on row 5 comes while the replies are still on their way. It must neither send
    // the skill to another slot nor start a choice, though no slot is free any more.
    for (const row of [4, 5, 5]) await client.tap(PAGE, `board.list_all.${row}.add`);
    expect(client.isSeen(PAGE, "board.pickedCell")).toBe(false);
    await client.wait(3);
    expect(worn().slice(0, 3)).toEqual([first, skillRows()[4].id, skillRows()[5].id]);
  });

  test("if the request to equip the best skills is lost with the connection, every skill stays in its slot", async () => {
    const before = worn();
    // The frozen game never answers, and the wait gives the client time to notice. The slots must
    // not change before the server has confirmed it.
    client.sandbox.game.freeze();
    await client.tap(PAGE, "btn_autoEquip");
    await client.wait(16);
    expect(worn()).toEqual(before);
  });

  test('the first fragment unlocks a skill, and "equip best" puts the best one into the first slot', async () => {
    const best = skillRows()[31];
    const attack = ModelManager.PlayerRoleModel.getAttrValue(FightAttrType.finalAttack);
    // Collected before the gift, so that the best two of these are expected behind the new skill.
    // The last two zeros stand for the locked slots.
    const owned = skillRows().filter(({ id }) => model().levelOf(id) > 0);
    const [second, third] = owned.map(({ quality }) => quality).sort((a, b) => b - a);
    await client.give(best.itemId, 1);
    await client.tap(PAGE, "btn_autoEquip");
    const qualities = worn().map((id) => (id ? model().rows[id].quality : 0));
    expect([model().levelOf(best.id), qualities]).toEqual([1, [best.quality, second, third, 0, 0]]);
    expect(Number(ModelManager.PlayerRoleModel.getAttrValue(FightAttrType.finalAttack))).toBeGreaterThan(
      Number(attack),
    );
  });

  test("fragments raise one skill by a level, also after two quick taps, or all skills as far as possible", async () => {
    const best = skillRows()[31];
    // Uses up the fragments at hand, so that later only the skill given more fragments can rise.
    await client.tap(PAGE, "btn_strengthAll");
    await client.until(() => client.text().includes("暂无可强化法术"));
    // A level's row holds the cost of leaving it: row 1 is the price of level 2.
    const [toSecond, toThird, toFourth] = [1, 2, 3].map(
      (level) => DynamicConfigData.t_SkillEquipLevel[level].cost,
    );
    // Enough for level 4 with one fragment to spare. The two quick taps may spend only `toSecond`,
    // leaving the other two costs and the spare one, which the progress text shows.
    await client.give(best.itemId, toSecond + toThird + toFourth + 1);
    await client.tap(PAGE, "board.list_equip.0");
    client.sandbox.setFaults({ slow: 500 }, 1000);
    for (const _tap of [1, 2]) await client.tap(DETAIL, "foot.btn_strenth");
    await client.wait(2);
    expect([client.text(DETAIL, "head.txt_level"), client.text(DETAIL, "head.pg_exp")]).toEqual([
      "等级:2",
      `${toThird + toFourth + 1}/${toThird}`,
    ]);
    await client.close(DETAIL);
    const before = bonuses();
    await client.tap(PAGE, "btn_strengthAll");
    await client.wait(1);
    // Compares what the page claims to have gained with what the player's attribute really gained;
    // a difference below 1 is accepted.
    const [shown, given] = bonuses().map((bonus, i) => bonus - before[i]);
    expect([shown > 1, Math.abs(shown - given) < 1]).toEqual([true, true]);
    const levels = client.texts("SkillEquipBatchSuccessView", "win.list_equip.0");
    expect([levels, model().fragmentsOf(best)]).toEqual([["2", "4"], 1]);
    expect(RedManager.getTips("M_SkillStrengthAll")).toBe(false);
    await client.goHome();
  });

  test.each([
    [{ id: 30, pos: 0 }, "Skill_SkillNotGet"],
    [{ id: 1, pos: 4 }, "Skill_SkillPosNotOpen"],
  ])("the server refuses to equip a skill with %o", async ({ id, pos }, refusal) => {
    // `id` is a row index here, turned into the skill's real id. The first case names a skill that
    // isn't owned, the second a locked slot.
    await expect(client.request("Skill_SkillEquip", { id: skillRows()[id].id, pos })).rejects.toThrow(
      refusal,
    );
  });
});

describe("skill loadouts", () => {
  const DELAYS = "SkillPreinstallView";
  const NAMING = "SkillPlanSetNameView";

  async function choose(row: number, choice: number) {
    // Looks the row up anew on each call. If the dropdown or the choice doesn't exist, nothing is
    // selected and only the caller's later check will fail.
    const box = (await client.screen(DELAYS)).ui.list_equip.getRows()[row].ui.comboBox;
    await client.tap(box);
    const list = box.dropdown?.getChild("list");
    const item = list instanceof UIList && list.getChildAt(choice);
    if (item) await client.tap(item);
  }

  test('"equip best" sends no request if the best skills are already equipped', async () => {
    await client.enter("everything");
    await openPage();
    // The first tap equips the best skills, so that the second, watched one has nothing left to
    // change.
    await client.tap(PAGE, "btn_autoEquip");
    await client.wait(0.3);
    const asked = vi.spyOn(NetWork, "send");
    await client.tap(PAGE, "btn_autoEquip");
    expect(asked.mock.calls.filter(([name]) => name === "Skill_SkillEquip")).toEqual([]);
    asked.mockRestore();
  });

  test("another skill loadout has its own slots", async () => {
    const first = worn();
    await openPage();
    // Loadout 1 starts with empty slots, and going back to loadout 0 must bring its skills back.
    // Choosing a loadout also closes the panel.
    for (const [plan, slots] of [
      [1, first.map(() => undefined)],
      [0, first],
    ] as const) {
      await client.tap(PAGE, "board.btn_changePlan");
      await client.tap(PAGE, `board.panel_plan.list_plan.${plan}.btn_select`);
      expect([worn(), client.isSeen(PAGE, "board.panel_plan")]).toEqual([slots, false]);
    }
  });

  test("casting delays are changed only after the server has accepted them", async () => {
    await client.tap(PAGE, "board.btn_preinstall");
    // The later choice replaces the earlier one. Row 3 belongs to the third slot, as row 0 is the
    // career skill's, and choice 2 stands for 2000 ms.
    for (const choice of [1, 2]) await choose(3, choice);
    // The next `send` returns 0 and passes nothing on, so no reply comes: the model must keep its
    // zeros and the window must stay open for another try.
    const refusing = vi.spyOn(NetWork, "send").mockReturnValueOnce(0);
    await client.tap(DELAYS, "btn_2");
    refusing.mockRestore();
    expect([model().getSkillDelayList(1), ViewManager.isShow(DELAYS)]).toEqual([[0, 0, 0, 0, 0, 0], true]);
    await client.tap(DELAYS, "btn_2");
    expect([model().getSkillDelayList(1), ViewManager.isShow(DELAYS)]).toEqual([
      [0, 0, 0, 2000, 0, 0],
      false,
    ]);
  });

  test("a skill loadout's name is checked and trimmed; the loadout keeps its slots and delays", async () => {
    const slots = worn();
    await client.tap(PAGE, "board.btn_changePlan");
    await client.tap(PAGE, "board.panel_plan.list_plan.0.btn_planSetName");
    // Two spaces count as an empty name, and nine characters are one too many. The last name also
    // has nine, but loses its inner space and fits with eight.
    for (const [name, message] of [
      ["  ", "名字不能为空"],
      ["一二三四五六七八九", "不能超过8个字符"],
      ["一二三四 五六七八", "名字修改成功"],
    ]) {
      await client.type(NAMING, "input_name.txt_input", name);
      await client.tap(NAMING, "btn_Change");
      await client.until(() => client.text().includes(message));
    }
    await client.comeBack(60);
    expect([model().plan?.name, worn(), model().getSkillDelayList(1)[3]]).toEqual([
      "一二三四五六七八",
      slots,
      2000,
    ]);
  });

  test("an emoji in a loadout's name counts as one character", async () => {
    const callBack = vi.fn();
    await client.open(NAMING, { callBack, limitNum: 4 });
    // Four characters, yet six UTF-16 units, so a check of `length` against the limit of 4 would
    // refuse it.
    await client.type(NAMING, "input_name", "闪避🍃🍃");
    await client.tap(NAMING, "btn_Change");
    await client.wait(0.5);
    expect(callBack).toHaveBeenCalledWith("闪避🍃🍃");
  });

  test("a skill loadout's name and delays saved while a slot is changing overwrite neither the change nor each other", async () => {
    const [, ...others] = worn();
    const skillDelay = [{ key: 1, value: 1000 }];
    client.sandbox.setFaults({ slow: 500 }, 3000);
    // Id 0 empties the slot. The three changes are sent without waiting for replies, so each must
    // leave alone what the others have changed.
    model().place(0, 0);
    model().changePlan(1, { name: "听雨" }, () => {});
    model().changePlan(1, { skillDelay }, () => {});
    await client.wait(3);
    await client.comeBack(60);
    expect([worn(), model().plan]).toEqual([
      [undefined, ...others],
      expect.objectContaining({ name: "听雨", skillDelay }),
    ]);
  });
});

test.each([
  [1, "10"],
  [6, "12"],
  [101, "49.7"],
])("at level %d a skill's description shows %s", (level, number) => {
  // At level 1, 500 × 2 / 100 gives 10; at level 6, (500 + 5 × 20) × 2 / 100 gives 12. At level
  // 101 the expected 49.7 is a little below the 50 of this straight line.
  const numbers = { skillDesc: "%s", initialDamage: 500, upgradeDamage: 20, hitNum: 2 };
  expect(
    describeSkillAtLevel({ ...DynamicConfigData.t_skill[skillRows()[0].skill], ...numbers }, level),
  ).toBe(number);
});

test("renaming the first skill loadout keeps its skills if the connection was lost when the page first opened", async () => {
  await client.enterNew("fresh");
  await client.command("Chapters", 9);
  await client.comeBack();
  await client.stopFighting();
  const [first] = skillRows();
  await client.give(first.itemId, 1);
  // The page opens while the game is frozen, so whatever it asks for then is lost. Renaming
  // afterwards must not send the loadout back with an empty first slot.
  client.sandbox.game.freeze();
  await openPage();
  await client.wait(16);
  model().place(first.id, 0);
  await client.wait(1);
  model().changePlan(1, { name: "听雨" }, () => {});
  await client.wait(1);
  expect(worn()[0]).toBe(first.id);
});

test("at its last level a skill has the golden seal in place of the button", async () => {
  await client.enterNew("everything");
  // A level without a cost has no next level, which is how a finished skill is found.
  const [complete] = model().owned.filter(({ level }) => model().costAt(level) === undefined);
  await client.open(DETAIL, { config: complete });
  expect([client.isSeen(DETAIL, "foot.seal"), client.isSeen(DETAIL, "foot.btn_strenth")]).toEqual([
    true,
    false,
  ]);
});
