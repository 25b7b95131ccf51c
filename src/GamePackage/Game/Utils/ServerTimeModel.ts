import { BaseModel, Dispatcher, type ScheduleHandle, Scheduler, StringUtil } from "#core";
import { monotonicNow, runSafely } from "#engine";
import { host } from "#host";
import { shiftClockTimes } from "./clockTimesInText";
import { DAY, HOUR } from "./durations";

/** Hours of the server's day whose beginning is an event. */
const eventOfHour: Record<number, string> = {
  5: "serverTime_cross5AM",
  12: "serverTime_crossHalfDay",
  22: "serverTime_cross10PM",
};

/** On servers that ask for it, the first reset after the opening comes at this second of the day. */
const firstReset = 5 * HOUR;

/** Milliseconds by which the clock may differ from the server's before it is put right. */
const EXACT = 1000;

/**
 * The game's one clock: the server's time as it last said it, carried on by the device's. It raises an event when
 * the server's day changes and at fixed hours of it. Days of the opening and of the role count in UTC+8.
 */
export class ServerTimeModel extends BaseModel {
  /** The clock in use: that of the latest game start, the device's time until a login. */
  static current = new ServerTimeModel();

  private tick?: ScheduleHandle;
  /** Milliseconds that the server is ahead of the device; unknown until a login. */
  private ahead?: number;
  private openTime = 0;
  private createTime = 0;
  /** Hours to subtract from UTC: -8 is UTC+8. */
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

  /** Either date may have been put right meanwhile. */
  network_serverTime(_event: string, ahead: number, doubt: number) {
    if (this.ahead === undefined) return;
    const surplus = this.ahead - ahead;
    if (surplus < -EXACT || surplus > doubt + EXACT) this.ahead = ahead + Math.round(doubt / 2);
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

  /** In seconds, rounded up. */
  getServerTime() {
    return Math.ceil(this.getServerTimeMS() / 1000);
  }

  /** @published Date and time in the device's zone. */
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

  /** So many minutes the clock that the player lives by is ahead of the server's. */
  get localMinutesAhead() {
    return host.hoursFromUtc ? 60 * (host.hoursFromUtc() + this.timeZone) : 0;
  }

  /** Above 0 the first reset after the server's opening is delayed. */
  setClientOpenCrossTime(ms: number) {
    this.delaysFirstReset = ms > 0;
  }

  getTodaySeconds() {
    return this.local(this.getServerTime()) % DAY;
  }

  getTodayLastSeconds() {
    return DAY - this.getTodaySeconds();
  }

  /** Seconds until the server resets what is counted by the day. */
  getCrossDayLeftSeconds() {
    const now = this.getTodaySeconds();
    const openDay = this.delaysFirstReset ? this.getOpenDay() : 2;
    if (openDay < 2 && now < firstReset) return firstReset - now;
    return DAY - now + (openDay === 0 ? firstReset : 0);
  }

  /** Midnights in UTC+8 since a time in seconds. */
  getDay(seconds: number) {
    return dayNumber(this.getServerTime()) - dayNumber(seconds);
  }

  /** 0 on the server's first day. */
  getOpenDay() {
    return this.getDay(this.openTime);
  }

  /** 0 on the role's first day. */
  getCreateDay() {
    return this.getDay(this.createTime);
  }

  /** The midnight, in milliseconds, that began the server's day. */
  getDateStamp(ms?: number) {
    const seconds = (ms || this.getServerTimeMS()) / 1000;
    return (Math.floor(this.local(seconds) / DAY) * DAY + this.timeZone * HOUR) * 1000;
  }

  /** Month and day at the server's place, as "12.27". */
  dateOf(ms: number) {
    const place = new Date(this.local(ms / 1000) * 1000);
    return `${place.getUTCMonth() + 1}.${place.getUTCDate()}`;
  }

  getIsDayTime() {
    const hour = Math.floor(this.getTodaySeconds() / HOUR);
    return hour >= 6 && hour < 18;
  }

  /** Seconds that a clock at the server's place has counted. */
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

/** The clock runs on, whatever its listeners do. */
function raise(event: string) {
  runSafely(`a listener of ${event} failed`, () => Dispatcher.dispatchEvent(event));
}

function dayNumber(seconds: number) {
  return Math.floor((seconds + 8 * HOUR) / DAY);
}

/** What the game's clock shows, in seconds: whatever runs out is reckoned by it. */
export const serverTime = () => ServerTimeModel.current.getServerTime();

/** Hours are the server's. Whoever lives by another clock reads their own, in whatever the server or a table says. */
export function toLocalHours(text: string) {
  const { localMinutesAhead } = ServerTimeModel.current;
  return localMinutesAhead === 0 ? text : shiftClockTimes(text, localMinutesAhead);
}

/** The same for a bare time of the server's day, such as "12:27:00", without its seconds. */
export const localClock = (clock: string) => toLocalHours(clock.slice(0, "12:27".length));
