import type { GameResType } from "../../Configs/GameDefType/GameResType";
import type { CodeType } from "./CodeType";

/** A line of a cost or of a reward. */
export interface ResEntry {
  type: GameResType | CodeType;
  /** A `MoneyType` or an item's code. */
  code: number;
  amount: number;
}
