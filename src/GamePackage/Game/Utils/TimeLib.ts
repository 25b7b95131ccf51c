import { type ScheduleHandle, Scheduler, StringUtil } from "#core";
import { clockText, DAY, HOUR, MINUTE, splitDuration } from "./durations";
import { OsUtil } from "./OsUtil";
import { ServerTimeModel } from "./ServerTimeModel";

/** `part`: field in the result of `splitDuration`. */
type Unit = readonly [part: "day" | "hour" | "min" | "sec", word: keyof Texts];

const day: Unit = ["day", "common_day1"];
const hour: Unit = ["hour", "common_hour"];
const minute: Unit = ["min", "common_minute"];
const minuteFull: Unit = ["min", "common_minuteFull"];
const second: Unit = ["sec", "common_second"];
const secondFull: Unit = ["sec", "common_secondFull"];

/** Durations are in seconds, times in milliseconds unless a method's comment says otherwise. */
export class TimeLib {
  static readonly msperday = DAY * 1000;
  /** @published */
  static readonly msperhour = HOUR * 1000;
  /** @published */
  static readonly msperminute = MINUTE * 1000;
  /** @published */
  static readonly mspersecond = 1000;
  static readonly format_normal = "%Y-%m-%d %H:%M:%S";
  static readonly format_normal_dateTime = TimeLib.format_normal;
  /** Running countdowns by id. */
  static readonly timeHandleT = new Map<number, ScheduleHandle>();

  /** Such as 02:05, or from one hour on 01:02:05. Hours may exceed 24. */
  static formatTime(duration: number, withHours = false, noSeconds = false) {
    const { totalHours, min, sec } = splitDuration(duration);
    if (!withHours && totalHours === 0) return clockText(min, sec);
    return noSeconds ? clockText(totalHours, min) : clockText(totalHours, min, sec);
  }

  static getTimeFormatOneDay3(duration: number) {
    return TimeLib.formatTime(duration, true);
  }

  static GetHourMinSecTime(duration: number) {
    return TimeLib.formatTime(duration, true);
  }

  static GetMinSecTime(duration: number) {
    const { min, sec } = splitDuration(duration);
    return clockText(min, sec);
  }

  /** The two largest units: 1天1小时, 1小时2分钟 or 2分钟5秒. */
  static GetTimeFormatDay1(duration: number) {
    return inWords(duration, [day, hour], [hour, minuteFull], [minuteFull, second]);
  }

  /** The largest unit: 1天, 1小时, 2分钟 or 5秒钟. */
  static GetTimeFormatDay2(duration: number) {
    return inWords(duration, [day], [hour], duration >= 60 ? [minuteFull] : [secondFull]);
  }

  /** Days and hours (1天1小时), or below one day always hours, minutes and seconds. */
  static GetTimeFormatDay3(duration: number) {
    return inWords(duration, [day, hour], [hour, minute, second], [hour, minute, second]);
  }

  /** The three largest units. Mode 1 omits the minutes from one day on, and writes hours and less with two digits. */
  static GetTimeFormatDayText(duration: number, patterns?: Record<Unit[0], string>, mode?: number) {
    const write = (value: number, [part, textKey]: Unit) => {
      const digits = mode === 1 && part !== "day" ? clockText(value) : value;
      return StringUtil.format(patterns?.[part] ?? `%s${StringUtil.Desc[textKey]}`, digits);
    };
    const days = mode === 1 ? [day, hour] : [day, hour, minute];
    return inWords(duration, days, [hour, minute, second], [minute, second], write);
  }

  /** The three largest units. Mode 2 omits the seconds from one hour on. */
  static GetTimeFormatDay(duration: number, mode?: number) {
    const hours = mode === 2 ? [hour, minute] : [hour, minute, second];
    return inWords(duration, [day, hour, minute], hours, [minute, second]);
  }

  /** In the device's time zone, without leading zeros. */
  static msToString(ms: number, pattern = TimeLib.format_normal) {
    return String(OsUtil.date(pattern, Math.floor(ms / 1000)));
  }

  static dateText(ms: number, pattern = TimeLib.format_normal) {
    return pattern.replace(/%\w/g, (part) => TimeLib.msToString(ms, part).padStart(2, "0"));
  }

  static getMonth(ms?: number) {
    return new Date(ms || now()).getMonth() + 1;
  }

  static getDay(ms?: number) {
    return new Date(ms || now()).getDate();
  }

  /** The midnight at which the server's day began. */
  static GetDateStamp(ms?: number) {
    return ServerTimeModel.current.getDateStamp(ms);
  }

  /** Until the server's next midnight. */
  static getDayResidueSecond() {
    return (TimeLib.GetDateStamp() + TimeLib.msperday - now()) / 1000;
  }

  /** Number of the server's day, where 1 January 1970 is day 1. */
  static getTotalDays(ms = now()) {
    return Math.floor((ms - ServerTimeModel.current.getCurTimeZone() * HOUR * 1000) / TimeLib.msperday) + 1;
  }

  /** Next Monday on the server, in seconds. */
  static nextWeekBeginTime() {
    const weekday = ((TimeLib.getTotalDays() + 2) % 7) + 1; // 1970 began on a Thursday.
    return (TimeLib.GetDateStamp() + (8 - weekday) * TimeLib.msperday) / 1000;
  }

  /** In the device's time zone. @published */
  static getMidnightTimestamp(ms: number) {
    return new Date(ms).setHours(0, 0, 0, 0);
  }

  /** In the largest unit. `time` is in server seconds. */
  static ago(time: number) {
    const { online_day_desc, online_hour_desc, online_minute_desc, common_timejust } = StringUtil.Desc;
    const seconds = Math.max(0, Math.floor(now() / 1000) - time);
    const { day, totalHours, min } = splitDuration(seconds);
    if (day > 0) return StringUtil.format(online_day_desc, day);
    if (totalHours > 0) return StringUtil.format(online_hour_desc, totalHours);
    return seconds > MINUTE ? StringUtil.format(online_minute_desc, min) : common_timejust;
  }

  /** For the players' logs of their manor and yard. `time` is in server seconds. */
  static timeAgoForLog(time: number, round = Math.floor) {
    const { manor_Day, manor_Hour, manor_Min } = StringUtil.Desc;
    const passed = Math.floor(now() / 1000) - time;
    const seconds = passed < 0 ? 1 : passed;
    const [hours, days] = [seconds / HOUR, seconds / DAY];
    if (days >= 1) return StringUtil.format(manor_Day, round(days));
    return hours >= 1
      ? StringUtil.format(manor_Hour, round(hours))
      : StringUtil.format(manor_Min, Math.ceil(seconds / MINUTE));
  }

  /** The server's next midnight, in seconds. */
  static getNextCrossTime() {
    return (TimeLib.GetDateStamp() + TimeLib.msperday) / 1000;
  }

  /** The server's midnights between two times. @published */
  static DifDate(from: number, to: number) {
    return (TimeLib.GetDateStamp(to) - TimeLib.GetDateStamp(from)) / TimeLib.msperday;
  }

  /** Calls `onTick` now and every second. Time while the device sleeps counts. */
  static newCountDown<Formatted extends boolean = true>(
    duration: number,
    onTick: (left: Formatted extends true ? string : number) => void,
    onEnd?: () => void,
    _unused?: boolean,
    _alsoUnused?: boolean,
    formatted = true as Formatted,
  ) {
    const now = () => ServerTimeModel.current.getServerTimeMS() / 1000;
    const end = now() + duration;
    const tick = onTick as (left: string | number) => void;
    const handle = Scheduler.schedule(evaluate, 1);
    TimeLib.timeHandleT.set(handle.sign, handle);
    evaluate();
    return handle.sign;

    function evaluate() {
      const left = end - now();
      if (left > 0) return tick(formatted ? TimeLib.formatTime(left) : left);
      TimeLib.clearCountDown(handle.sign);
      onEnd?.();
    }
  }

  /** Returns an id for `clearCountDown`. */
  static after(duration: number, onEnd: () => void) {
    return TimeLib.newCountDown(duration, () => {}, onEnd);
  }

  static clearCountDown(id: number | undefined) {
    if (id === undefined) return;
    Scheduler.unschedule(TimeLib.timeHandleT.get(id));
    TimeLib.timeHandleT.delete(id);
  }
}

function now() {
  return ServerTimeModel.current.getServerTimeMS();
}

function inWords(
  duration: number,
  days: Unit[],
  hours: Unit[],
  less: Unit[],
  write = (value: number, [, textKey]: Unit) => `${value}${StringUtil.Desc[textKey]}`,
) {
  const time = splitDuration(duration);
  const units = time.day ? days : time.hour ? hours : less;
  return units.map((unit) => write(time[unit[0]], unit)).join("");
}
