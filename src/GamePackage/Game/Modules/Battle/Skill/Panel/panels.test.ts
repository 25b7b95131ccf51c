/*
 * Checks when skills are cast, how cooldowns are shortened and what the panels and speech bubbles
 * show. Many tests advance a small battle by hand and compare the battle seconds at which a noting
 * callback was called, so no real fight has to run. The others tap through the client's own
 * screens, where the stored choice and the opening of slots matter.
 */
import { describe, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher } from "#core";
import { BindManager, CopyType, DynamicConfigData } from "#game";
import { playing } from "../../../../../../../tests/client";
import { textsBelow } from "../../../../../../../tests/driver/visibleUi";
import { BattleCampType, CharacterState } from "../../Const/enums";
import { LocalPlayer } from "../../Tools/LocalPlayer";
import { type Attributes, testSkill } from "../../testing";
import { PassiveRuleKind } from "../Collection/PassiveRuleKind";
import { scrollSkill } from "../skillRows";
import { SkillTestBattle } from "../testing";
import { CAST_GAP } from "./ActiveSkillPanelCom";
import { careerSkill } from "./HeroSkillState";
import { spokenName } from "./SkillSpeakCom";
import { VirtualSkillPanelCom } from "./VirtualSkillPanelCom";

const client = playing("everything");
const { Left } = BattleCampType;

/**
 * `place` is a position in the table, not an id. `seconds` is the cooldown before attributes or
 * rules shorten it.
 */
const scroll = (place: number) => {
  const { id, skill } = Object.values(DynamicConfigData.t_SkillEquip)[place];
  return { id, skill, level: 1, pos: 0, seconds: (scrollSkill(id)?.coolDown ?? 0) / 1000 };
};

function watched(field: SkillTestBattle) {
  const casts: Record<number, number[]> = {};
  // Times are rounded down to tenths, so 2.57 is noted as 2.5. Comparisons must allow for that.
  const note = (_hero: unknown, { skillId }: { skillId: number }) =>
    void (casts[skillId] ??= []).push(Math.floor(10 * field.battle.getRunTime()) / 10);
  return { casts, note };
}

/**
 * The worn skills are mocked before `setData` reads them. The noting callback replaces the real
 * cast, and type 1 turns automatic casting on whatever the player's stored choice is.
 */
function panelOf(attributes: Attributes = {}) {
  const worn = vi.spyOn(LocalPlayer, "skills", "get").mockReturnValue({ 0: scroll(0) });
  onTestFinished(() => worn.mockRestore());
  const field = new SkillTestBattle(attributes);
  const { casts, note } = watched(field);
  const panel = field.scene.skillPanelCom;
  panel.useSkillTarget = field.caster;
  panel.setUseTarget(note);
  panel.setOperateType(1);
  panel.setData();
  return { field, panel, casts, worn };
}

describe("the panel with skill buttons", () => {
  // At 721 the foe is still out of sight, so nothing is cast for 2 seconds; then the waiting time
  // adds 0.5. The attribute halves the cooldown and the rule takes off another fifth, which leaves
  // 0.4 of it after 1 second of use.
  test("skills wait for the wave and a visible target; attributes and rules shorten their cooldown", () => {
    const { field, panel, casts } = panelOf({ skillCdReduce: 10_000 });
    const { skill, seconds } = scroll(0);
    field.rule(PassiveRuleKind.ShorterCooldown, [2000, skill]);
    const foe = field.foe(721);
    field.step(2);
    foe.x = 720;
    panel.waitAutoTime = 0.5;
    field.step(2 + seconds / 2);
    const [first, second] = casts[skill];
    expect(first).toBe(2.5);
    expect(second - first).toBeCloseTo(1 + 0.4 * seconds, 0.9);
  });

  test("skills are cast automatically one after the other, the career skill last", () => {
    const { field, panel, casts, worn } = panelOf();
    worn.mockReturnValue({ 0: scroll(0), 1: scroll(1) });
    panel.setData();
    // The second skill was added after the panel had been set up and so may have started on
    // cooldown, which would spoil the order.
    field.battle.clearAllCommonSkillCD(Left);
    field.foe(500);
    field.step(3);
    const [first, second, last] = [
      scroll(0).skill,
      scroll(1).skill,
      careerSkill(LocalPlayer.careerId)?.skillId ?? 0,
    ].map((id) => casts[id][0]);
    // The margins absorb the rounding to tenths and the length of a step: gaps from 0.25 to 1.65
    // seconds pass.
    for (const gap of [second - first, last - second]) {
      expect(gap).toBeGreaterThan(CAST_GAP.min - 0.1);
      expect(gap).toBeLessThan(CAST_GAP.max + 0.15);
    }
  });

  test.each([
    ["comes", -200, false],
    ["flees", 200, true],
  ])(
    "skills are cast at a target that %s beyond the hero's reach, at a speed of %d: %s",
    (_case, moveSpeed, isCastAt) => {
      // At 900 the foe is out of sight, so that nothing is cast before the case is set up. At 500
      // it is visible but beyond the reach of 300, and only a foe walking towards the hero is
      // waited for. At 400 both cases have exactly one cast: the first is made now, the other is
      // on cooldown.
      const { field, casts } = panelOf();
      field.caster.AttackRange = 300;
      const foe = field.foe(900, { moveSpeed });
      foe.stateMachine.setState(CharacterState.Walking);
      foe.x = 500;
      field.steps(2);
      expect(scroll(0).skill in casts).toBe(isCastAt);
      foe.x = 400;
      field.steps(1);
      expect(casts[scroll(0).skill]).toHaveLength(1);
    },
  );

  test("a delay holds back the first automatic cast, but not a tap", async () => {
    const { field, panel, casts } = panelOf();
    const career = careerSkill(LocalPlayer.careerId)?.skillId ?? 0;
    // Both the career skill and the first slot are held back for 3 seconds. The tap after 1 second
    // ignores this, while the slot's automatic cast comes at 3.
    panel.initPreinstall([0, 1].map((key) => ({ key, value: 3000 })));
    field.foe(400);
    field.step(1);
    await client.tap(panel.ui.btn_skill_0);
    field.step(2.5);
    expect(casts[career][0]).toBeLessThan(2);
    expect(casts[scroll(0).skill]).toEqual([3]);
  });

  test("a skill equipped during the fight starts on cooldown; shortening all cooldowns leaves a tenth of a second", () => {
    const { field, panel, casts, worn } = panelOf();
    field.foe(400);
    field.step(1);
    worn.mockReturnValue({ 0: scroll(1) });
    Dispatcher.dispatchEvent("Battle_Change_Skill");
    field.step(1);
    expect(casts[scroll(1).skill]).toBeUndefined();
    panel.onBattleReduceAllSkillCD([Left, 999]);
    // The third entry of the record is the cooldown. Taking off 999 seconds stops at the minimum
    // of 0.1, and as a second has already passed, the skill is ready at once.
    expect(field.battle.getCommonSkillCDData(Left, scroll(1).skill)[2]).toBe(0.1);
    field.steps(2);
    expect(casts[scroll(1).skill]).toHaveLength(1);
  });

  test("the switch for automatic casting is remembered, unless the fight has set it", async () => {
    const { panel } = panelOf();
    // Going back to type 0 shows the stored choice. A tap under type 1 or 2 only switches that
    // fight, so the choice stays on, then off; a tap under type 0 flips it. The four taps leave it
    // on again.
    const tapped = async (type: number) => {
      panel.setOperateType(type);
      await client.tap(panel.ui.btn_automatic);
      panel.setOperateType(0);
      return panel.isAutoUseSkill;
    };
    expect([await tapped(1), await tapped(0), await tapped(2), await tapped(0)]).toEqual([
      true,
      false,
      false,
      true,
    ]);
    panel.setOperateType(3);
    expect([panel.isAutoUseSkill, panel.ui.btn_automatic.touchable]).toEqual([true, false]);
  });

  test("the longest cooldown among skills of other ranks is shortened", () => {
    const { field, panel, worn } = panelOf();
    const [short, long, spared] = [scroll(0), scroll(5), scroll(31)];
    worn.mockReturnValue({ 0: short, 1: long, 2: spared });
    panel.setData();
    field.foe(400);
    // After 1.5 seconds the first skill's second of use is over. Skills still in use don't count
    // as cooling and couldn't be chosen.
    field.step(1.5);
    panel.onBattleReduceLongSkillCD([Left, scrollSkill(spared.id)?.skillRank ?? 0, 0.5]);
    const cooldowns = [short, long, spared].map(
      ({ skill }) => field.battle.getCommonSkillCDData(Left, skill)[2],
    );
    expect(cooldowns).toEqual([short.seconds, long.seconds / 2, spared.seconds]);
  });
});

// The foe comes into sight at step 31, after about 1 second. The delay of 1 second only starts
// then, which puts the first cast at 2; use and cooldown put the next at 3 plus the cooldown.
test("a panel without buttons also casts a sixth slot, and its delays don't run while no enemy is in sight", () => {
  const field = new SkillTestBattle();
  const { casts, note } = watched(field);
  const panel = Object.assign(new VirtualSkillPanelCom(field.battle), { useSkillTarget: field.caster });
  const { skill, seconds } = scroll(0);
  panel.setUseTarget(note);
  panel.setSkillData({ 5: scroll(0) }, 0);
  // Set after `setSkillData`, which replaces the delays. Key 6 belongs to slot 5.
  panel.preinstallList = { 6: 1 };
  const foe = field.foe(900);
  for (let step = 0; step < (4 + seconds) / 0.033; step++) {
    if (step === 31) foe.x = 400;
    field.steps(1);
    panel.onTweenUpdate(0.033);
  }
  expect(casts).toEqual({ [skill]: [2, 3 + seconds] });
});

// The first name loses a numbered grade, the second a grade of one character at its end.
test.each([
  ["流云剑·3重", "流云剑"],
  ["灵猿百拳·精", "灵猿百拳"],
  ["Fire2", ""],
])("the skill %s is announced as '%s'", (name, spoken) => expect(spokenName(name)).toBe(spoken));

test("skill names are announced side by side, the newest at the edge; in a full row the oldest disappears", async () => {
  const strip = BindManager.bindSkillSpeakCom(new SkillTestBattle().scene.ui.SkillSpeakCom);
  for (const [index, skillName] of ["甲", "乙", "丙", "丁"].entries())
    strip.play(testSkill({ skillName, skillRank: index + 1, speakType: 1 }));
  await client.wait(0.1); // Until the names have faded in.
  // Hidden bubbles remain children of the strip for reuse, so they must be filtered out. Sorted
  // from the left edge, the newest name comes first.
  const inSight = strip.view.children.filter(({ visible }) => visible).sort((a, b) => a.x - b.x);
  expect(inSight.flatMap(({ node }) => textsBelow(node))).toEqual(["丁", "丙", "乙"]);
});

test("on the home screen a locked slot names its condition; once it is open and empty, it leads to the skills screen", async () => {
  await client.enter("tenMinutes");
  const slot = "BattleScene.com_skill.btn_skill_2";
  await client.tap("MainUIView", slot);
  expect(client.text()).toMatch(/主线任务.*开启法术位二/);
  await client.command("Task", 50);
  await client.wait(1);
  // The plus sign shows that the slot is open and leads on. In the other fight below, the same
  // slot must not offer this.
  expect(client.isSeen("MainUIView", `${slot}.plus`)).toBe(true);
  await client.tap("MainUIView", slot);
  await client.screen("SkillEquipView");
  await client.goHome();
  await client.open("CopyFightView", { id: CopyType.Copy1, level: 1 });
  expect(client.isSeen("CopyFightView", `${slot}.plus`)).toBe(false);
});

test("turning off automatic casting in another fight also turns it off in the fight on the home screen", async () => {
  await client.goHome();
  // The home panel is fetched before the other fight opens, so that the same object can be checked
  // while it is in the background. The second tap also restores the stored choice.
  const home = (await client.screen("MainUIView")).battleObj?.skillPanelCom;
  await client.open("CopyFightView", { id: CopyType.Copy1, level: 1 });
  await client.tap("CopyFightView", "BattleScene.com_skill.btn_automatic");
  expect(home?.isAutoUseSkill).toBe(false);
  await client.tap("CopyFightView", "BattleScene.com_skill.btn_automatic");
  expect(home?.isAutoUseSkill).toBe(true);
});
