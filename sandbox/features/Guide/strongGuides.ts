/** They block other taps. Each explains one new feature. */
import type { GuideRecord } from "../../../src/GamePackage/Game/Modules/Guide/guideTableTypes";
import {
  at,
  DONE,
  guide,
  HOME,
  holeWithDot,
  onPage,
  pageButton,
  passing,
  tap,
  tapHigh,
  tapUnderFacts,
  WEAK,
} from "./guideBuilders";
import {
  AUTO_REFINING,
  closeButtonOf,
  FURNACE,
  FURNACE_LEVEL,
  GRADE,
  PAGE,
  summonPage,
  TASK_BAR,
  TRAINING,
} from "./guideTargets";

const ATTACK = at(HOME, "trainPanel/training/attUpItem_1/btn_upgrade", {
  pointNode: "0.72,0.8",
  textRect: "-80,-168,160,68",
});

/** The hand waits a moment while the rewards of a summon appear. */
const UNFOLDING = {
  waitView: 1.5,
  onceTime: 0.4,
  viewAlpha: 0,
  checkNext: `3,3,SummonRewardView,SummonMainView,${HOME}`,
};

const summoned = tap(
  at("SummonRewardView", "resultPanel/btn_close", { pointNode: "0.5,0.5" }),
  undefined,
  UNFOLDING,
);

/** The hand waits, so that the player can look at the result of the last tap. */
const AFTER_A_LOOK = { waitView: 5 };

/** Skipped if there was no reward. */
const awarded = tap(at("AwardShowView", "awardPanel/btn_ok"), undefined, {
  waitView: 2,
  viewAlpha: 0,
  checkNext: `3,1,GradeView,${HOME}`,
});

/** In whichever window is in front: after a reload, the home screen shows the bottom bar. */
const fromTheShop = (page: number, text: string) =>
  tap(pageButton(page, "SummonMainView"), text, { view: "allView" });

/** Doesn't block the player if another window is open when it starts. */
const strongGuide = ([first, ...rest]: GuideRecord[], ...steps: GuideRecord[][]) =>
  guide([{ lockTime: 0, ...first }, ...rest], ...steps);

export const strongGuides = {
  firstTask: strongGuide([tap(TASK_BAR, "任务完成，领取奖励", DONE)]),

  attackUpgrade: strongGuide([
    tap(TRAINING, "金币可以用来练功", { level: 3 }),
    tap(ATTACK, "先练攻击", { ...DONE, waitNode: 1 }),
    tap(ATTACK, "再练一级", { ...DONE, level: 2 }),
    // Wait for the server's reply, which completes the training task.
    tap(TASK_BAR, "跟着任务走，越走越强", { ...DONE, level: 3, waitNode: 4 }),
    tap(at(HOME, "trainPanel/btn_close"), "收功，去看看战况", { level: 3 }),
  ]),

  // The tap on the furnace is only needed after a reload: it opens the piece of equipment that still waits for a
  // decision.
  firstSellEquip: strongGuide([
    tap(FURNACE, "还有一件等你决定", { checkNext: `3,0,EquipComparisonView,${HOME}` }),
    tapHigh(at("EquipComparisonView", "btnSell"), "不如身上的，卖掉换金币", DONE),
  ]),

  skillLock: strongGuide(
    [tap(pageButton(PAGE.shop), "去求几门法术"), tap(summonPage("btn_summon1"), "召唤法术", DONE), summoned],
    [
      fromTheShop(PAGE.hero, "把法术带在身上"),
      tap(onPage("PlayerMainView", "SkillEquipView", "btn_autoEquip"), "一键装上最好的", {
        ...DONE,
        ...holeWithDot(),
      }),
      tap(pageButton(PAGE.hero, "PlayerMainView"), "回去试试威力", AFTER_A_LOOK),
    ],
  ),

  petLock: strongGuide(
    [
      tap(pageButton(PAGE.shop), "去找几个同伴"),
      tap(summonPage("btn_type3"), "换到同伴召唤"),
      tap(summonPage("btn_summon1"), "召唤同伴", DONE),
      summoned,
    ],
    [
      fromTheShop(PAGE.pets, "带它们一起上路"),
      tap(onPage("PetMainPageView", "PetMainView", "btn_equipAll"), "一键派出最强的", {
        ...DONE,
        ...holeWithDot(),
      }),
      tap(pageButton(PAGE.pets, "PetMainPageView"), "回去并肩作战", AFTER_A_LOOK),
    ],
  ),

  taskGot15: strongGuide([
    tap(FURNACE_LEVEL, "熔炉越好，装备越好"),
    tapUnderFacts(at("StoveUpgradeView", "btn_Buy"), "先添柴", holeWithDot()),
    tapUnderFacts(at("StoveUpgradeView", "btnUp"), "再升级", { ...DONE, ...holeWithDot(), waitNode: 2 }),
    tap(closeButtonOf("StoveUpgradeView"), undefined, {
      ...WEAK,
      // With `onceTime`, a little longer than the furnace's first upgrade takes.
      waitView: 5,
      onceTime: 0.5,
      checkNext: "1,0",
    }),
  ]),

  // Starts when the reward of main task 16 is claimed. Automatic refining has unlocked one task earlier, but then the
  // guide to the furnace's upgrade runs.
  taskGot16: strongGuide([
    tap(AUTO_REFINING, "熔炉可以自己炼了"),
    tapHigh(at("StoveAutoEquipView", "btn_Get"), "更好的会替你留着", DONE),
  ]),

  // Skips what the player has already done: opening the window, and claiming everything there.
  levelUpgrade: strongGuide([
    tapHigh(GRADE, "真气已满，可以破境", { checkNext: `3,0,GradeView,${HOME}` }),
    passing(at("GradeView", "taskList"), { desc: "看看修行" }),
    tap(
      at("GradeView", "taskList", { nodeType: 3, listParam: "controller,self,state,1" }),
      "先领修行的奖励",
      { pointNode: "0.75,0.55", checkNext: `3,0,GradeView,${HOME}` },
    ),
    awarded,
    // The red dot is hidden if the player has already tapped the button. The guide then skips this record.
    tap(at("GradeView", "btn_upgrade/img_red", { eventNode: "btn_upgrade" }), "破境！", {
      ...DONE,
      ...holeWithDot(3),
      pointType: 2,
      lockTime: 0,
      checkNext: `3,2,GradeView,${HOME}`,
    }),
    awarded,
    tap(closeButtonOf("GradeView"), undefined, AFTER_A_LOOK),
  ]),
};
