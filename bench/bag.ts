/*
 * Runs the bag measurement in a process of its own, parses the last line that it prints and
 * reports the results against their limits.
 */
import { inOwnProcess } from "./inOwnProcess";
import type { Report } from "./timing";

export default async function (report: Report) {
  const { opening, scrolling, cells, inView } = JSON.parse(
    (await inOwnProcess("bag/inClient.ts")).at(-1) ?? "",
  );
  report("bag of 1,000 items opened and filled / a frame", opening, 2);
  report("scrolled by a line / a frame", scrolling, 0.25);
  report("cells ever built / cells in view", cells / inView, 1.2, `${cells} cells`);
}
