// Functions that the screens of all arenas share.
import { StringUtil } from "#core";
import { BindManager, DynamicConfigData, type ResEntry, showPlayerBody, type Window } from "#game";
import type { ListOf, Part } from "#uikit";
import type { RankRow } from "../Rank/RankModel";

/** Scale of the two fighters on an arena's page, and the seconds by which one strikes later than the other. */
const FIGHTER = { size: 0.26, delay: 0.4 };

/** Returns the text with the number of arena challenges left, red if there are none. */
export function triesText(left: number, max: number) {
  const { arena_desc6, arena_desc7 } = DynamicConfigData.Desc;
  return StringUtil.format(left > 0 ? arena_desc6 : arena_desc7, left, max);
}

/** Fills a list with the rewards of an arena fight. */
export const fillFightRewards = (list: ListOf<"Arena/FightReward">, entries: readonly ResEntry[]) =>
  list.fill(entries, ({ ui }, entry) => BindManager.bindItemCell(ui.itemCell).setEntry(entry));

/**
 * Removes mount and hidden weapon from a player's data, because the fighters on an arena's page are shown without them.
 */
export const withoutMount = (row?: RankRow) => row && { ...row, mount: 0, hiddenWeapon: 0 };

/** Shows two figures that fight each other on an arena's page. A single figure only stands there. */
export function showFighters(
  page: Window & { ui: Record<"fighter_1" | "fighter_2", Part<"UIPublic/RoleModelItem">> },
  rows: readonly (RankRow | undefined)[],
) {
  for (const [index, holder] of [page.ui.fighter_1, page.ui.fighter_2].entries()) {
    showPlayerBody(holder, withoutMount(rows[index]), index ? -FIGHTER.size : FIGHTER.size);
    const strike = () => BindManager.bindRoleModelItem(holder).setAction("attack");
    if (rows.length > 1) page.scheduleOnce(strike, 1 + index * FIGHTER.delay);
  }
}
