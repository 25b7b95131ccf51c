/*
 * Takes the game's clock through logins, heartbeats, sleep and changes of the device's date, and
 * checks its times and the events it raises. Only Date is faked; tests move it with
 * vi.setSystemTime, while `advance` also ticks the engine's clock so that the scheduled check for
 * events runs. Each test gets a new clock, and `events` collects the names of raised events
 * without their prefix.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Dispatcher, Scheduler } from "#core";
import { Clock, monotonicNow } from "#engine";
import { ServerTimeModel } from "./ServerTimeModel";

let clock: ServerTimeModel;
let events: string[];

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: Date.parse("2020-01-01T00:00Z") });
  clock = new ServerTimeModel();
  events = [];
  const names = [
    "serverTime_crossDay",
    "serverTime_cross5AM",
    "serverTime_crossHalfDay",
    "serverTime_cross10PM",
  ];
  for (const name of names) {
    Dispatcher.addEventListener(name, (event) => events.push(event.slice("serverTime_".length)), { name });
  }
});

// The scheduler and dispatcher are shared, so timers and listeners left over would act in the next
// test.
afterEach(() => {
  Scheduler.unscheduleAll();
  Dispatcher.clear();
  vi.useRealTimers();
});

/**
 * Takes a time in UTC+8, the clock's default time zone.
 */
function login(time: string) {
  clock.startClock(Date.parse(`${time}+08:00`));
}

/** Lets the device sleep for some hours, then run for a second. */
function advance(hours: number) {
  vi.setSystemTime(Date.now() + hours * 3_600_000);
  // Five ticks of 0.2 add up to the one second between two checks for events.
  for (let frame = 0; frame < 5; frame++) Clock.tick(0.2);
}

test("the server's time advances with the device's clock and is rounded up to seconds", () => {
  expect(clock.getServerTimeMS()).toBe(Date.now());
  clock.startClock(1_000_001);
  // 1000.001 seconds are rounded up to 1001, and 999 ms later it is exactly 1001.
  expect(clock.getServerTime()).toBe(1001);
  vi.setSystemTime(Date.now() + 999);
  expect(clock.getServerTime()).toBe(1001);
  clock.clear();
  expect(clock.getServerTimeMS()).toBe(Date.now());
});

test("setting the device's date back doesn't turn the server's time back", () => {
  login("2024-06-03T10:00:00");
  const before = clock.getServerTimeMS();
  vi.setSystemTime(Date.now() - 3_600_000);
  expect(clock.getServerTimeMS()).toBe(before);
  vi.setSystemTime(Date.now() + 5000);
  expect(clock.getServerTimeMS()).toBe(before + 5000);
});

test("after any corrections of the device's date, the clock is right once the server has sent its time again", () => {
  login("2024-06-03T10:00:00");
  let serverMs = clock.getServerTimeMS();
  for (const seconds of [-50, -50, -50, 150, 3600, -3600, 50, 50]) {
    vi.setSystemTime(Date.now() + 1000 * seconds + 2000);
    // The server's clock moves on by 2 seconds per round, whatever the device's date does. With no
    // round trip, a difference of more than a second is corrected in full.
    clock.network_serverTime("", (serverMs += 2000) - monotonicNow(), 0);
    expect(clock.getServerTimeMS()).toBe(serverMs);
  }
});

// In the third row, 5 seconds are within the 6 of the reply plus 1 of tolerance, so nothing moves.
// In the last, 50 are not, and half the round trip is added: -50 + 3 = -47.
test.each([
  [3600, 0, 3600],
  [-50, 0, -50],
  [-5, 6, 0],
  [-50, 6, -47],
])(
  "if the server's time is %i seconds ahead, in a reply that took %i, the clock is adjusted by %i",
  (more, took, moved) => {
    login("2024-06-03T10:00:00");
    const before = clock.getServerTimeMS();
    clock.network_serverTime("", before + 1000 * more - monotonicNow(), 1000 * took);
    expect((clock.getServerTimeMS() - before) / 1000).toBe(moved);
  },
);

test("midnight and fixed hours in the server's time zone raise events, each once a day", () => {
  login("2024-06-03T05:30:00");
  advance(0);
  advance(0.1);
  // It is now 12:06. The check at 05:36 raised nothing, as hour 5 had already had its event.
  advance(6.5);
  expect(events).toEqual(["cross5AM", "crossHalfDay"]);
  events = [];
  // It is now 05:12 on the next day. Hours slept through are not made up for, but the new day lets
  // hour 5 raise its event again.
  advance(17.1); // The device sleeps through 22:00 and midnight.
  advance(0);
  expect(events).toEqual(["crossDay", "cross5AM"]);
  expect(ServerTimeModel.current).toBe(clock);
});

test("the day of a server in another time zone changes at that server's midnight", () => {
  // Must come before startClock, which notes the current day in this zone. 04:30 UTC is 23:30
  // there, so midnight is at 05:00 UTC.
  clock.setCurTimeZone(5);
  clock.startClock(Date.parse("2024-06-04T04:30Z"));
  advance(0);
  advance(0.6);
  expect(events).toEqual(["crossDay"]);
  expect(clock.getDateStamp()).toBe(Date.parse("2024-06-04T05:00Z"));
});

test("a player who logs in just before midnight gets the event of the new day", () => {
  login("2024-06-03T23:59:59.500");
  // 3.6 seconds pass before the first check. The event still comes because the day was noted at
  // login.
  advance(0.001);
  expect(events).toEqual(["crossDay"]);
});

test("a failing listener doesn't stop the clock", () => {
  const log = vi.spyOn(console, "error").mockReturnValue();
  Dispatcher.addEventListener("serverTime_crossDay", () => JSON.parse("{"), { name: "faulty" });
  login("2024-06-03T23:00:00");
  advance(2);
  // At 05:30 the event for 5:00 shows that the timer survived the error at 01:00.
  advance(4.5);
  expect(log).toHaveBeenCalled();
  expect(events).toEqual(["crossDay", "cross5AM"]);
});

test("a second login replaces the running timer", () => {
  login("2024-06-03T10:00:00");
  login("2024-06-03T10:00:00");
  expect(Scheduler.stack.size).toBe(1);
  clock.clear();
  expect(Scheduler.stack.size).toBe(0);
});

// The reset is at 5:00 on the first two days if delayed. At 10:00 on the first day, 14 hours
// remain until midnight and 5 more until the reset: 68400 seconds. On the third day, or without a
// delay, midnight counts.
test.each([
  ["2024-06-03T03:00:00", 1, 7200],
  ["2024-06-03T10:00:00", 1, 68400],
  ["2024-06-04T03:00:00", 1, 7200],
  ["2024-06-04T10:00:00", 1, 50400],
  ["2024-06-05T03:00:00", 1, 75600],
  ["2024-06-03T10:00:00", 0, 50400],
])(
  "on a server opened on 3 June, at %s, with a delay of %s ms for the first daily reset, the next one is %s seconds away",
  (time, delayed, seconds) => {
    clock.setOpenDateTime(Date.parse("2024-06-03T02:00:00+08:00"));
    clock.setClientOpenCrossTime(delayed);
    login(time);
    expect(clock.getCrossDayLeftSeconds()).toBe(seconds);
  },
);

// Midnights count, not spans of 24 hours: day 1 begins a minute after this opening.
test("days since the server's opening increase at midnight in UTC+8", () => {
  clock.setOpenDateTime(Date.parse("2024-06-03T23:59:00+08:00"));
  login("2024-06-03T23:59:30");
  expect(clock.getOpenDay()).toBe(0);
  login("2024-06-04T00:00:00");
  expect(clock.getOpenDay()).toBe(1);
});

test.each([
  ["05:59:59", false],
  ["06:00:00", true],
  ["17:59:59", true],
  ["18:00:00", false],
])("whether %s is daytime: %s", (time, isDay) => {
  login(`2024-06-03T${time}`);
  expect(clock.getIsDayTime()).toBe(isDay);
});

test("a clock that is a little late after a slow login is right after the next heartbeat", () => {
  login("2024-06-03T23:59:00");
  const serverMs = clock.getServerTimeMS() + 400;
  // 400 ms are within the tolerance, but a late clock is still moved forward to the server's time.
  clock.network_serverTime("", serverMs - monotonicNow(), 60);
  expect(clock.getServerTimeMS()).toBe(serverMs);
});
