/*
 * Works out from the schedule table and the server's time of day which guild activities are on,
 * and when the home screen has to announce them. `GuildReminder.check` is meant to run again and
 * again: it compares the present state with the one it remembers and dispatches events only for
 * differences.
 */
import { Dispatcher, ViewManager } from "#core";
import { DateUtil, DynamicConfigData, ModelManager, ModuleUtil } from "#game";

/** Tabs of the calendar. */
export enum GuildActEnterType {
  /**
   * Compared with `activityType` in `t_Schedule`, so the numbers must match the table.
   */
  k_day = 1,
  k_week = 2,
}

declare global {
  interface EventNames {
    /** Whether the player can take part in a guild activity with fixed hours has changed. */
    guild_scheduleChange: [];
  }
}

export type Schedule = (typeof DynamicConfigData.t_Schedule)[number];

const secondsOf = (time: string) => DateUtil.getTimeSecByStr(time);

export const getGuidEnterViewData = (type: GuildActEnterType) =>
  Object.values(DynamicConfigData.t_Schedule).filter(({ activityType }) => activityType === type);

/** Times of the day, such as "20:00:00". */
export function getActIsOpen(start: string, end: string) {
  const now = ModelManager.ServerTimeModel.getTodaySeconds();
  // Both ends are excluded: a window from "20:00:00" to "20:30:00" is still closed at 72000
  // seconds and closed again at 73800.
  return secondsOf(start) < now && now < secondsOf(end);
}

/**
 * Start and end belong together by index. An empty list is never open, whereas
 * `getActIsOpensCheck` takes it as open all day.
 */
export const getActIsOpens = (starts: readonly string[], ends: readonly string[]) =>
  starts.some((start, i) => getActIsOpen(start, ends[i]));

export const getActIsOpensCheck = (starts: readonly string[], ends: readonly string[]) =>
  starts.length === 0 || getActIsOpens(starts, ends);

/** Only counts activities with fixed hours. */
export const isAnyActivityOpen = () =>
  Object.values(DynamicConfigData.t_Schedule).some(
    ({ startTime, endTime, funcId }) => getActIsOpens(startTime, endTime) && ModuleUtil.isOpen(funcId),
  );

/** Shows a button on the home screen from a daily activity's `previewTime` until it ends. */
export class GuildReminder {
  private readonly shown = new Set<number>();
  private wasOn = false;

  check(hasGuild: boolean) {
    // Leaves the remembered state untouched, so changes are made up for once the home screen is
    // open again.
    if (!ViewManager.isOpenView("MainUIView")) return;
    const isOn = hasGuild && isAnyActivityOpen();
    if (isOn !== this.wasOn) Dispatcher.dispatchEvent("guild_scheduleChange");
    this.wasOn = isOn;
    for (const activity of getGuidEnterViewData(GuildActEnterType.k_day)) {
      const { activityId } = activity;
      const isDue = hasGuild && isReminderDue(activity);
      // Due and shown agree, so there is nothing to tell. An activity thus sends one event when it
      // becomes due and one when it is over.
      if (isDue === this.shown.has(activityId)) continue;
      if (isDue) this.shown.add(activityId);
      else this.shown.delete(activityId);
      Dispatcher.dispatchEvent(isDue ? "GuildActivity_OpenRemind" : "GuildActivity_EndRemind", activity);
    }
  }
}

function isReminderDue({ previewTime, endTime, funcId }: Schedule) {
  const now = ModelManager.ServerTimeModel.getTodaySeconds();
  // The preview's first second counts, the end doesn't.
  const isWithin = (preview: string, i: number) => secondsOf(preview) <= now && now < secondsOf(endTime[i]);
  return previewTime.some(isWithin) && ModuleUtil.isOpen(funcId);
}
