import { StringUtil, withDesign } from "#core";
import type { DesignPath, UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { type ActivityDataModel, type ActivityEntry, ActivityMap } from "../FMVC/Core/ActivityMap";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { Window } from "../FMVC/Core/Window";
import { PlayerFigure } from "../Utils/PlayerFigure";
import { TimeLib } from "../Utils/TimeLib";

/** What the window of an event is opened with. */
export interface EventWindowArgs {
  /** The entry of the type that it shows; several types may share a window. */
  activityConfig?: ActivityEntry;
  /** It shows a companion of that event: its tasks, packs or shop. */
  subAct?: number;
}

/** A window of an event: it knows its type and model, counts down, and closes when the event is over. */
export class BaseActView extends Window {
  declare _args: EventWindowArgs;
  /** The window whose entry it uses, if not its own. */
  actConfigViewName?: string;
  activityConfig?: ActivityEntry;
  activityType?: number;
  gamePlayType?: number;
  configEx = "";
  viewEx = "";
  /** The key of the type's rows in the tables. */
  moduleId = 1;
  model?: ActivityDataModel;
  private countdown?: () => void;

  override _preInit({ activityConfig }: EventWindowArgs) {
    const name = this.actConfigViewName ?? this.constructor.name;
    const entry = activityConfig ?? (this.getUseConfig() ? ActivityMap.actConfigByName[name] : undefined);
    this.activityConfig = entry;
    this.gamePlayType = entry?.gamePlayType;
    this.activityType = entry?.actType;
    this.configEx = String(entry?.configEx ?? "");
    this.viewEx = String(entry?.viewEx ?? "");
    if (!this.activityType) return;
    this.moduleId = ModelManager.ActivityModel.getModuleIdByActivityType(this.activityType);
    this.model = ModelManager.getActModelByActType(this.activityType);
  }

  /** False: the entry comes only with the arguments. */
  getUseConfig() {
    return true;
  }

  /** The type whose time runs here. */
  get shownType() {
    return this._args.subAct ?? this.activityType ?? 0;
  }

  override get eventType() {
    return this.shownType;
  }

  get eventName() {
    const activity = ModelManager.ActivityModel.getActityByType(this.shownType);
    return activity ? (activity.name ?? "") : "";
  }

  /** What the player reads: the time left, or until midnight where a type begins anew each day. */
  private readable(left: number) {
    const activity = ModelManager.ActivityModel.getActityByType(this.shownType);
    const isDaily = activity ? activity.showContent.crossDayReset : false;
    return isDaily ? ModelManager.ServerTimeModel.getTodayLastSeconds() : Math.max(0, left);
  }

  /** Writes the time left, now and every second. */
  showTimeLeft(label: UIObject, format: (seconds: number) => string = TimeLib.GetTimeFormatDay1) {
    const show = () => {
      const left = ModelManager.ActivityModel.getLeftTimeSec(this.shownType);
      label.text = format(this.readable(left));
      this._onSecond(left);
      if (left > 0) return;
      this.unschedule(show);
      ModelManager.ActivityModel.closeEventWindows(this.shownType);
    };
    if (this.countdown) this.unschedule(this.countdown);
    this.countdown = show;
    this.schedule(show, 1);
    show();
  }

  /** The same, as "剩余6天12小时". */
  showRemaining(label: UIObject) {
    const { eventParts_left } = DynamicConfigData.Desc;
    this.showTimeLeft(label, (seconds) =>
      StringUtil.format(eventParts_left, TimeLib.GetTimeFormatDay1(seconds)),
    );
  }

  /** A second of the countdown has passed. */
  _onSecond(_left: number) {}

  /** Stands the player there, but not in the frame that fills in all the rest. */
  protected standOwnBody(place: UIObject) {
    this.scheduleOnce(() => PlayerFigure.addOwnBody(place), 0.05);
  }
}

/** `class ActShopView extends eventWindowOf("ActFestival/ActShopView")` */
export const eventWindowOf = <A extends DesignPath>(address: A) => withDesign(BaseActView, address);
