import { Dispatcher, FileCacheManager, ViewManager } from "#core";
import { SDKUtil } from "#login";
import { globals } from "../../../main/globals";
import { DynamicConfigData, textOf } from "../../Configs/DynamicConfigData";
import { ModuleConfiger, type OpenCondition } from "../ConfigReaders/ModuleConfiger";
import { type ModuleEntry, ModuleId } from "../Consts/ModuleId";
import { ActivityMap } from "../FMVC/Core/ActivityMap";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { RedManager } from "../Manager/RedManager";
import { RollTips } from "../UI/RollTips";
import { conditionShare, missingFor, neededFor } from "./openConditions";

declare global {
  interface EventNames {
    module_open: [id: number];
  }
}

type Id = number | string;
type ViewArgs = Record<string, unknown>;

/** Anything with unlock conditions: a module, or a row of a feature's own table. */
export interface Gated {
  condition?: readonly OpenCondition[];
  /** 0, 2 or missing: one condition is enough. Otherwise all must be met. */
  openType?: number;
}

/** Conditions as text; null for none. The second value is -1 if one of them can never be met. */
type Tip = [text: string | null, never?: -1];

/** Table row of a module that is announced when it unlocks. */
interface OpenHint {
  moduleId: number;
  pre: unknown;
  guide: unknown;
}

/** Distribution channel for which `hiddenInReview` applies. */
const reviewedChannel = "dodozeverarad2";
const hiddenInReview = [
  ModuleId.FirstRecharge,
  ModuleId.SevenDaySign,
  ModuleId.HangUp,
  ModuleId.SurpriseGift,
];

/** `activitymark` of activities that are shown together in one window. */
const GROUPED = 2;

/** Tells which modules are unlocked and why others aren't, and opens their screens. */
export class ModuleUtil {
  /** Newly unlocked, and still to be announced. */
  static _needHintDic: OpenHint[] = [];

  private static opened = new Set<number>();
  /** Closed by the server, regardless of the player's progress. */
  private static closed = new Set<number>();
  /** Undefined until the first full check after login. */
  private static locked?: Set<number>;

  static isOpen(id: number) {
    return ModuleUtil.moduleOpen(id, false);
  }

  /** Like `isOpen`, but by default a toast tells the player what is missing. */
  static moduleOpen(id: number, showTip = true, _unused?: unknown, force = false) {
    const { opened, closed } = ModuleUtil;
    if (!force && opened.has(id) && !closed.has(id)) return true;
    const module = DynamicConfigData.t_module?.[id];
    if (!module) {
      opened.add(id);
      return true;
    }
    const [tip, never] = ModuleUtil.getConditionTip(module);
    if (tip === null && !closed.has(id)) return true;
    if (!showTip) return false;
    const { moduleOpen_tips0, moduleOpen_tips1 } = DynamicConfigData.Desc;
    if (tip === null) RollTips.show(moduleOpen_tips1 + moduleOpen_tips0);
    else RollTips.show(never ? tip : tip + moduleOpen_tips0 + module.name);
    return false;
  }

  /** As of the last check of the conditions. */
  static hasModuleOpen(id?: number) {
    if (!id) return true;
    if (ModuleUtil.closed.has(id)) return false;
    return !DynamicConfigData.t_module?.[id] || ModuleUtil.opened.has(id);
  }

  /** The text has the conditions that aren't met yet; it is null if enough of them are met. */
  static getConditionTip(gated?: Gated): Tip {
    return explain(gated, missingFor);
  }

  /** The text has all conditions. */
  static getConditionTip2(gated?: Gated): Tip {
    return explain(gated, neededFor);
  }

  static getModuleOpenTips(id: number) {
    const [tip] = ModuleUtil.getConditionTip(DynamicConfigData.t_module?.[id]);
    return tip ?? (ModuleUtil.closed.has(id) ? DynamicConfigData.Desc.moduleOpen_tips1 : null);
  }

  /** From 0 to 1. */
  static unlockProgress(id: number) {
    const { condition = [], openType = 0 } = DynamicConfigData.t_module?.[id] ?? {};
    if (ModuleUtil.closed.has(id) || condition.length === 0) return 0;
    const shares = condition.map(conditionShare);
    return isOneEnough(openType) ? Math.max(...shares) : Math.min(...shares);
  }

  // Newly unlocked modules

  static checkModuleOpen(_unused?: unknown, _alsoUnused?: unknown, isFull = false) {
    if (ModuleUtil.locked) ModuleUtil.checkLocked(ModuleUtil.locked);
    else if (isFull) ModuleUtil.checkAll();
  }

  private static checkAll() {
    const known = readOpened();
    const locked = new Set<number>();
    const opened = new Set<number>();
    const isOpen = new Map(moduleIds().map((id) => [id, ModuleUtil.isOpen(id)]));
    ModuleUtil.locked = locked;
    for (const [id, open] of isOpen) (open ? opened : locked).add(id);
    ModuleUtil.opened = opened;
    for (const id of opened) {
      RedManager.openModuleTips(id);
      // On a device where the player is new, no modules are known. All unlocked ones would be announced.
      if (known && !known.has(id)) announce(id);
    }
    if (!known || opened.size !== known.size || [...opened].some((id) => !known.has(id))) storeOpened(opened);
  }

  private static checkLocked(locked: Set<number>) {
    const open = [...locked].filter((id) => ModuleUtil.isOpen(id));
    for (const id of open) {
      locked.delete(id);
      ModuleUtil.opened.add(id);
    }
    if (open.length > 0) storeOpened(ModuleUtil.opened);
    for (const id of open) {
      RedManager.openModuleTips(id);
      announce(id);
    }
  }

  /** Modules no longer listed are available again. */
  static setCloseModuleId(ids: unknown) {
    if (!Array.isArray(ids)) return;
    const changed = new Set([...ModuleUtil.closed, ...ids]);
    ModuleUtil.closed = new Set(ids);
    for (const id of changed) RedManager.openModuleTips(id);
  }

  static isHaveNewOpenModuleInfoByGuide() {
    return ModuleUtil._needHintDic.some(({ guide }) => guide);
  }

  static clear() {
    ModuleUtil.opened = new Set();
    ModuleUtil.closed = new Set();
    ModuleUtil.locked = undefined;
    ModuleUtil._needHintDic = [];
  }

  // Opening screens

  static getInfoById(id: number): ModuleEntry | undefined {
    return Object.values(ModuleId).find((entry) => entry.id === id);
  }

  /**
   * Returns true only if the module has a screen of its own, not for the home screen or an activity's window. With
   * `quiet`, most activities that aren't running cause no toast.
   */
  static openModule(
    module: number | ModuleEntry,
    showTip?: boolean | null,
    args?: ViewArgs | null,
    callback?: (() => void) | null,
    extraParams?: unknown,
    quiet = false,
  ) {
    const id = typeof module === "number" ? module : module.id;
    if (isHiddenInReview(id)) return;
    if (id === ModuleId.mainWindow.id) {
      ViewManager.showMainView();
      Dispatcher.dispatchEvent("MainUIView_TypeChange", String(args?.page ?? "attr"));
      return;
    }
    if (!ModuleUtil.moduleOpen(id, showTip ?? true)) return;
    const viewArgs = { ...args, moduleOpen: true };
    if (isShownByActivity(id)) return openActivity(id, viewArgs, extraParams, quiet);
    return ModuleUtil.doOpenModuleWithoutCheck(id, viewArgs, callback ?? undefined, extraParams);
  }

  static doOpenModuleWithoutCheck(id: number, args?: ViewArgs, callback?: () => void, extraParams?: unknown) {
    const entry = ModuleUtil.getInfoById(id);
    if (!entry) return false;
    ViewManager.doOpen(entry.view, { ...entry.args, moduleId: entry.id, extraParams, ...args }, callback);
    return true;
  }
}

const isOneEnough = (openType: number) => openType === 0 || openType === 2;

function explain(gated: Gated | undefined, describe: typeof missingFor): Tip {
  const { condition = [], openType = 0 } = gated ?? {};
  const oneIsEnough = isOneEnough(openType);
  const results = condition.map(describe);
  const tips = results.filter((result) => typeof result === "string");
  if (tips.length === 0 || (oneIsEnough && results.includes(null))) return [null];
  const text = tips.join(textOf(oneIsEnough ? "moduleOpen_or" : "moduleOpen_and"));
  return condition.some(({ type }) => type === -1) ? [text, -1] : [text];
}

function moduleIds() {
  return Object.keys(ModuleConfiger.getAllConfig()).map(Number);
}

function announce(id: number) {
  const hints = (DynamicConfigData as { t_modulePre?: Record<string, OpenHint> }).t_modulePre ?? {};
  const hint = Object.values(hints).find(({ moduleId }) => moduleId === id);
  if (hint) ModuleUtil._needHintDic.push(hint);
  Dispatcher.dispatchEvent("module_open", id);
}

const storeKey = () => `saveOpenId${ModelManager.PlayerModel.userid}`;

/** The modules that were unlocked when the player last played on this device; undefined on a new one. */
function readOpened(): Set<number> | undefined {
  try {
    const ids: Id[] = JSON.parse(FileCacheManager.getStringForKey(storeKey(), "[]", false, true));
    return ids.length > 0 ? new Set(ids.map(Number)) : undefined;
  } catch {
    return undefined;
  }
}

function storeOpened(ids: Set<number>) {
  FileCacheManager.setStringForKey(storeKey(), JSON.stringify([...ids].map(String)), false, true);
}

function isHiddenInReview(id: number) {
  if (!SDKUtil.isVerifyApp()) return false;
  if (id === ModuleId.Recharge.id && SDKUtil.isIos()) return true;
  return globals.__AGENT_CODE__ === reviewedChannel && hiddenInReview.some((entry) => entry.id === id);
}

/** Whether the module's only screen is the window of an activity. */
function isShownByActivity(id: number) {
  const shown = ActivityMap.actWinMap[id];
  const own = ModuleUtil.getInfoById(id);
  return !!shown && (!own?.view || (own.view === shown.view && !own.args));
}

function openActivity(id: number, winData: ViewArgs, extraParams: unknown, quiet: boolean) {
  const { ActivityModel } = ModelManager;
  const sayClosed = () =>
    RollTips.show((DynamicConfigData.t_module?.[id]?.name ?? "") + textOf("activity_txt1"));
  const activity = ActivityModel.getActityByModuleId(id);
  if (!activity) return quiet ? undefined : sayClosed();
  const obstacle = ActivityMap.actWinMap[id]?.obstacle?.();
  if (obstacle) return RollTips.show(obstacle);
  if (SDKUtil.isIosReview() && ModelManager.hasEventButton(id)) return;
  const eventType = ModelManager.isDunHuangId(id);
  const event = ActivityMap.actConfigByActType[eventType];
  if (event && !ActivityModel.hasActivity(eventType)) return sayClosed();
  if (event) return void ViewManager.openByName(event.view, { activityConfig: event });
  const { moduleOpen = id, activitymark, mainActiveId = 0 } = activity.showContent;
  const { view } = ActivityMap.actWinMap[moduleOpen] ?? ActivityMap.actWinMap[id];
  const group = activitymark === GROUPED ? mainActiveId : 0;
  if (!group) return reopen(view, { actData: activity, winData, extraParams });
  if (group >= 2 && !ActivityModel.getDataByShowData(group, activity.id))
    return quiet ? undefined : sayClosed();
  const viewData = ActivityModel.marketUIWinData(group);
  reopen(ActivityMap.ActivityFrame[group], { viewData, page: view, moduleId: id, extraParams });
}

function reopen(view: string | undefined, args: ViewArgs) {
  if (!view) return;
  if (ViewManager.isShow(view)) ViewManager.close(view);
  ViewManager.openByName(view, args);
}
