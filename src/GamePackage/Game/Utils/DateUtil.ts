/*
 * Answers questions about days, durations and times of day by passing them to `ServerTimeModel`,
 * `TimeLib` and the helpers for durations. Durations and times of day are in seconds. Only the
 * number of the current day depends on the clock.
 */
import { clockText, DAY, HOUR, MINUTE, splitDuration } from "./durations";
import { ServerTimeModel } from "./ServerTimeModel";
import { TimeLib } from "./TimeLib";

export class DateUtil {
  /** @published */
  static readonly secondsPerDay = DAY;
  /** @published */
  static readonly secondsPerHour = HOUR;

  /** Number of the current day in UTC+8. Store it to remember that something was done today. */
  static getOppostieDays() {
    return ServerTimeModel.current.getDay(0);
  }

  static getTimeStrBySec(duration: number) {
    return TimeLib.formatTime(duration);
  }

  /** Such as 12:00, or 12:00:30. */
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

  /**
   * Reverses `getTimeStrBySec2`: "12:30" gives 45000. Seconds may be left out, but a part that
   * isn't a number makes the result NaN.
   */
  static getTimeSecByStr(text: string) {
    const [hour, min, sec = 0] = text.split(":").map(Number);
    return hour * HOUR + min * MINUTE + sec;
  }
}
