import { Dispatcher, ViewManager } from "#core";
import { DateUtil, DynamicConfigData, ModelManager, ModuleUtil } from "#game";

/** The two tabs of the guild's calendar. */
export enum GuildActEnterType {
  k_day = 1,
  k_week = 2,
}

declare global {
  interface EventNames {
    /** One of the guild's activities has begun, or is over. */
    guild_scheduleChange: [];
  }
}

export type Schedule = (typeof DynamicConfigData.t_Schedule)[number];

const secondsOf = (time: string) => DateUtil.getTimeSecByStr(time);

export const getGuidEnterViewData = (type: GuildActEnterType) =>
  Object.values(DynamicConfigData.t_Schedule).filter(({ activityType }) => activityType === type);

/** Whether the time lies within one of the activity's windows; without any it always does. */
export function getActIsOpensCheck({ startTime, endTime }: Pick<Schedule, "startTime" | "endTime">) {
  const now = ModelManager.ServerTimeModel.getTodaySeconds();
  const isOpen = (start: string, i: number) => secondsOf(start) < now && now < secondsOf(endTime[i]);
  return startTime.length === 0 || startTime.some(isOpen);
}

/** While an activity that has its hours is on, the calendar hangs on the home screen. */
export const isOneOn = () =>
  Object.values(DynamicConfigData.t_Schedule).some(
    (row) => row.startTime.length > 0 && getActIsOpensCheck(row) && ModuleUtil.moduleOpen(row.funcId, false),
  );

/** Says on the home screen when one of the guild's daily activities is near or under way. */
export class GuildReminder {
  private readonly shown = new Set<number>();
  private wasOn = false;

  check(hasGuild: boolean) {
    if (!ViewManager.isOpenView("MainUIView")) return;
    const isOn = hasGuild && isOneOn();
    if (isOn !== this.wasOn) Dispatcher.dispatchEvent("guild_scheduleChange");
    this.wasOn = isOn;
    for (const activity of getGuidEnterViewData(GuildActEnterType.k_day)) {
      const { activityId } = activity;
      const isDue = hasGuild && isNear(activity);
      if (isDue === this.shown.has(activityId)) continue;
      if (isDue) this.shown.add(activityId);
      else this.shown.delete(activityId);
      Dispatcher.dispatchEvent(isDue ? "GuildActivity_OpenRemind" : "GuildActivity_EndRemind", activity);
    }
  }
}

function isNear({ previewTime, endTime, funcId }: Schedule) {
  const now = ModelManager.ServerTimeModel.getTodaySeconds();
  const isWithin = (preview: string, i: number) => secondsOf(preview) <= now && now < secondsOf(endTime[i]);
  return previewTime.some(isWithin) && ModuleUtil.moduleOpen(funcId, false);
}
