import { chapterAtMinute } from "../sandbox/balance";
import { inOwnProcess } from "./inOwnProcess";
import type { Report } from "./timing";
import type { SessionResult } from "./twoWeeks/mainTasksOnly";
import type { ProgressSample } from "./twoWeeks/play";

const DAYS = 14;
/** At these times the progress may differ from the plan by the fraction `TOLERANCE`. */
const CHECKED_TIMES = ["10 minutes", "1 hour", "day 1", "day 7", `day ${DAYS}`];
const TOLERANCE = 0.25;
/**
 * Won chapters whose main tasks aren't all claimed. So in the second week a task may wait until the next day, but not
 * for two days.
 */
const MAX_CHAPTERS_BEHIND = 10;
/**
 * On the first and second day, if the player does nothing else. A chapter is planned to take more than five minutes in
 * the second hour, and later the furnace upgrades take time too.
 */
const MAX_TASK_MINUTES = [7, 10];

/**
 * The simulated player plays two hours on the first day, then half an hour a day. Another one only does the main tasks
 * for two days.
 */
export default async function (report: Report) {
  const samples: ProgressSample[] = [];
  const reportProgress = (line: string) => {
    const sample: ProgressSample = JSON.parse(line);
    samples.push(sample);
    const { when, minutes, won, note } = sample;
    const plan = chapterAtMinute(minutes);
    const name = `${when}: chapter ${won}, by plan ${Math.round(plan)}; off by`;
    report(name, Math.abs(won / plan - 1), CHECKED_TIMES.includes(when) ? TOLERANCE : undefined, note);
  };
  const [mainTaskSessions] = await Promise.all([
    inOwnProcess("twoWeeks/mainTasksOnly.ts"),
    inOwnProcess("twoWeeks/play.ts", [`${DAYS}`], reportProgress),
  ]);
  const behind = Math.max(...samples.map(({ tasksBehind }) => tasksBehind));
  report("most chapters with unclaimed tasks", behind, MAX_CHAPTERS_BEHIND);
  const { unused } = samples[samples.length - 1];
  report("features that have opened and were never used", unused.length, 0, unused.join(", "));
  for (const [day, line] of mainTaskSessions.entries()) {
    const { when, minutes, task, won }: SessionResult = JSON.parse(line);
    report(
      `minutes for the slowest task, doing nothing else, ${when}`,
      minutes,
      MAX_TASK_MINUTES[day],
      `${task}; chapter ${won}`,
    );
  }
}
