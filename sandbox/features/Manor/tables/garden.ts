/*
 * Turns the garden's balance values into keyed tables; only the plants are reshaped, with an
 * exchange rate added, and the buildings are passed on as they are.
 */
import { table } from "../../../table";
import { BEDS, buildings, effects, levels, PLANTS } from "../gardenBalance";

export const t_ManorPlant = table({
  key: "id",
  refers: { code: "t_item", seed: "t_item" },
  // `switch`: how much of the harvest is exchanged for one herb.
  rows: PLANTS.map(({ id, seed, code, time, sneak, amount }) => ({
    id,
    seed,
    code,
    time,
    sneak,
    amount,
    switch: 1,
  })),
});

export const t_ManorLevel = table({ key: "level", rows: levels });

/**
 * Numbered from 1, like the keys of `state.beds`.
 */
export const t_ManorLand = table({ key: "id", rows: BEDS.map((lock, i) => ({ id: i + 1, lock })) });

export const t_ManorBuilding = buildings;

export const t_ManorBuildingEffect = table({ key: "id", rows: effects });
