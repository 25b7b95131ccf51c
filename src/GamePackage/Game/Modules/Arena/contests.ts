// What the pages of the contests show alike.
import { StringUtil } from "#core";
import { BindManager, DynamicConfigData, type ResEntry, showPlayerBody, type Window } from "#game";
import type { ListOf, Part } from "#uikit";
import type { RankRow } from "../Rank/RankModel";

/** The two on the stage face each other, and don't strike at the same time. */
const FIGHTER = { size: 0.26, delay: 0.4 };

/** Tries that are left, in red once there are none. */
export function triesText(left: number, most: number) {
  const { arena_desc6, arena_desc7 } = DynamicConfigData.Desc;
  return StringUtil.format(left > 0 ? arena_desc6 : arena_desc7, left, most);
}

/** What a fight pays. */
export const fillFightRewards = (list: ListOf<"Arena/FightReward">, lines: readonly ResEntry[]) =>
  list.fill(lines, ({ ui }, line) => BindManager.bindItemCell(ui.itemCell).setEntry(line));

/** Nobody rides up to a stage. */
export const withoutMount = (row?: RankRow) => row && { ...row, mount: 0, hiddenWeapon: 0 };

/** Two fight on the page's stage; one alone only stands there. */
export function showFighters(
  page: Window & { ui: Record<"fighter_1" | "fighter_2", Part<"UIPublic/RoleModelItem">> },
  rows: readonly (RankRow | undefined)[],
) {
  for (const [place, holder] of [page.ui.fighter_1, page.ui.fighter_2].entries()) {
    showPlayerBody(holder, withoutMount(rows[place]), place ? -FIGHTER.size : FIGHTER.size);
    const strike = () => BindManager.bindRoleModelItem(holder).setAction("attack");
    if (rows.length > 1) page.scheduleOnce(strike, 1 + place * FIGHTER.delay);
  }
}
