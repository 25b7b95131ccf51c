/*
 * Draws a rank tier's icon and name, and leaves the title as it was if the tier has no row.
 */
import { DynamicConfigData } from "#game";
import { RankTierTitle } from "../Arena/RankTierTitle";

declare global {
  interface Binders {
    CrossQualifyingTitle: CrossQualifyingTitle;
  }
}

export class CrossQualifyingTitle extends RankTierTitle {
  setData(dan = 0) {
    const row = DynamicConfigData.t_CrossQualifying[dan];
    if (row) this.show(row.danIcon, row.danName);
  }
}
