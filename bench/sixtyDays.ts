import { ensureContent } from "../tools/content/freshness";
import type { Report } from "./Report";

/** The days after whose sitting the shares are shown; day 0 is the first sitting. */
const SHOWN = [0, 1, 7, 30, 60];
/** Play goes on until every ladder is climbed, which has to be by this day: the rarest things are a matter of luck. */
const LAST_DAY = 90;
/** Chapters that a player may be ahead of the curve or behind it, and points of percent that a share may be off. */
const MOST_OFF = { chapters: 5, share: 12 };

/**
 * A player on time against the sandbox's rules, without a client: wins each chapter at its planned minute, collects all that
 * needs no video and no purchase, and spends all but the diamonds. Shows whether the systems then give their shares, and
 * when each ladder ends.
 */
export default async function (report: Report) {
  ensureContent();
  const { measure } = await import("#rules");
  const { GROWTH, TASKS_PER_CHAPTER, taskAfter } = await import("../sandbox/balance");
  const { besideCurve, sharesOf } = await import("../sandbox/servers/testShares");
  const { climbed } = await import("./sixtyDays/ladders");
  const { days } = await import("./sixtyDays/days");
  const endedOn = new Map<string, number>();
  let onDay60: Record<string, number> = {};
  let tasksBehind = 0;
  for (const { day, me } of days(LAST_DAY)) {
    tasksBehind = Math.max(tasksBehind, taskAfter(me.chapter) - measure(me.player, "MainTask"));
    const parts = climbed(me);
    for (const [ladder, part] of Object.entries(parts))
      if (part >= 1 && !endedOn.has(ladder)) endedOn.set(ladder, day);
    if (day > Math.max(...SHOWN) && endedOn.size === Object.keys(parts).length) break;
    if (!SHOWN.includes(day)) continue;
    onDay60 = parts;
    const { player, chapter } = me;
    for (const [name, times] of Object.entries(besideCurve(player, chapter))) {
      const lead = Math.log(times) / Math.log(GROWTH);
      const limit = name === "defense" ? undefined : MOST_OFF.chapters;
      report(
        `day ${day}, chapter ${chapter}: ${name}, chapters ${lead < 0 ? "behind" : "ahead"}`,
        Math.abs(lead),
        limit,
      );
    }
    for (const { system, has, planned } of sharesOf(player, chapter)) {
      const note = `${(100 * has).toFixed(1)} % for ${(100 * planned).toFixed(1)} %`;
      report(`    ${system}: off its share`, 100 * Math.abs(has - planned), MOST_OFF.share, note);
    }
  }
  report("main tasks of won chapters that a sitting leaves undone, at most", tasksBehind, TASKS_PER_CHAPTER);
  for (const [ladder, part] of Object.entries(onDay60)) {
    const note = `${Math.round(100 * part)} % on day 60`;
    report(`${ladder}: ends on day`, endedOn.get(ladder) ?? Number.POSITIVE_INFINITY, LAST_DAY, note);
  }
}
