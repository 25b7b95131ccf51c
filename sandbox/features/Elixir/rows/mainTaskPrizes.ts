import { opensAt } from "../../../balance";
import { itemAmount } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { elixirs } from "../elixirs";

/** Elixirs to try the feature with: idle rewards bring the next ones only the next morning. */
const first = elixirs.filter(({ grade }) => grade === 1).map(({ code }) => itemAmount(code, 3));

export default [{ chapter: opensAt.elixirs, reward: first }] satisfies TaskPrize[];
