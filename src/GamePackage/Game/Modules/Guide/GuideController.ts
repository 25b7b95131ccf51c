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
    /**
     * Starts the guide "pushmapmd" at once, without the checks that other guides have to pass. Only patch scripts raise
     * this event. They must also add the guide, because the game has none of this name.
     */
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
  /**
   * Names of guides whose further requests are ignored: guides that block other taps, once requested; hints, once the
   * server was asked whether the player has already seen them.
   */
  private readonly guideOnce = new Set<string>();
  /** Guide requests that came before the home screen was open. They are repeated when it opens. */
  private readonly early: GuideRequest[] = [];

  guide_open(_event: string, request: GuideRequest) {
    // If a guide is requested before the main screen is built, the request waits. A guide that the player had not
    // finished at the last logout is continued first.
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
    // Remember the guide, so that further requests for it are ignored: each would ask the server whether the player has
    // seen the guide, and some hints are requested with every change of the bag. Repeated hints (`gRepeat`) don't ask
    // the server, so they aren't remembered.
    if (isStrong || (canStart && !gRepeat)) this.guideOnce.add(guideName);
    if (canStart) return model.startGuideByInfo(request);
    // Another guide is running or about to start, so a strong guide is queued. A weak guide is dropped instead, unless
    // it runs only once and the running guide is a repeated hint. If the running guide is weak, it closes, so that the
    // queued guide can start.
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

/**
 * For some guides: whether the player has already done what the guide shows, so that it isn't started. `taskGot15`
 * shows the furnace's first upgrade. After that upgrade it would lead to the next one, which is too expensive.
 */
const isAlreadyDone: Partial<Record<string, () => boolean>> = {
  taskGot15: () => ModelManager.EquipModel.furnaceLevel.level > 1,
};

/** Stamina from which the hint suggests starting the furnace's automatic mode. */
const ENOUGH_FOR_A_RUN = 20;

function couldFurnaceWork() {
  const stamina = Number(ModelManager.PlayerModel.getMoneyByType(MoneyType.Talent));
  const isIdle = ModuleUtil.isOpen(ModuleId.StoveAuto.id) && !ModelManager.EquipModel.isRefining;
  return isIdle && stamina >= ENOUGH_FOR_A_RUN;
}

const hasTickets = (kind: "skillSummonCost" | "petSummonCost") => {
  const { summonCost, [kind]: ticket } = DynamicConfigData.t_SummonConst[0];
  return ModelManager.PackModel.getItemsFromAllPackByCode(ticket) >= summonCost;
};

/**
 * For each guide that needs tickets: whether the player has enough. Tickets for the first summons come from a task,
 * which some players skip.
 */
const hasItemsFor: Partial<Record<string, () => boolean>> = {
  skillLock: () => hasTickets("skillSummonCost"),
  petLock: () => hasTickets("petSummonCost"),
};

/** Whether the furnace is working automatically, and the guide would only lead the player to it. */
const disturbsFurnace = (guideName: string) =>
  ModelManager.EquipModel.isRefining &&
  ConstConfiger.getValueArrayByKey("StoveIgnoreGuide").includes(guideName);
