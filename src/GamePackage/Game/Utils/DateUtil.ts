import { clockText, HOUR, MINUTE, splitDuration } from "./durations";
import { ServerTimeModel } from "./ServerTimeModel";
import { TimeLib } from "./TimeLib";

/** Days in UTC+8, by which "once a day" is counted, and clock text. */
export class DateUtil {
  /** A number for today, to be stored beside what is allowed once a day. */
  static getOppostieDays() {
    return ServerTimeModel.current.getDay(0);
  }

  /** 02:05, from an hour on 01:02:05. */
  static getTimeStrBySec(duration: number) {
    return TimeLib.formatTime(duration);
  }

  /** A time of day: 12:00, with seconds only when there are some. */
  static getTimeStrBySec2(duration: number) {
    const { totalHours, min, sec } = splitDuration(duration);
    return sec ? clockText(totalHours, min, sec) : clockText(totalHours, min);
  }

  static formatString(value: number) {
    return clockText(Math.max(value, 0));
  }

  static getTimeLeftInfo(duration: number) {
    const { day, hour, min, sec } = splitDuration(duration);
    return { day, hour, min, sec };
  }

  /** The seconds of "h:m:s", or "h:m". */
  static getTimeSecByStr(text: string) {
    const [hour, min, sec = 0] = text.split(":").map(Number);
    return hour * HOUR + min * MINUTE + sec;
  }
}
