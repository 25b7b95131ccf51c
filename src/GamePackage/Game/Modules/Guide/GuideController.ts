import { Controller, Dispatcher, ViewManager } from "#core";
import {
  ConstConfiger,
  DynamicConfigData,
  isFurnaceAtWork,
  ModelManager,
  ModuleId,
  MoneyType,
  startGuideOnce,
} from "#game";
import type { GuideRequest } from "./records";

declare global {
  interface EventNames {
    /** Asks for a guide. A name that no guide has starts nothing. */
    guide_open: [request: GuideRequest];
    /** Starts its guide at once, whatever the rules say. */
    pushMap_specificguidancepoint: [];
  }
}

const moduleOpenGuide: Partial<Record<number, string>> = {
  [ModuleId.SkillEquip.id]: "skillLock",
  [ModuleId.SkillEquip2.id]: "skillEquipLock",
  [ModuleId.Talent.id]: "Talent",
  [ModuleId.Pet.id]: "petLock",
  [ModuleId.Copy_1.id]: "copyLock",
  [ModuleId.Copy_2.id]: "coinLock",
  [ModuleId.Copy_3.id]: "fightLock",
  [ModuleId.Mine.id]: "mineLock",
  [ModuleId.SpeedPrivilege.id]: "speed",
  [ModuleId.Pata.id]: "tower",
};

/** Who has more crystals than this, and the first research below this level, is shown where they go. */
const RESEARCH = { id: 101, level: 2, crystals: 200 };

/** Decides which of the guides that are asked for start, which wait, and which are dropped. */
export class GuideController extends Controller {
  /** The strong guides that were asked for since the login, and the hints that the server was asked about. */
  private readonly guideOnce = new Set<string>();
  /** Asked for by what the login has opened. The login's screens stay until the home screen has been there alone. */
  private readonly early: GuideRequest[] = [];
  /** The lessons of opened modules whose means are still to come. */
  private readonly lacking = new Set<string>();

  guide_open(_event: string, request: GuideRequest) {
    // The parts of the main screen come to life before it does, and the saved guide goes first.
    const home = ViewManager.getView("MainUIView");
    if (!home) return void this.early.push(request);
    if (!home.inited) return home.whenBuilt(() => Dispatcher.dispatchEvent("guide_open", request));
    const model = ModelManager.GuideModel;
    const { guideName, gRepeat } = request;
    if (!gRepeat && (this.guideOnce.has(guideName) || model.isSwitchedOff || learntAlone[guideName]?.()))
      return;
    if (!model.guide_AllConfig[guideName] || disturbsFurnace(guideName)) return;
    const isStrong = !model.getGuideIndexConfigByInfo(request)?.isWeak;
    const canStart = !model.isBusy;
    // Some hints are asked for with every change of the bag.
    if (isStrong || (canStart && !gRepeat)) this.guideOnce.add(guideName);
    if (canStart) return model.startGuideByInfo(request);
    // A hint that comes again and again gives way to one that doesn't.
    const running = ViewManager.getView("GuideView");
    if (!isStrong && (gRepeat || !running || !running._args.gRepeat)) return;
    model.infoQueue.push(request);
    if (model.curData?.isWeak) ViewManager.close("GuideView");
  }

  guide_first() {
    if (ViewManager.isOpenView("GuideView") || !ViewManager.isOpenView("MainUIView")) return;
    Dispatcher.dispatchEvent("TransitionDegree_close");
    ModelManager.GuideModel.resume();
    for (const request of this.early.splice(0)) Dispatcher.dispatchEvent("guide_open", request);
  }

  module_open(_event: string, moduleId: number) {
    this.teach(moduleOpenGuide[moduleId]);
  }

  pack_item_change() {
    for (const lesson of this.lacking) this.teach(lesson);
    const level = ModelManager.ResearchModel.getLevelById(RESEARCH.id);
    const crystals = Number(ModelManager.PlayerModel.getMoneyByType(MoneyType.Crystal));
    if (level < RESEARCH.level && crystals > RESEARCH.crystals) startGuideOnce("researchLock");
  }

  private teach(lesson = "") {
    if (hasMeansFor[lesson]?.() === false) return void this.lacking.add(lesson);
    this.lacking.delete(lesson);
    startGuideOnce(lesson);
  }

  guide_doGuideFunc(_event: string, command: string) {
    ModelManager.GuideModel._doGuideFunc(command);
  }

  pushMap_specificguidancepoint() {
    ViewManager.open("GuideView", { guideName: "pushmapmd" });
  }
}

/** Who has been quicker than a lesson could be led to a price that is too high by now. */
const learntAlone: Partial<Record<string, () => boolean>> = {
  taskGot15: () => ModelManager.EquipModel.furnaceLevel.level > 1,
};

const holdsTickets = (kind: "skillSummonCost" | "petSummonCost") => {
  const { summonCost, [kind]: ticket } = DynamicConfigData.t_SummonConst[0];
  return ModelManager.PackModel.getItemsFromAllPackByCode(ticket) >= summonCost;
};

/** A task pays for the first summons. Who wins chapters and leaves the tasks alone would be led to an empty purse. */
const hasMeansFor: Partial<Record<string, () => boolean>> = {
  skillLock: () => holdsTickets("skillSummonCost"),
  petLock: () => holdsTickets("petSummonCost"),
};

/** Some guides would only lead to a furnace that is at work by itself. */
const disturbsFurnace = (guideName: string) =>
  isFurnaceAtWork() && ConstConfiger.getValueArrayByKey("StoveIgnoreGuide").includes(guideName);
