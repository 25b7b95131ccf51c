import { table } from "../../../table";
import { choiceBoxes, giftBoxes } from "../boxes";

export const t_DropReward = table({
  key: "id",
  rows: giftBoxes.map(({ code, reward }) => ({ id: code, reward })),
});

/** By box and option. */
export const t_ChoiceBoxReward = Object.fromEntries(
  choiceBoxes.map(({ code, options }) => [
    code,
    Object.fromEntries(options.map((option, i) => [i + 1, { index: i + 1, reward: [option] }])),
  ]),
);
