import { tween } from "#engine";
import { type UIComponent, UILoader, type UIObject } from "#uikit";
import {
  type Cell,
  DUG_CELL,
  GROUND_COLUMNS,
  GROUND_ROWS,
  type Ground,
  groundColumnOf,
  groundRowOf,
} from "./groundRules";

/** Open cells light their neighbours, and dimly the next two cells. */
export enum LightLevel {
  Lit = 1,
  Dim = 2,
  Dark = 3,
}
/** In cells, with the dim ones. */
const LIGHT_REACH = 3;

export interface GroundStyle {
  /**
   * Undefined if another cell's picture covers this one: the cells of a room share one picture. Pictures are aligned to
   * the cell's lower right corner.
   */
  make(cell: number, record: Cell): UIComponent | undefined;
  draw(part: UIComponent, record: Cell, light: LightLevel, cell: number): void;
  /** The background behind a row. */
  makeFloor(row: number): UIObject;
  /** Colour of the digger's lamp. */
  lamp: string;
}

/** In UI units. */
export const CELL_SIZE = 101;
/** How far a cell's shadow extends into open neighbours, in UI units. */
const SHADE = 20;
const SCROLL_SECONDS = 0.3;

/** Also outside the visible part. */
export const cellsBeside = (cell: number) => [
  ...(groundColumnOf(cell) > 0 ? [cell - 1] : []),
  ...(groundColumnOf(cell) < GROUND_COLUMNS - 1 ? [cell + 1] : []),
  cell - GROUND_COLUMNS,
  cell + GROUND_COLUMNS,
];

/** Draws the cells as they were last given to it. While a blow is animated, the model is already ahead. */
export class GroundRenderer {
  /** Depth of the top visible row; while the ground scrolls, of the row that will be at the top. */
  top = 0;
  isRolling = false;
  private readonly records = new Map<number, Cell>();
  private readonly parts = new Map<number, UIComponent>();
  private readonly floors = new Map<number, UIObject>();
  private readonly shades = new Map<number, UIObject>();
  /** Depth of the row that is drawn at y position 0 of the layers. */
  private base = 0;

  constructor(
    private readonly floorLayer: UIComponent,
    private readonly shadeLayer: UIComponent,
    private readonly cellLayer: UIComponent,
    private readonly rolling: readonly UIComponent[],
    private readonly style: GroundStyle,
  ) {}

  at(cell: number) {
    return this.records.get(cell);
  }

  partAt(cell: number) {
    return this.parts.get(cell);
  }

  /** The upper left corner, on the layers. */
  cornerOf(cell: number) {
    return { x: groundColumnOf(cell) * CELL_SIZE, y: (groundRowOf(cell) - this.base) * CELL_SIZE };
  }

  reset(depth: number, ground: Ground) {
    const { parts, floors, shades } = this;
    for (const part of [parts, floors, shades].flatMap((all) => [...all.values()])) part.dispose();
    for (const all of [this.records, parts, floors, shades]) all.clear();
    this.base = this.top = depth;
    for (const layer of this.rolling) layer.y = 0;
    this.add(depth, ground);
  }

  add(depth: number, ground: Ground) {
    const fresh = ground.flatMap((record, index) => {
      const cell = depth * GROUND_COLUMNS + index;
      return this.records.has(cell) ? [] : [{ cell, record }];
    });
    for (const { cell, record } of fresh) this.records.set(cell, record);
    for (const { cell, record } of fresh) {
      if (groundColumnOf(cell) === 0) this.addFloor(groundRowOf(cell));
      const part = this.style.make(cell, record);
      if (!part) continue;
      const { x, y } = this.cornerOf(cell);
      part.setPosition(x + CELL_SIZE - part.width, y + CELL_SIZE - part.height);
      this.parts.set(cell, this.cellLayer.addChild(part));
    }
    for (const { cell } of fresh) this.draw(cell);
  }

  private addFloor(row: number) {
    const floor = this.floorLayer.addChild(this.style.makeFloor(row));
    floor.setPosition(0, (row - this.base) * CELL_SIZE);
    this.floors.set(row, floor);
  }

  /** Also updates the brightness of the cells around the changed ones. */
  show(changes: Iterable<readonly [cell: number, record: Cell]>) {
    const seen = new Set<number>();
    for (const [cell, record] of changes) {
      if (!this.records.has(cell)) continue;
      this.records.set(cell, record);
      seen.add(cell);
    }
    for (let step = 0; step < LIGHT_REACH; step++)
      for (const cell of [...seen]) for (const near of cellsBeside(cell)) seen.add(near);
    for (const cell of seen) this.draw(cell);
  }

  private draw(cell: number) {
    const [part, record] = [this.parts.get(cell), this.records.get(cell)];
    if (!record) return;
    const light = this.lightOf(cell);
    if (part) this.style.draw(part, record, light, cell);
    const isHigher = record.id !== DUG_CELL && light !== LightLevel.Dark;
    if (isHigher && !this.shades.has(cell)) this.addShade(cell);
    const shade = this.shades.get(cell);
    if (shade) shade.visible = isHigher;
  }

  private addShade(cell: number) {
    const shade = this.shadeLayer.addChild(new UILoader());
    const { x, y } = this.cornerOf(cell);
    shade.setSize(CELL_SIZE + 2 * SHADE, CELL_SIZE + 2 * SHADE);
    shade.setPosition(x - SHADE, y - SHADE);
    shade.url = "ui://Mine/earthShade";
    this.shades.set(cell, shade);
  }

  isLit(cell: number) {
    return (
      this.records.get(cell)?.dig === true || cellsBeside(cell).some((near) => this.records.get(near)?.flag)
    );
  }

  private lightOf(cell: number) {
    if (this.isLit(cell)) return LightLevel.Lit;
    const isNear = cellsBeside(cell).some((near) =>
      cellsBeside(near).some((far) => this.records.has(far) && this.isLit(far)),
    );
    return isNear ? LightLevel.Dim : LightLevel.Dark;
  }

  /** The row just above is kept, because it lights the ones below. */
  roll(depth: number, onEnd: () => void) {
    const distance = (depth - this.base) * CELL_SIZE;
    this.top = depth;
    this.isRolling = true;
    const settle = () => {
      this.isRolling = false;
      this.dropAbove(depth - 1);
      onEnd();
    };
    const [first, ...others] = this.rolling;
    for (const layer of others) tween(layer).to(SCROLL_SECONDS, { y: -distance }, "quadInOut").start();
    tween(first).to(SCROLL_SECONDS, { y: -distance }, "quadInOut").call(settle).start();
  }

  private dropAbove(row: number) {
    for (const parts of [this.parts, this.shades])
      for (const [cell, part] of parts)
        if (groundRowOf(cell) < row) {
          part.dispose();
          parts.delete(cell);
        }
    for (const cell of this.records.keys()) if (groundRowOf(cell) < row) this.records.delete(cell);
    for (const [above, floor] of this.floors)
      if (above < row) {
        floor.dispose();
        this.floors.delete(above);
      }
  }

  /** The point is relative to the upper left corner of the visible part. */
  cellAt({ x, y }: { x: number; y: number }) {
    const [column, row] = [Math.floor(x / CELL_SIZE), Math.floor(y / CELL_SIZE)];
    const isInside = column >= 0 && column < GROUND_COLUMNS && row >= 0 && row < GROUND_ROWS;
    return isInside
      ? { cell: (this.top + row) * GROUND_COLUMNS + column, across: (x / CELL_SIZE) % 1 }
      : undefined;
  }
}
