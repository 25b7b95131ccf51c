import { type EventTask, weekOfTasks } from "../tasks";
import { TOKEN } from "../tokens";

/** By variant: each event that has tasks beside it names its own in `moduleId`. */
const tokens: Record<number, number> = { 3: TOKEN.wish, 4: TOKEN.wish };

export default Object.fromEntries(
  Object.entries(tokens).map(([variant, token]) => [
    variant,
    Object.fromEntries(weekOfTasks(token).map((task) => [task.id, task])),
  ]),
) as Record<number, Record<number, EventTask>>;
