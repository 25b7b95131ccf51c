import { itemAmount } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { cardDecorations, OUTFITS_FROM, outfits } from "../appearanceRows";

// A second copy raises an outfit but does nothing for an ornament, so those have a chapter each.
export default [
  { from: OUTFITS_FROM, inTurn: outfits.map(({ item }) => itemAmount(item)) },
  ...cardDecorations.flatMap(({ chapter, itemId }) =>
    chapter && itemId ? [{ chapter, reward: [itemAmount(itemId)] }] : [],
  ),
] satisfies TaskPrize[];
