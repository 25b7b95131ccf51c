import { ensureContent } from "../tools/content/freshness";
import type { Report } from "./Report";

/**
 * A player on time against the sandbox's rules, without a client: wins each chapter at its planned minute, collects all that
 * needs no purchase and no video but the flying chest's, and spends all but the diamonds, of which the outfits get some. Shows
 * whether the systems then give their shares, what comes in, and when each ladder ends, also for who leaves alone all
 * that stands beside the game for one.
 */
export default async function (report: Report) {
  ensureContent();
  const { alone, firstShares, wholeGame } = await import("./sixtyDays/figures");
  firstShares(report);
  wholeGame(report);
  alone(report);
}
