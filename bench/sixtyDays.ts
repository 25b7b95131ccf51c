import { inOwnProcess } from "./inOwnProcess";
import type { Part } from "./sixtyDays/runPart";
import type { Report } from "./timing";

const PARTS: Part[] = ["firstShares", "wholeGame", "alone"];

/**
 * Simulates a player, without a client, to check the game's balance. The player wins the chapters as fast as planned,
 * collects what is free (but watches videos only for flying chests and battle speed-ups), and spends it, except most
 * diamonds. Another one skips optional features.
 */
export default async function (report: Report) {
  const reportLine = (line: string) => {
    const [name, value, limit, note] = JSON.parse(line);
    // The day on which a feature was fully upgraded is infinite if that never happened. JSON turns it into null.
    report(name, value ?? Number.POSITIVE_INFINITY, limit ?? undefined, note);
  };
  await Promise.all(PARTS.map((part) => inOwnProcess("sixtyDays/runPart.ts", [part], reportLine)));
}
