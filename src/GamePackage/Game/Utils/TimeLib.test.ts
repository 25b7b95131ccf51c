/*
 * Checks the texts TimeLib, DateUtil and OsUtil make from durations and dates, then the
 * calculations that depend on the server's clock. Formatting needs only the unit words set up
 * first. The second part fakes the date and creates a server clock for each test, and moves time
 * by hand, so countdowns run without real waiting.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { Scheduler, StringUtil } from "#core";
import { Clock } from "#engine";
import { DateUtil } from "./DateUtil";
import { OsUtil } from "./OsUtil";
import { ServerTimeModel } from "./ServerTimeModel";
import { TimeLib } from "./TimeLib";

beforeAll(() => {
  StringUtil.Desc = {
    common_day1: "天",
    common_hour: "小时",
    common_minute: "分",
    common_minuteFull: "分钟",
    common_second: "秒",
    common_secondFull: "秒钟",
  } as Texts;
});

// Fractions are cut off, so 59.7 stays 59 seconds, and NaN counts as zero. 3725 seconds are 1
// hour, 2 minutes and 5 seconds: without seconds that is 01:02, while GetMinSecTime drops the hour
// and gives 02:05.
test.each<[text: string, write: () => string]>([
  ["00:59", () => TimeLib.formatTime(59.7)],
  ["01:00:00", () => TimeLib.formatTime(3600)],
  ["00:00:59", () => TimeLib.formatTime(59, true)],
  ["01:02", () => TimeLib.formatTime(3725, false, true)],
  ["100:00:00", () => TimeLib.formatTime(360000)],
  ["25:01:01", () => TimeLib.getTimeFormatOneDay3(90061)],
  ["00:00:00", () => TimeLib.GetHourMinSecTime(Number.NaN)],
  ["02:05", () => TimeLib.GetMinSecTime(3725)],
  ["02:05", () => DateUtil.getTimeStrBySec(125)],
  ["12:00", () => DateUtil.getTimeStrBySec2(43200)],
  ["12:00:30", () => DateUtil.getTimeStrBySec2(43230)],
  ["00", () => DateUtil.formatString(-3)],
])("a time is formatted as the clock text %s", (text, write) => expect(write()).toBe(text));

// The texts stand in the order of the calls below. 90061 seconds are one day, hour, minute and
// second. Units of zero inside the chosen group are still written, as in 1分钟0秒 for 60.
test.each([
  [90061, "1天1小时", "1天", "1天1小时", "1天1小时1分", "1天01小时", "1天1小时1分"],
  [3725, "1小时2分钟", "1小时", "1小时2分5秒", "1小时2分5秒", "01小时02分05秒", "1小时2分"],
  [125, "2分钟5秒", "2分钟", "0小时2分5秒", "2分5秒", "02分05秒", "2分5秒"],
  [60, "1分钟0秒", "1分钟", "0小时1分0秒", "1分0秒", "01分00秒", "1分0秒"],
  [0, "0分钟0秒", "0秒钟", "0小时0分0秒", "0分0秒", "00分00秒", "0分0秒"],
])("a duration of %s seconds is written with units, in several forms", (seconds, ...texts) => {
  expect([
    TimeLib.GetTimeFormatDay1(seconds),
    TimeLib.GetTimeFormatDay2(seconds),
    TimeLib.GetTimeFormatDay3(seconds),
    TimeLib.GetTimeFormatDayText(seconds),
    TimeLib.GetTimeFormatDayText(seconds, undefined, 1),
    TimeLib.GetTimeFormatDay(seconds, 2),
  ]).toEqual(texts);
});

test("dates are formatted in the device's time zone", () => {
  // Months count from 0, so 5 is June. This day is a Monday, hence 1 for %w.
  const june = new Date(2024, 5, 3, 9, 5, 7);
  expect(TimeLib.msToString(june.getTime())).toBe("2024-6-3 9:5:7");
  expect(OsUtil.date("%d", june.getTime() / 1000)).toBe(3);
  expect(OsUtil.date("%H:%M, %w %%", june.getTime() / 1000)).toBe("9:5, 1 %%");
});

describe("TimeLib with the server's clock", () => {
  beforeEach(() => {
    // Only the date is faked; the frames come from Clock.tick.
    vi.useFakeTimers({ toFake: ["Date"] });
    // Created for its effect alone: TimeLib reads the time through ServerTimeModel.current.
    new ServerTimeModel();
  });
  afterEach(() => {
    Scheduler.unscheduleAll();
    vi.useRealTimers();
  });
  const serverTime = (text: string) => Date.parse(`${text}+08:00`);

  test("days and weeks begin at the server's midnight", () => {
    // Sunday is weekday 7, so the next week begins 8 - 7 = 1 day after today's midnight. On Monday
    // it is 7 days, even at midnight exactly.
    vi.setSystemTime(serverTime("2024-06-02T23:00")); // Sunday.
    expect(TimeLib.nextWeekBeginTime() * 1000).toBe(serverTime("2024-06-03T00:00"));
    expect(TimeLib.getDayResidueSecond()).toBe(3600);
    expect(TimeLib.getNextCrossTime() * 1000).toBe(serverTime("2024-06-03T00:00"));
    const [total, once] = [TimeLib.getTotalDays(), DateUtil.getOppostieDays()];
    vi.setSystemTime(serverTime("2024-06-03T00:00"));
    expect(TimeLib.nextWeekBeginTime() * 1000).toBe(serverTime("2024-06-10T00:00"));
    expect([TimeLib.getTotalDays(), DateUtil.getOppostieDays()]).toEqual([total + 1, once + 1]);
    // This moment is eight hours before the epoch in UTC; the zone's offset brings it to 0, which
    // is day 1.
    expect(TimeLib.getTotalDays(serverTime("1970-01-01T00:00"))).toBe(1);
    // Midnights count, not hours: two hours across one give 1, and 22 hours within a day give 0.
    expect(TimeLib.DifDate(serverTime("2024-06-03T23:00"), serverTime("2024-06-04T01:00"))).toBe(1);
    expect(TimeLib.DifDate(serverTime("2024-06-03T01:00"), serverTime("2024-06-03T23:00"))).toBe(0);
  });

  /** Lets the device sleep for some seconds, then run for a second. */
  function advance(seconds: number) {
    // The date jumps at once, and the five frames of 0.2 seconds then give the one-second schedule
    // time to fire.
    vi.setSystemTime(Date.now() + seconds * 1000);
    for (let frame = 0; frame < 5; frame++) Clock.tick(0.2);
  }

  test("a countdown is right after the device slept, ends once, and can be cancelled", () => {
    const calls: unknown[] = [];
    TimeLib.newCountDown(
      10,
      (left) => calls.push(left),
      () => calls.push("end"),
    );
    advance(1);
    advance(7);
    advance(60);
    advance(1);
    // The first call comes at once. After 1 and 8 seconds, 9 and 2 are left; the long sleep leads
    // straight to one end, without catching up on missed ticks, and the last advance adds nothing.
    expect(calls).toEqual(["00:10", "00:09", "00:02", "end"]);
    expect(TimeLib.timeHandleT.size).toBe(0);

    calls.length = 0;
    // Unformatted, the remaining time arrives as the plain number 59.5. Cancelling twice must do
    // no harm, and no further tick may follow.
    const id = TimeLib.newCountDown(59.5, (left) => calls.push(left), undefined, false, false, false);
    TimeLib.clearCountDown(id);
    TimeLib.clearCountDown(id);
    advance(1);
    expect(calls).toEqual([59.5]);

    calls.length = 0;
    // With no time left, the countdown ends inside this call and never ticks.
    TimeLib.newCountDown(
      0,
      (left) => calls.push(left),
      () => calls.push("end"),
    );
    advance(1);
    expect(calls).toEqual(["end"]);
  });
});
