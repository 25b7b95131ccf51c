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

/** How bright a cell of the digging ground is. Dug cells light their neighbours, and dimly the next two cells. */
export enum LightLevel {
  Lit = 1,
  Dim = 2,
  Dark = 3,
}

/** The appearance of a digging game's ground. */
export interface GroundStyle {
  /**
   * Creates the picture of a digging ground's cell. Returns undefined if another cell's picture covers it: the cells of
   * a room, which open together, share one picture. Pictures are aligned to the cell's lower right corner.
   */
  make(cell: number, record: Cell): UIComponent | undefined;
  draw(part: UIComponent, record: Cell, light: LightLevel, cell: number): void;
  /** Creates the background behind a row of the digging ground. */
  makeFloor(row: number): UIObject;
  /** Colour of the digger's lamp. */
  lamp: string;
}

/** Width and height of a digging ground's cell in UI units. */
export const CELL_SIZE = 101;
/** Distance that the shadow of a digging ground's cell extends into open neighbours, in UI units. */
const SHADE = 20;
/** Seconds that the digging ground takes to scroll to another depth. */
const ROLL = 0.3;

/**
 * Returns the neighbours of a cell of the digging ground. Cells are numbered from the surface down, so numbers stay
 * valid when the ground scrolls.
 */
export const cellsBeside = (cell: number) => [
  ...(groundColumnOf(cell) > 0 ? [cell - 1] : []),
  ...(groundColumnOf(cell) < GROUND_COLUMNS - 1 ? [cell + 1] : []),
  cell - GROUND_COLUMNS,
  cell + GROUND_COLUMNS,
];

/** Draws a digging ground. Only changed cells are drawn again. */
export class GroundRenderer {
  /**
   * Depth of the digging ground's top visible row; while the ground scrolls, that of the row that will be at the top.
   */
  top = 0;
  isRolling = false;
  private readonly records = new Map<number, Cell>();
  private readonly parts = new Map<number, UIComponent>();
  private readonly floors = new Map<number, UIObject>();
  private readonly shades = new Map<number, UIObject>();
  /** Depth of the row of the digging ground that is drawn at y position 0 of the layers. */
  private base = 0;

  constructor(
    private readonly floorLayer: UIComponent,
    private readonly shadeLayer: UIComponent,
    private readonly cellLayer: UIComponent,
    /** Components that scroll with the digging ground. */
    private readonly rolling: readonly UIComponent[],
    private readonly style: GroundStyle,
  ) {}

  at(cell: number) {
    return this.records.get(cell);
  }

  partAt(cell: number) {
    return this.parts.get(cell);
  }

  /** Returns the position of a digging ground's cell on the layers: its upper left corner. */
  cornerOf(cell: number) {
    return { x: groundColumnOf(cell) * CELL_SIZE, y: (groundRowOf(cell) - this.base) * CELL_SIZE };
  }

  /** Removes all pictures of the digging ground, and draws another part of it. */
  reset(depth: number, ground: Ground) {
    const { parts, floors, shades } = this;
    for (const part of [parts, floors, shades].flatMap((all) => [...all.values()])) part.dispose();
    for (const all of [this.records, parts, floors, shades]) all.clear();
    this.base = this.top = depth;
    for (const layer of this.rolling) layer.y = 0;
    this.add(depth, ground);
  }

  /** Draws the cells of this part of the digging ground that aren't on the screen yet. */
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

  /** Draws changed cells of the digging ground again, and updates the brightness of the cells around them. */
  show(changes: Iterable<readonly [cell: number, record: Cell]>) {
    const seen = new Set<number>();
    for (const [cell, record] of changes) {
      if (!this.records.has(cell)) continue;
      this.records.set(cell, record);
      for (const near of [cell, ...cellsBeside(cell)])
        for (const far of [near, ...cellsBeside(near)]) seen.add(far);
    }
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

  /**
   * Adds the shadow that a cell of the digging ground casts on dug neighbours. On dark cells the shadow isn't visible.
   */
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

  /**
   * Scrolls the digging ground until a row is at the top. The row just above is kept, because it lights the ones below.
   */
  roll(depth: number, onEnd: () => void) {
    const distance = (depth - this.base) * CELL_SIZE;
    this.top = depth;
    this.isRolling = true;
    const settle = () => {
      this.isRolling = false;
      this.drop(depth - 1);
      onEnd();
    };
    const [first, ...others] = this.rolling;
    for (const layer of others) tween(layer).to(ROLL, { y: -distance }, "quadInOut").start();
    tween(first).to(ROLL, { y: -distance }, "quadInOut").call(settle).start();
  }

  /** Removes everything above this row of the digging ground, because it has scrolled out. */
  private drop(row: number) {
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

  /**
   * Returns the digging ground's cell at a point, and the position in it as a fraction of its width. The point is
   * relative to the upper left corner of the visible part.
   */
  cellAt({ x, y }: { x: number; y: number }) {
    const [column, row] = [Math.floor(x / CELL_SIZE), Math.floor(y / CELL_SIZE)];
    const isInside = column >= 0 && column < GROUND_COLUMNS && row >= 0 && row < GROUND_ROWS;
    return isInside
      ? { cell: (this.top + row) * GROUND_COLUMNS + column, across: (x / CELL_SIZE) % 1 }
      : undefined;
  }
}
