/*
 * Develops the hero: grade, attributes, skills, career, talents, elixirs, the banner, the mine and
 * research. `isDue` looks at red dots, the main task or what the player can pay, and `run` goes to
 * the right window and taps there. Several routines spend in a loop and ask their condition again
 * before each step, so they stop when the means run out. The talents also remember, from visit to
 * visit, how much a finger has spent.
 */
import {
  BOMB,
  DynamicConfigData,
  FightAttrType,
  GameResType,
  ModelManager,
  ROCKET,
  SHOVEL,
  TaskState,
  toolCount,
} from "#game";
import { incomeBetween, TALENT_SHARE } from "../../../sandbox/balance";
import { digWithFinger } from "../../../src/GamePackage/Game/Modules/Mine/testing";
import { AttributeTraining } from "../../../src/GamePackage/Game/Modules/PlayerRole/Training/AttributeTraining";
import { HOUR, MINUTE } from "../../driver/ClientDriver";
import { type Finger, HOME, PAGE, topWindow } from "../Finger";
import { returnToWindow } from "../windowHandlers";
import { canPay, hasRedDot, type Routines, taskOf } from "./Routine";

/** For choosing what to train. */
const ATTRIBUTE_VALUES: Partial<Record<FightAttrType, number>> = {
  [FightAttrType.attack]: 1.5,
  [FightAttrType.hp]: 1,
};

/** In one visit to the mine. Prevents an endless loop. */
const MAX_BLOWS = 400;

/** If the player can pay for this many training levels, they hold the button instead of tapping it. */
const HOLD_LEVELS = 50;

/**
 * The attribute that the main task asks for, or the one with the best value for money. Undefined if the player can't
 * pay, or needs the gold for a task to upgrade the furnace.
 */
function nextTraining() {
  // With `upTime` set, the furnace no longer holds the training back.
  if (taskOf("FurnaceLevel") && !ModelManager.EquipModel.getFurnaceInfo().upTime) return undefined;
  const wantedAttribute = taskOf("AttrLevel")?.p1;
  // The cost for one point of value. Costs of 300 for attack, 250 for HP and 120 for another
  // attribute give 200, 250 and 240, so attack wins.
  const price = (training: AttributeTraining) =>
    Number(training.getCostGold()) / (ATTRIBUTE_VALUES[training.id] ?? 0.5);
  const [best] = (wantedAttribute ? [wantedAttribute] : [1, 2, 3, 4, 5, 6, 7, 8])
    .map((id) => new AttributeTraining(id))
    .filter(({ lockText, levelsLeft }) => !lockText && levelsLeft > 0)
    .sort((a, b) => price(a) - price(b));
  // Only the best one has to be affordable. With 290 gold in the example above the result is
  // undefined, although the third training costs 120: the player saves up.
  return best?.affordableLevels(1) ? best : undefined;
}

async function heroPage(finger: Finger, tab: number) {
  await finger.page(PAGE.hero);
  await finger.enter("PlayerMainView", `tabList1.${tab}`);
}

/**
 * Lives longer than a single visit. The weak keys let an entry go when its finger is no longer
 * used.
 */
const spentOnTalents = new WeakMap<Finger, number>();

/** Only a part of the stamina may go to talents, because the furnace needs most of it. */
const mayLearn = (finger: Finger) =>
  hasRedDot("V_Talent_upgrade_1")() &&
  (spentOnTalents.get(finger) ?? 0) <
    TALENT_SHARE * incomeBetween("stamina", 0, ModelManager.ChapterModel.ChapterMaxId - 1);

const canSign = () => canPay([ModelManager.ContractModel.priceOf(1)]);

/** The war banner's bonuses. The server refuses to lock all of them. */
async function lockTheBest(finger: Finger) {
  const entries = ModelManager.ContractModel.entriesOf(1);
  // The highest values come first, and at least one entry stays out. Three matching entries with
  // 5, 9 and 7 give 9 and 7.
  const kept = entries
    .filter(({ attrId }) => attrId === FightAttrType.attackPercent || attrId === FightAttrType.hpPercent)
    .sort((a, b) => b.value - a.value)
    .slice(0, entries.length - 1);
  // Unlocks first, then locks. With A and B of three locked and A and C wanted, locking C first
  // would lock all three for a moment.
  for (const locks of [false, true])
    for (const entry of entries)
      if (kept.includes(entry) === locks && !!entry.isLock !== locks)
        await finger.tap("ContractView", `list.${entry.pos - 1}.lock`);
}

const pillCost = () => [{ type: GameResType.Item, code: DynamicConfigData.t_HeroConst[0].item, amount: 1 }];

export const hero: Routines = {
  grade: {
    serves: ["MainTaskLevel"],
    every: MINUTE,
    isDue: hasRedDot("M_Grade"),
    async run(finger) {
      const { GradeModel } = ModelManager;
      await finger.enter(HOME, "titlePanel");
      // `row` is the task's index in the model, so the window must list the tasks in the same
      // order.
      for (const [row, task] of GradeModel.tasks.entries()) {
        if (GradeModel.records.stateOf(task) !== TaskState.Ready) continue;
        await finger.tap("GradeView", `taskList.${row}`);
        await returnToWindow(finger, "GradeView");
      }
      if (hasRedDot("M_Grade_up")()) await finger.enter("GradeView", "btn_upgrade");
    },
  },

  training: {
    serves: ["AttrLevel"],
    every: 30,
    isDue: nextTraining,
    async run(finger) {
      if (!finger.see(HOME, "trainPanel")) await finger.enter(HOME, "btn_train");
      // Once the main task is finished, `nextTraining` would go on until the gold is spent.
      const isAsked = !!taskOf("AttrLevel");
      // Training for a task ends with the task. Without one it goes on until `nextTraining` finds
      // nothing to pay for, or until such a task appears.
      for (
        let training = nextTraining();
        training && isAsked === !!taskOf("AttrLevel");
        training = nextTraining()
      ) {
        const card = `trainPanel.training.attUpItem_${training.id}.btn_upgrade`;
        // With 50 affordable levels or more the button is held, with 49 it is tapped.
        await finger.touch(
          () => finger.see<string, string>(HOME, card),
          card,
          training.affordableLevels(HOLD_LEVELS) === HOLD_LEVELS ? 1 : 0,
        );
      }
    },
  },

  skills: {
    module: "SkillEquip",
    every: MINUTE,
    isDue: hasRedDot("M_SKILL_equip", "M_SkillStrengthAll"),
    async run(finger) {
      await heroPage(finger, 1);
      await finger.tapWhileRed("SkillEquipView", "btn_strengthAll", () =>
        returnToWindow(finger, "PlayerMainView"),
      );
      await finger.enter("SkillEquipView", "btn_autoEquip");
    },
  },

  career: {
    module: "Career",
    serves: ["CareerStage"],
    every: MINUTE,
    isDue: hasRedDot("M_CareerUpgrade"),
    async run(finger) {
      await heroPage(finger, 0);
      await finger.enter("CareerInfoView", "btnup");
      // The window's name is known only at run time, so the type arguments accept plain strings
      // here.
      await finger.enter<string, string>(topWindow(), "btnselect");
      await finger.enter("AlertView", "yesBtn");
    },
  },

  talents: {
    module: "Talent",
    serves: ["GamePlayJoin"],
    every: 3 * MINUTE,
    isDue: mayLearn,
    async run(finger) {
      await heroPage(finger, 0);
      await finger.enter("CareerInfoView", "btn_talent");
      while (mayLearn(finger)) {
        const before = finger.client.money("Talent");
        await finger.enter("TalentView", "talentWin.btnPanel.btn_upgrade");
        // Counts what the tap has cost: 100 before and 90 after give 10. Income in the meantime
        // can hide the cost, so 105 after gives 1, not -5, and the sum still rises until
        // `mayLearn` ends the loop.
        spentOnTalents.set(
          finger,
          (spentOnTalents.get(finger) ?? 0) + Math.max(1, before - finger.client.money("Talent")),
        );
      }
    },
  },

  highTalents: {
    module: "Talent_High",
    every: 15 * MINUTE,
    isDue: hasRedDot("V_Talent_upgrade_2"),
    async run(finger) {
      await heroPage(finger, 0);
      await finger.enter("CareerInfoView", "btn_talent");
      await finger.enter("TalentView", "talentWin.btn_tab2");
      for (let taps = 0; taps < 10 && hasRedDot("V_Talent_upgrade_2")(); taps++)
        await finger.enter("TalentView", "talentWin.btnPanel.btn_upgrade");
    },
  },

  role: {
    module: "Career",
    every: 15 * MINUTE,
    isDue: () => canPay(pillCost()),
    async run(finger) {
      const ROLES = "PlayerUpgradeView";
      await heroPage(finger, 0);
      await finger.enter("CareerInfoView", "btn_role");
      await finger.enter("PlayerRoleView", "btn_upgrade");
      for (let times = 0; times < 20 && canPay(pillCost()); times++) {
        const button = finger.see(ROLES, "btn_upgrade");
        // Held for 2, so that one round can use several pills.
        if (button) await finger.touch(() => button, "the hero's pills", 2);
        else if (finger.see(ROLES, "btn_stage")) {
          await finger.enter(ROLES, "btn_stage");
          await finger.enter("PlayerRoleStageView", "btn_stage");
        }
        await returnToWindow(finger, ROLES);
        // Goes on if the upgrade button was there before or has come back, as after a new stage.
        // If it is missing both times, another round would bring nothing.
        if (!finger.see(ROLES, "btn_upgrade") && !button) break;
      }
    },
  },

  elixirs: {
    module: "ElixirView",
    serves: ["ItemCost"],
    every: 10 * MINUTE,
    isDue: hasRedDot("M_ELIXIR"),
    async run(finger) {
      await heroPage(finger, 2);
      await finger.enter("ElixirView", "btn_OneKey");
    },
  },

  breakthrough: {
    module: "PullThrough",
    serves: ["ItemCost"],
    every: 5 * MINUTE,
    isDue: hasRedDot("M_PULLTHROUGH"),
    async run(finger) {
      await heroPage(finger, 3);
      // Upgrades come before the breakthrough, each until its dot is out.
      await finger.tapWhileRed("PullThroughView", "btn_upgrade");
      await finger.tapWhileRed("PullThroughView", "btn_breakthrough", () =>
        returnToWindow(finger, "PlayerMainView"),
      );
    },
  },

  contract: {
    module: "Contract",
    serves: ["ContractPray"],
    every: 15 * MINUTE,
    isDue: canSign,
    async run(finger) {
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_guild");
      await returnToWindow(finger, "ContractView");
      for (const row of finger.find("ContractView", "list").getRows())
        if (row.pageOf("stateCtrl") === "ready") await finger.touch(() => row, "an empty line of the banner");
      for (let times = 0; times < 30 && canSign(); times++) {
        // A new draw can change the entries, so the locks are chosen again before each one.
        await lockTheBest(finger);
        await finger.tap("ContractView", "btn_do");
        if (finger.client.isSeen("AlertView")) await finger.enter("AlertView", "yesBtn");
      }
    },
  },

  mine: {
    module: "Mine",
    serves: ["MineDepth"],
    every: HOUR,
    // The dot alone is reason enough; for the main task the player needs at least one shovel as
    // well.
    isDue: () => hasRedDot("M_MINE_itemFull")() || (taskOf("MineDepth") && toolCount(SHOVEL) > 0),
    async run(finger) {
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_midao");
      await returnToWindow(finger, "MineView");
      await digWithFinger(finger.client, MAX_BLOWS, [SHOVEL, ROCKET, BOMB]);
    },
  },

  research: {
    module: "Research",
    serves: ["BeginResearchCount"],
    every: MINUTE,
    isDue: hasRedDot("V_Research_Upgrade"),
    async run(finger) {
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_xiulian");
      await returnToWindow(finger, "ResearchView");
      await finger.enter("ResearchView", "showItemPanel.btn_upgrade");
    },
  },
};
