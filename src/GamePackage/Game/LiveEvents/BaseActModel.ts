import { BaseModel } from "#core";
import { published } from "#engine";
import { SDKUtil } from "#login";
import type { ActivityType } from "../../Configs/GameDefType/ActivityType";
import type { ActivityEntry } from "../FMVC/Core/ActivityMap";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { RedManager } from "../Manager/RedManager";
import { ModuleUtil } from "../Utils/ModuleUtil";
import { serverTime } from "../Utils/ServerTimeModel";
import { TimeLib } from "../Utils/TimeLib";
import type { EventFigure } from "./lotteryWidgets";

declare global {
  interface RedDots {
    /** Red dot of an activity, by its type. */
    [activity: `V_ACTIVITY_${number}`]: true;
  }
}

/** Minimum seconds between two log entries of the same activity. */
const PRINT_PAUSE = 10;

/**
 * Each instance keeps the data of one activity type; similar types share a class. An instance without a type, such as
 * `ModelManager.ActTreasureModel`, tells which activities its class serves and which of them are open.
 */
export class BaseActModel extends BaseModel {
  activityConfig?: ActivityEntry;
  _args?: ActivityEntry;
  activityType?: number;
  /** Of the activity's progress records. */
  gamePlayType?: number;
  /** Part of the names of the activity's tables, such as "Dunhuang" for `t_DunhuangConst`. */
  configEx = "";
  private printedAt = 0;

  _initData(entry: ActivityEntry) {
    this.activityConfig = this._args = entry;
    this.activityType = entry.actType;
    this.gamePlayType = entry.gamePlayType;
    this.configEx = String(entry.configEx ?? "");
    // The event bus identifies listeners by name, so each instance needs its own.
    this.name = `${this.constructor.name}_${entry.actType}`;
  }

  getIsPrint() {
    return false;
  }

  /** The server's display settings; undefined if the activity doesn't exist. */
  getShowContent(type = this.activityType) {
    const activity = type !== undefined && ModelManager.ActivityModel.getActityByType(type);
    const content = activity ? activity.showContent : undefined;
    if (this.getIsPrint() && published("AppConfig")?.printMsg) this.print(content);
    return content;
  }

  private print(content: unknown) {
    const now = serverTime();
    if (now - this.printedAt < PRINT_PAUSE) return;
    this.printedAt = now;
    console.log(`showContent of ${this.name}:`, content);
  }

  upateActData(_push: Pushes["Activity_UpdateData"]) {}

  hasActivity(type: number) {
    return ModelManager.ActivityModel.hasActivity(type);
  }

  getActityByType(type: number) {
    return ModelManager.ActivityModel.getActityByType(type);
  }

  /** Until the activity's end, such as 1天1小时. @published */
  getLeftTimeStr(type = this.activityType) {
    const left = type ? ModelManager.ActivityModel.getLeftTimeSec(type) : -1;
    return left < 0 ? "" : TimeLib.GetTimeFormatDay1(left);
  }

  getRedName(type = this.activityType) {
    return type ? (`V_ACTIVITY_${type}` as const) : undefined;
  }

  protected setRedDot(isLit: boolean) {
    const red = this.getRedName();
    if (red) RedManager.updateValue(red, isLit);
  }

  /** Activity types. */
  getActList(): number[] {
    return [];
  }

  /** In the order of `getActList`. */
  getActModuleIdList(): number[] {
    return [];
  }

  /** The module id if the activity is running and unlocked; otherwise 0. */
  isActOpen(type?: number) {
    if (SDKUtil.isIosReview() || !type || !this.hasActivity(type)) return 0;
    const module = this.getActModuleIdList()[this.getActList().indexOf(type)];
    return module && ModuleUtil.isOpen(module) ? module : 0;
  }

  /** The module's activity type; 0 for other modules. */
  isActModuleId(module: number) {
    return SDKUtil.isIosReview() ? 0 : (this.getActList()[this.getActModuleIdList().indexOf(module)] ?? 0);
  }

  /** Module ids. @published */
  getOpenModelId() {
    return this.getActList().flatMap((type) => this.isActOpen(type) || []);
  }

  getLoginInfo(): LoginPopup | null {
    return null;
  }

  /**
   * For `getLoginInfo`. Null if the event isn't available, or if its popup may not open yet, is already queued, or was
   * shown today.
   */
  protected loginPopup(
    getContent: () => Pick<LoginPopupArgs, "title" | "bg" | "actTypeIndex">,
  ): LoginPopup | null {
    const { GiftModel } = ModelManager;
    const type = this.activityType;
    const modelId = this.isActOpen(type);
    if (!type || !modelId) return null;
    const actKey = GiftModel.getActKey(type);
    if (!GiftModel.getActIsCanOpen(actKey, type)) return null;
    const args: LoginPopupArgs = { ...getContent(), actType: type, actKey, modelId };
    return { view: "ActLoginView", actKey, args };
  }
}

/**
 * A window that opens on the home screen after login, or when its event begins. `actKey` finds it in the queue. For
 * events it is also the storage key for the day on which the popup was shown.
 */
export interface LoginPopup {
  view: string;
  args: object;
  actKey: string;
}

/** For `ActLoginView`. */
export interface LoginPopupArgs extends EventFigure {
  title: string;
  bg: string;
  actType: ActivityType;
  actKey: string;
  /** Id of the module that the button opens. */
  modelId: number;
  /** 0 for a festival, 1 for a wishing tree. */
  actTypeIndex?: number;
}
