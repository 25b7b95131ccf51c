/*
 * Plays through careers with a driven client: resetting, choosing, advancing to the last stage,
 * and the windows and attributes that go with it. The tests share one client, so its career, level
 * and vouchers carry over from test to test and their order matters. The reset in the first test
 * supplies the starting career from which the second chooses, and the third advances from that
 * choice to the last stage. Only the tests that enter another player start from a state of their
 * own.
 */
import { expect, test } from "vitest";
import { ViewManager } from "#core";
import {
  AppearanceType,
  DynamicConfigData,
  FightAttrType,
  goToTask,
  ModelManager,
  RecordType,
  RedManager,
  SexType,
} from "#game";
import { gainExp } from "#rules";
import { opensAt, taskAfter } from "../../../../../sandbox/balance";
import { playing } from "../../../../../tests/client";
import { pointIn } from "../../../../../tests/driver/visibleUi";
import { stage } from "../../../../main/stage";
import { chapterBattle } from "../Chapter/testing";
import { newSkillOf, pathTo } from "./careers";

const client = playing("oneHour");
const PAGE = "CareerInfoView";
const VOUCHER = 100047;
const career = () => ModelManager.PlayerModel.getCareerId();
const open = () => client.open("PlayerMainView", { page: PAGE });
/** As in the texts of the careers' passive skills. */
const WORDS = {
  反击: FightAttrType.beaBackProb,
  伤害减免: FightAttrType.hurtReduce,
  连击: FightAttrType.doubleAttack,
  攻速: FightAttrType.attackSpeedPercent,
  法术增伤: FightAttrType.skillAddHurt,
  暴击: FightAttrType.crit,
  闪避: FightAttrType.dodge,
  对首领的伤害: FightAttrType.bossDamage,
  击晕: FightAttrType.stun,
  暴击伤害: FightAttrType.critDamage,
};
const agree = () => client.tap("AlertView", "yesBtn");

// The price is read from the question itself, so the test holds for whatever amount is configured,
// as long as the text and the deduction agree.
test("a career reset costs the diamonds shown, or a voucher if there is one, and leads back to the first choice", async () => {
  await client.give("Diamond", 2000);
  await open();
  const diamonds = client.money("Diamond");
  const reset = async () => {
    await client.tap(PAGE, "btnreset");
    const question = client.text("AlertView");
    await agree();
    return question;
  };
  const price = Number((await reset()).match(/消耗(\d+)元宝/)?.[1]);
  expect([career(), diamonds - client.money("Diamond")]).toEqual([1001, price]);
  // A reset redraws the page but opens no change window. The starting career can't be reset, so
  // its button is hidden.
  expect([client.isSeen(PAGE, "btnreset"), ViewManager.isOpenView("CareerUpView")]).toEqual([false, false]);
  expect(RedManager.getTips("M_CareerUpgrade")).toBe(true);
  // The server refuses both requests by itself: a reset of the starting career, and a jump to
  // 1321, which isn't among the next careers of 1001.
  await expect(client.request("Career_Reset", {})).rejects.toThrow("Career_ErrorData");
  await expect(client.request("Career_Transfer", { id: 1321 })).rejects.toThrow("Career_ErrorConfig");

  ModelManager.PlayerModel.reqCareerTransfer(1210);
  // Outlasts the window that shows the new career, which closes after 5 seconds at the latest.
  await client.wait(6);
  await client.give(VOUCHER, 1);
  expect(await reset()).toContain("职业重置券");
  // The total spent is still one price, so the second reset took the voucher and no diamonds.
  expect([career(), client.ownedAmount(VOUCHER), diamonds - client.money("Diamond")]).toEqual([
    1001,
    0,
    price,
  ]);
});

// Needs a player in the starting career, because only there does the button open the window with
// three choices.
test("the player gets the chosen career with an animation, and still has it after a restart; the next stage requires a higher level", async () => {
  await open();
  await client.tap(PAGE, "btnup");
  await client.tap("CareerSelectView", "careerlist.2");
  await client.tap("CareerSelectView", "btnselect");
  await agree();
  await client.screen("CareerUpView");
  // By now the first effect has ended and the name has changed from the old career's to the new
  // one's. The 2 seconds waited below complete the window's limit of 5.
  await client.wait(3);
  expect(client.text("CareerUpView", "txt_name")).toBe("刀客");
  await client.wait(2);
  expect(ViewManager.isOpenView("CareerUpView")).toBe(false);
  expect(client.find(PAGE, "btnup").grayed).toBe(true);
  await client.tap(PAGE, "btnup");
  expect(client.text()).toContain("等级不足");
  // The same request failed with `Career_ErrorConfig` from the starting career. From 1310 the
  // career 1321 is a valid successor, so now the level is what stops it.
  await expect(client.request("Career_Transfer", { id: 1321 })).rejects.toThrow("Career_TransferLvError");
  await client.restart(60);
  expect([career(), RedManager.getTips("M_CareerUpgrade")]).toEqual([1310, false]);
});

// Goes from 1310 through four stages to 1352. The first step is a fork with two careers, and the
// other three offer a single one, hence the order of the windows.
test("each further career stage lights its red dot at its level, and fills one more skill slot; the last stage has no next one", async () => {
  const { t_Career } = DynamicConfigData;
  const choices = [
    "CareerUpgradeView",
    "CareerUpgrade1View",
    "CareerUpgrade1View",
    "CareerUpgrade1View",
  ] as const;
  await open();
  for (const view of choices) {
    const [next] = t_Career[career()].next;
    // Sets exactly the required level, so the check also covers the boundary at which the button
    // becomes active.
    await client.command("RoleLevel", t_Career[next].transferLv);
    await client.wait(4);
    expect([RedManager.getTips("M_MainPlayer"), client.find(PAGE, "btnup").grayed]).toEqual([true, false]);
    const weak = client.power();
    await client.tap(PAGE, "btnup");
    // The second branch is chosen here, and the later stages stay on it, which is why the last
    // career is 1352 and not 1351.
    if (view === "CareerUpgradeView") await client.tap(view, "role2.touch");
    await client.tap(view, "btnselect");
    await agree();
    await client.wait(5);
    expect(client.power()).toBeGreaterThan(weak);
    expect(RedManager.getTips("M_CareerUpgrade")).toBe(false);
  }
  expect([career(), client.text(PAGE, "txtlevelutip")]).toEqual([1352, "满转职业"]);
  expect(ModelManager.PlayerRoleModel.getRoleSkillByHid(career())).toHaveLength(5);
  await client.tap(PAGE, "CareerInfo.skillInfo.skilllist.4");
  expect(client.text(PAGE, "CareerInfo.skillInfo.skill_tips")).toContain("燎天");
  const tree = await client.open("CareerPreView");
  const { scrollPane } = tree.ui.careerPanel;
  // The tree has scrolled to the player's career on opening. The starting position must be above
  // 0, or the wheel could not move it back by 40.
  const atOwnCareer = scrollPane!.posX;
  expect(atOwnCareer).toBeGreaterThan(0);
  const { x, y } = pointIn(tree.ui.careerPanel);
  stage.touches.wheel(x, y, -40);
  await client.wait(1);
  expect(scrollPane!.posX).toBeCloseTo(atOwnCareer - 40, 0);
  await client.close("CareerPreView");
});

// The body is compared in a real chapter battle. The first comparison adds `_nv` to the male name
// of the career reached so far, while the starting career has female and male bodies with
// unrelated names.
test("a female hero has a female body on the field, in each career and after the next login", async () => {
  const hero = async () => (await chapterBattle(client)).playerleader?.figure.bodyName;
  const { Female, Male } = SexType;
  await client.goHome();
  const man = await hero();
  await client.request("Player_ModifySex", { sex: Female });
  expect(await hero()).toBe(`${man}_nv`);
  // With the voucher the reset takes no diamonds, so it succeeds whatever the player has left.
  await client.give(VOUCHER, 1);
  ModelManager.PlayerModel.reqCareerReset();
  await client.wait(0.5);
  expect(await hero()).toBe("role/nvxia");
  await client.comeBack();
  expect(await hero()).toBe("role/nvxia");
  await client.give("Diamond", 1000);
  await client.request("Player_ModifySex", { sex: Male });
  expect(await hero()).toBe("role/jianke");
});

test("no two careers share a skeleton, and no two of their passive skills or skills an icon", () => {
  const { t_Career, t_skill, AppearanceActive } = DynamicConfigData;
  const careers = Object.values(t_Career);
  const { Fashion, Sex } = AppearanceType;
  const others = [Fashion, Sex].flatMap((kind) => Object.values(AppearanceActive[kind]));
  // A career without a new skill adds nothing, because the empty array vanishes in `flat`. Own
  // skills count only up to stage 2, so an icon repeated by a later stage's own skill is not
  // reported.
  const learnt = careers.flatMap((each) =>
    [newSkillOf(each) ?? [], each.stage <= 2 ? t_skill[each.selfSkill[0]] : []].flat(),
  );
  const marks = [...[...careers, ...others].map(({ spine }) => spine), ...learnt.map(({ icon }) => icon)];
  // Keeps the second and later occurrences, so a failure names the shared marks: a, b, a would
  // give a.
  expect(marks.filter((mark, i) => marks.indexOf(mark) !== i)).toEqual([]);
});

test("the career page has buttons to the heroes and to the talents", async () => {
  await open();
  await client.tap(PAGE, "btn_role");
  await client.screen("PlayerRoleView");
  // The hero page has replaced the career page, so the first tab is tapped to get back before the
  // next button is tried.
  await client.tap("PlayerMainView", "tabList1.0");
  await client.tap(PAGE, "btn_talent");
  await client.screen("TalentView");
});

// Reads the fighter's attributes before and after the career changes, and expects the difference
// to equal the sum of the percentages in the skill texts.
test.each([1151, 1152, 1251, 1252, 1351, 1352])(
  "the passive skills of career %i raise the attributes in their texts in the running fight",
  async (last) => {
    const { t_Career, t_skill } = DynamicConfigData;
    await client.enter(`tenMinutes${last}`);
    await client.command("Task", taskAfter(opensAt.career));
    await client.command("RoleLevel", t_Career[last].transferLv);
    const home = await client.screen("MainUIView");
    const read = async () => {
      const fighter = await client.until(() => home.battleObj?.playerleader);
      // Hits would add further buffs.
      fighter.isBanAttack = true;
      return Object.values(WORDS).map((id) => Number(fighter.attr(id)));
    };
    const before = await read();
    // `pathTo` runs from the last career back to the first, so it is reversed, and the starting
    // career is dropped because the player already has it. For 1352 the requests are 1310, 1322,
    // 1332, 1342, 1352, in the only order the server accepts.
    for (const { id } of pathTo(t_Career[last]).toReversed().slice(1))
      ModelManager.PlayerModel.reqCareerTransfer(id);
    await client.wait(0.3);
    const clauses = ModelManager.PlayerRoleModel.getRoleSkillByHid(last).flatMap((id) =>
      t_skill[id].skillDesc.split("；"),
    );
    // Attributes count in hundredths of a percent, so a clause promising 5% adds 500. The pattern
    // must match the whole clause, with 提高 right after the words, so 暴击 doesn't pick up a clause
    // about 暴击伤害.
    const promised = Object.keys(WORDS).map((words) =>
      clauses.reduce((sum, clause) => sum + 100 * Number(clause.match(`^${words}提高(\\d+)%$`)?.[1] ?? 0), 0),
    );
    // If no clause matched, all sums would be 0 and the comparison below could pass without
    // testing anything.
    expect(Math.max(...promised)).toBeGreaterThan(0);
    expect((await read()).map((value, i) => value - before[i])).toEqual(promised);
  },
);

test("the open details of a career are updated when the player's level and experience change", async () => {
  await client.enterNew("oneHour");
  const { t_Career, t_HeroLevel } = DynamicConfigData;
  const { level } = ModelManager.PlayerModel;
  // The career shown is not the player's own, yet level and experience are, so they must follow
  // the player.
  await client.open("CareerDetailView", { career: t_Career[1310] });
  await client.command("RoleLevel", level + 1);
  await client.wait(1);
  expect(client.text("CareerDetailView", "CareerInfo.level")).toBe(`等级${level + 1}`);
  expect(client.text("CareerDetailView", "CareerInfo.expBar")).toBe(`0/${t_HeroLevel[level + 1].process}`);
});

test("the main task to advance the career leads to the career page", async () => {
  await client.goHome();
  goToTask(
    Object.values(DynamicConfigData.t_Task).find(({ recordType }) => recordType === RecordType.CareerStage)!,
  );
  await client.screen(PAGE);
});

// Gaining experience redraws the page. The text must survive that, because the career is
// unchanged, and close only on a tap elsewhere on the page.
test("the text of a passive skill stays open while the player gains experience", async () => {
  const [SLOT, TIP] = ["CareerInfo.skillInfo.skilllist.0", "CareerInfo.skillInfo.skill_tips"] as const;
  await client.open("PlayerMainView", { page: "CareerInfoView" });
  await client.tap("CareerInfoView", SLOT);
  const { exp } = ModelManager.PlayerModel;
  client.onServer((player) => gainExp(player, 1));
  await client.until(() => ModelManager.PlayerModel.exp !== exp);
  expect(client.isSeen("CareerInfoView", TIP)).toBe(true);
  await client.tap("CareerInfoView", "txtlevelutip");
  expect(client.isSeen("CareerInfoView", TIP)).toBe(false);
});
