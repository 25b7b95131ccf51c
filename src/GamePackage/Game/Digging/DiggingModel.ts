import { BaseModel, Dispatcher } from "#core";
import { GROUND_CELLS, GROUND_COLUMNS, type Ground, type MineItemType } from "./ground";
import { toolCount, toolRow } from "./tools";

/** What a tool has done, for those who show it. */
export interface ToolUse {
  cell: number;
  tool: MineItemType;
  /** The window as it was, and its depth. */
  before: Ground;
  depth: number;
  finds: readonly DigPrize[];
}

/** `pos` is the place that gave it, from 1, in the window as it was; `idx` a room's slot. */
export interface DigPrize {
  pos?: number;
  idx?: number;
  type: number;
  code: number;
  amount: number;
  /** What comes on top. */
  amountEx?: number;
}

/** Something that the finger has asked for. Cells bear numbers from the surface down, so one stays itself wherever the ground rolls. */
interface QueuedTap {
  /** None if it is about the whole ground. */
  cell?: number;
  /** It uses one up. */
  tool?: MineItemType;
  /** Asks the server, unless there is nothing left to do. `place` is where the cell lies by now, from 0. */
  ask(place: number): void;
}

/** What a server says of a ground. */
interface GroundRecord {
  depth: number;
  grids: Ground;
  itemSec?: number;
  adTimes?: { [code: number]: { code: number; times: number } };
}

/**
 * A ground, and the tools for it. Each answer counts at once; what is seen of it follows. One request is out at a time,
 * and the next taps wait their turn.
 */
export abstract class DiggingModel extends BaseModel {
  /** Of the window's top row, in metres. */
  depth = 0;
  /** The window, top row first. */
  grids: Ground = [];
  /** The second in which the next shovel comes. */
  itemSec = 0;
  adTimes: Required<GroundRecord>["adTimes"] = {};
  protected queuedTaps: QueuedTap[] = [];

  /** Whether a request about the ground waits for its answer. */
  protected abstract isBusy(): boolean;
  /** How many of a tool the requests under way use up. */
  protected abstract beingUsed(tool: MineItemType): number;

  protected take({ depth, grids }: GroundRecord) {
    this.depth = depth;
    this.grids = grids;
  }

  protected takeTools({ itemSec = 0, adTimes = {} }: Partial<GroundRecord>) {
    this.itemSec = itemSec;
    this.adTimes = adTimes;
  }

  /** Where a cell lies in the window; undefined once it has rolled out. */
  placeOf(cell = Number.NaN) {
    const place = cell - this.depth * GROUND_COLUMNS;
    return place >= 0 && place < GROUND_CELLS ? place : undefined;
  }

  protected queueTap(wish: QueuedTap) {
    this.queuedTaps.push(wish);
    this.runQueue();
  }

  /** What has gone meanwhile is dropped without a word. */
  protected readonly runQueue = () => {
    while (!this.isBusy()) {
      const wish = this.queuedTaps.shift();
      if (!wish) return;
      const place = wish.cell === undefined ? 0 : this.placeOf(wish.cell);
      if (place !== undefined) wish.ask(place);
    }
  };

  /** What the finger has asked for since leaned on what was refused, or lost. */
  protected readonly clearQueue = () => {
    this.queuedTaps = [];
    Dispatcher.dispatchEvent("Mine_timesChange");
  };

  /** Of a tool, what isn't promised to a tap yet. */
  left(tool: MineItemType) {
    const promised = this.queuedTaps.filter((wish) => wish.tool === tool).length;
    return toolCount(tool) - promised - this.beingUsed(tool);
  }

  getVideoTime(tool: MineItemType) {
    return this.adTimes[toolRow(tool).itemCode]?.times ?? 0;
  }

  protected countVideo(code: number) {
    this.adTimes[code] = { code, times: (this.adTimes[code]?.times ?? 0) + 1 };
  }
}
