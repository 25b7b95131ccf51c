import { StringUtil, withDesign } from "#core";
import type { DesignPath, UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { type ActivityDataModel, type ActivityEntry, ActivityMap } from "../FMVC/Core/ActivityMap";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { Window } from "../FMVC/Core/Window";
import { PlayerFigure } from "../Utils/PlayerFigure";
import { TimeLib } from "../Utils/TimeLib";

export interface EventWindowArgs {
  /** Needed if several activities share the window. */
  activityConfig?: ActivityEntry;
  /** Another activity that belongs to the event, such as its tasks, packs or shop, if the window shows that one. */
  subAct?: number;
}

/** Closes after the event's end, and can show the time until then. */
export class BaseActView extends Window {
  declare _args: EventWindowArgs;
  /** Another window whose entry in `ActivityMap` is used instead of this one's. */
  actConfigViewName?: string;
  activityConfig?: ActivityEntry;
  activityType?: number;
  gamePlayType?: number;
  configEx = "";
  viewEx = "";
  /** Key of the activity's rows in the design tables. */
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

  /** If false, only the arguments can give the activity's configuration. */
  getUseConfig() {
    return true;
  }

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

  private secondsToShow(left: number) {
    const activity = ModelManager.ActivityModel.getActityByType(this.shownType);
    const isDaily = activity ? activity.showContent.crossDayReset : false;
    return isDaily ? ModelManager.ServerTimeModel.getTodayLastSeconds() : Math.max(0, left);
  }

  showTimeLeft(label: UIObject, format: (seconds: number) => string = TimeLib.GetTimeFormatDay1) {
    const show = () => {
      const left = ModelManager.ActivityModel.getLeftTimeSec(this.shownType);
      label.text = format(this.secondsToShow(left));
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

  /** Such as "剩余6天12小时". */
  showRemaining(label: UIObject) {
    const { eventParts_left } = DynamicConfigData.Desc;
    this.showTimeLeft(label, (seconds) =>
      StringUtil.format(eventParts_left, TimeLib.GetTimeFormatDay1(seconds)),
    );
  }

  /** Called only if the window uses `showTimeLeft`. */
  _onSecond(_left: number) {}

  /** Slightly later than the rest of the window, so that a single frame doesn't have to build everything. */
  protected showOwnFigure(place: UIObject) {
    this.scheduleOnce(() => PlayerFigure.addOwnBody(place), 0.05);
  }
}

export const eventWindowOf = <A extends DesignPath>(address: A) => withDesign(BaseActView, address);
