import { opensAt } from "../../../balance";
import { things } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/prizes";
import { elixirs } from "../elixirs";

/** Idle time brings the next ones only by the morning. */
const first = elixirs.filter(({ grade }) => grade === 1).map(({ code }) => things(code, 3));

export default [{ chapter: opensAt.elixirs, reward: first }] satisfies TaskPrize[];
