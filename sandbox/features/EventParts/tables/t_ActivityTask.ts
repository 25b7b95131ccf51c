import { type EventTask, weekOfTasks } from "../tasks";
import { LUCKY_BAG, TOKEN } from "../tokens";

/** By variant: each event that has tasks beside it names its own in `moduleId`. */
const tokens: Record<number, number[]> = {
  1: [TOKEN.hammer, LUCKY_BAG],
  2: [TOKEN.hammer, LUCKY_BAG],
  3: [TOKEN.wish],
  4: [TOKEN.wish],
  5: [TOKEN.key],
};

export default Object.fromEntries(
  Object.entries(tokens).map(([variant, each]) => [
    variant,
    Object.fromEntries(weekOfTasks(...each).map((task) => [task.id, task])),
  ]),
) as Record<number, Record<number, EventTask>>;
