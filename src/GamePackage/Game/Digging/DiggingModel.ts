import { BaseModel, Dispatcher } from "#core";
import { toolCount, toolRow } from "./diggingTools";
import { GROUND_CELLS, GROUND_COLUMNS, type Ground, type MineItemType } from "./groundRules";

/** For the code that animates it. */
export interface ToolUse {
  cell: number;
  tool: MineItemType;
  /** The visible part before the tool was used, and its depth. */
  before: Ground;
  depth: number;
  finds: readonly DigPrize[];
}

/**
 * `pos`: place in the visible part before the dig, counted from 1. `idx`: number of the slot, if the prize was in a
 * room.
 */
export interface DigPrize {
  pos?: number;
  idx?: number;
  type: number;
  code: number;
  amount: number;
  /** Bonus on top of `amount`. */
  amountEx?: number;
}

interface QueuedTap {
  /** Undefined if the request concerns the whole ground. */
  cell?: number;
  /** Used up by the tap. */
  tool?: MineItemType;
  /** Does nothing if earlier taps have made this one pointless, for example by digging the cell. */
  send(place: number): void;
}

interface GroundRecord {
  depth: number;
  grids: Ground;
  itemSec?: number;
  adTimes?: { [code: number]: { code: number; times: number } };
}

/**
 * Replies are applied at once, and animated afterwards. Only one request about the ground is sent at a time; further
 * taps are queued.
 */
export abstract class DiggingModel extends BaseModel {
  /** Of the top visible row, in metres. */
  depth = 0;
  /** The visible cells, top row first. */
  grids: Ground = [];
  /** Server time in seconds at which the next free shovel arrives; 0 if none is due. */
  itemSec = 0;
  adTimes: Required<GroundRecord>["adTimes"] = {};
  protected queuedTaps: QueuedTap[] = [];

  /** While a request about the ground is pending. */
  protected abstract isBusy(): boolean;
  /** By taps whose reply is pending. */
  protected abstract beingUsed(tool: MineItemType): number;

  protected setGround({ depth, grids }: GroundRecord) {
    this.depth = depth;
    this.grids = grids;
  }

  protected setTools({ itemSec = 0, adTimes = {} }: Partial<GroundRecord>) {
    this.itemSec = itemSec;
    this.adTimes = adTimes;
  }

  placeOf(cell = Number.NaN) {
    const place = cell - this.depth * GROUND_COLUMNS;
    return place >= 0 && place < GROUND_CELLS ? place : undefined;
  }

  protected queueTap(tap: QueuedTap) {
    this.queuedTaps.push(tap);
    this.runQueue();
  }

  /** Taps on cells that have scrolled out are dropped. */
  protected readonly runQueue = () => {
    while (!this.isBusy()) {
      const tap = this.queuedTaps.shift();
      if (!tap) return;
      const place = tap.cell === undefined ? 0 : this.placeOf(tap.cell);
      if (place !== undefined) tap.send(place);
    }
  };

  /** The queued taps relied on a request that was refused or lost. */
  protected readonly clearQueue = () => {
    this.queuedTaps = [];
    Dispatcher.dispatchEvent("Mine_timesChange");
  };

  left(tool: MineItemType) {
    const queued = this.queuedTaps.filter((tap) => tap.tool === tool).length;
    return toolCount(tool) - queued - this.beingUsed(tool);
  }

  getVideoTime(tool: MineItemType) {
    return this.adTimes[toolRow(tool).itemCode]?.times ?? 0;
  }

  protected countVideo(code: number) {
    this.adTimes[code] = { code, times: (this.adTimes[code]?.times ?? 0) + 1 };
  }
}
