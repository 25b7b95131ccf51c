import { TRACKS, ways } from "../festivals";

/** By variant, and the track that is sold. */
export const t_FestivalWarOrder = Object.fromEntries(
  Object.keys(ways).map((variant) => [
    variant,
    Object.fromEntries(
      TRACKS.map(({ name, about, price }, i) => [
        i + 1,
        { price, newPrice: 0, show_name1: `福路·${name}`, desc: about },
      ]),
    ),
  ]),
) as Record<number, Record<number, { price: number; newPrice: number; show_name1: string; desc: string }>>;

/** By variant and step. */
export const t_FestivalWarOrderLevel = Object.fromEntries(
  Object.entries(ways).map(([variant, steps]) => [
    variant,
    Object.fromEntries(steps.map((step, i) => [i + 1, step])),
  ]),
) as Record<number, Record<number, (typeof ways)[number][number]>>;
