import { opensAt } from "../../../balance";
import { itemAmount } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { elixirs } from "../elixirs";

/** Idle time brings the next ones only by the morning. */
const first = elixirs.filter(({ grade }) => grade === 1).map(({ code }) => itemAmount(code, 3));

export default [{ chapter: opensAt.elixirs, reward: first }] satisfies TaskPrize[];
