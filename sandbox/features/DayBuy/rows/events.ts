import type { TimedEvent } from "../../Activity/event";

export default [
  { name: "货郎", module: "DayBuyView", side: 1, members: { SelectBuy: {} } },
] satisfies TimedEvent[];
