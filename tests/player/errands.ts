/**
 * All that the simulated player sets out to do, the most pressing first. Each errand begins on the home screen and may end
 * anywhere. A feature that a player should use gets an entry here.
 */
import {
  DynamicConfigData,
  FightAttrType,
  ModelManager,
  ModuleId,
  type ModuleName,
  ModuleUtil,
  qualityOfPiece,
  RecordType,
  RedManager,
  SummonType,
} from "#game";
import { UIList } from "#uikit";
import { furnaceChapter, TALENT_SHARE, taskAfter } from "../../sandbox/balance";
import { levelCopies } from "../../sandbox/features/Copy/copies";
import { DailyState } from "../../src/GamePackage/Game/Modules/DailyTask/DailyTaskModel";
import { GradeTaskState } from "../../src/GamePackage/Game/Modules/Grade/GradeModel";
import { Course } from "../../src/GamePackage/Game/Modules/PlayerRole/Training/Course";
import { SummonTimesNeed } from "../../src/GamePackage/Game/Modules/Summon/batches";
import { MINUTE } from "../visitor/Visitor";
import { backTo } from "./answers";
import { type Finger, isRed, PAGE, topWindow } from "./Finger";

export interface Errand {
  /** It waits for this module. */
  module?: ModuleName;
  /** The kinds of main task that it gets done. A task that no errand serves is left to its hand. */
  serves?: (keyof typeof RecordType)[];
  /** Seconds after which it is looked at again; sooner while it serves the task. */
  every: number;
  /**
   * Only the truthiness of the answer counts, so an entry can return a control, a task or a course
   * that it found, and undefined when there is nothing to do.
   */
  isDue(finger: Finger): unknown;
  run(finger: Finger): Promise<unknown>;
}

const HOME = "MainUIView";
const DOOR = {
  idle: "MainUIMutual.list_fixed.0",
  preview: "MainUIMutual.list_center.0",
  dailyTasks: "MainUIMutual.list_showMutual.0",
} as const;

/**
 * Returns a check instead of an answer, so the table of errands can be built on loading while the
 * red dots are read at each call. One lit key is enough. Code that wants the answer at once calls
 * the result straight away, as in `red("M_WIKI")()`.
 */
const red =
  (...keys: string[]) =>
  () =>
    keys.some((key) => RedManager.getTips(key));

/** The main task, while it is of this kind and not done. */
export function taskOf(kind: keyof typeof RecordType) {
  // Hands back the task itself, so that callers can read `p1` from it. A finished task gives
  // undefined and so stops steering what the player does, even before its reward is collected.
  const { task, isFinished } = ModelManager.MainTaskModel;
  return task?.recordType === RecordType[kind] && !isFinished ? task : undefined;
}

/** What a player gets for their gold in training, beside the other courses; attack counts most. */
const LIKING: Partial<Record<FightAttrType, number>> = { [FightAttrType.attack]: 1.5, [FightAttrType.hp]: 1 };

/** The task's course, or else the best bargain. Gold is saved while the task wants it for the furnace. */
function nextCourse() {
  // Training stops completely while the furnace task is open and `upTime` isn't set; as soon as it
  // is set, gold may be spent on courses again.
  if (taskOf("FurnaceLevel") && !ModelManager.EquipModel.getFurnaceInfo().upTime) return undefined;
  const asked = taskOf("AttrLevel")?.p1;
  // Weighs the cost by the liking, and the lowest result wins. Attack for 300 gold counts as 200,
  // hit points for 210 as 210, and any other course for 150 as 300, so attack is chosen although
  // it costs the most.
  const price = (course: Course) => Number(course.getCostGold()) / (LIKING[course.id] ?? 0.5);
  const [best] = (asked ? [asked] : [1, 2, 3, 4, 5, 6, 7, 8])
    .map((id) => new Course(id))
    .filter(({ lock, levelsLeft }) => !lock && levelsLeft > 0)
    .sort((a, b) => price(a) - price(b));
  // Only the best course is tried. If the gold doesn't reach for it, nothing is trained and the
  // gold adds up, instead of going to a worse bargain. A task's course that is locked or has no
  // levels left also ends up here as undefined.
  return best?.affordable(1) ? best : undefined;
}

/** The quality from which a piece is looked at: that of the middling one that is worn, as far as the furnace's filter goes. */
function worthALook() {
  const worn = Object.values(ModelManager.EquipModel.wearEquip).flatMap((piece) =>
    piece ? qualityOfPiece(piece) : [],
  );
  // Takes the middle of the sorted qualities, and the upper one of the two middles for an even
  // number: 2, 3, 4, 6 gives index 2 and so 4. With nothing worn the result is NaN, which compares
  // as not greater than anything, so the caller leaves the filter as it is.
  return Math.min(10, worn.sort((a, b) => a - b)[Math.floor(worn.length / 2)]);
}

/**
 * Builds the errand for one kind of summon. The three checks are closures that run when the errand
 * is looked at, which is why they may use `SPARE_DIAMONDS` although it is declared further down.
 */
function summoning(type: SummonType.Skill | SummonType.Pet, module: ModuleName): Errand {
  const isPaid = () => ModelManager.SummonModel.getCostList(type, SummonTimesNeed.One).des === "";
  const isAsked = () => taskOf("SummonCount")?.p1 === type;
  const isRich = (finger: Finger) => finger.client.money("Diamond") > SPARE_DIAMONDS;
  return {
    module,
    serves: ["SummonCount"],
    every: MINUTE,
    isDue: (finger) => isPaid() || isAsked() || isRich(finger),
    async run(finger) {
      await finger.page(PAGE.shop);
      // The summons may already be showing when the page opens, and then the tab needs no tap.
      if (!finger.client.isSeen("SummonView")) await finger.enter("SummonMainView", "tabBar.0");
      await finger.tap("SummonView", `btn_type${type}`);
      // The first summon is made in any case, since the errand may be due for the task or for
      // spare diamonds. It is repeated only while `isPaid` holds, so being rich alone buys one
      // summon in each run.
      do {
        await finger.enter("SummonView", "btn_summon1");
        if (finger.client.isSeen("AlertView")) await finger.enter("AlertView", "yesBtn");
        await backTo(finger, "SummonMainView");
      } while (isPaid());
    },
  };
}

/** Diamonds beyond these buy summons. */
const SPARE_DIAMONDS = 1000;

/**
 * Builds the errand for one of three features whose screens are named alike, from `kind`:
 * "HiddenWeapons" leads to the red dot `M_HiddenWeapons_tab1`, then to `HiddenWeaponsUpgradeView`,
 * and back to `HiddenWeaponsView` after each tap. `place` is the number of its button on the home
 * screen.
 */
function feeding(
  kind: "Mount" | "HiddenWeapons" | "BackDecoration",
  place: 1 | 2 | 3,
  serves: keyof typeof RecordType,
): Errand {
  // The mount's keys are written in capitals, so its prefix can't be derived from `kind` like the
  // others.
  const prefix = kind === "Mount" ? "M_MOUNT" : `M_${kind}`;
  return {
    module: kind,
    serves: [serves],
    every: 2 * MINUTE,
    isDue: red(`${prefix}_tab1`),
    async run(finger) {
      await finger.enter(HOME, `equipPanel.mainEquipBigItem${place}`);
      const page = `${kind}UpgradeView` as const;
      // The view's name is put together at run time, so the type arguments are widened to plain
      // strings here and in the next two calls.
      await finger.tapWhileRed<string, string>(page, "btn_use", () => backTo(finger, `${kind}View`));
      await finger.tapWhileRed<string, string>(page, "btn_onkey", () => backTo(finger, `${kind}View`));
      await finger.tapWhileRed<string, string>(page, "btn_upstar", () => backTo(finger, `${kind}View`));
    },
  };
}

function clearing({ id, module }: (typeof levelCopies)[number]): Errand {
  return {
    module,
    serves: ["CopyLevel"],
    every: 4 * MINUTE,
    isDue: () => ModelManager.CopyModel.hasTicket(id, false),
    async run(finger) {
      await finger.page(PAGE.copies);
      // Both lookups are functions, so that each try searches the rows as they are at that moment
      // and doesn't hold on to controls from before the page was shown.
      const rows = () => finger.client.find("MainUICopyView", "list_copy").getRows();
      const row = () => rows().find(({ ui }) => ui.txt_name.text === DynamicConfigData.t_CopyConst[id].name);
      // `find` is reached only once the view is seen; until then the lookup gives undefined. The
      // row is recognised by the name it displays, because its position in the list isn't known
      // here.
      await finger.touch(
        () => (finger.client.isSeen("MainUICopyView") ? row()?.ui.btn_enter : undefined),
        `copy ${id}`,
      );
      await finger.wait();
      await finger.enter("CopyEnterView", "copyEnter.btn_enter");
    },
  };
}

/**
 * The order of the entries is their priority. JavaScript keeps the insertion order only for keys
 * that aren't whole numbers, so the copies are entered as `copy1` rather than `1`, which would
 * move ahead of all the others.
 */
export const errands: Record<string, Errand> = {
  task: {
    every: 0,
    isDue: (finger) => ModelManager.MainTaskModel.isFinished && finger.see(HOME, "taskPanel"),
    run: (finger) => finger.enter(HOME, "taskPanel"),
  },

  grade: {
    serves: ["MainTaskLevel"],
    every: MINUTE,
    isDue: red("M_Grade"),
    async run(finger) {
      const { GradeModel } = ModelManager;
      await finger.enter(HOME, "titlePanel");
      // The position of a task in the model is also its row in the list, so unfinished tasks are
      // skipped without losing count.
      for (const [row, task] of GradeModel.tasks.entries()) {
        if (GradeModel.getTaskState(task) !== GradeTaskState.Finished) continue;
        await finger.tap("GradeView", `taskList.${row}`);
        await backTo(finger, "GradeView");
      }
      if (red("M_Grade_up")()) await finger.enter("GradeView", "btn_upgrade");
    },
  },

  furnaceLevel: {
    serves: ["FurnaceLevel"],
    every: 20,
    // The first level is its guide's.
    isDue: () =>
      red("M_StoveUp")() && ModelManager.MainTaskModel.getCurMainTaskId() > taskAfter(furnaceChapter(2)) - 1,
    async run(finger) {
      await finger.enter(HOME, "equipMakeItem.equipMakeLevelBtn");
      // Both buttons are on the same view, and each is tapped only as long as it is red, so either
      // step may turn out to do nothing.
      await finger.tapWhileRed("StoveUpgradeView", "btn_Buy");
      await finger.tapWhileRed("StoveUpgradeView", "btnUp");
    },
  },

  training: {
    serves: ["AttrLevel"],
    every: 30,
    isDue: nextCourse,
    async run(finger) {
      if (!finger.see(HOME, "trainPanel")) await finger.enter(HOME, "btn_train");
      // The course is chosen anew after every tap, since a level changes both the gold left and
      // the prices. The loop ends when the best course can't be paid for.
      for (let course = nextCourse(); course; course = nextCourse())
        await finger.tap<string, string>(HOME, `trainPanel.training.attUpItem_${course.id}.btn_upgrade`);
    },
  },

  skillSummons: summoning(SummonType.Skill, "Summon_Skill"),
  petSummons: summoning(SummonType.Pet, "Summon_Pet"),

  skills: {
    module: "SkillEquip",
    every: MINUTE,
    isDue: red("M_SKILL_equip", "M_SkillStrengthAll"),
    async run(finger) {
      await finger.page(PAGE.hero);
      await finger.enter("PlayerMainView", "tabList1.1");
      await finger.tapWhileRed("SkillEquipView", "btn_strengthAll", () => backTo(finger, "PlayerMainView"));
      await finger.enter("SkillEquipView", "btn_autoEquip");
    },
  },

  pets: {
    module: "Pet",
    every: MINUTE,
    isDue: red("M_Pet_equip", "M_PetStrengthAll"),
    async run(finger) {
      await finger.page(PAGE.pets);
      await finger.enter("PetMainPageView", "tabList1.0");
      await finger.tapWhileRed("PetMainView", "btn_strengthAll", () => backTo(finger, "PetMainPageView"));
      await finger.enter("PetMainView", "btn_equipAll");
    },
  },

  handbook: {
    module: "Wiki",
    every: 3 * MINUTE,
    isDue: red("M_WIKI"),
    async run(finger) {
      await finger.page(PAGE.pets);
      await finger.enter("PetMainPageView", "tabList1.1");
      // Both tabs are worked through before the resonance is checked, so a dot that lights up
      // because of an upgrade is still noticed in the same run.
      for (const tab of [0, 1]) {
        await finger.enter("WikiView", `tabList.${tab}`);
        await finger.tapWhileRed("WikiView", "list.0.btn_upgrade");
      }
      if (!red("M_WIKI_Resonance")()) return;
      await finger.enter("WikiView", "btn_resonance");
      await finger.enter("WikiResonanceView", "btn_do");
    },
  },

  career: {
    module: "Career",
    serves: ["CareerStage"],
    every: MINUTE,
    isDue: red("M_CareerUpgrade"),
    async run(finger) {
      await finger.page(PAGE.hero);
      await finger.enter("PlayerMainView", "tabList1.0");
      await finger.enter("CareerInfoView", "btnup");
      // The window that opens here has no fixed name in this code, so whichever is on top is used.
      await finger.enter<string, string>(topWindow(), "btnselect");
      await finger.enter("AlertView", "yesBtn");
    },
  },

  talents: {
    module: "Talent",
    every: 5 * MINUTE,
    isDue: red("M_TALENT"),
    async run(finger) {
      await finger.page(PAGE.hero);
      await finger.enter("PlayerMainView", "tabList1.0");
      await finger.enter("CareerInfoView", "btn_talent");
      // Most of the stamina is for the furnace.
      const kept = (1 - 2 * TALENT_SHARE) * finger.client.money("Talent");
      // `kept` is worked out once, before the first tap; inside the loop it would shrink along
      // with the money and never stop the spending. With a share of 0.1 and 500 at the start, taps
      // go on until no more than 400 is left. The limit of 30 ends the loop if the dot stays lit.
      for (let taps = 0; taps < 30 && red("M_TALENT")() && finger.client.money("Talent") > kept; taps++)
        await finger.enter("TalentView", "talentWin.btnPanel.btn_upgrade");
    },
  },

  mount: feeding("Mount", 1, "MountLevel"),
  hiddenWeapon: feeding("HiddenWeapons", 2, "HiddenWeaponsLevelCount"),
  backDecoration: feeding("BackDecoration", 3, "BackLevelCount"),

  contract: {
    module: "Contract",
    serves: ["ContractPray"],
    every: 15 * MINUTE,
    isDue: (finger) => finger.client.money("Contract") > 0,
    async run(finger) {
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_guild");
      await backTo(finger, "ContractView");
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
      await backTo(finger, "ResearchView");
      await finger.enter("ResearchView", "showItemPanel.btn_upgrade");
    },
  },

  idleReward: {
    module: "HangUp",
    serves: ["GetHangReward"],
    every: 10 * MINUTE,
    isDue: (finger) => finger.see(HOME, DOOR.idle),
    async run(finger) {
      await finger.enter(HOME, DOOR.idle);
      await finger.enter("HangUpView", "win.btn_ok");
    },
  },

  dailyTasks: {
    module: "DailyTask",
    every: 3 * MINUTE,
    isDue: red("V_DAILY_TASK"),
    async run(finger) {
      const { DailyTaskModel: model } = ModelManager;
      await finger.enter(HOME, DOOR.dailyTasks);
      // Looks at the first row each time, relying on a collected task to leave the top of the
      // list. `rows` allows no more taps than there were tasks, and it also keeps an empty list
      // from being read.
      for (
        let rows = model.tasks.length;
        rows > 0 && model.stateOf(model.tasks[0]) === DailyState.Ready;
        rows--
      ) {
        await finger.tap("DailyTaskView", "win.taskList.0.buttons.btn_get");
        await backTo(finger, "DailyTaskView");
      }
      // `findIndex` gives -1 when no chest is ready. Only the first ready one is tapped in a run.
      const chest = model.chests.findIndex((one) => model.getActiveRewardState(one) === DailyState.Ready);
      if (chest >= 0) await finger.enter("DailyTaskView", `win.rewardlist.${chest}`);
    },
  },

  preview: {
    every: 3 * MINUTE,
    isDue: (finger) => isRed(finger.see(HOME, DOOR.preview)),
    async run(finger) {
      await finger.enter(HOME, DOOR.preview);
      await finger.enter("FuncPreviewView", "funcList.0.btn_collect");
    },
  },

  ...Object.fromEntries(levelCopies.map((copy) => [`copy${copy.id}`, clearing(copy)])),

  tower: {
    module: "Pata",
    serves: ["GamePlayJoin"],
    every: 3 * MINUTE,
    // Nothing announces that a floor can be won, so the tower is tried each time that `every`
    // allows.
    isDue: () => true,
    async run(finger) {
      const { PataModel } = ModelManager;
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_pata");
      await finger.tapWhileRed("PataView", "btnList.1", () => backTo(finger, "PataView"));
      // Goes on only after a win, and for three floors at most. At level 41 `floor` becomes 41; a
      // win raises the level to 42 and the loop continues, while after a loss 41 is not below 41
      // and it stops.
      for (let floors = 0, floor = 0; floors < 3 && floor < PataModel.getPataLevel(); floors++) {
        floor = PataModel.getPataLevel();
        await finger.enter("PataView", "btn_go");
        // An empty first place in the team is filled from the top of the list before the fight is
        // started.
        if (finger.client.find("PataTeamView", "hero1").pageOf("c1") === "empty")
          await finger.tap("PataTeamView", "teamList.0");
        await finger.enter("PataTeamView", "btn_go");
        await backTo(finger, "PataView");
      }
    },
  },

  boss: {
    serves: ["ChapterPass"],
    every: 45,
    isDue: (finger) => finger.see(HOME, "MainUIChapter.com_title.btn_boss"),
    run: (finger) => finger.tap(HOME, "MainUIChapter.com_title.btn_boss"),
  },

  automaticRefining: {
    module: "StoveAuto",
    serves: ["FurnaceEquipTimes", "FurnaceSellEquip", "PlayerLevel"],
    every: 10,
    // At least 20 must be in hand before a run is started, and a run that is already going is left
    // alone.
    isDue: (finger) => !ModelManager.StoveModel.isAutoRunning && finger.client.money("Talent") >= 20,
    async run(finger) {
      await finger.enter(HOME, "equipMakeItem.btnAutoStove");
      // Pieces that wait come first.
      if (!finger.client.isSeen("StoveAutoEquipView")) return;
      const box = finger.client.find("StoveAutoEquipView", "comboBox5");
      if (isRed(box)) {
        await finger.enter("StoveAutoEquipView", "comboBox5");
        const entries = box.dropdown?.getChild("list");
        // Looked up again at each try, because the entries exist only once the box has been
        // opened. The row is found by its text, and the `instanceof` check narrows the general
        // child to a list.
        const advised = () =>
          entries instanceof UIList
            ? entries.children.find(({ text }) => text?.includes(DynamicConfigData.Desc.stove_advised))
            : undefined;
        await finger.touch(advised, "the advised batch");
      }
      const plainest = worthALook();
      // The filter is only ever raised, never lowered. Qualities count from 1 and rows from 0, so
      // quality 4 is row 3.
      if (plainest > ModelManager.StoveModel.autoInfo.autoQuality) {
        await finger.enter("StoveAutoEquipView", "colorSelButton");
        await finger.tap("StoveAutoEquipView", `colorSePanel.list.${plainest - 1}`);
      }
      await finger.enter("StoveAutoEquipView", "btn_Get");
    },
  },

  refining: {
    serves: ["FurnaceEquipTimes", "FurnaceSellEquip", "PlayerLevel"],
    every: 4,
    // Two cases make this due: a piece is waiting for a decision, or the automatic furnace isn't
    // open yet and there is something to spend. Once it is open, only waiting pieces lead here.
    isDue: (finger) =>
      finger.see(HOME, "equipMakeItem.equipWaitLookBtn") ||
      (!ModuleUtil.moduleOpen(ModuleId.StoveAuto.id, false) && finger.client.money("Talent") > 0),
    async run(finger) {
      await finger.tap(HOME, "equipMakeItem.equipMakeBtn");
      await finger.wait(2);
    },
  },
};
