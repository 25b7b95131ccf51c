/*
 * Looks up a ladder tier's icon and rank text in `t_Arena`; an unknown tier leaves the title
 * unchanged.
 */
import { DynamicConfigData } from "#game";
import { RankTierTitle } from "./RankTierTitle";

declare global {
  interface Binders {
    ArenaTitle: ArenaTitle;
  }
}

/** For the ladder. */
export class ArenaTitle extends RankTierTitle {
  setData(dan: number) {
    const row = DynamicConfigData.t_Arena[dan];
    if (row) this.show(row.icon, row.rank);
  }
}
