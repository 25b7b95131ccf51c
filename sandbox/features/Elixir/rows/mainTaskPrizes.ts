import { opensAt } from "../../../balance";
import { itemAmount } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { elixirs } from "../elixirs";

/** Idle rewards bring the next ones only after some hours. */
const first = elixirs.filter(({ grade }) => grade === 1).map(({ code }) => itemAmount(code, 3));

export default [{ chapter: opensAt.elixirs, reward: first }] satisfies TaskPrize[];
