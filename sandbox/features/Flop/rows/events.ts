/*
 * Declares the card flip game as a timed event with a single member, `Flop`.
 */
import type { TimedEvent } from "../../Activity/event";

export default [
  { name: "翻牌", module: "Flop", side: 1, members: { Flop: { activitymark: 1, sort: 50 } } },
] satisfies TimedEvent[];
