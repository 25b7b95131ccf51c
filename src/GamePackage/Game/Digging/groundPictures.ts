import { UILoader } from "#uikit";
import { CELL_SIZE } from "./GroundRenderer";
import { GROUND_COLUMNS } from "./ground";

/** All grounds have their pictures in one package. */
export const groundPicture = (name: string) => `ui://Mine/${name}`;
/** What can be won has a picture of its name. */
export const prizePicture = (prize: string) => groundPicture(`prize_${prize}`);

/** Bricks come in so many shapes. */
const SHAPES = 4;
/** Looks drawn at random, but the same each time. */
export const brickShape = (cell: number) => 1 + ((cell * 7 + Math.floor(cell / GROUND_COLUMNS) * 5) % SHAPES);

/** What lies behind the cells of a row. There are so many pictures of it, one below the other. */
export function makeFloor(name: string, count: number, row: number) {
  const floor = new UILoader();
  floor.setSize(GROUND_COLUMNS * CELL_SIZE, CELL_SIZE);
  floor.url = groundPicture(`${name}_${1 + (row % count)}`);
  return floor;
}
