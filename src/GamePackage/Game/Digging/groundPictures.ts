import { UILoader } from "#uikit";
import { CELL_SIZE } from "./GroundRenderer";
import { GROUND_COLUMNS } from "./groundRules";

/** The pictures of the ground are in one package for all digging games. */
export const groundPicture = (name: string) => `ui://Mine/${name}`;
export const prizePicture = (prize: string) => groundPicture(`prize_${prize}`);

const SHAPES = 4;
/** It seems random, but is always the same for a cell. */
export const brickShape = (cell: number) => 1 + ((cell * 7 + Math.floor(cell / GROUND_COLUMNS) * 5) % SHAPES);

export function makeFloor(name: string, count: number, row: number) {
  const floor = new UILoader();
  floor.setSize(GROUND_COLUMNS * CELL_SIZE, CELL_SIZE);
  floor.url = groundPicture(`${name}_${1 + (row % count)}`);
  return floor;
}
