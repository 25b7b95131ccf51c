import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import type { TaskPrize } from "../../MainTask/prizes";
import { OUTFITS_FROM, ornaments, outfits } from "../looks";

const one = (code: number) => ({ type: GameResType.Item, code, amount: 1 });

// A second copy raises an outfit but does nothing for an ornament, so those have a chapter each.
export default [
  { from: OUTFITS_FROM, inTurn: outfits.map(({ item }) => one(item)) },
  ...ornaments.flatMap(({ chapter, itemId }) =>
    chapter && itemId ? [{ chapter, reward: [one(itemId)] }] : [],
  ),
] satisfies TaskPrize[];
