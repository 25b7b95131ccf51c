/**
 * The highlight, the use of a tool and the server all use these functions, so that they agree on what is allowed.
 *
 * The player sees seven rows of six cells, top row first. A "place" is an index in this part. The number of a "cell"
 * counts from the surface down, so it stays valid when the ground scrolls.
 */

export const GROUND_COLUMNS = 6;
export const GROUND_ROWS = 7;
export const GROUND_CELLS = GROUND_COLUMNS * GROUND_ROWS;

export enum MineItemType {
  /** Shovel: digs one cell. */
  k_Type1 = 1,
  /** Rocket: clears a column, and the cells beside its lower end. */
  k_Type2 = 2,
  /** Bomb: clears all cells within two steps. */
  k_Type3 = 3,
}
export const { k_Type1: SHOVEL, k_Type2: ROCKET, k_Type3: BOMB } = MineItemType;
export const TOOLS = [SHOVEL, ROCKET, BOMB] as const;

/** Missing fields count as 0, false or empty. */
export interface Cell {
  id?: number;
  /**
   * Dug, or part of an open room. Such a cell lights its neighbours. In the den, a dug cell may contain a prize or an
   * animal.
   */
  flag?: boolean;
  /** Lit regardless of its neighbours. */
  dig?: boolean;
  /** Blows taken. */
  times?: number;
  /** Slots of a room that the player has already emptied. Stored in the room's last cell. */
  rewards?: Record<number, { slot: number }>;
}
export type Ground = readonly Cell[];

export const DUG_CELL = 1;
/** Takes two blows with the shovel. */
export const HARD_BRICK = 2;
export const PLAIN_BRICK = 3;
/**
 * Cells with higher ids belong to rooms. All cells of a room share its id, and rooms with the same id never touch.
 */
const ROOMS = 1000;
const BOMB_REACH = 2;

export const groundColumnOf = (place: number) => ((place % GROUND_COLUMNS) + GROUND_COLUMNS) % GROUND_COLUMNS;
export const groundRowOf = (place: number) => Math.floor(place / GROUND_COLUMNS);
const isInside = (column: number, row: number) =>
  column >= 0 && column < GROUND_COLUMNS && row >= 0 && row < GROUND_ROWS;

/** Without diagonals. */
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

/** `anchor` is the room's last cell, which has its picture and prizes. */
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

/** In cells. `borders`: distances from the left edge at which one prize's slot ends and the next begins. */
export const ROOM_SHAPES: Record<number, { width: number; borders: readonly number[] }> = {
  1: { width: 2, borders: [] },
  2: { width: 2, borders: [1] },
  3: { width: 3, borders: [] },
  4: { width: 3, borders: [1.5] },
  5: { width: 4, borders: [2] },
  6: { width: 6, borders: [2, 3, 4] },
};

/** `across`: distance from the room's left edge, in cells. */
export const slotAt = (shape: number, across: number) =>
  1 + ROOM_SHAPES[shape].borders.filter((border) => border <= across).length;

// Digging

export type DigRefusal = "dug" | "notDug" | "dark";

export function digRefusal(ground: Ground, place: number, tool: MineItemType): DigRefusal | undefined {
  const isDug = ground[place]?.id === DUG_CELL;
  // Rooms open by themselves.
  if (tool === SHOVEL && (isDug || isRoom(ground[place]))) return "dug";
  if (tool !== SHOVEL && !isDug) return "notDug";
  return isLit(ground, place) ? undefined : "dark";
}

const ALL_SLOTS = Object.fromEntries([1, 2, 3, 4].map((slot) => [slot, { slot }]));

/** Rocket and bomb also collect the prizes of the rooms that they reach. */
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

export function withOpenRooms(ground: Ground) {
  const after = [...ground];
  for (let at = 0; at < ground.length; at++)
    if (isRoom(ground[at]) && [at, ...neighboursOf(at)].some((near) => ground[near].flag))
      for (const part of roomAt(ground, at).places) after[part] = { ...after[part], flag: true };
  return after;
}
