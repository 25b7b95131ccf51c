import { Controller, Dispatcher, ViewManager } from "#core";
import {
  ConstConfiger,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  startGuide,
  startGuideOnce,
} from "#game";
import type { GuideRequest } from "./guideTableTypes";

declare global {
  interface EventNames {
    /** Requests a guide. Nothing happens if no guide has this name. */
    guide_open: [request: GuideRequest];
    /** Starts the guide "pushmapmd" without the usual checks. For patch scripts, which must also add that guide. */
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

/**
 * Decides which of the requested guides start, which wait and which are dropped. Strong guides block other taps; weak
 * guides are only hints.
 */
export class GuideController extends Controller {
  /** Further requests for these guides are ignored, except those with `gRepeat`. */
  private readonly guideOnce = new Set<string>();
  /** Requested before the home screen was open; repeated when it opens. */
  private readonly early: GuideRequest[] = [];

  guide_open(_event: string, request: GuideRequest) {
    // Wait for the home screen: it first resumes a guide that the last logout interrupted.
    const home = ViewManager.getView("MainUIView");
    if (!home) return void this.early.push(request);
    if (!home.inited) return home.whenBuilt(() => Dispatcher.dispatchEvent("guide_open", request));
    const model = ModelManager.GuideModel;
    const { guideName, gRepeat } = request;
    if (!gRepeat && (this.guideOnce.has(guideName) || model.isSwitchedOff || isAlreadyDone[guideName]?.()))
      return;
    if (!model.guide_AllConfig[guideName] || disturbsFurnace(guideName)) return;
    const isStrong = !model.getGuideIndexConfigByInfo(request)?.isWeak;
    const canStart = !model.isBusy;
    // Each further request would ask the server whether the player has seen the guide, and some hints are requested
    // with every change of the bag. Repeated hints (`gRepeat`) don't ask the server.
    if (isStrong || (canStart && !gRepeat)) this.guideOnce.add(guideName);
    if (canStart) return model.startGuideByInfo(request);
    // A hint that runs only once may replace a repeated one, which can be requested again.
    const running = ViewManager.getView("GuideView");
    if (!isStrong && (gRepeat || !running || !running._args.gRepeat)) return;
    model.enqueue(request);
    if (model.curData?.isWeak) ViewManager.close("GuideView");
  }

  guide_first() {
    if (ViewManager.isOpenView("GuideView") || !ViewManager.isOpenView("MainUIView")) return;
    Dispatcher.dispatchEvent("TransitionDegree_close");
    ModelManager.GuideModel.resume();
    for (const request of this.early.splice(0)) Dispatcher.dispatchEvent("guide_open", request);
    this.startPostponed();
  }

  module_open(_event: string, moduleId: number) {
    this.startIfPossible(moduleOpenGuide[moduleId]);
  }

  pack_item_change() {
    this.startPostponed();
  }

  private startPostponed() {
    for (const guideName of ModelManager.GuideModel.postponed) this.startIfPossible(guideName);
  }

  private startIfPossible(guideName = "") {
    const { GuideModel } = ModelManager;
    if (hasItemsFor[guideName]?.() === false) return GuideModel.postpone(guideName);
    GuideModel.postponed.delete(guideName);
    startGuideOnce(guideName);
  }

  /** Some tasks have a second hint, which suggests the furnace's automatic mode while that is off. */
  guide_taskHint(_event: string, name: string) {
    const { GuideModel } = ModelManager;
    const automatic = `moduleOpen_${ModuleId.StoveAuto.id}_${name}`;
    const suggestsAutoMode = GuideModel.guide_AllConfig[automatic] && couldFurnaceWork();
    GuideModel.endHint();
    startGuide(suggestsAutoMode ? automatic : name);
  }

  guide_doGuideFunc(_event: string, command: string) {
    ModelManager.GuideModel._doGuideFunc(command);
  }

  pushMap_specificguidancepoint() {
    ViewManager.open("GuideView", { guideName: "pushmapmd" });
  }
}

/** `taskGot15` shows the furnace's first upgrade. Later it would lead to the next one, which is too expensive. */
const isAlreadyDone: Partial<Record<string, () => boolean>> = {
  taskGot15: () => ModelManager.EquipModel.furnaceLevel.level > 1,
};

const ENOUGH_FOR_A_RUN = 20;

function couldFurnaceWork() {
  const stamina = Number(ModelManager.PlayerModel.getMoneyByType(MoneyType.Talent));
  const isIdle = ModuleUtil.isOpen(ModuleId.StoveAuto.id) && ModelManager.EquipModel.refining === "off";
  return isIdle && stamina >= ENOUGH_FOR_A_RUN;
}

const hasTickets = (kind: "skillSummonCost" | "petSummonCost") => {
  const { summonCost, [kind]: ticket } = DynamicConfigData.t_SummonConst[0];
  return ModelManager.PackModel.getItemsFromAllPackByCode(ticket) >= summonCost;
};

/** The tickets for the first summons are rewards of main tasks, which some players claim late. */
const hasItemsFor: Partial<Record<string, () => boolean>> = {
  skillLock: () => hasTickets("skillSummonCost"),
  petLock: () => hasTickets("petSummonCost"),
};

const disturbsFurnace = (guideName: string) =>
  ModelManager.EquipModel.refining !== "off" &&
  ConstConfiger.getValueArrayByKey("StoveIgnoreGuide").includes(guideName);
