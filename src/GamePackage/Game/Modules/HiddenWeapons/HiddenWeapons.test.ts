/*
 * Drives the companion pages through a test client: wearing, feeding, senior stars, details
 * windows and a running fight. The tests share this client and depend on their order, as each
 * starts from the level, worn item and open page that the earlier ones left. The senior test, for
 * example, expects level 11 and weapon 102 from the test before it. The fight test enters as
 * another player, whose back decoration is then at its last level for the final test.
 */
import { expect, test, vi } from "vitest";
import {
  attributeText,
  DynamicConfigData,
  ItemsUtil,
  ItemTips,
  itemEntry,
  ModelManager,
  RedManager,
  RollTips,
} from "#game";
import { playing } from "../../../../../tests/client";
import { SkillUtil } from "../Battle/Skill/SkillUtil";
import { chapterBattle } from "../Chapter/testing";

const client = playing("oneHour");
const PAGE = "HiddenWeaponsUpgradeView";
const SENIOR = "HiddenWeaponsSeniorView";
const weapons = () => ModelManager.HiddenWeaponsModel;
const ore = () => Number(ItemsUtil.spendableAmount(itemEntry(weapons().getitemId(), 1)));
/**
 * Keeps the visible buttons in the order given, so one comparison covers both what is shown and
 * what is hidden.
 */
const seen = (...buttons: ("btn_use" | "btn_cancel" | "btn_left" | "btn_right" | "tips")[]) =>
  buttons.filter((button) => client.isSeen(PAGE, button));

test("the home screen leads to the worn hidden weapon; later ones are locked, and taking it off shows a hint to wear one", async () => {
  await client.tap("MainUIView", "equipPanel.mainEquipBigItem2");
  await client.screen(PAGE);
  const shown = () => [
    client.text("HiddenWeaponsView", "txt_name"),
    ...seen("btn_use", "btn_cancel", "btn_left", "tips"),
  ];
  // Of the buttons asked for, just `btn_cancel` is visible: the first weapon is worn, has no left
  // neighbour and isn't locked. `btn_next` names the level that unlocks the next weapon.
  expect([...shown(), client.text(PAGE, "btn_next")]).toEqual(["压胜钱", "btn_cancel", "Lv.11"]);
  await client.tap(PAGE, "btn_next");
  expect(shown()).toEqual(["檐角铃", "btn_left", "tips"]);
  expect(client.text(PAGE, "tips")).toBe("法宝等级达到11级后解锁");
  await client.tap(PAGE, "btn_left");
  await client.tap(PAGE, "btn_cancel");
  await client.wait(0.2);
  // Nothing is worn now and the level suffices for the first weapon, so `updateRedKeys` has turned
  // its wear dot on.
  expect([...shown(), RedManager.getTips("M_HiddenWeapons_tab1_eq")]).toEqual(["压胜钱", "btn_use", true]);
  await client.tap(PAGE, "btn_use");
  expect(client.text()).toContain("装备成功");
});

test("a tap uses one item, and holding the button uses items until the level rises", async () => {
  await client.give(weapons().getitemId(), 1000);
  const [level, before] = [weapons().level, ore()];
  // Read before feeding, because the cost belongs to the row of the old level.
  const { consum } = weapons().getLevelConfigs()[level];
  await client.tap(PAGE, "btn_upstar");
  // One item adds 1 to the progress. The level hasn't risen, so the pop-up must stay away.
  expect([client.text(PAGE, "progress"), client.isSeen("HiddenWeaponsStarUpgradeView")]).toEqual([
    `1/${consum}`,
    false,
  ]);
  // The hold grows with the cost of the level: a cost of 50 gives 1 + 50 / 10 = 6.
  await client.longPress(client.find(PAGE, "btn_upstar"), 1 + consum / 10);
  expect(weapons().level).toBe(level + 1);
  // `before` was taken ahead of the single tap, so its item counts too. At most three items beyond
  // the cost are accepted.
  expect(before - ore()).toBeLessThan(consum + 4);
  expect(client.texts("HiddenWeaponsStarUpgradeView", "cmp.curList")).toHaveLength(3);
  await client.tap("HiddenWeaponsStarUpgradeView", "cmp.btn_ok");
  await client.wait(1);
  // This level unlocks no weapon, so nothing may be presented after the pop-up.
  expect(client.isSeen("HeroShowView")).toBe(false);
});

test("on a slow connection holding stops at the next level, a second tap does nothing, and the next request waits", async () => {
  // Records error messages during the whole test; the last check expects none.
  const refusal = vi.spyOn(RollTips, "showError");
  client.sandbox.game.faults.set({ slow: 500 }, 10_000);
  const [level, before] = [weapons().level, ore()];
  const { consum } = weapons().getLevelConfigs()[level];
  await client.longPress(client.find(PAGE, "btn_upstar"), 1 + consum / 10);
  await client.wait(1);
  // The amount spent is exactly the cost here: although replies come late, holding must not send
  // more than the level needs.
  expect([weapons().level, before - ore()]).toEqual([level + 1, consum]);
  await client.close("HiddenWeaponsStarUpgradeView");
  client.tapsTwice = true;
  await client.tap(PAGE, "btn_onkey");
  client.tapsTwice = false;
  // The hold raised the level by one and `btn_onkey` raises it by one more. Its doubled tap and
  // this tap on `btn_upstar` must add nothing, which is why the check below expects `level + 2`
  // with 0 exp.
  for (const button of ["btn_upstar", "btn_cancel"] as const) await client.tap(PAGE, button);
  await client.wait(1);
  // The request to take the weapon off was sent only after the replies to the earlier ones.
  expect([weapons().level, weapons().exp, weapons().wornId]).toEqual([level + 2, 0, 0]);
  await client.close("HiddenWeaponsStarUpgradeView");
  // Wearing is requested twice in a row; the weapon must end up worn without an error message.
  for (const _tap of [1, 2]) await client.tap(PAGE, "btn_use");
  await client.wait(10);
  expect([weapons().wornId, refusal.mock.calls]).toEqual([101, []]);
  refusal.mockRestore();
});

test("a level with a better attribute shows it, and presents the hidden weapon that it unlocks, ready to wear", async () => {
  await client.give(weapons().getitemId(), 100_000);
  expect(client.text(PAGE, "txt_nextDes")).toContain("11级");
  while (weapons().level < 11) {
    if (client.isSeen("HiddenWeaponsStarUpgradeView")) await client.close("HiddenWeaponsStarUpgradeView");
    await client.tap(PAGE, "btn_onkey");
    // Waiting for the pop-up ensures that the reply has arrived, so the loop condition reads the
    // new level. The pop-up is closed before the next tap.
    await client.screen("HiddenWeaponsStarUpgradeView");
  }
  await client.wait(1);
  // The better attribute is expected as the last row of the list.
  expect(client.texts("HiddenWeaponsStarUpgradeView", "cmp.curList").at(-1)).toBe(
    attributeText(weapons().getLevelConfigs()[11].highAtt[0]),
  );
  await client.tap("HiddenWeaponsStarUpgradeView", "cmp.btn_ok");
  await client.screen("HeroShowView");
  await client.wait(1);
  expect(client.text("HeroShowView")).toContain("檐角铃");
  await client.close("HeroShowView");
  const isSeen = (name: string) => client.isSeen(PAGE, name);
  // The new weapon can be worn and the remaining items allow another level. The wear dot stays off
  // because it needs an empty slot, and weapon 101 is still worn.
  expect(["btn_use", "btn_onkey.img_red", "btn_use.img_red"].map(isSeen)).toEqual([true, true, false]);
  await client.tap(PAGE, "btn_use");
  // Another weapon was worn before, so the message speaks of a replacement, unlike the one in the
  // first test.
  expect(client.text()).toContain("替换成功");
  // Back decorations keep a level of their own, which feeding hidden weapons doesn't touch.
  expect(ModelManager.BackDecorationModel.level).toBe(1);
});

test("a senior hidden weapon is unlocked by its item, presented once, and gets purple stars", async () => {
  await client.tap("HiddenWeaponsView", "tabBar.1");
  const { ui } = await client.screen(SENIOR);
  const stars = () => ui.star.getRows().map((star) => star.pageOf("c1"));
  // Before the unlock the page already shows the attribute of the first star and the name of the
  // skill, with a bonus of 0%.
  expect(client.texts(SENIOR, "facts")).toEqual(
    expect.arrayContaining([
      "攻击加成+0%",
      attributeText(weapons().getSeniorAttrConfigs()[201][1].att[0]),
      "追星",
    ]),
  );
  await client.tap(SENIOR, "btn_left1");
  expect(client.text("HiddenWeaponsView", "txt_name")).toBe("千瓣莲");
  // Returns to weapon 201, which the steps below unlock.
  await client.tap(SENIOR, "btn_right1");
  // Gives the items for every star of weapon 201 at once, so no later step can fail for want of
  // them.
  for (const {
    itemId: [{ code, amount }],
  } of Object.values(weapons().getSeniorAttrConfigs()[201]))
    await client.give(code, amount);
  expect(client.isSeen(SENIOR, "mountList.0.red_img")).toBe(true);
  await client.tap(SENIOR, "btn_unlock");
  await client.screen("HeroShowView");
  await client.close("HeroShowView");
  const addStars = async (count: number) => {
    for (let star = 0; star < count; star++) {
      // The second of two quick taps doesn't pay.
      await client.wait(0.5);
      await client.tap(SENIOR, "btn_unlock");
    }
  };
  // The unlock gives star 1 and these five make 6. The row has five places, so the sixth star
  // turns the first place purple while the others stay lit.
  await addStars(5);
  expect(stars()).toEqual(["purple", "lit", "lit", "lit", "lit"]);
  await client.tap(SENIOR, "facts.btn_preview");
  await client.screen("AttrNextPreView");
  await client.close("AttrNextPreView");
  // Four more make 1 + 5 + 4 = 10, the last star, where the button gives way to the maximum note.
  await addStars(4);
  expect([client.isSeen(SENIOR, "txt_max"), client.isSeen(SENIOR, "btn_unlock")]).toEqual([true, false]);
  await client.comeBack();
  expect([weapons().level, weapons().starOf(201), weapons().wornId]).toEqual([11, 10, 102]);
});

test("an item that unlocks a hidden weapon, decoration or mount has a details window that shows it; other items have the common one", async () => {
  const { code } = DynamicConfigData.t_BackSeniorAttr[206][1].itemId[0];
  ItemTips.show(itemEntry(code, 1));
  await client.screen("HiddenInfoView");
  await client.wait(0.5);
  expect(client.texts("HiddenInfoView")).toEqual(
    expect.arrayContaining(["背饰详情", "不烬羽", "背饰专属特性"]),
  );
  await client.close("HiddenInfoView");
  // Makes the back decoration model deny the code once, so that `companionModelOf` finds no owner
  // and the common window opens.
  vi.spyOn(ModelManager.BackDecorationModel, "getId").mockReturnValueOnce(0);
  ItemTips.show(itemEntry(code, 1));
  await client.screen("ItemTipsView");
  expect(client.isSeen("HiddenInfoView")).toBe(false);
});

test("a newly worn mount, hidden weapon and back decoration join the running fight, each with its skeleton and its skill", async () => {
  await client.enter("everything");
  const { battleUtil } = await chapterBattle(client);
  const { MountModel, BackDecorationModel, PlayerRoleModel } = ModelManager;
  const models = [MountModel, weapons(), BackDecorationModel];
  // Spying on the prototype records the skills of all units, whichever instance casts them.
  const cast = vi.spyOn(SkillUtil.prototype, "playSkill");
  // Ids are unique only within a model: 201 means a weapon in one and a decoration in the other.
  for (const model of models) model.reqEquip(PlayerRoleModel.roleInfo.id, model === MountModel ? 203 : 201);
  await client.wait(1);
  const { figure } = battleUtil.heroQueue.getAllObj()[0];
  expect(
    [figure.mount, figure.hiddenWeapon, figure.backDecoration].map((part) => part?.getSpinePath()),
  ).toEqual(["Spine/mount/charger", "Spine/weapon/star", "Spine/back/cranewings"]);
  expect(figure.mount?.getAniName()).toMatch(/^(stand|run)2$/);
  // The third argument of `playSkill` is the skill's row. One recorded cast for each of the three
  // names is enough.
  const wereCast = () =>
    ["踏阵", "追星", "鹤羽"].every((name) => cast.mock.calls.some(([, , row]) => row?.skillName === name));
  // Skills are cast in the course of the fight, so the check is repeated with a generous limit.
  await client.until(wereCast, "the skills of all three", 120);
});

test("at the maximum level no request is sent", async () => {
  // The amount is compared after the tap to show that nothing was spent.
  const before = ItemsUtil.spendableAmount(itemEntry(ModelManager.BackDecorationModel.getitemId(), 1));
  await client.open("BackDecorationView");
  await client.screen("BackDecorationUpgradeView");
  await client.tap("BackDecorationUpgradeView", "btn_max");
  expect([client.text("BackDecorationUpgradeView", "progress"), client.text()]).toEqual([
    "MAX",
    expect.stringContaining("背饰满级"),
  ]);
  expect(ItemsUtil.spendableAmount(itemEntry(ModelManager.BackDecorationModel.getitemId(), 1))).toBe(before);
});
