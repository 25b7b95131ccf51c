/*
 * Turns a place on the ground into the global point at its cell's centre: column 2 gives x = 2.5 *
 * CELL_SIZE.
 */
import type { Part } from "#uikit";
import { CELL_SIZE } from "./GroundRenderer";
import { groundColumnOf, groundRowOf } from "./groundRules";

export const pointOn = (panel: Part<"Mine/MineGridPanel">, place: number) =>
  panel.ui.clickArea.localToGlobal(
    (groundColumnOf(place) + 0.5) * CELL_SIZE,
    (groundRowOf(place) + 0.5) * CELL_SIZE,
  );
