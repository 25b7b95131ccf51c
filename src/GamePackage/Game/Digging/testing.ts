import type { Part } from "#uikit";
import { CELL_SIZE } from "./Board";
import { columnOf, rowOf } from "./ground";

/** The middle of a place of a ground's window, on the screen. */
export const pointOn = (panel: Part<"Mine/MineGridPanel">, place: number) =>
  panel.ui.clickArea.localToGlobal((columnOf(place) + 0.5) * CELL_SIZE, (rowOf(place) + 0.5) * CELL_SIZE);
