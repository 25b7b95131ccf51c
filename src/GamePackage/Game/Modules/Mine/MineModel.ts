/*
 * Keeps the mine's ground and tools in step with the server and sends the player's digging to it.
 * Tool uses, room rewards and automatic digging pass through one queue of taps; each reply first
 * replaces the ground, then announces itself by an event and lets the queue go on. Until the
 * replies arrive, predictedGround combines the confirmed grids with the uses still pending or
 * queued, and further taps are judged by that. Changes to the tools, by push or through the bag,
 * also lead to a check of the red dot.
 */
import { Dispatcher, Scheduler, ViewManager } from "#core";
import {
  type BagChangeRecord,
  DiggingModel,
  digRefusal,
  earnByVideo,
  GROUND_COLUMNS,
  type Ground,
  groundAfterTool,
  type MineItemType,
  ModelManager,
  PrivilegeCardType,
  RedManager,
  RedUpdateManager,
  SHOVEL,
  shovelCap,
  TOOLS,
  type ToolUse,
  toolCount,
  toolOf,
  toolRow,
  VideoPurpose,
} from "#game";
import { SDKUtil } from "#login";
import { type ReplyBody, RPCReq } from "#net";
import { AUTO_MINING_DEPTH } from "./sharedWithServer";

/**
 * The numbers go to the server as the type of Mine_AutoMine and are stored on the device by the
 * choice window, so they must keep their values. Zero stands for no automatic digging.
 */
export enum MineAutoType {
  k_Normal = 0,
  /** Down by the quickest way. */
  k_down = 1,
  /** With detours for prizes. */
  k_downReward = 2,
}

declare global {
  interface Models {
    MineModel: MineModel;
  }
  interface EventNames {
    Mine_playMineEffect: [blow: ToolUse];
    Mine_clickGrid: [place: number];
    Mine_roomTaken: [taken: Pick<ToolUse, "cell" | "finds">];
    Mine_AutoBoom: [haul: AutoMiningResult];
  }
}

/**
 * The depths before and after the digging; they are equal if it got no deeper.
 */
export interface AutoMiningResult {
  reward: Records["MineRewardEntry"][];
  depth: number;
  newDepth: number;
}

/**
 * While one of these awaits its reply, the model counts as busy.
 */
const MESSAGES = ["Mine_UseItem", "Mine_GetRoomReward", "Mine_AutoMine"] as const;
/** Automatic digging shows explosions on the whole ground for this long before the new ground appears. */
export const BURST_SECONDS = 0.3;

export class MineModel extends DiggingModel {
  autoType = MineAutoType.k_Normal;

  loginPlayerDataShare({ mine }: Records["PlayerBaseData"]) {
    if (mine) this.takeAll(mine);
  }

  /** A test command has changed the depth. */
  Mine_Refresh(_event: string, { mine }: Pushes["Mine_Refresh"]) {
    this.takeAll(mine);
    Dispatcher.dispatchEvent("Mine_listChange");
  }

  private takeAll(mine: Records["MineRecord"]) {
    // Ground and tools are set before the check, which reads the number of shovels.
    this.setGround(mine);
    this.setTools(mine);
    this.redCheck();
  }

  /** The countdown isn't redrawn yet: if the number of shovels changes too, it is sent next. */
  Mine_RefreshItemSec(_event: string, { itemSec = 0 }: Pushes["Mine_RefreshItemSec"]) {
    this.itemSec = itemSec;
  }

  Mine_RefreshAdTimes(_event: string, { adTimes = {} }: Pushes["Mine_RefreshAdTimes"]) {
    this.adTimes = adTimes;
    Dispatcher.dispatchEvent("Mine_timesChange");
  }

  pack_item_change(_event: string, changes: BagChangeRecord[]) {
    // Changes to items that aren't tools are ignored.
    if (changes.some(({ itemCode }) => toolOf(itemCode))) this.redCheck();
  }

  research_attrChange() {
    this.redCheck();
  }

  // Digging

  protected isBusy() {
    return MESSAGES.some((name) => RPCReq.isPending(name));
  }

  private get pendingToolUses() {
    // The server counts places from 1, so the cell is the first cell of the current depth plus pos
    // - 1: with 6 columns, depth 10 and pos 9 it is 68.
    return RPCReq.pendingBodies("Mine_UseItem").map(({ pos, itemCode }) => ({
      cell: GROUND_COLUMNS * this.depth + pos - 1,
      tool: toolOf(itemCode)!,
    }));
  }

  protected beingUsed(tool: MineItemType) {
    return this.pendingToolUses.filter((toolUse) => toolUse.tool === tool).length;
  }

  /** With the effects of all tools that the player has used so far. */
  get predictedGround() {
    // Pending uses come before queued ones, so every tool meets the ground left by those before
    // it. Taps without a tool, outside the ground or refused by then change nothing. The confirmed
    // grids are the starting value, so with no taps outstanding they are returned themselves.
    return [...this.pendingToolUses, ...this.queuedTaps].reduce<Ground>((ground, { cell, tool }) => {
      const place = this.placeOf(cell);
      return tool && place !== undefined && !digRefusal(ground, place, tool)
        ? groundAfterTool(ground, place, tool)
        : ground;
    }, this.grids);
  }

  UseItem(cell: number, tool: MineItemType) {
    const useTool = (place: number) => {
      // The tap was accepted on the predicted ground; by the time it is sent, the confirmed one
      // may differ, so it is checked again and silently dropped if refused.
      if (digRefusal(this.grids, place, tool)) return;
      const { itemCode } = toolRow(tool);
      const onReply = ({ info, reward }: ReplyBody<"Mine_UseItem">) => {
        // Must be built before setGround, which replaces the grids and the depth that the effect
        // starts from.
        const toolUse = { cell, tool, before: this.grids, depth: this.depth, finds: reward };
        this.setGround(info);
        Dispatcher.dispatchEvent("Mine_playMineEffect", toolUse);
        // The event goes out first, so this blow is announced before the next tap is sent.
        this.runQueue();
      };
      RPCReq.sendConcurrently("Mine_UseItem", { pos: place + 1, itemCode }, onReply, this.clearQueue);
    };
    this.queueTap({ cell, tool, send: useTool });
  }

  /** `idx`: slot of the room, from 1. */
  getRoomReward(cell: number, idx: number) {
    const take = (place: number) => {
      // A repeated tap on the same slot ends here once the reply to the first has marked it as
      // taken.
      if (this.grids[place].rewards?.[idx]) return;
      const onReply = ({ info, reward }: ReplyBody<"Mine_GetRoomReward">) => {
        this.setGround(info);
        Dispatcher.dispatchEvent("Mine_roomTaken", { cell, finds: reward });
        this.runQueue();
      };
      RPCReq.sendConcurrently("Mine_GetRoomReward", { pos: place + 1, idx }, onReply, this.clearQueue);
    };
    // Queued without a tool, so predictedGround passes over it.
    this.queueTap({ cell, send: take });
  }

  // Automatic digging and videos

  checkAutoDepth() {
    // The result says only whether automatic digging is allowed: depth or card suffices, and
    // k_down stands for yes. The mode itself is in autoType.
    return this.isDeep || this.hasCard ? MineAutoType.k_down : MineAutoType.k_Normal;
  }

  get isDeep() {
    return this.depth >= AUTO_MINING_DEPTH;
  }

  get hasCard() {
    return ModelManager.PrivilegeModel.hasBuy(PrivilegeCardType.k_mining);
  }

  /** After the replies to earlier taps. */
  reqAutoMine(type: MineAutoType) {
    if (type === MineAutoType.k_Normal) return;
    const onReply = ({ info, reward }: ReplyBody<"Mine_AutoMine">) => {
      // Taken before setGround overwrites it, so that the result can show the way from, say, 1200
      // to 1368.
      const { depth } = this;
      this.setGround(info);
      const result = { reward, depth, newDepth: info.depth };
      Dispatcher.dispatchEvent("Mine_AutoBoom", result);
      // Also if the player has left the mine meanwhile.
      Scheduler.scheduleOnce(BURST_SECONDS, () => ViewManager.open("MineAutoSucessView", result));
      this.runQueue();
    };
    const dig = () => {
      // Earlier taps may have used up all tools.
      if (TOOLS.some(toolCount)) RPCReq.sendOrUndo("Mine_AutoMine", { type }, onReply, this.clearQueue);
    };
    // Joins the end of the queue without a cell, as it concerns the whole ground.
    this.queuedTaps.push({ send: dig });
    this.runQueue();
  }

  GetAdItem(tool: MineItemType) {
    const { itemCode } = toolRow(tool);
    earnByVideo(
      (onWatched) => SDKUtil.playVideo(VideoPurpose.Mine, tool, onWatched),
      "Mine_GetAdItem",
      { itemCode },
      () => {
        this.countVideo(itemCode);
        Dispatcher.dispatchEvent("Mine_timesChange");
      },
    );
  }

  // Red dot

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  private _redCheck() {
    // The dot's value is true from the cap upwards, so shovels beyond the cap keep it lit.
    RedManager.updateValue("M_MINE_itemFull", toolCount(SHOVEL) >= shovelCap());
  }
}
