/*
 * Turns the config row of a boss into what the windows show: name, picture paths, figure, time
 * until it wakes and reward cells. The functions keep no state, and those for the name and the
 * pictures ask for just the fields they read, so a partial row is enough for them.
 */
import { BindManager, DynamicConfigData, ItemConfiger, showFigure, TimeLib } from "#game";
import type { ListOf, UIObject } from "#uikit";
import type { BossStatus } from "./SceneBossMainModel";

export type BossRow = Tables["SceneBossInfo"];

export const bossRow = (index: number): BossRow => DynamicConfigData.t_SceneBossInfo[index];

export const bossName = ({ name }: Pick<BossRow, "name">) => name || DynamicConfigData.Desc.comomon_noconfig;

export const bossHeadPicture = ({ head }: Pick<BossRow, "head">) => `UI/SceneBoss/bossHead/${head}.png`;

export const sleepingPictureOf = ({ head }: Pick<BossRow, "head">, part = "") =>
  `UI/SceneBoss/asleep/${head}${part}.png`;

export const knockedOutPictureOf = ({ head }: Pick<BossRow, "head">) => `UI/SceneBoss/knockedOut/${head}.png`;

/** With a negative `size`, the boss faces left. */
export const showBoss = (holder: UIObject, { spine, scale }: BossRow, size = 1) =>
  showFigure(holder, `Spine/${spine}`, (size * scale) / 100);

/**
 * A time of 0 or less means that the boss is awake and gives an empty text. Otherwise one second
 * is taken off: 61 is shown as 60, and 1 as 0.
 */
export function rebornText({ resurrectionTime }: BossStatus) {
  if (resurrectionTime <= 0) return "";
  return (
    TimeLib.GetTimeFormatDayText(Math.max(0, resurrectionTime - 1)) + DynamicConfigData.Desc.SceneBoss_alive
  );
}

export function showRewards(
  list: ListOf<"SceneBoss/RewardCell"> | ListOf<"SceneBoss/SmallReward">,
  codes: readonly number[],
) {
  // Both types of cells have the same children.
  (list as ListOf<"SceneBoss/RewardCell">).fill(codes, (row, code) => {
    const cell = BindManager.bindItemCell(row.ui.itemCell);
    cell.setData(code);
    cell.setNoAmount(true);
    // A code without an item leaves the name empty.
    row.ui.txt_name.text = ItemConfiger.getInfoByCode(code)?.name ?? "";
    row.setPages({ c1: "bare" });
  });
}
