import { things } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/prizes";
import { OUTFITS_FROM, ornaments, outfits } from "../looks";

// A second copy raises an outfit but does nothing for an ornament, so those have a chapter each.
export default [
  { from: OUTFITS_FROM, inTurn: outfits.map(({ item }) => things(item)) },
  ...ornaments.flatMap(({ chapter, itemId }) =>
    chapter && itemId ? [{ chapter, reward: [things(itemId)] }] : [],
  ),
] satisfies TaskPrize[];
