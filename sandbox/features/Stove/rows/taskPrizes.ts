/*
 * Lists the furnace's prizes for main tasks: first the cost of one upgrade stage at level 1, then
 * skins.
 */
import { furnaceChapter, opensAt } from "../../../balance";
import { things } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/prizes";
import { furnaceFigures } from "../figures";
import { t_FurnaceUp } from "../tables/t_FurnaceUp";

/**
 * The first figure is skipped and never paid; the second marks the opening.
 */
const [, forOpening, ...later] = furnaceFigures.map(({ item }) => things(item));

export default [
  { chapter: furnaceChapter(2), reward: t_FurnaceUp.rows[0].consume },
  { chapter: opensAt.furnaceFigures, reward: [forOpening] },
  { from: opensAt.furnaceFigures, inTurn: later },
] satisfies TaskPrize[];
