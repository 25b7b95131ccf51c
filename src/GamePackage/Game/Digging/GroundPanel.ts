import { Clock, type Point, tween, tweenValue } from "#engine";
import { createPart, KitEvent, type UIEvent } from "#uikit";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { binderOf } from "../FMVC/Core/viewBaseClasses";
import { type DigDirection, Digger } from "./Digger";
import type { DiggingModel } from "./DiggingModel";
import { toolEntry } from "./diggingTools";
import { EffectPool } from "./EffectPool";
import { CELL_SIZE, cellsBeside, GroundRenderer, type GroundStyle } from "./GroundRenderer";
import {
  DUG_CELL,
  GROUND_COLUMNS,
  type Ground,
  groundColumnOf,
  groundRowOf,
  type MineItemType,
  ROCKET,
  reachOf,
  SHOVEL,
} from "./groundRules";
import type { PrizeFlights } from "./PrizeFlights";
import { ToolShelf } from "./ToolShelf";

interface GroundPanelArgs {
  flights: PrizeFlights;
  offerVideo(tool: MineItemType): void;
  /** `from` is a depth. */
  onRoll(isRolling: boolean, from: number): void;
}

/** In UI units and seconds. */
const SHAKE = { distance: 4, time: 0.3 };
/**
 * Seconds from the start of a blow until the cells break. `row`: for each row that the rocket passes. `step`: for each
 * cell of distance from the bomb.
 */
const TIME = { shovel: 0.3, row: 0.14, bomb: 0.8, step: 0.05 };
/** Distance of the origin of the rocket's animation below the ground's upper edge, in UI units. */
const LAUNCH = 50;
/** For this long after a blow, taps on the same cell show no error, because the player couldn't see the result yet. */
const GRACE_SECONDS = 1;
const LAMP_SECONDS = 0.25;

export abstract class GroundPanel extends binderOf("Mine/MineGridPanel") {
  declare _args: GroundPanelArgs;
  shelf!: ToolShelf;
  protected renderer!: GroundRenderer;
  protected effects!: EffectPool;
  private digger!: Digger;
  private lastBlow = Number.NEGATIVE_INFINITY;
  private lastCell = Number.NaN;
  /** Time of the last blow on each cell. */
  private readonly blows = new Map<number, number>();
  /** Animated changes still to come. */
  private pending = 0;
  private mustReset = false;
  /** Where the ground scrolls next. */
  private next?: { depth: number; ground: Ground };

  protected abstract readonly model: DiggingModel;
  protected abstract readonly style: GroundStyle;
  protected abstract readonly skeleton: string;
  /** Undefined if no cells are to be highlighted, for example where a tap takes a prize without any tool. */
  protected abstract mayUse(cell: number, tool: MineItemType): boolean | undefined;
  /**
   * Called when the player taps a cell or drops a tool there. `across` is the position in it, from 0 (left) to 1
   * (right).
   */
  protected abstract act(cell: number, across: number): void;

  override _initOnce() {
    const { ui, model } = this;
    this.digger = new Digger(ui.gridEffctLoader);
    const { ground } = ui.list_grid.ui;
    const { floors, shades, cells, lamplight } = ground.ui;
    lamplight.color = this.style.lamp;
    this.renderer = new GroundRenderer(floors, shades, cells, [ground, ui.gridEffctLoader], this.style);
    this.effects = new EffectPool(ui.gridEffctLoader, this.skeleton);
    this.reset();
    this.listen();
    this.shelf = BindManager.addBind(ToolShelf, ui.tools, {
      model,
      offerVideo: this._args.offerVideo,
      leave: () => this.clear(),
      hover: (_tool, point) => this.hover(this.cellUnder(point)?.cell),
      drop: (_tool, point) => {
        const target = this.cellUnder(point);
        if (target) this.clickGrid(target.cell, target.across);
        return target !== undefined;
      },
    });
  }

  /** Without animating the change. */
  protected reset() {
    this.mustReset = false;
    this.renderer.reset(this.model.depth, this.model.grids);
    this.placeDigger();
  }

  /** Running animations would scroll the ground back. */
  protected resetWhenIdle() {
    this.mustReset = true;
    this.settle();
  }

  // Touches

  private cellUnder(point: Point) {
    return this.renderer.cellAt(this.ui.clickArea.globalToLocal(point));
  }

  /** Several fingers may dig at once. */
  private listen() {
    const { clickArea } = this.ui;
    const hover = ({ pos }: UIEvent) => this.hover(this.cellUnder(pos)?.cell);
    clickArea.on(KitEvent.TouchBegin, hover);
    clickArea.on(KitEvent.TouchMove, hover);
    clickArea.on(KitEvent.TouchEnd, ({ pos, isCancelled }: UIEvent) => {
      const target = isCancelled ? undefined : this.cellUnder(pos);
      this.clear();
      if (target) this.clickGrid(target.cell, target.across);
    });
  }

  clickGrid(cell: number, across = 0) {
    // The player can't aim while the ground scrolls.
    if (!this.renderer.isRolling) this.act(cell, across);
  }

  /** Highlights the cells that the selected tool would reach. */
  private hover(cell?: number) {
    this.clear();
    if (cell === undefined || this.renderer.isRolling) return false;
    const { tool } = this.shelf;
    const isAllowed = this.mayUse(cell, tool);
    if (isAllowed === undefined) return false;
    const first = this.renderer.top * GROUND_COLUMNS;
    const { marks } = this.ui.list_grid.ui.ground.ui;
    for (const place of reachOf(tool, cell - first)) {
      const mark = marks.addChild(createPart("Mine/mineMark"));
      const { x, y } = this.renderer.cornerOf(first + place);
      mark.setPosition(x, y);
      mark.setPages({ stateCtrl: isAllowed ? "allowed" : "denied" });
    }
    return isAllowed;
  }

  clear() {
    this.ui.list_grid.ui.ground.ui.marks.removeChildren(true);
  }

  protected spend(cell: number, tool: MineItemType, send: () => void) {
    const { model, shelf } = this;
    if (model.left(tool) <= 0) return this.showShortage(tool);
    send();
    this.startBlow(cell);
    this.strike(cell, tool);
    if (tool !== SHOVEL) shelf.setToolType(SHOVEL);
    shelf.redraw();
  }

  /** Only a toast while the player taps quickly. */
  protected showShortage(tool: MineItemType) {
    ModelManager.PlayerModel.tipItem(toolEntry(tool), this.isTappingQuickly);
  }

  // Effects

  protected strike(cell: number, tool: MineItemType) {
    const { x, y } = this.middleOf(cell);
    if (tool === SHOVEL) this.swing(cell);
    else if (tool === ROCKET)
      this.effects.play("lei_a", x, this.renderer.cornerOf(this.renderer.top * GROUND_COLUMNS).y + LAUNCH);
    else this.effects.play("lei_b", x, y);
  }

  /**
   * Calls `show` when cells break, once for those that break together. Cells that the tool doesn't reach itself, such
   * as rooms that open, come last. Returns the total duration in seconds.
   */
  protected showInSequence(
    cell: number,
    tool: MineItemType,
    place: number,
    changed: readonly number[],
    show: (places: number[]) => void,
  ) {
    const reached = reachOf(tool, place);
    const timeOf = (at: number) => {
      if (tool === SHOVEL) return TIME.shovel;
      if (tool === ROCKET) return TIME.row * (1 + groundRowOf(at));
      const steps =
        Math.abs(groundColumnOf(at) - groundColumnOf(place)) + Math.abs(groundRowOf(at) - groundRowOf(place));
      return TIME.bomb + TIME.step * steps;
    };
    const end = Math.max(...reached.map(timeOf));
    const delayOf = (at: number) => (reached.includes(at) ? timeOf(at) : end);
    for (const time of new Set(changed.map(delayOf))) {
      const places = changed.filter((at) => delayOf(at) === time);
      this.afterBlow(cell, time, () => show(places));
    }
    return end;
  }

  private get lamp() {
    return this.ui.list_grid.ui.ground.ui.lamplight;
  }

  protected placeDigger() {
    const { renderer, model } = this;
    const index = model.grids.findLastIndex(({ id, flag }) => id === DUG_CELL && flag);
    if (index < 0) return;
    const cell = model.depth * GROUND_COLUMNS + index;
    const { x, y } = renderer.cornerOf(cell);
    const middle = this.middleOf(cell);
    this.digger.stand(x, y);
    this.lamp.setPosition(middle.x, middle.y);
  }

  protected startBlow(cell: number) {
    this.lastCell = cell;
    this.lastBlow = Clock.now();
    this.blows.set(cell, this.lastBlow);
    tween(this.lamp).to(LAMP_SECONDS, this.middleOf(cell), "quadOut").start();
  }

  protected get isTappingQuickly() {
    return Clock.now() - this.lastBlow < GRACE_SECONDS;
  }

  protected stepInto(cell: number) {
    if (this.lastCell !== cell) return;
    const { x, y } = this.renderer.cornerOf(cell);
    this.digger.fall(x, y);
  }

  protected swing(cell: number) {
    const sides = { above: -GROUND_COLUMNS, left: -1, right: 1, below: GROUND_COLUMNS };
    const beside = cellsBeside(cell);
    const isOpen = (side: DigDirection) =>
      beside.includes(cell + sides[side]) && this.renderer.at(cell + sides[side])?.flag;
    const from = (Object.keys(sides) as DigDirection[]).find(isOpen) ?? "above";
    const { x, y } = this.renderer.cornerOf(cell);
    this.digger.strike(x, y, from);
  }

  protected isInGracePeriod(cell: number) {
    return Clock.now() - (this.blows.get(cell) ?? Number.NEGATIVE_INFINITY) < GRACE_SECONDS;
  }

  /** `seconds` count from the start of the blow. */
  protected afterBlow(cell: number, seconds: number, show: () => void) {
    const left = (this.blows.get(cell) ?? 0) + seconds - Clock.now();
    this.pending++;
    const due = () => {
      this.pending--;
      show();
      this.settle();
    };
    this.scheduleOnce(due, Math.max(0, left));
  }

  protected middleOf(cell: number) {
    const { x, y } = this.renderer.cornerOf(cell);
    return { x: x + CELL_SIZE / 2, y: y + CELL_SIZE / 2 };
  }

  protected pointOf(cell: number) {
    return this.ui.list_grid.ui.ground.localToGlobal(this.middleOf(cell));
  }

  protected playOn(cell: number, animation: string) {
    const { x, y } = this.middleOf(cell);
    this.effects.play(animation, x, y);
  }

  protected shake() {
    const { list_grid } = this.ui;
    tweenValue(1, 0, SHAKE.time, {
      onStep: (force) => {
        if (!list_grid.isValid) return;
        const side = Math.sin(50 * force) * SHAKE.distance * force;
        list_grid.setOffset(side, -side / 2);
      },
    });
  }

  /** Scrolls to the part that is visible after a blow. */
  protected follow(depth: number, ground: Ground) {
    // A bomb's effect may end after that of a later, deeper blow.
    if (depth > (this.next?.depth ?? this.renderer.top)) this.next = { depth, ground };
    this.rollOn();
  }

  private readonly rollOn = () => {
    const { renderer, next } = this;
    if (!next || renderer.isRolling) return;
    this.next = undefined;
    if (next.depth === renderer.top) return;
    this.clear();
    renderer.add(next.depth, next.ground);
    if (this.lastCell < next.depth * GROUND_COLUMNS) this.placeDigger();
    this._args.onRoll(true, renderer.top);
    const arrive = () => {
      this._args.onRoll(false, renderer.top);
      this.rollOn();
      this.settle();
    };
    renderer.roll(next.depth, this.whileOpen(arrive));
  };

  /** Shows the ground exactly as the server has sent it. */
  private settle() {
    const { renderer, model, pending } = this;
    if (pending > 0 || renderer.isRolling) return;
    if (this.mustReset) return this.reset();
    if (renderer.top !== model.depth) return;
    renderer.show(model.grids.map((record, index) => [model.depth * GROUND_COLUMNS + index, record]));
  }
}
