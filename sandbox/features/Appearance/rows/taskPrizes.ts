import { itemAmount } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { cardDecorations, OUTFITS_FROM, outfits } from "../appearanceRows";

// Outfits can be given repeatedly, because duplicates upgrade them. Decorations can't, so each has its own chapter.
export default [
  { from: OUTFITS_FROM, inTurn: outfits.map(({ item }) => itemAmount(item)) },
  ...cardDecorations.flatMap(({ chapter, itemId }) =>
    chapter && itemId ? [{ chapter, reward: [itemAmount(itemId)] }] : [],
  ),
] satisfies TaskPrize[];
