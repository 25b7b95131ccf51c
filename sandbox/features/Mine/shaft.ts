/** The visible part of a player's mine. */
import { dice, type Player, storedState } from "#rules";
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
} from "../../../src/GamePackage/Game/Digging/groundRules";
import { BRICKS, ROOMS } from "./buriedPrizes";

/** Fewest and most rows. */
const BETWEEN_ROOMS = [3, 5] as const;
const ROOM_ROWS = 2;
/** Rows of bricks between the entrance and the first room, which is visible at the start. */
const FIRST_ROOM = 4;
/** When the last visible row is reached, it usually becomes the third, so that some dug cells stay visible. */
const SCROLL_ROWS = GROUND_ROWS - 3;
/** Already dug in a new shaft. */
const ENTRANCE_COLUMNS = [2, 3];

export const shaft = storedState("Mine.shaft", () => ({
  /** Of the top visible row. */
  depth: 0,
  /** Top row first. Empty in a new shaft until `groundOf` creates them. */
  cells: [] as Cell[],
  /** In rows. */
  untilRoom: FIRST_ROOM,
}));

export function groundOf(player: Player): Ground {
  const state = shaft(player);
  if (state.cells.length === 0) {
    state.cells = row((column) =>
      ENTRANCE_COLUMNS.includes(column) ? { id: DUG_CELL, flag: true, dig: true } : brickOf(player),
    );
    scrollGround(player, 0);
  }
  return state.cells;
}

export function startShaft(player: Player, depth: number) {
  Object.assign(shaft(player), { depth, cells: [], untilRoom: FIRST_ROOM });
}

/** Scrolls the ground if necessary. `before` and `after` don't include this. */
export function dig(player: Player, place: number, tool: MineItemType) {
  const before = groundOf(player);
  const after = groundAfterTool(before, place, tool);
  shaft(player).cells = after;
  if (
    after
      .slice(-GROUND_COLUMNS)
      .some(({ flag }, column) => flag && !before[GROUND_CELLS - GROUND_COLUMNS + column].flag)
  )
    scrollGround(player, SCROLL_ROWS);
  return { before, after };
}

/** Scrolls further than `rows` if a room would be cut off. */
function scrollGround(player: Player, rows: number) {
  const state = shaft(player);
  const ground = [...state.cells];
  let top = rows;
  while (ground.length !== (top + GROUND_ROWS) * GROUND_COLUMNS || isCut(ground, top)) {
    if (ground.length < (top + GROUND_ROWS) * GROUND_COLUMNS) ground.push(...nextRows(player));
    else top++;
  }
  const window = ground.slice(top * GROUND_COLUMNS);
  // Cells that could be dug from a row above can still be dug when that row has scrolled away.
  for (let column = 0; column < GROUND_COLUMNS; column++)
    if (ground[(top - 1) * GROUND_COLUMNS + column]?.flag) window[column] = { ...window[column], dig: true };
  state.depth += top;
  state.cells = withOpenRooms(window);
}

/** The top row is the lower half of a room. */
const isCut = (ground: Ground, top: number) =>
  row((column) => top * GROUND_COLUMNS + column).some(
    (place) => isRoom(ground[place]) && ground[place - GROUND_COLUMNS]?.id === ground[place].id,
  );

function nextRows(player: Player): Cell[] {
  const state = shaft(player);
  if (state.untilRoom-- > 0) return row(() => brickOf(player));
  const random = dice(player, "Mine");
  state.untilRoom = random.int(...BETWEEN_ROOMS);
  const { id, shape } = random.pick(ROOMS, ({ weight }) => weight);
  const { width } = ROOM_SHAPES[shape];
  const left = random.int(0, GROUND_COLUMNS - width);
  return Array.from({ length: ROOM_ROWS }, () =>
    row((column) => (column >= left && column < left + width ? { id } : brickOf(player))),
  ).flat();
}

const brickOf = (player: Player): Cell => ({
  id: dice(player, "Mine").pick(BRICKS, ({ weight }) => weight).id,
});

const row = <Value>(make: (column: number) => Value) =>
  Array.from({ length: GROUND_COLUMNS }, (_, column) => make(column));
