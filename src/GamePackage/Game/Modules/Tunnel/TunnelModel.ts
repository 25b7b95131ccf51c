import { Dispatcher } from "#core";
import {
  type Cell,
  DiggingModel,
  type DigPrize,
  DUG_CELL,
  denKindOf,
  denRefusal,
  earnByVideo,
  type Ground,
  HARD_BRICK,
  isBrick,
  MARTEN_ID,
  type MineItemType,
  SHOVEL,
  toolOf,
  toolRow,
  VideoPurpose,
  watchVideo,
} from "#game";
import { RPCReq } from "#net";

/** The result of a tap on a cell, for the panel that shows it. */
export interface DenScene {
  cell: number;
  /** The visible ground before this result, and its depth. */
  before: Ground;
  depth: number;
  finds: readonly DigPrize[];
  /** Not set if the player tapped a prize or an animal. */
  tool?: MineItemType;
  /** Animals. `pos`: their place, counted from 1. */
  beaten?: readonly { pos: number; id: number }[];
  /** The section without its bricks. Only present if the marten was caught. */
  revealed?: Ground;
}

declare global {
  interface Models {
    TunnelModel: TunnelModel;
  }
  interface EventNames {
    Tunnel_playTunnelEffect: [scene: DenScene];
    Tunnel_clickGrid: [place: number | string];
  }
}

interface TapReply {
  info: Records["TunnelRecord"];
  reward?: DigPrize[];
  monster?: { pos: number; id: number }[];
  grids?: Ground;
}

const MESSAGES = ["NewMine_UseItem", "NewMine_GetReward", "NewMine_KillMonster"] as const;

/** The den, in which the player digs with the tools of the mine. */
export class TunnelModel extends DiggingModel {
  loginPlayerDataShare({ newMine }: Records["PlayerBaseData"]) {
    this.setLoginData(newMine);
  }

  setLoginData(record?: Records["TunnelRecord"]) {
    if (!record) return;
    this.setGround(record);
    this.setTools(record);
  }

  /** The countdown isn't redrawn yet: if the number of shovels changes too, it is sent next. */
  NewMine_RefreshItemSec(_event: string, { itemSec = 0 }: Pushes["NewMine_RefreshItemSec"]) {
    this.itemSec = itemSec;
  }

  NewMine_RefreshAdTimes(_event: string, { adTimes = {} }: Pushes["NewMine_RefreshAdTimes"]) {
    this.adTimes = adTimes;
    Dispatcher.dispatchEvent("Tunnel_timesChange");
  }

  protected isBusy() {
    return MESSAGES.some((name) => RPCReq.isPending(name));
  }

  protected beingUsed(tool: MineItemType) {
    const used = RPCReq.pendingBodies("NewMine_UseItem").filter(({ itemCode }) => toolOf(itemCode) === tool);
    const fights = RPCReq.pendingBodies("NewMine_KillMonster").filter(
      ({ pos }) => this.grids[pos - 1]?.id !== MARTEN_ID,
    );
    return used.length + (tool === SHOVEL ? fights.length : 0);
  }

  /** With tapped bricks as they will be. Broken ones count as dug until the reply: what they hide is unknown. */
  get predictedGround(): Ground {
    const tapped = [
      ...MESSAGES.flatMap((name) => RPCReq.pendingBodies(name).map(({ pos }) => pos - 1)),
      ...this.queuedTaps.flatMap(({ cell }) => this.placeOf(cell) ?? []),
    ];
    return this.grids.map((cell, index): Cell => {
      const taps = tapped.filter((place) => place === index).length;
      if (taps === 0 || !isBrick(cell.id)) return cell;
      const isCracked = cell.id === HARD_BRICK && !cell.times && taps === 1;
      return isCracked ? { ...cell, times: 1 } : { id: DUG_CELL, flag: true };
    });
  }

  // Taps. `inHand` is the selected tool.

  /** Hits a brick, or uses a rocket or bomb. */
  UseItem(cell: number, inHand: MineItemType) {
    const { itemCode } = toolRow(inHand);
    this.queueRequest(cell, inHand, inHand, (pos) =>
      RPCReq.sendConcurrently(
        "NewMine_UseItem",
        { pos, itemCode },
        this.replyHandler(cell, inHand),
        this.clearQueue,
      ),
    );
  }

  getReward(cell: number, inHand: MineItemType) {
    this.queueRequest(cell, inHand, undefined, (pos) =>
      RPCReq.sendConcurrently("NewMine_GetReward", { pos }, this.replyHandler(cell), this.clearQueue),
    );
  }

  /** Hits the animal once, or catches the marten. */
  killMonster(cell: number, inHand: MineItemType, isMarten: boolean) {
    this.queueRequest(cell, inHand, isMarten ? undefined : SHOVEL, (pos) =>
      RPCReq.sendConcurrently("NewMine_KillMonster", { pos }, this.replyHandler(cell), this.clearQueue),
    );
  }

  private queueRequest(
    cell: number,
    inHand: MineItemType,
    tool: MineItemType | undefined,
    send: (pos: number) => void,
  ) {
    const kind = denKindOf(this.predictedGround[this.placeOf(cell)!]?.id);
    const sendIfValid = (place: number) => {
      const isSame = denKindOf(this.grids[place].id) === kind;
      if (isSame && !denRefusal(this.grids, place, inHand)) send(place + 1);
    };
    this.queueTap({ cell, tool, send: sendIfValid });
  }

  private replyHandler(cell: number, tool?: MineItemType) {
    return ({ info, reward = [], monster, grids }: TapReply) => {
      const { grids: before, depth } = this;
      this.setGround(info);
      const scene = { cell, tool, before, depth, finds: reward, beaten: monster, revealed: grids };
      Dispatcher.dispatchEvent("Tunnel_playTunnelEffect", scene);
      this.runQueue();
    };
  }

  GetAdItem(tool: MineItemType) {
    const { itemCode } = toolRow(tool);
    const watch = (onWatched: () => void) => watchVideo(VideoPurpose.Mine, onWatched, tool);
    earnByVideo(watch, "NewMine_GetAdItem", { itemCode }, () => {
      this.countVideo(itemCode);
      Dispatcher.dispatchEvent("Tunnel_timesChange");
    });
  }
}
