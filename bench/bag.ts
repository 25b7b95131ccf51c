import { execFileSync } from "node:child_process";
import { buildContent } from "../tools/content/build";
import type { Report } from "./Report";

/** A bag of 1,000 items in the whole client, which needs a process to itself. */
export default async function (report: Report) {
  await buildContent({ out: process.env.CONTENT_DIR ?? "build/content" });
  const script = `${import.meta.dirname}/inClient/bag.ts`;
  const output = execFileSync(process.execPath, [...process.execArgv, script], { encoding: "utf8" });
  const { opening, scrolling, cells, inView } = JSON.parse(output.trim().split("\n").at(-1) ?? "");
  report("bag of 1,000 items opened and filled / a frame", opening, 2);
  report("scrolled by a line / a frame", scrolling, 0.25);
  report("cells ever built / cells in view", cells / inView, 1.2, `${cells} cells`);
}
