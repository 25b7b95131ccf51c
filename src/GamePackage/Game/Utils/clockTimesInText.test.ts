/*
 * Checks which times in Chinese texts are shifted, and which numbers are left alone.
 */
import { expect, test } from "vitest";
import { containsClockTime, shiftClockTimes } from "./clockTimesInText";

test("clock times and weekdays are converted to another time zone; durations and amounts stay", () => {
  // Minutes, negative to the west: Monday 6:00 is 360 - 420 = -60, which is Sunday 23:00.
  const WEST = -7 * 60;
  const INDIA = -150;
  for (const [text, ahead, there] of [
    ["周一6:00至周三24:00", WEST, "周日23:00至周三17:00"],
    ["每天9点至22点，每个整点", WEST, "每天2点至15点，每个整点"],
    ["每天9点至22点", INDIA, "每天6:30至19:30"],
    ["周日23:59结算", 60, "周一0:59结算"],
    ["21:00", 4 * 60, "1:00"],
    ["0点后", WEST, "17点后"],
  ] as const)
    expect(shiftClockTimes(text, ahead)).toBe(there);
  for (const text of ["获得1点祝福值", "00:12:30", "2.比分3比1", "第10关"])
    expect(containsClockTime(text)).toBe(false);
});
