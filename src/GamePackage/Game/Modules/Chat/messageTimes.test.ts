/*
 * Pins the device's time zone and the server's clock, then checks when getChatTime puts the date
 * before the clock time.
 */
import { afterEach, expect, test, vi } from "vitest";
import { ModelManager } from "#game";
import { playing } from "../../../../../tests/client";
import { getChatTime } from "./messageTimes";

playing("oneHour");
afterEach(() => vi.unstubAllEnvs());

test("the time of a chat message includes the date from the player's midnight on, not from the server's", () => {
  vi.stubEnv("TZ", "Europe/Berlin");
  const now = vi.spyOn(ModelManager.ServerTimeModel, "getServerTimeMS");
  now.mockReturnValue(Date.parse("2024-06-03T20:00+02:00"));
  expect(getChatTime(Date.parse("2024-06-03T17:30+02:00"))).toBe("17:30");
  // In UTC both moments are still 3 June, 23:00 and 21:30, so the date appears because of Berlin's
  // midnight.
  now.mockReturnValue(Date.parse("2024-06-04T01:00+02:00"));
  expect(getChatTime(Date.parse("2024-06-03T23:30+02:00"))).toBe("2024-06-03 23:30");
  now.mockRestore();
});
