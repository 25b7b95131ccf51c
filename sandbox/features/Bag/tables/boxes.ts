/*
 * Splits the boxes by isChoice into two tables keyed by box code: holds becomes either one joint
 * reward or a set of options, numbered from 1, with one reward each.
 */
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { byPosition, table } from "../../../table";
import type { Box } from "../boxFormat";

const boxes = await rowsFromFeatures<Box>("boxes");

export const t_DropReward = table({
  key: "id",
  rows: boxes.filter(({ isChoice }) => !isChoice).map(({ code, holds }) => ({ id: code, item2: holds })),
});

export const t_ChoiceBoxReward = Object.fromEntries(
  boxes
    .filter(({ isChoice }) => isChoice)
    .map(({ code, holds }) => [
      code,
      byPosition(holds.map((option, i) => ({ index: i + 1, reward: [option] }))),
    ]),
);
