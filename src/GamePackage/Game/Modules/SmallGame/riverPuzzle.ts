import { type RandomBelow, shuffled } from "./CardGame";

export enum _blockDirection {
  North = 1,
  East = 2,
  South = 3,
  West = 4,
}
export enum _blockType {
  Empty = 1,
  Mountain = 2,
  RiverStart = 3,
  RiverEnd = 4,
  River = 5,
  FakeRiver = 6,
}
export enum _riverBlockType {
  None = 1,
  Line = 2,
  Curve = 3,
}

export const COLUMNS = 4;
const BLOCKS = 20;
const QUARTER = 90;
const SIDES = 4;

export interface Block {
  /** On the board, from 0, row by row. */
  index: number;
  blockType: _blockType;
  riverBlockType: _riverBlockType;
  canRotate: boolean;
  /** Degrees, clockwise. */
  angle: number;
}

/** `uiIndex`: like `Block.index`, but from 1. */
export interface SolutionTile {
  uiIndex: number;
  blockType: _riverBlockType;
  correctAngle: number;
}

const turned = (side: _blockDirection, angle: number): _blockDirection =>
  ((side - 1 + angle / QUARTER) % SIDES) + 1;
const opposite = (side: _blockDirection) => turned(side, 2 * QUARTER);

function openingsOf({ riverBlockType, angle }: Omit<Block, "index">): _blockDirection[] {
  const { East, North, West } = _blockDirection;
  if (riverBlockType === _riverBlockType.None) return [];
  const sides = riverBlockType === _riverBlockType.Line ? [West, East] : [North, East];
  return sides.map((side) => turned(side, angle));
}

function beside(index: number, side: _blockDirection) {
  const [row, column] = [Math.floor(index / COLUMNS), index % COLUMNS];
  if (side === _blockDirection.North) return row > 0 ? index - COLUMNS : undefined;
  if (side === _blockDirection.South) return index + COLUMNS < BLOCKS ? index + COLUMNS : undefined;
  if (side === _blockDirection.West) return column > 0 ? index - 1 : undefined;
  return column < COLUMNS - 1 ? index + 1 : undefined;
}

/** The rules: the player turns tiles until the water flows from the spring to the sea. */
export class YuData {
  blockList: Block[] = [];
  /** The tiles that the water reaches after the spring, in order. */
  curIndexList: number[] = [];
  isConnect = false;
  /** From the spring to the sea. */
  solution: readonly SolutionTile[] = [];
  /** The spring's index. */
  start = 0;
  private out = _blockDirection.South;

  constructor(private readonly pick: RandomBelow) {}

  /**
   * Turns the river's tiles to wrong angles, and fills the rest of the board. `fixed`: number of tiles of the river,
   * including spring and sea, that already have their correct angle and can't be turned.
   */
  YuCRCreateLevelData(solution: readonly SolutionTile[], fixed = 2) {
    this.solution = solution;
    this.blockList = this.buildBoard(solution);
    const inner = solution.slice(1, -1);
    const fixedTiles = new Set([solution[0], solution[solution.length - 1]]);
    const fixedInner = Math.min(fixed - 2, inner.length - 1);
    while (fixedTiles.size < 2 + fixedInner) fixedTiles.add(inner[this.pick(inner.length)]);
    for (const row of solution) {
      const block = this.blockList[row.uiIndex - 1];
      Object.assign(block, {
        blockType: _blockType.River,
        riverBlockType: row.blockType,
        angle: row.correctAngle,
        canRotate: !fixedTiles.has(row),
      });
      if (block.canRotate) this.turnWrong(block);
    }
    const [first, second] = solution;
    const last = solution[solution.length - 1];
    this.blockList[first.uiIndex - 1].blockType = _blockType.RiverStart;
    this.blockList[last.uiIndex - 1].blockType = _blockType.RiverEnd;
    this.start = first.uiIndex - 1;
    this.out = openingsOf(this.blockList[this.start]).find(
      (side) => beside(this.start, side) === second.uiIndex - 1,
    )!;
    this.YuCRLineConnect();
  }

  /**
   * The tiles outside the river become meadows, mountains and unneeded river pieces, at least one of each if possible.
   */
  private buildBoard(solution: readonly SolutionTile[]): Block[] {
    const used = solution.map(({ uiIndex }) => uiIndex - 1);
    const free = Array.from({ length: BLOCKS }, (_, index) => index).filter((index) => !used.includes(index));
    const order = shuffled(free, this.pick);
    const first = 1 + this.pick(order.length - 2);
    const second = first + 1 + this.pick(order.length - first - 1);
    return Array.from({ length: BLOCKS }, (_, index): Block => {
      const place = order.indexOf(index);
      const block = { index, riverBlockType: _riverBlockType.None, angle: 0, canRotate: false };
      if (place < first) return { ...block, blockType: _blockType.Empty };
      if (place < second) return { ...block, blockType: _blockType.Mountain };
      return {
        ...block,
        blockType: _blockType.FakeRiver,
        riverBlockType: this.pick(2) ? _riverBlockType.Line : _riverBlockType.Curve,
        angle: QUARTER * this.pick(SIDES),
        canRotate: true,
      };
    });
  }

  /** A straight tile fits at two of the four angles, all others at one. */
  private turnWrong(block: Block) {
    const isLine = block.riverBlockType === _riverBlockType.Line;
    block.angle = (block.angle + QUARTER * (isLine ? 1 + 2 * this.pick(2) : 1 + this.pick(3))) % 360;
  }

  YuCRChangeBlockAngle(index: number) {
    const block = this.blockList[index];
    if (!block.canRotate) return;
    block.angle = (block.angle + QUARTER) % 360;
    this.YuCRLineConnect();
  }

  /** Finds out how far the water flows from the spring. */
  YuCRLineConnect() {
    this.curIndexList = [];
    this.isConnect = false;
    let [at, out] = [this.start, this.out];
    while (!this.isConnect) {
      const next = beside(at, out);
      const seen = next === this.start || (next !== undefined && this.curIndexList.includes(next));
      if (next === undefined || seen) break;
      const sides = openingsOf(this.blockList[next]);
      const entry = opposite(out);
      if (!sides.includes(entry)) break;
      this.curIndexList.push(next);
      this.isConnect = this.blockList[next].blockType === _blockType.RiverEnd;
      [at, out] = [next, sides.find((side) => side !== entry)!];
    }
    return this.isConnect;
  }
}
