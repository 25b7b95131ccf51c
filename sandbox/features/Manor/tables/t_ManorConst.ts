/*
 * Gathers the manor's constants in a single row with id 0, which `earnByVideo` reads; `VIDEOS` is
 * spread so that its fields lie directly on that row.
 */
import { table } from "../../../table";
import { HERBS, MANURE, PLANTS, TEA, THEFT, VIDEOS } from "../gardenBalance";
import { FIGHT } from "../rows/t_fight";

export default table({
  key: "id",
  refers: { fightId: "t_fight", herbs: "t_item", itemCode: "t_item" },
  rows: [
    {
      id: 0,
      fightId: FIGHT,
      count: 2,
      ratio: THEFT,
      seed: PLANTS.map(({ seed }) => seed),
      manure: [MANURE.common, MANURE.fine],
      herbs: HERBS,
      itemCode: TEA,
      lowerSeed: PLANTS[0].seed,
      lowManure: MANURE.common,
      ...VIDEOS,
    },
  ],
});
