/** The section in which a player digs. Until the marten is beaten, the client only knows the contents of open cells. */
import { dice, type Player, storedState } from "#rules";
import { isBrick, isDenBeast, MARTEN_ID } from "../../../src/GamePackage/Game/Digging/denRules";
import {
  DUG_CELL,
  GROUND_CELLS,
  GROUND_COLUMNS,
  GROUND_ROWS,
  HARD_BRICK,
  type MineItemType,
  neighboursOf,
  PLAIN_BRICK,
  reachOf,
  SHOVEL,
} from "../../../src/GamePackage/Game/Digging/groundRules";
import type { Prize } from "../Mine/buriedPrizes";
import type { Find } from "../Mine/digRewards";
import { BEASTS, blowsOf, EXTRA_TOOLS, idOf, prizeOf, SECTION_PRIZES } from "./kindsOfAnimalsAndPrizes";

interface DenCell {
  id: number;
  flag?: boolean;
  times?: number;
  /** Contents that appear one after the other, when the brick is broken, the animal beaten or the prize taken. */
  below: number[];
}

/** In the top row. */
const ENTRANCE_COLUMNS = [2, 3];
/** The marten, which the player looks for, is hidden in this row or below. */
const MARTEN_FROM = GROUND_ROWS - 4;
const HARD_BRICK_CHANCE = 2500;

export const den = storedState("Tunnel", () => ({ depth: GROUND_ROWS, cells: [] as DenCell[] }));

export function denOf(player: Player) {
  const state = den(player);
  if (state.cells.length === 0) state.cells = newSection(player);
  return state.cells;
}

/** Each animal except the marten guards a prize. One of them is beside the marten. */
function newSection(player: Player) {
  const random = dice(player, "Tunnel");
  const cells = Array.from({ length: GROUND_CELLS }, (_, place): DenCell => {
    if (ENTRANCE_COLUMNS.includes(place)) return { id: DUG_CELL, flag: true, below: [] };
    return { id: random.happens(HARD_BRICK_CHANCE) ? HARD_BRICK : PLAIN_BRICK, below: [] };
  });
  const hide = (contents: number[], isAllowed = (_place: number) => true) => {
    const free = cells.flatMap(({ id, below }, index) => (isBrick(id) && below.length === 0 ? [index] : []));
    const place = random.pick(free.filter(isAllowed));
    cells[place].below = contents;
    return place;
  };
  const prizes = [...SECTION_PRIZES, random.pick(EXTRA_TOOLS)].map(idOf);
  const marten = hide([MARTEN_ID], (place) => place >= MARTEN_FROM * GROUND_COLUMNS);
  const [, first, ...others] = BEASTS;
  hide([first.id, prizes.pop()!], (place) => neighboursOf(marten).includes(place));
  for (const { id } of others) hide([id, prizes.pop()!]);
  for (const prize of prizes) hide([prize]);
  return cells;
}

function uncoverNext(cell: DenCell) {
  cell.id = cell.below.shift() ?? DUG_CELL;
  cell.flag = true;
  delete cell.times;
}

export function collect(cell: DenCell): Prize[] {
  const prize = prizeOf(cell.id);
  if (!prize) return [];
  uncoverNext(cell);
  return [prize];
}

export function fight(cell: DenCell) {
  cell.times = (cell.times ?? 0) + 1;
  if (cell.times >= blowsOf(cell.id)) uncoverNext(cell);
}

/** Rocket and bomb also collect prizes and beat animals except the marten, but leave what these guarded. */
export function applyTool(cells: DenCell[], place: number, tool: MineItemType) {
  const finds: Find[] = [];
  const beaten: { pos: number; id: number }[] = [];
  for (const at of reachOf(tool, place)) {
    const cell = cells[at];
    if (tool === SHOVEL && cell.id === HARD_BRICK && !cell.times) cell.times = 1;
    else if (isBrick(cell.id)) uncoverNext(cell);
    if (tool === SHOVEL) continue;
    finds.push(...collect(cell).map((prize) => ({ place: at, prize })));
    if (!isDenBeast(cell.id) || cell.id === MARTEN_ID) continue;
    beaten.push({ pos: at + 1, id: cell.id });
    uncoverNext(cell);
  }
  return { finds, beaten };
}

export const remainingPrizes = (cells: DenCell[]): Find[] =>
  cells.flatMap(({ id, below }, index) =>
    [id, ...below].flatMap((one) => {
      const prize = prizeOf(one);
      return prize ? { place: index, prize } : [];
    }),
  );

/** `all` also shows what is hidden under bricks. */
export const visibleCells = (cells: DenCell[], all = false) =>
  cells.map(({ id, flag, times, below }) =>
    all && isBrick(id) ? { id: below[0] ?? DUG_CELL, flag: true } : { id, flag, times },
  );

export function descend(player: Player) {
  const state = den(player);
  state.depth += GROUND_ROWS;
  state.cells = [];
}
