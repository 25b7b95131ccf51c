/*
 * Adds the cost of the first furnace upgrade and the furnace skins to the chapters' prizes.
 */
import { furnaceChapter, opensAt } from "../../../balance";
import { itemAmount } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { furnaceSkins } from "../furnaceSkins";
import { t_FurnaceUp } from "../tables/t_FurnaceUp";

/**
 * Skips the first skin, which everyone owns. The second marks the opening, the others follow in
 * turn.
 */
const [, forOpening, ...later] = furnaceSkins.map(({ item }) => itemAmount(item));

export default [
  { chapter: furnaceChapter(2), reward: t_FurnaceUp.rows[0].consume },
  { chapter: opensAt.furnaceFigures, reward: [forOpening] },
  { from: opensAt.furnaceFigures, inTurn: later, onlyOnce: true },
] satisfies TaskPrize[];
