import { clockText, HOUR, MINUTE, splitDuration } from "./durations";
import { ServerTimeModel } from "./ServerTimeModel";
import { TimeLib } from "./TimeLib";

/**
 * Functions for the number of the current day in UTC+8, which tells what was already done today, and for texts with
 * times and durations.
 */
export class DateUtil {
  /** Returns the number of the current day. Store it to remember that something was done today. */
  static getOppostieDays() {
    return ServerTimeModel.current.getDay(0);
  }

  /** Returns a duration as 02:05, or from one hour on as 01:02:05. */
  static getTimeStrBySec(duration: number) {
    return TimeLib.formatTime(duration);
  }

  /** Returns a time of day such as 12:00. Seconds are only shown if they aren't 0. */
  static getTimeStrBySec2(secondsOfDay: number) {
    const { totalHours, min, sec } = splitDuration(secondsOfDay);
    return sec ? clockText(totalHours, min, sec) : clockText(totalHours, min);
  }

  /** @published */
  static formatString(value: number) {
    return clockText(Math.max(value, 0));
  }

  static getTimeLeftInfo(duration: number) {
    const { day, hour, min, sec } = splitDuration(duration);
    return { day, hour, min, sec };
  }

  /** Parses "h:m:s" or "h:m" and returns seconds. */
  static getTimeSecByStr(text: string) {
    const [hour, min, sec = 0] = text.split(":").map(Number);
    return hour * HOUR + min * MINUTE + sec;
  }
}
