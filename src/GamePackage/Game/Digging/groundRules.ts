/**
 * Rules of the digging grounds: which cells are lit, and which ones a tool reaches. The highlight, the use of a tool
 * and the server all use these functions, so that a highlighted action is never refused.
 *
 * The player sees a part of the ground: seven rows of six cells, top row first. A "place" is an index in it.
 */

export const GROUND_COLUMNS = 6;
export const GROUND_ROWS = 7;
export const GROUND_CELLS = GROUND_COLUMNS * GROUND_ROWS;

export enum MineItemType {
  /** The digging tool "shovel": digs one cell. */
  k_Type1 = 1,
  /** The digging tool "rocket": clears a column, and the cells beside its lower end. */
  k_Type2 = 2,
  /** The digging tool "bomb": clears all cells within two steps. */
  k_Type3 = 3,
}
export const { k_Type1: SHOVEL, k_Type2: ROCKET, k_Type3: BOMB } = MineItemType;
export const TOOLS = [SHOVEL, ROCKET, BOMB] as const;

/** The server's data of a cell of the digging ground. Missing fields count as 0 or false. */
export interface Cell {
  id?: number;
  /** Whether the cell of the digging ground was dug, or is part of an open room. Such a cell lights its neighbours. */
  flag?: boolean;
  /** Whether this cell of the digging ground is always lit, regardless of its neighbours. */
  dig?: boolean;
  /** Number of blows that the cell of the digging ground has taken. */
  times?: number;
  /**
   * Reward slots of a room in the digging ground that the player has already emptied. Stored in the room's last cell.
   */
  rewards?: Record<number, { slot: number }>;
}
export type Ground = readonly Cell[];

export const DUG_CELL = 1;
/** Id of a brick in the digging ground that takes two blows. */
export const HARD_BRICK = 2;
export const PLAIN_BRICK = 3;
/**
 * Cells of the digging ground with ids above this one are rooms. All cells of a room share its id, and rooms with the
 * same id never touch.
 */
const ROOMS = 1000;
const BOMB_REACH = 2;

export const groundColumnOf = (place: number) => ((place % GROUND_COLUMNS) + GROUND_COLUMNS) % GROUND_COLUMNS;
export const groundRowOf = (place: number) => Math.floor(place / GROUND_COLUMNS);
const isInside = (column: number, row: number) =>
  column >= 0 && column < GROUND_COLUMNS && row >= 0 && row < GROUND_ROWS;

/** Returns the visible neighbours of a cell of the digging ground: left, right, above and below. */
export function neighboursOf(place: number) {
  const [column, row] = [groundColumnOf(place), groundRowOf(place)];
  return [
    [column - 1, row],
    [column + 1, row],
    [column, row - 1],
    [column, row + 1],
  ]
    .filter(([x, y]) => isInside(x, y))
    .map(([x, y]) => x + GROUND_COLUMNS * y);
}

export const isLit = (ground: Ground, place: number) =>
  ground[place]?.dig === true || neighboursOf(place).some((near) => ground[near]?.flag);

/** Returns the cells that a digging tool reaches, top row first, as places in the visible ground. */
export function reachOf(tool: MineItemType, place: number) {
  const [column, row] = [groundColumnOf(place), groundRowOf(place)];
  const isReached = (x: number, y: number) => {
    if (tool === SHOVEL) return x === column && y === row;
    if (tool === BOMB) return Math.abs(x - column) + Math.abs(y - row) <= BOMB_REACH;
    return x === column || (y === GROUND_ROWS - 1 && Math.abs(x - column) === 1);
  };
  return Array.from({ length: GROUND_CELLS }, (_, at) => at).filter((at) =>
    isReached(groundColumnOf(at), groundRowOf(at)),
  );
}

// Rooms: groups of cells that open together and contain prizes

export const isRoom = ({ id = 0 }: Cell = {}) => id > ROOMS;

/**
 * Returns the room to which a cell of the digging ground belongs. `anchor` is the room's last cell, which has its
 * picture and prizes.
 */
export function roomAt(ground: Ground, place: number) {
  const isSame = (at: number) => at >= 0 && at < GROUND_CELLS && ground[at]?.id === ground[place]?.id;
  let [first, anchor] = [place, place];
  while (groundColumnOf(first) > 0 && isSame(first - 1)) first--;
  while (isSame(first - GROUND_COLUMNS)) first -= GROUND_COLUMNS;
  while (groundColumnOf(anchor) < GROUND_COLUMNS - 1 && isSame(anchor + 1)) anchor++;
  while (isSame(anchor + GROUND_COLUMNS)) anchor += GROUND_COLUMNS;
  const [left, right] = [groundColumnOf(first), groundColumnOf(anchor)];
  const places: number[] = [];
  for (let at = first; at <= anchor; at++)
    if (groundColumnOf(at) >= left && groundColumnOf(at) <= right) places.push(at);
  return { anchor, left, places };
}

/**
 * Shapes of rooms in the digging ground, in cells. `borders`: distances from the room's left edge at which one prize's
 * slot ends and the next begins.
 */
export const ROOM_SHAPES: Record<number, { width: number; borders: readonly number[] }> = {
  1: { width: 2, borders: [] },
  2: { width: 2, borders: [1] },
  3: { width: 3, borders: [] },
  4: { width: 3, borders: [1.5] },
  5: { width: 4, borders: [2] },
  6: { width: 6, borders: [2, 3, 4] },
};

/**
 * Returns the number of the slot for finds, from 1, that lies at this distance in cells from the left edge of a room in
 * the digging ground.
 */
export const slotAt = (shape: number, across: number) =>
  1 + ROOM_SHAPES[shape].borders.filter((border) => border <= across).length;

// Digging

/** Reasons why a digging tool can't be used on a cell. */
export type DigRefusal = "dug" | "notDug" | "dark";

export function digRefusal(ground: Ground, place: number, tool: MineItemType): DigRefusal | undefined {
  const isDug = ground[place]?.id === DUG_CELL;
  // Rooms in the ground can't be dug: they open by themselves.
  if (tool === SHOVEL && (isDug || isRoom(ground[place]))) return "dug";
  if (tool !== SHOVEL && !isDug) return "notDug";
  return isLit(ground, place) ? undefined : "dark";
}

const ALL_SLOTS = Object.fromEntries([1, 2, 3, 4].map((slot) => [slot, { slot }]));

/**
 * Returns the digging ground after a tool was used. Rocket and bomb also collect the prizes of the rooms that they
 * reach.
 */
export function groundAfterTool(ground: Ground, place: number, tool: MineItemType) {
  const after = [...ground];
  for (const at of reachOf(tool, place)) {
    const cell = after[at];
    if (isRoom(cell)) {
      const { anchor } = roomAt(ground, at);
      after[anchor] = { ...after[anchor], flag: true, rewards: ALL_SLOTS };
    } else if (tool === SHOVEL && cell.id === HARD_BRICK && !cell.times) after[at] = { ...cell, times: 1 };
    else after[at] = { id: DUG_CELL, flag: true, dig: cell.dig };
  }
  return withOpenRooms(after);
}

/**
 * Returns the digging ground with all rooms opened that a tool has reached, or that have an open cell beside them.
 * Rooms open as a whole.
 */
export function withOpenRooms(ground: Ground) {
  const after = [...ground];
  for (let at = 0; at < ground.length; at++)
    if (isRoom(ground[at]) && [at, ...neighboursOf(at)].some((near) => ground[near].flag))
      for (const part of roomAt(ground, at).places) after[part] = { ...after[part], flag: true };
  return after;
}
