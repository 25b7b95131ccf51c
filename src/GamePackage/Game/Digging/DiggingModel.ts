import { BaseModel, Dispatcher } from "#core";
import { toolCount, toolRow } from "./diggingTools";
import { GROUND_CELLS, GROUND_COLUMNS, type Ground, type MineItemType } from "./groundRules";

/** What the use of a digging tool has changed, for the code that animates it. */
export interface ToolUse {
  cell: number;
  tool: MineItemType;
  /** The visible part of the ground before the digging tool was used, and its depth. */
  before: Ground;
  depth: number;
  finds: readonly DigPrize[];
}

/**
 * A prize found while digging. `pos` is its place in the visible part before the dig, counted from 1. `idx` is only set
 * if the prize was in a room (a group of cells that open together): the number of its slot there.
 */
export interface DigPrize {
  pos?: number;
  idx?: number;
  type: number;
  code: number;
  amount: number;
  /** Bonus amount of a dug-up prize, on top of `amount`. */
  amountEx?: number;
}

/**
 * A tap on the digging ground that waits to be sent. Cells are numbered from the surface down, so a number stays valid
 * when the ground scrolls.
 */
interface QueuedTap {
  /** Number of the tapped cell; undefined if the request concerns the whole digging ground. */
  cell?: number;
  /** Digging tool that the tap will use up. */
  tool?: MineItemType;
  /**
   * Sends the request for the tap, unless earlier taps have made it pointless, for example by digging the cell. `place`
   * is the cell's current index in the visible part of the ground.
   */
  send(place: number): void;
}

/** The server's data of a digging ground: its depth, the visible cells, and the time of the next shovel. */
interface GroundRecord {
  depth: number;
  grids: Ground;
  itemSec?: number;
  adTimes?: { [code: number]: { code: number; times: number } };
}

/**
 * Base class of the models of digging games: the ground and the number of tools. Replies are applied at once, and
 * animated afterwards. Only one request is sent at a time; further taps are queued.
 */
export abstract class DiggingModel extends BaseModel {
  /** Depth of the digging ground's top visible row, in metres. */
  depth = 0;
  /** The visible cells of the digging ground, top row first. */
  grids: Ground = [];
  /** Server time in seconds at which the player gets the next shovel. */
  itemSec = 0;
  adTimes: Required<GroundRecord>["adTimes"] = {};
  protected queuedTaps: QueuedTap[] = [];

  /** Whether a request about the digging ground is pending. */
  protected abstract isBusy(): boolean;
  /** Returns how many of a digging tool the pending requests use up. */
  protected abstract beingUsed(tool: MineItemType): number;

  protected setGround({ depth, grids }: GroundRecord) {
    this.depth = depth;
    this.grids = grids;
  }

  protected setTools({ itemSec = 0, adTimes = {} }: Partial<GroundRecord>) {
    this.itemSec = itemSec;
    this.adTimes = adTimes;
  }

  /** Returns the index of a cell in the visible part of the digging ground; undefined if it has scrolled out. */
  placeOf(cell = Number.NaN) {
    const place = cell - this.depth * GROUND_COLUMNS;
    return place >= 0 && place < GROUND_CELLS ? place : undefined;
  }

  protected queueTap(tap: QueuedTap) {
    this.queuedTaps.push(tap);
    this.runQueue();
  }

  /** Sends the next queued taps on the digging ground. Taps on cells that have scrolled out are dropped. */
  protected readonly runQueue = () => {
    while (!this.isBusy()) {
      const tap = this.queuedTaps.shift();
      if (!tap) return;
      const place = tap.cell === undefined ? 0 : this.placeOf(tap.cell);
      if (place !== undefined) tap.send(place);
    }
  };

  /** Drops all queued taps on the digging ground, because they relied on a request that was refused or lost. */
  protected readonly clearQueue = () => {
    this.queuedTaps = [];
    Dispatcher.dispatchEvent("Mine_timesChange");
  };

  /** Returns how many of a digging tool are left, without those needed for queued taps and pending requests. */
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
