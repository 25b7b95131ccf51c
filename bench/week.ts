import { execFileSync } from "node:child_process";
import { chapterAfter } from "../sandbox/balance";
import { ensureContent } from "../tools/content/freshness";
import type { Standing } from "./week/play";

type Report = (name: string, value: number, limit?: number, note?: string) => void;

const DAYS = 7;
/** At these times the player is to be within a quarter of the plan. */
const JUDGED = ["10 minutes", "1 hour", "day 1", `day ${DAYS}`];
const LEEWAY = 0.25;

/** The first week of the simulated player, in a process of its own: two hours, then half an hour a day. */
export default async function (report: Report) {
  ensureContent();
  const flags = ["--import", "tsx", `${import.meta.dirname}/week/play.ts`, `${DAYS}`];
  const said = execFileSync(process.execPath, flags, {
    encoding: "utf8",
    stdio: ["ignore", "pipe", "inherit"],
  });
  for (const line of said.trim().split("\n")) {
    const { when, minutes, won, note }: Standing = JSON.parse(line);
    const plan = chapterAfter(minutes);
    const name = `${when}: chapter ${won}, by plan ${Math.round(plan)}; off by`;
    report(name, Math.abs(won / plan - 1), JUDGED.includes(when) ? LEEWAY : undefined, note);
  }
}
