/*
 * Gives each variant the same week of tasks, paid in that variant's own items.
 */
import { byPosition, tablePerVariant } from "../../../table";
import { LUCKY_BAG, TOKEN } from "../drawTokens";
import { weekOfTasks } from "../weekOfTasks";

/** Rewards, by the activity's variant (its `moduleId`). */
const tokens: Record<number, number[]> = {
  1: [TOKEN.hammer, LUCKY_BAG],
  2: [TOKEN.hammer, LUCKY_BAG],
  3: [TOKEN.wish],
  4: [TOKEN.wish],
  5: [TOKEN.key],
};

/**
 * Variant 1 calls `weekOfTasks(TOKEN.hammer, LUCKY_BAG)`, so each of its tasks pays five of both.
 */
export default tablePerVariant(tokens, (each) => byPosition(weekOfTasks(...each)));
