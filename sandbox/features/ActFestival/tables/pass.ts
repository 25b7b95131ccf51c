import { byPosition, tablePerVariant } from "../../../table";
import { TRACKS, ways } from "../festivals";

/** By variant and paid track. */
export const t_FestivalWarOrder = tablePerVariant(ways, () =>
  byPosition(
    TRACKS.map(({ name, about, price }) => ({
      price,
      newPrice: 0,
      show_name1: `福路·${name}`,
      desc: about,
    })),
  ),
);

/** By variant and step. */
export const t_FestivalWarOrderLevel = tablePerVariant(ways, byPosition);
