/*
 * Lists the pedlar as an event with `SelectBuy` as its only member.
 */
import type { TimedEvent } from "../../Activity/event";

export default [
  { name: "货郎", module: "DayBuyView", side: 4, members: { SelectBuy: {} } },
] satisfies TimedEvent[];
