/**
 * What light and tools reach on a digging ground. Highlight, drop and the server's rules all ask here, so nothing shines
 * that is then refused.
 *
 * One sees a window of the ground: seven rows of six cells, top row first. A place is an index in it.
 */

export const GROUND_COLUMNS = 6;
export const GROUND_ROWS = 7;
export const GROUND_CELLS = GROUND_COLUMNS * GROUND_ROWS;

export enum MineItemType {
  /** The shovel digs one cell. */
  k_Type1 = 1,
  /** The rocket clears a column, and what lies beside its foot. */
  k_Type2 = 2,
  /** The bomb clears all cells within two steps. */
  k_Type3 = 3,
}
export const { k_Type1: SHOVEL, k_Type2: ROCKET, k_Type3: BOMB } = MineItemType;
export const TOOLS = [SHOVEL, ROCKET, BOMB] as const;

/** What isn't there counts as 0 or false. */
export interface Cell {
  id?: number;
  /** Dug out, or a room that has been opened: it lights its neighbours. */
  flag?: boolean;
  /** Lit whatever lies around it. */
  dig?: boolean;
  /** Blows taken. */
  times?: number;
  /** The slots of a room that are empty by now, on its last cell. */
  rewards?: Record<number, { slot: number }>;
}
export type Ground = readonly Cell[];

export const DUG_CELL = 1;
/** It takes two blows. */
export const HARD_BRICK = 2;
export const PLAIN_BRICK = 3;
/** Ids above this one are rooms: all cells of one share its id, and equal rooms never touch. */
const ROOMS = 1000;
const BOMB_REACH = 2;

export const groundColumnOf = (place: number) => ((place % GROUND_COLUMNS) + GROUND_COLUMNS) % GROUND_COLUMNS;
export const groundRowOf = (place: number) => Math.floor(place / GROUND_COLUMNS);
const isInside = (column: number, row: number) =>
  column >= 0 && column < GROUND_COLUMNS && row >= 0 && row < GROUND_ROWS;

/** Left, right, above and below, as far as the window has them. */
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

/** The places that a tool reaches when it is used on one, top row first. */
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

// Rooms

export const isRoom = ({ id = 0 }: Cell = {}) => id > ROOMS;

/** The room that a place belongs to. `anchor` is its last cell, which has its picture and its prizes. */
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

/** How wide each shape of room is, and where its slots meet, in cells from its left edge. */
export const ROOM_SHAPES: Record<number, { width: number; borders: readonly number[] }> = {
  1: { width: 2, borders: [] },
  2: { width: 2, borders: [1] },
  3: { width: 3, borders: [] },
  4: { width: 3, borders: [1.5] },
  5: { width: 4, borders: [2] },
  6: { width: 6, borders: [2, 3, 4] },
};

/** The slot of a room, from 1, that lies so many cells from its left edge. */
export const slotAt = (shape: number, across: number) =>
  1 + ROOM_SHAPES[shape].borders.filter((border) => border <= across).length;

// Digging

/** Why a tool can't be used on a place. */
export type DigRefusal = "dug" | "notDug" | "dark";

export function digRefusal(ground: Ground, place: number, tool: MineItemType): DigRefusal | undefined {
  const isDug = ground[place]?.id === DUG_CELL;
  // A room opens by itself.
  if (tool === SHOVEL && (isDug || isRoom(ground[place]))) return "dug";
  if (tool !== SHOVEL && !isDug) return "notDug";
  return isLit(ground, place) ? undefined : "dark";
}

const ALL_SLOTS = Object.fromEntries([1, 2, 3, 4].map((slot) => [slot, { slot }]));

/** The ground after a tool was used on a place. The loud ones take along what lies in the rooms that they pass. */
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

/** A room opens as a whole once it, or a neighbour, is dug. */
export function withOpenRooms(ground: Ground) {
  const after = [...ground];
  for (let at = 0; at < ground.length; at++)
    if (isRoom(ground[at]) && [at, ...neighboursOf(at)].some((near) => ground[near].flag))
      for (const part of roomAt(ground, at).places) after[part] = { ...after[part], flag: true };
  return after;
}
