/** The strong guides: each leads through one new thing, from home and back to it. */
import type { GuideRecord } from "../../../src/GamePackage/Game/Modules/Guide/records";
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
} from "./places";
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
} from "./pointers";

const ATTACK = at(HOME, "trainPanel/training/attUpItem_1/btn_upgrade", {
  pointNode: "0.72,0.8",
  textRect: "-80,-168,160,68",
});

/** The result of a summon unfolds for some seconds before the hand comes, and isn't dimmed: it is what counts here. */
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

/** What the last tap has brought is looked at first, with nothing dimmed: the answer may take a while. */
const AFTER_A_LOOK = { waitView: 5 };

/** If nothing was to be had, no pop-up comes. */
const awarded = tap(at("AwardShowView", "awardPanel/btn_ok"), undefined, {
  waitView: 2,
  viewAlpha: 0,
  checkNext: `3,1,GradeView,${HOME}`,
});

/** After a reload the bar is at home instead. */
const fromTheShop = (page: number, text: string) =>
  tap(pageButton(page, "SummonMainView"), text, { view: "allView" });

/** Whoever is busy in a window when it is asked for isn't held up there. */
const lesson = ([first, ...rest]: GuideRecord[], ...steps: GuideRecord[][]) =>
  guide([{ lockTime: 0, ...first }, ...rest], ...steps);

export const strongGuides = {
  firstTask: lesson([tap(TASK_BAR, "任务完成，领取奖励", DONE)]),

  attackUpgrade: lesson([
    tap(TRAINING, "金币可以用来练功", { level: 3 }),
    tap(ATTACK, "先练攻击", { ...DONE, waitNode: 1 }),
    tap(ATTACK, "再练一级", { ...DONE, level: 2 }),
    // The task is done once the answer is there.
    tap(TASK_BAR, "跟着任务走，越走越强", { ...DONE, level: 3, waitNode: 4 }),
    tap(at(HOME, "trainPanel/btn_close"), "收功，去看看战况", { level: 3 }),
  ]),

  // After a reload the furnace leads back to the piece that waits.
  firstSellEquip: lesson([
    tap(FURNACE, "还有一件等你决定", { checkNext: `3,0,EquipComparisonView,${HOME}` }),
    tapHigh(at("EquipComparisonView", "btnSell"), "不如身上的，卖掉换金币", DONE),
  ]),

  skillLock: lesson(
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

  petLock: lesson(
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

  taskGot15: lesson([
    tap(FURNACE_LEVEL, "熔炉越好，装备越好"),
    tapUnderFacts(at("StoveUpgradeView", "btn_Buy"), "先添柴", holeWithDot()),
    tapUnderFacts(at("StoveUpgradeView", "btnUp"), "再升级", { ...DONE, ...holeWithDot(), waitNode: 2 }),
    // The first level takes five seconds.
    tap(closeButtonOf("StoveUpgradeView"), undefined, {
      ...WEAK,
      waitView: 5,
      onceTime: 0.5,
      checkNext: "1,0",
    }),
  ]),

  // The chapter before has opened it; its new level is tried at once.
  taskGot16: lesson([
    tap(AUTO_REFINING, "熔炉可以自己炼了"),
    tapHigh(at("StoveAutoEquipView", "btn_Get"), "中品以上会替你留着", DONE),
  ]),

  // The player may be looking at the grade already, and have claimed all there is.
  levelUpgrade: lesson([
    tapHigh(GRADE, "真气已满，可以破境", { checkNext: `3,0,GradeView,${HOME}` }),
    passing(at("GradeView", "taskList"), { desc: "看看修行" }),
    tap(
      at("GradeView", "taskList", { nodeType: 3, listParam: "controller,self,state,1" }),
      "先领修行的奖励",
      { pointNode: "0.75,0.55", checkNext: `3,0,GradeView,${HOME}` },
    ),
    awarded,
    // By its dot, which is out if the player has been quicker than the guide.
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
