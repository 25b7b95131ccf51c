/** The ground under a player: a window of it, which rolls down when its last row is dug. */
import { dice, memory, type Player } from "#rules";
import {
  type Cell,
  DUG_CELL,
  GROUND_CELLS,
  GROUND_COLUMNS,
  GROUND_ROWS,
  type Ground,
  groundAfterTool,
  isRoom,
  type MineItemType,
  ROOM_SHAPES,
  withOpenRooms,
} from "../../../src/GamePackage/Game/Digging/ground";
import { BRICKS, ROOMS } from "./finds";

/** So many rows of bricks lie between two rooms, which are two rows high. */
const BETWEEN_ROOMS = [3, 5] as const;
const ROOM_ROWS = 2;
/** The first lies in sight of the mouth. */
const FIRST_ROOM = 4;
/** Once the last row is dug it becomes the third, so that one sees where one came from. */
const ROLL = GROUND_ROWS - 3;
/** The columns of the mine's mouth. */
const MOUTH = [2, 3];

export const shaft = memory("Mine.shaft", () => ({
  /** Of the window's top row. */
  depth: 0,
  /** The window, top row first; empty until somebody looks. */
  cells: [] as Cell[],
  /** Rows until the next room. */
  untilRoom: FIRST_ROOM,
}));

export function groundOf(player: Player): Ground {
  const state = shaft(player);
  if (state.cells.length === 0) {
    state.cells = row((column) =>
      MOUTH.includes(column) ? { id: DUG_CELL, flag: true, dig: true } : brickOf(player),
    );
    rollTo(player, 0);
  }
  return state.cells;
}

/** Begins a new shaft at a depth. */
export function descend(player: Player, depth: number) {
  Object.assign(shaft(player), { depth, cells: [], untilRoom: FIRST_ROOM });
}

/** Uses a tool on a place. The answer is the window before and after the blow, not rolled yet. */
export function dig(player: Player, place: number, tool: MineItemType) {
  const before = groundOf(player);
  const after = groundAfterTool(before, place, tool);
  shaft(player).cells = after;
  if (
    after
      .slice(-GROUND_COLUMNS)
      .some(({ flag }, column) => flag && !before[GROUND_CELLS - GROUND_COLUMNS + column].flag)
  )
    rollTo(player, ROLL);
  return { before, after };
}

/** Rolls the window down by so many rows, and further if it would cut a room. */
function rollTo(player: Player, rows: number) {
  const state = shaft(player);
  const ground = [...state.cells];
  let top = rows;
  while (ground.length !== (top + GROUND_ROWS) * GROUND_COLUMNS || isCut(ground, top)) {
    if (ground.length < (top + GROUND_ROWS) * GROUND_COLUMNS) ground.push(...nextRows(player));
    else top++;
  }
  const window = ground.slice(top * GROUND_COLUMNS);
  // What was lit from above stays so when that row is gone.
  for (let column = 0; column < GROUND_COLUMNS; column++)
    if (ground[(top - 1) * GROUND_COLUMNS + column]?.flag) window[column] = { ...window[column], dig: true };
  state.depth += top;
  state.cells = withOpenRooms(window);
}

/** Whether the top row is the lower part of a room. */
const isCut = (ground: Ground, top: number) =>
  row((column) => top * GROUND_COLUMNS + column).some(
    (place) => isRoom(ground[place]) && ground[place - GROUND_COLUMNS]?.id === ground[place].id,
  );

/** A row of bricks, or the two rows of a room. */
function nextRows(player: Player): Cell[] {
  const state = shaft(player);
  if (state.untilRoom-- > 0) return row(() => brickOf(player));
  const luck = dice(player, "Mine");
  state.untilRoom = luck.int(...BETWEEN_ROOMS);
  const { id, shape } = luck.pick(ROOMS, ({ weight }) => weight);
  const { width } = ROOM_SHAPES[shape];
  const left = luck.int(0, GROUND_COLUMNS - width);
  return Array.from({ length: ROOM_ROWS }, () =>
    row((column) => (column >= left && column < left + width ? { id } : brickOf(player))),
  ).flat();
}

const brickOf = (player: Player): Cell => ({
  id: dice(player, "Mine").pick(BRICKS, ({ weight }) => weight).id,
});

const row = <Thing>(make: (column: number) => Thing) =>
  Array.from({ length: GROUND_COLUMNS }, (_, column) => make(column));
