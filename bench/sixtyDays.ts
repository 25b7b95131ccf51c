import { inOwnProcess } from "./inOwnProcess";
import type { Report } from "./Report";
import type { Part } from "./sixtyDays/part";

const PARTS: Part[] = ["firstShares", "wholeGame", "alone"];

/**
 * A player on time against the sandbox's rules, without a client: wins each chapter at its planned minute, collects all that
 * needs no purchase and no video but the flying chest's, and spends all but the diamonds, of which the outfits get some. Shows
 * whether the systems then give their shares, what comes in, and when each ladder ends, also for who leaves alone all
 * that stands beside the game for one.
 */
export default async function (report: Report) {
  const tell = (line: string) => {
    const [name, value, limit, note] = JSON.parse(line);
    // A day that never came can't be written down.
    report(name, value ?? Number.POSITIVE_INFINITY, limit ?? undefined, note);
  };
  await Promise.all(PARTS.map((part) => inOwnProcess("sixtyDays/part.ts", [part], tell)));
}
