import { BaseModel, Dispatcher, type ScheduleHandle, Scheduler, StringUtil } from "#core";
import { monotonicNow, runSafely } from "#engine";
import { host } from "#host";
import { shiftClockTimes } from "./clockTimesInText";
import { DAY, HOUR, MINUTE } from "./durations";

const eventOfHour: Record<number, string> = {
  5: "serverTime_cross5AM",
  12: "serverTime_crossHalfDay",
  22: "serverTime_cross10PM",
};

/** Seconds of the day. On some servers the daily reset is then, instead of at midnight, on the first two days. */
const firstReset = 5 * HOUR;

/** The clock is corrected if it differs from the server's by this much more than the heartbeat's delay explains. */
const TOLERANCE_MS = 1000;

/**
 * The game's clock: the server's time, advanced by the device's clock. Raises events at the server's midnight and at
 * fixed hours.
 */
export class ServerTimeModel extends BaseModel {
  /** Each game start creates a new clock. Before login it shows the device's time. */
  static current = new ServerTimeModel();

  private tick?: ScheduleHandle;
  /** Milliseconds that the server's clock is ahead of the device's; undefined before login. */
  private ahead?: number;
  private openTime = 0;
  private createTime = 0;
  /** Hours to subtract from UTC: -8 means UTC+8. */
  private timeZone = -8;
  private delaysFirstReset = false;
  private lastDay?: number;
  private raisedToday = new Set<number>();

  constructor() {
    super();
    ServerTimeModel.current = this;
  }

  startClock(serverMs: number) {
    this.ahead = serverMs - monotonicNow();
    this.lastDay ??= this.localTime.day;
    Scheduler.unschedule(this.tick);
    this.tick = Scheduler.schedule(() => this.raiseEvents(), 1);
  }

  /**
   * Called after each heartbeat. Corrects the clock if it is off by more than the heartbeat's delay explains: the
   * server's or the device's clock may have been set meanwhile.
   */
  network_serverTime(_event: string, ahead: number, roundTripMs: number) {
    if (this.ahead === undefined) return;
    const surplus = this.ahead - ahead;
    if (surplus < -TOLERANCE_MS || surplus > roundTripMs + TOLERANCE_MS)
      this.ahead = ahead + Math.round(roundTripMs / 2);
    // On a late clock, events that begin at midnight would arrive before their start, and not count as running.
    else this.ahead = Math.max(this.ahead, ahead);
  }

  override clear() {
    Scheduler.unschedule(this.tick);
    this.tick = undefined;
    this.ahead = undefined;
    this.openTime = 0;
    this.timeZone = -8;
  }

  getServerTimeMS() {
    return this.ahead === undefined ? Date.now() : monotonicNow() + this.ahead;
  }

  getServerTime() {
    return Math.ceil(this.getServerTimeMS() / 1000);
  }

  /** As text, in the device's time zone. @published */
  getServerDate() {
    return StringUtil.formatTime(this.getServerTimeMS() / 1000, "y", "%s-%s-%s %s:%s:%s");
  }

  setOpenDateTime(ms: number) {
    this.openTime = ms / 1000;
  }

  getOpenDateTime() {
    return this.openTime;
  }

  setCreateTime(ms: number) {
    this.createTime = ms / 1000;
  }

  setCurTimeZone(hours: number) {
    this.timeZone = hours;
  }

  getCurTimeZone() {
    return this.timeZone;
  }

  /** Ahead of the server's time zone. */
  get localMinutesAhead() {
    return host.hoursFromUtc ? 60 * (host.hoursFromUtc() + this.timeZone) : 0;
  }

  setClientOpenCrossTime(ms: number) {
    this.delaysFirstReset = ms > 0;
  }

  getTodaySeconds() {
    return this.local(this.getServerTime()) % DAY;
  }

  getTodayLastSeconds() {
    return DAY - this.getTodaySeconds();
  }

  /** Until the server's next daily reset. @published */
  getCrossDayLeftSeconds() {
    const now = this.getTodaySeconds();
    const openDay = this.delaysFirstReset ? this.getOpenDay() : 2;
    if (openDay < 2 && now < firstReset) return firstReset - now;
    return DAY - now + (openDay === 0 ? firstReset : 0);
  }

  /** Midnights (UTC+8) since then. */
  getDay(seconds: number) {
    return dayNumber(this.getServerTime()) - dayNumber(seconds);
  }

  /** 0 on the first day. */
  getOpenDay() {
    return this.getDay(this.openTime);
  }

  /** 0 on the first day. */
  getCreateDay() {
    return this.getDay(this.createTime);
  }

  /** The midnight, in milliseconds, at which the server's day began. */
  getDateStamp(ms?: number) {
    const seconds = (ms || this.getServerTimeMS()) / 1000;
    return (Math.floor(this.local(seconds) / DAY) * DAY + this.timeZone * HOUR) * 1000;
  }

  /** Month and day in the player's time zone, such as "12.27". */
  dateOf(ms: number) {
    const localDate = new Date((this.local(ms / 1000) + this.localMinutesAhead * MINUTE) * 1000);
    return `${localDate.getUTCMonth() + 1}.${localDate.getUTCDate()}`;
  }

  getIsDayTime() {
    const hour = Math.floor(this.getTodaySeconds() / HOUR);
    return hour >= 6 && hour < 18;
  }

  /** From UTC to the server's time zone. */
  private local(seconds: number) {
    return seconds - this.timeZone * HOUR;
  }

  private get localTime() {
    const now = this.local(this.getServerTimeMS() / 1000);
    return { day: Math.floor(now / DAY), hour: Math.floor((now % DAY) / HOUR) };
  }

  private raiseEvents() {
    const { day, hour } = this.localTime;
    if (day !== this.lastDay) {
      this.lastDay = day;
      this.raisedToday.clear();
      raise("serverTime_crossDay");
    }
    if (!(hour in eventOfHour) || this.raisedToday.has(hour)) return;
    this.raisedToday.add(hour);
    raise(eventOfHour[hour]);
  }
}

function raise(event: string) {
  runSafely(`a listener of ${event} failed`, () => Dispatcher.dispatchEvent(event));
}

function dayNumber(seconds: number) {
  return Math.floor((seconds + 8 * HOUR) / DAY);
}

/** Seconds. Use it for everything that expires. */
export const serverTime = () => ServerTimeModel.current.getServerTime();

/** From the server's time zone to the player's, if the host reports another one. */
export function toLocalHours(text: string) {
  const { localMinutesAhead } = ServerTimeModel.current;
  return localMinutesAhead === 0 ? text : shiftClockTimes(text, localMinutesAhead);
}

/** For a time of the server's day, such as "12:27:00". */
export const localClock = (clock: string) => toLocalHours(clock.slice(0, "12:27".length));
