import { table } from "../../../table";
import { choiceBoxes, giftBoxes } from "../boxes";

export const t_DropReward = table({
  key: "id",
  rows: giftBoxes.map(({ code, holds }) => ({ id: code, item2: holds })),
});

/** By box and option. */
export const t_ChoiceBoxReward = Object.fromEntries(
  choiceBoxes.map(({ code, holds }) => [
    code,
    Object.fromEntries(holds.map((option, i) => [i + 1, { index: i + 1, reward: [option] }])),
  ]),
);
