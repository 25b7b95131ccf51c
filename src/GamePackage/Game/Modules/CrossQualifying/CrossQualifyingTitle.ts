import { DynamicConfigData } from "#game";
import { DanTitle } from "../Arena/DanTitle";

declare global {
  interface Binders {
    CrossQualifyingTitle: CrossQualifyingTitle;
  }
}

/** Icon and name of a rank tier (dan) of the cross-server contest. */
export class CrossQualifyingTitle extends DanTitle {
  setData(dan = 0) {
    const row = DynamicConfigData.t_CrossQualifying[dan];
    if (row) this.show(row.danIcon, row.danName);
  }
}
