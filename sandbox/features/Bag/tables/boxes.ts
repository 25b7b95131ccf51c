import { rowsOf } from "../../../rows";
import { numbered, table } from "../../../table";
import type { Box } from "../boxes";

const boxes = await rowsOf<Box>("boxes");

export const t_DropReward = table({
  key: "id",
  rows: boxes.filter(({ isChoice }) => !isChoice).map(({ code, holds }) => ({ id: code, item2: holds })),
});

/** By box and option. */
export const t_ChoiceBoxReward = Object.fromEntries(
  boxes
    .filter(({ isChoice }) => isChoice)
    .map(({ code, holds }) => [
      code,
      numbered(holds.map((option, i) => ({ index: i + 1, reward: [option] }))),
    ]),
);
