import { BaseModel } from "#core";
import { published } from "#engine";
import { SDKUtil } from "#login";
import type { ActivityType } from "../../Configs/GameDefType/ActivityType";
import type { ActivityEntry } from "../FMVC/Core/ActivityMap";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { RedManager } from "../Manager/RedManager";
import { ModuleUtil } from "../Utils/ModuleUtil";
import { serverTime } from "../Utils/ServerTimeModel";
import type { EventFigure } from "./lotteryWidgets";

declare global {
  interface RedDots {
    /** By the type of the activity. */
    [activity: `V_ACTIVITY_${number}`]: true;
  }
}

/** Seconds between two prints of what the server wants shown. */
const PRINT_PAUSE = 10;

/**
 * Keeps the data of one type of activity. Types of a kind share a class, and each has an instance of its own; a plain
 * instance without a type answers what all of them have in common.
 */
export class BaseActModel extends BaseModel {
  activityConfig?: ActivityEntry;
  _args?: ActivityEntry;
  activityType?: number;
  /** Names the progress records of the type. */
  gamePlayType?: number;
  /** Begins the names of the type's tables. */
  configEx = "";
  private printedAt = 0;

  _initData(entry: ActivityEntry) {
    this.activityConfig = this._args = entry;
    this.activityType = entry.actType;
    this.gamePlayType = entry.gamePlayType;
    this.configEx = String(entry.configEx ?? "");
    // Listeners are known by their names, so each instance hears for itself.
    this.name = `${this.constructor.name}_${entry.actType}`;
  }

  /** Its `showContent` is printed when messages are. */
  getIsPrint() {
    return false;
  }

  /** How the server wants a type shown, unless it isn't there. */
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
    console.log(`${this.name} is shown as`, content);
  }

  upateActData(_push: Pushes["Activity_UpdateData"]) {}

  hasActivity(type: number) {
    return ModelManager.ActivityModel.hasActivity(type);
  }

  getActityByType(type: number) {
    return ModelManager.ActivityModel.getActityByType(type);
  }

  getRedName(type = this.activityType) {
    return type ? (`V_ACTIVITY_${type}` as const) : undefined;
  }

  protected setRedDot(isLit: boolean) {
    const red = this.getRedName();
    if (red) RedManager.updateValue(red, isLit);
  }

  // What the class serves

  getActList(): number[] {
    return [];
  }

  /** The modules of those types, in the same order. */
  getActModuleIdList(): number[] {
    return [];
  }

  /** The module of a type that runs and is open; else 0. */
  isActOpen(type?: number) {
    if (SDKUtil.isIosReview() || !type || !this.hasActivity(type)) return 0;
    const module = this.getActModuleIdList()[this.getActList().indexOf(type)];
    return module && ModuleUtil.moduleOpen(module, false) ? module : 0;
  }

  /** The type that is played under a module; 0 for other modules. */
  isActModuleId(module: number) {
    return SDKUtil.isIosReview() ? 0 : (this.getActList()[this.getActModuleIdList().indexOf(module)] ?? 0);
  }

  /** @published The modules of all types that run and are open. */
  getOpenModelId() {
    return this.getActList().flatMap((type) => this.isActOpen(type) || []);
  }

  /** The window that greets the player with the event, once a day. */
  getLoginInfo(): LoginPopup | null {
    return null;
  }

  /** Fills `getLoginInfo`; nothing once it was shown today, or while the event is shut. */
  protected loginPopup(look: () => Pick<LoginPopupArgs, "title" | "bg" | "actTypeIndex">): LoginPopup | null {
    const { GiftModel } = ModelManager;
    const type = this.activityType;
    const modelId = this.isActOpen(type);
    if (!type || !modelId) return null;
    const actKey = GiftModel.getActKey(type);
    if (!GiftModel.getActIsCanOpen(actKey, type)) return null;
    const args: LoginPopupArgs = { ...look(), actType: type, actKey, modelId };
    return { view: "ActLoginView", actKey, args };
  }
}

/** A window that waits for its turn after the login. `actKey` tells whether it was shown today. */
export interface LoginPopup {
  view: string;
  args: object;
  actKey: string;
}

/** How an event greets the player: its painting, and what stands in it. */
export interface LoginPopupArgs extends EventFigure {
  title: string;
  bg: string;
  actType: ActivityType;
  /** Remembers that it was shown today. */
  actKey: string;
  /** Where the button leads. */
  modelId: number;
  /** 0: a festival, 1: wishes. */
  actTypeIndex?: number;
}
