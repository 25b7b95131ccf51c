/*
 * Builds the festival pass's tables for each variant: the paid tracks, which are the same in all
 * variants, and the steps, which differ.
 */
import { byPosition, tablePerVariant } from "../../../table";
import { passStepsByVariant, TRACKS } from "../festivalPrizesAndGoods";

/** Without the free track. */
export const t_FestivalWarOrder = tablePerVariant(passStepsByVariant, () =>
  byPosition(
    TRACKS.map(({ name, about, price }) => ({
      price,
      newPrice: 0,
      show_name1: `福路·${name}`,
      desc: about,
    })),
  ),
);

export const t_FestivalWarOrderLevel = tablePerVariant(passStepsByVariant, byPosition);
