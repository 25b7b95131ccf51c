/*
 * Holds what the arenas' windows share: the text for the tries left, the reward list of a fight,
 * and the pair of fighters. showFighters draws both players without mounts, the second with a
 * negative size, and then schedules their attacks on the page that was passed in.
 */
import { StringUtil } from "#core";
import { BindManager, DynamicConfigData, type ResEntry, showPlayerBody, type Window } from "#game";
import type { ListOf, Part } from "#uikit";
import type { RankRow } from "../Rank/RankModel";

/** `delay`: seconds by which the second one strikes later. */
const FIGHTER = { size: 0.26, delay: 0.4 };

/** Red if none is left. */
export function triesText(left: number, max: number) {
  const { arena_desc6, arena_desc7 } = DynamicConfigData.Desc;
  return StringUtil.format(left > 0 ? arena_desc6 : arena_desc7, left, max);
}

export const fillFightRewards = (list: ListOf<"Arena/FightReward">, entries: readonly ResEntry[]) =>
  list.fill(entries, ({ ui }, entry) => BindManager.bindItemCell(ui.itemCell).setEntry(entry));

export const withoutMount = (row?: RankRow) => row && { ...row, mount: 0, hiddenWeapon: 0 };

export function showFighters(
  page: Window & { ui: Record<"fighter_1" | "fighter_2", Part<"UIPublic/RoleModelItem">> },
  rows: readonly (RankRow | undefined)[],
) {
  for (const [index, holder] of [page.ui.fighter_1, page.ui.fighter_2].entries()) {
    showPlayerBody(holder, withoutMount(rows[index]), index ? -FIGHTER.size : FIGHTER.size);
    const strike = () => BindManager.bindRoleModelItem(holder).setAction("attack");
    // With two rows the fighters strike after 1 and 1.4 seconds; a single row leaves both still.
    if (rows.length > 1) page.scheduleOnce(strike, 1 + index * FIGHTER.delay);
  }
}
