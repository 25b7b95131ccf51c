/*
 * Develops the hero: grade, trained attributes, skills, career, talents, role, elixirs,
 * breakthroughs, contract and research. Each entry says when it is worth a visit, mostly by a red
 * dot, and `run` then walks from the home screen to the right page and taps until the dot, the
 * money or a fixed limit ends it. The entries share no state of their own; what one has spent
 * shows up for the next through the game's models. `nextCourse` serves training twice, as the test
 * for being due and as the choice of each tap.
 */
import { DynamicConfigData, FightAttrType, GameResType, ModelManager } from "#game";
import { TALENT_SHARE } from "../../../sandbox/balance";
import { GradeTaskState } from "../../../src/GamePackage/Game/Modules/Grade/GradeModel";
import { Course } from "../../../src/GamePackage/Game/Modules/PlayerRole/Training/Course";
import { MINUTE } from "../../visitor/Visitor";
import { backTo } from "../answers";
import { type Finger, HOME, PAGE, topWindow } from "../Finger";
import { canPay, type Errands, red, taskOf } from "./Errand";

/** What a player gets for their gold in training, beside the other courses; attack counts most. */
const LIKING: Partial<Record<FightAttrType, number>> = { [FightAttrType.attack]: 1.5, [FightAttrType.hp]: 1 };

/** The task's course, or else the best bargain. Gold is saved while the task wants it for the furnace. */
function nextCourse() {
  if (taskOf("FurnaceLevel") && !ModelManager.EquipModel.getFurnaceInfo().upTime) return undefined;
  // An open attribute task narrows the choice to its own course, whatever the bargain; otherwise
  // all eight compete.
  const asked = taskOf("AttrLevel")?.p1;
  const price = (course: Course) => Number(course.getCostGold()) / (LIKING[course.id] ?? 0.5);
  // Locked and completed courses are removed before sorting, so `best` is undefined when none is
  // left, and the optional call below then gives undefined as well.
  const [best] = (asked ? [asked] : [1, 2, 3, 4, 5, 6, 7, 8])
    .map((id) => new Course(id))
    .filter(({ lock, levelsLeft }) => !lock && levelsLeft > 0)
    .sort((a, b) => price(a) - price(b));
  return best?.affordable(1) ? best : undefined;
}

async function heroPage(finger: Finger, tab: number) {
  await finger.page(PAGE.hero);
  await finger.enter("PlayerMainView", `tabList1.${tab}`);
}

/**
 * A function, so that the item's code is read from the configuration when it is needed and not
 * while the module loads. `canPay` takes a list of costs, hence the array with a single entry.
 */
const pill = () => [{ type: GameResType.Item, code: DynamicConfigData.t_HeroConst[0].item, amount: 1 }];

/** The hero's own growth. */
export const hero: Errands = {
  grade: {
    serves: ["MainTaskLevel"],
    every: MINUTE,
    isDue: red("M_Grade"),
    async run(finger) {
      const { GradeModel } = ModelManager;
      await finger.enter(HOME, "titlePanel");
      // The grade can be raised only after this loop, so that tasks collected here already count
      // when its dot is checked.
      for (const [row, task] of GradeModel.tasks.entries()) {
        if (GradeModel.getTaskState(task) !== GradeTaskState.Finished) continue;
        await finger.tap("GradeView", `taskList.${row}`);
        await backTo(finger, "GradeView");
      }
      if (red("M_Grade_up")()) await finger.enter("GradeView", "btn_upgrade");
    },
  },

  training: {
    serves: ["AttrLevel"],
    every: 30,
    isDue: nextCourse,
    async run(finger) {
      if (!finger.see(HOME, "trainPanel")) await finger.enter(HOME, "btn_train");
      // Asks again after each tap instead of training one course to the end, so the levels spread
      // as the prices shift.
      for (let course = nextCourse(); course; course = nextCourse())
        await finger.tap<string, string>(HOME, `trainPanel.training.attUpItem_${course.id}.btn_upgrade`);
    },
  },

  skills: {
    module: "SkillEquip",
    every: MINUTE,
    isDue: red("M_SKILL_equip", "M_SkillStrengthAll"),
    async run(finger) {
      await heroPage(finger, 1);
      await finger.tapWhileRed("SkillEquipView", "btn_strengthAll", () => backTo(finger, "PlayerMainView"));
      await finger.enter("SkillEquipView", "btn_autoEquip");
    },
  },

  career: {
    module: "Career",
    serves: ["CareerStage"],
    every: MINUTE,
    isDue: red("M_CareerUpgrade"),
    async run(finger) {
      await heroPage(finger, 0);
      await finger.enter("CareerInfoView", "btnup");
      await finger.enter<string, string>(topWindow(), "btnselect");
      await finger.enter("AlertView", "yesBtn");
    },
  },

  talents: {
    module: "Talent",
    every: 5 * MINUTE,
    isDue: red("V_Talent_upgrade_1"),
    async run(finger) {
      await heroPage(finger, 0);
      await finger.enter("CareerInfoView", "btn_talent");
      // Most of the stamina is for the furnace.
      const kept = (1 - 2 * TALENT_SHARE) * finger.client.money("Talent");
      // The lower bound was fixed before the loop, so each tap brings the money closer to it. With
      // a share of 0.2 and 1000 at the start, 600 is kept.
      for (
        let taps = 0;
        taps < 30 && red("V_Talent_upgrade_1")() && finger.client.money("Talent") > kept;
        taps++
      )
        await finger.enter("TalentView", "talentWin.btnPanel.btn_upgrade");
    },
  },

  highTalents: {
    module: "Talent_High",
    every: 15 * MINUTE,
    isDue: red("V_Talent_upgrade_2"),
    async run(finger) {
      await heroPage(finger, 0);
      await finger.enter("CareerInfoView", "btn_talent");
      await finger.enter("TalentView", "talentWin.btn_tab2");
      // Nothing is held back here, unlike for the ordinary talents; only the dot and the limit of
      // 10 taps end it.
      for (let taps = 0; taps < 10 && red("V_Talent_upgrade_2")(); taps++)
        await finger.enter("TalentView", "talentWin.btnPanel.btn_upgrade");
    },
  },

  role: {
    module: "Career",
    every: 15 * MINUTE,
    isDue: () => canPay(pill()),
    async run(finger) {
      const ROLES = "PlayerUpgradeView";
      await heroPage(finger, 0);
      await finger.enter("CareerInfoView", "btn_role");
      await finger.enter("PlayerRoleView", "btn_upgrade");
      // Each pass either holds the upgrade button or, when that is missing, goes through the stage
      // window. `canPay` is checked again every time, as holding the button can use up many pills
      // at once.
      for (let times = 0; times < 20 && canPay(pill()); times++) {
        const button = finger.see(ROLES, "btn_upgrade");
        if (button) await finger.client.hold(button, 2);
        else if (finger.see(ROLES, "btn_stage")) {
          await finger.enter(ROLES, "btn_stage");
          await finger.enter("PlayerRoleStageView", "btn_stage");
        }
        await backTo(finger, ROLES);
        // Gives up only if the upgrade button was missing both before and after the pass, which
        // means that the stage step didn't bring it back. If it vanished during this pass, the
        // loop goes on, and the next pass tries the stage button.
        if (!finger.see(ROLES, "btn_upgrade") && !button) break;
      }
    },
  },

  elixirs: {
    module: "ElixirView",
    every: 10 * MINUTE,
    isDue: red("M_ELIXIR"),
    async run(finger) {
      await heroPage(finger, 2);
      await finger.enter("ElixirView", "btn_OneKey");
    },
  },

  breakthrough: {
    module: "PullThrough",
    every: 5 * MINUTE,
    isDue: red("M_PULLTHROUGH"),
    async run(finger) {
      await heroPage(finger, 3);
      // The upgrades come first, so that a breakthrough they make possible is done in the same
      // run. Only the breakthrough needs a way back to the page after each tap.
      await finger.tapWhileRed("PullThroughView", "btn_upgrade");
      await finger.tapWhileRed("PullThroughView", "btn_breakthrough", () => backTo(finger, "PlayerMainView"));
    },
  },

  contract: {
    module: "Contract",
    serves: ["ContractPray"],
    every: 15 * MINUTE,
    isDue: (finger) => finger.client.money("Contract") > 0,
    async run(finger) {
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_guild");
      await backTo(finger, "ContractView");
      // Empty lines are touched before any signing. The loop variable is handed over in a function
      // because `touch` expects a lookup and not a control.
      for (const row of finger.client.find("ContractView", "list").getRows())
        if (row.pageOf("stateCtrl") === "ready") await finger.touch(() => row, "an empty line of the banner");
      // A warning about a fine line, or a lack of points, ends the signing.
      for (let times = 0; times < 20 && topWindow() === "ContractView"; times++)
        await finger.enter("ContractView", "btn_do");
    },
  },

  research: {
    module: "Research",
    serves: ["BeginResearchCount"],
    every: MINUTE,
    isDue: red("V_Research_Upgrade"),
    async run(finger) {
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_xiulian");
      // Clears away whatever opens over the view on arrival, since the upgrade button has to be
      // reachable.
      await backTo(finger, "ResearchView");
      await finger.enter("ResearchView", "showItemPanel.btn_upgrade");
    },
  },
};
