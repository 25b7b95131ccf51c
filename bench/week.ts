import { chapterAtMinute } from "../sandbox/balance";
import { inOwnProcess } from "./inOwnProcess";
import type { Report } from "./Report";
import type { Sitting } from "./week/obey";
import type { Standing } from "./week/play";

const DAYS = 14;
/** At these times the player is to be within a quarter of the plan. */
const JUDGED = ["10 minutes", "1 hour", "day 1", "day 7", `day ${DAYS}`];
const LEEWAY = 0.25;
/** A task may wait for the night, but not for two. */
const MOST_BEHIND = 10;
/**
 * Minutes that a task may take whoever does nothing else, on the first day and on the second. By plan a chapter of the
 * second hour takes more than five, and later the furnace has its price.
 */
const LONGEST_TASKS = [7, 10];

/**
 * The first two weeks of the simulated player, in a process of its own: two hours, then half an hour a day. And the first two
 * days of one who does only what the task bar asks.
 */
export default async function (report: Report) {
  const standings: Standing[] = [];
  const judge = (line: string) => {
    const standing: Standing = JSON.parse(line);
    standings.push(standing);
    const { when, minutes, won, note } = standing;
    const plan = chapterAtMinute(minutes);
    const name = `${when}: chapter ${won}, by plan ${Math.round(plan)}; off by`;
    report(name, Math.abs(won / plan - 1), JUDGED.includes(when) ? LEEWAY : undefined, note);
  };
  const [obeyed] = await Promise.all([
    inOwnProcess("week/obey.ts"),
    inOwnProcess("week/play.ts", [`${DAYS}`], judge),
  ]);
  const behind = Math.max(...standings.map(({ tasksBehind }) => tasksBehind));
  report("chapters that the tasks are behind, at most", behind, MOST_BEHIND);
  const { unused } = standings[standings.length - 1];
  report("features that have opened and were never used", unused.length, 0, unused.join(", "));
  for (const [day, line] of obeyed.entries()) {
    const { when, minutes, task, won }: Sitting = JSON.parse(line);
    report(
      `minutes for the slowest task of who only obeys, ${when}`,
      minutes,
      LONGEST_TASKS[day],
      `${task}; chapter ${won}`,
    );
  }
}
