/*
 * Plays the mount windows through taps and compares what they show with the model and the tables.
 * The tests share one client and depend on their order: the level, the worn mount, the amounts of
 * items and the open windows that one test leaves are where the next begins, until a test enters
 * with another player. Outcomes that depend on chance are repeated until they have been seen.
 */
import { expect, test } from "vitest";
import { Dispatcher } from "#core";
import {
  AppearanceType,
  CompanionTier,
  DynamicConfigData,
  FightAttrType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RecordType,
  RedManager,
} from "#game";
import { playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";
import { killMonsters } from "../Battle/endFightForTests";
import { followGuides } from "../Guide/testing";

const client = playing("oneHour");
const TAMING = "MountInfusionView";
const mounts = () => ModelManager.MountModel;

test("the window shows the name of the mount on the open page, not of one on a hidden page", async () => {
  const name = () => client.text("MountView", "txt_name");
  await client.open("MountView");
  await client.screen("MountUpgradeView");
  await client.tap("MountView", "tabBar.2");
  await client.screen("MountSeniorView");
  expect(name()).toBe("衔芝鹿");
  await client.tap("MountView", "tabBar.0");
  // Dismounting dispatches updates for the ordinary and the senior page alike, so the hidden page
  // redraws too. It must not put its own name in the window.
  await client.tap("MountUpgradeView", "btn_cancel");
  await client.wait(0.3);
  expect(name()).toBe("青溪小驴");
});

test("tasks and the appearances window name the mount's level as its own window does", () => {
  const { t_Task, t_SevenTask, t_SecondWeekTask } = DynamicConfigData;
  // The weekly tables hold days, and the days hold tasks. Flattening the days gives tables of
  // tasks like `t_Task`, so one filter works for all.
  const weeks = [t_SevenTask, t_SecondWeekTask].flatMap((days) => Object.values(days));
  const feeding = [t_Task, ...weeks]
    .flatMap((tasks) => Object.values<{ recordType: number; desc: string; count: number }>(tasks))
    .filter(({ recordType }) => recordType === RecordType.MountLevel);
  expect(feeding.map(({ desc }) => desc)).toEqual(
    feeding.map(({ count }) => `坐骑升到${mounts().levelName(count)}`),
  );
  // A mount's `lock` is the level that gives it, so the text about obtaining it must name that
  // same level.
  const ordinary = mounts().getMountArr(CompanionTier.Ordinary);
  expect(
    ordinary.map(({ id }) => DynamicConfigData.AppearanceActive[AppearanceType.Mount][id].obtainDesc),
  ).toEqual(ordinary.map(({ lock }) => `坐骑升到${mounts().levelName(lock)}获得`));
});

test("the red dot for riding a new mount remains after the one for feeding has gone", async () => {
  while (RedManager.getTips("M_MOUNT_tab1_eq")) {
    // Sends the request itself and copies the answer to the model, which avoids the window that
    // `reqLevelUp` opens after a rise.
    await client
      .request("Mount_LevelUp", { auto: true })
      .then(({ level = 0, exp = 0 }) => Object.assign(mounts(), { level, exp }));
    await client.wait(1);
  }
  // What keeps this dot on is M_MOUNT_tab1_ride: the first test dismounted, so no mount is ridden.
  expect(RedManager.getTips("M_MOUNT_tab1")).toBe(true);
  await client.tap("MountUpgradeView", "btn_use");
  await client.wait(0.2);
  expect([RedManager.getTips("M_MOUNT_tab1"), client.text()]).toEqual([
    false,
    expect.stringContaining("骑乘成功"),
  ]);
});

test('a double tap on "dismount" or "ride" does it once, and doesn\'t undo it', async () => {
  const isWorn = () => Object.keys(mounts().equipData).length > 0;
  // The mount is ridden at this point because the test before tapped `btn_use`. If a second tap
  // undid the first, a state would equal the one before it.
  const states = [isWorn()];
  client.tapsTwice = true;
  for (const button of ["btn_cancel", "btn_use"] as const) {
    await client.tap("MountUpgradeView", button);
    await client.wait(1);
    states.push(isWorn());
  }
  client.tapsTwice = false;
  expect(states).toEqual([true, false, true]);
});

test("a double tap that feeds the mount all it can get doesn't ask for more feed", async () => {
  // With a single item the first tap uses up everything, so a second one that counted would find
  // nothing left and ask for more.
  await client.setAmount(mounts().getitemId(), 1);
  client.tapsTwice = true;
  await client.tap("MountUpgradeView", "btn_onkey");
  client.tapsTwice = false;
  await client.wait(0.5);
  expect([client.ownedAmount(mounts().getitemId()), client.isSeen("ItemNotEnoughView")]).toEqual([0, false]);
});

test.each(["btn_in", "btn_onkey"] as const)(
  "taming by %s shows a success after its light effect, and reports a failure",
  async (button) => {
    await client.tap("MountView", "tabBar.1");
    const { ui } = await client.screen(TAMING);
    const outcomes = new Set<string>();
    // Chance decides each attempt, so this goes on until both a rise and a failure have been seen.
    while (outcomes.size < 2) {
      const before = mounts().infusionLevel;
      // Pays for exactly one attempt, so "btn_onkey" can't go on after it and hide a failure
      // behind a later rise. Level 0 takes its price from row 1, as `tamingAttempt` does.
      await client.setAmount(mounts().infusionItem, DynamicConfigData.t_MountInfusion[before || 1].consum);
      expect(RedManager.getTips("M_MOUNT_tab2")).toBe(true);
      await client.tap(TAMING, button);
      await client.wait(0.5);
      const hasRisen = mounts().infusionLevel > before;
      // After a failure the level stays as it was and the failure mark is visible, with alpha 1.
      // After a rise the mark stays at 0.
      expect([client.text(TAMING, "alllevel"), ui.failure.alpha]).toEqual([
        `Lv.${mounts().infusionLevel}`,
        hasRisen ? 0 : 1,
      ]);
      outcomes.add(String(hasRisen));
      await client.wait(1);
    }
  },
);

test("a player who lacks only one of the items for taming learns where to get more", async () => {
  // At a price of 1, lacking one item would mean having none. Taming goes on until an attempt
  // costs more: at a price of 2, the player below gets 1 and is still one short.
  while (mounts().tamingAttempt.consum === 1) {
    await client.setAmount(mounts().infusionItem, 10);
    await client.tap(TAMING, "btn_onkey");
    await client.wait(1);
  }
  for (const button of ["btn_in", "btn_onkey"] as const) {
    await client.setAmount(mounts().infusionItem, mounts().tamingAttempt.consum - 1);
    await client.tap(TAMING, button);
    await client.close("ItemNotEnoughView");
  }
});

test('"tame all" continues to the last level, and the page then shows it', async () => {
  await client.give(mounts().infusionItem, 100_000);
  await client.tap(TAMING, "btn_onkey");
  await client.wait(1);
  // The first text is the sum of the three attributes' levels, 30 + 30 + 30 = 90.
  expect(client.texts(TAMING).filter((text) => text.startsWith("Lv."))).toEqual([
    "Lv.90",
    "Lv.30",
    "Lv.30",
    "Lv.30",
  ]);
  await client.tap(TAMING, "btn_max");
  expect([RedManager.getTips("M_MOUNT_tab2"), client.text()]).toEqual([
    false,
    expect.stringContaining("驯化已达到最大等级"),
  ]);
  await client.tap("MountView", "btn_hint");
  await client.wait(0.5);
  expect(client.text()).toContain("驯化有可能失败");
  await client.goHome();
});

test("a mount can be assigned to a character, unless they already ride it", async () => {
  await client.open("MountSelectView", { mountId: 101 });
  await client.tap("MountSelectView", "btn_ok");
  expect(client.text()).toContain("已骑乘本坐骑");
  const { ui, heroListArr } = await client.screen("MountSelectView");
  // The second row is a character who doesn't ride this mount yet. Rows and `heroListArr` are in
  // the same order, so index 1 means the same character in the check below.
  await client.tap(ui.list.getRows()[1]);
  await client.tap("MountSelectView", "btn_ok");
  await client.wait(0.5);
  expect([mounts().equipData[101]?.roleId, client.isSeen("MountSelectView")]).toEqual([
    heroListArr[1].id,
    false,
  ]);
});

test("the pages of the owned mounts wrap around at both ends", async () => {
  await client.enter("everything");
  await client.open("MountModifyView");
  // The window opens on the first mount, so one step left must lead to the last, and one step
  // right from there to the first again.
  await client.tap("MountModifyView", "btn_left");
  expect(client.text("MountModifyView", "show.txt_name")).toBe("惊蛰虎");
  await client.tap("MountModifyView", "btn_right");
  expect(client.text("MountModifyView", "show.txt_name")).toBe("青溪小驴");
});

test("at the highest level, feeding doesn't show where to get more feed", async () => {
  await client.goHome();
  // Having no feed would normally open ItemNotEnoughView, so the check of the level has to come
  // before the check of the items.
  await client.setAmount(mounts().getitemId(), 0);
  await client.open("MountView");
  await client.screen("MountUpgradeView");
  await client.tap("MountUpgradeView", "btn_max");
  await client.wait(0.5);
  expect([client.text(), client.isSeen("ItemNotEnoughView")]).toEqual([
    expect.stringContaining("坐骑已满级"),
    false,
  ]);
});

test("winning a certain tower floor gives the first mount, and a guide shows where to find it", async () => {
  await client.enter("tenMinutes");
  await client.command("Task", 56);
  await client.command("AddAttr", FightAttrType.attack, 1_000_000);
  await client.command("Tower", 8);
  await client.request("Tower_SaveBattleRoles", { battleRoles: { 1: { pos: 1, id: 1 } } });
  client.showsGuides = true;
  await client.comeBack();
  // Mounts must still be locked here, or the test wouldn't show that the tower floor unlocks them.
  expect(ModuleUtil.isOpen(ModuleId.Mount.id)).toBe(false);
  // A ready-made player counts as having seen all guides, so let this one run again.
  const { GuideModel } = ModelManager;
  const start = GuideModel.startGuideByInfo.bind(GuideModel);
  // `bind` keeps `this` for the original method. The wrapper allows a repeat for "mountOpen"
  // alone, so the other guides still count as seen.
  GuideModel.startGuideByInfo = (request) =>
    start({ ...request, gRepeat: request.guideName === "mountOpen" });
  await client.open("PataView");
  await client.tap("PataView", "btn_go");
  await client.tap("PataTeamView", "btn_go");
  await killMonsters(client, await client.screen("PataFightView"));
  await client.screen("AwardShowView");
  // Longer than the one second by which `presentFirst` delays the mount.
  await client.wait(2);
  // If the tower floor didn't unlock mounts too, a later main task or chapter would, and present the first one a second
  // time.
  expect(ModuleUtil.hasModuleOpen(ModuleId.Mount.id)).toBe(true);
  await client.tap("AwardShowView", "awardPanel.btn_ok");
  await client.until(() => client.text().includes("青溪小驴"), "the mount");
  await client.tap("HeroShowView", "awardPanel.btn_ok");
  await client.wait(3);
  await client.close("PataView");
  await followGuides(client);
  await client.screen("MountUpgradeView");
  await client.tap("MountUpgradeView", "btn_use");
  expect(mounts().wornId).toBe(101);
});

test("if a chapter unlocks mounts before a tower floor gives the first one, it is presented on the home screen", async () => {
  client.showsGuides = false;
  await client.enterNew("tenMinutes");
  const openedGuides = recordEvents("guide_open", ({ guideName }) => guideName);
  // Takes the place of the chapter. The tower is closed and the home screen open, so `module_open`
  // presents the mount itself, without waiting for `Mount_ActivateMount`.
  Dispatcher.dispatchEvent("module_open", ModuleId.Mount.id);
  await client.until(() => client.text().includes("青溪小驴"), "the mount");
  expect(openedGuides).toContain("mountOpen");
});
