/*
 * Keeps the player's part in the guild's mutual help: what they have asked for today, whom they
 * have helped, and which requests of others are open. A request travels as a chat message whose
 * `shareParams` hold its three numbers, and `requestOf` reads them back. `setHelpData` replaces
 * the day's records as a whole; between such calls, the callbacks of `sendHelp` and `reqHelp` add
 * to them. Changes to `helpData` end in `notifyHelpChanged`, which updates the red dot and the
 * list. The subclass supplies the limit and the dot.
 */
import { BaseModel, Dispatcher } from "#core";
import {
  type ChatMessage,
  ChatShareType,
  DynamicConfigData,
  type GuildHelpType,
  ModelManager,
  RollTips,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface EventNames {
    /** Posts a request for help in the guild's chat. */
    guild_askForHelp: [helpId: GuildHelpType, level: number, onSent: () => void];
  }
}

/**
 * `helpId` is a `GuildHelpType`. `level` may also contain the id of what is upgraded (see `GuildHelpLevel`).
 * `playerId`: who asks.
 */
export type HelpRequest = readonly [helpId: number, level: number, playerId: number];
type HelpMap = Record<number, Records["GuildHelp"]>;
type StatusMap = Record<number, Records["GuildHelpStatus"]>;

export abstract class GuildHelpModel extends BaseModel {
  /** Other members' open requests, except those that the player has helped with. */
  helpData: ChatMessage[] = [];
  /**
   * The player's own requests, by `helpId`.
   */
  todaySeekHelpNew: StatusMap = {};
  /**
   * By the id of the player who was helped; inside, by `helpId`.
   */
  todayHelpList: HelpMap = {};
  /** Only counts help that was paid. */
  todayHelpCount = 0;

  protected abstract get helpLimit(): number;
  protected abstract redCheck(): void;

  /**
   * Without guild data all three records are emptied. `helpData` isn't touched; `forgetRequests`
   * empties that.
   */
  protected setHelpData(guild?: Records["GuildPlayerData"]) {
    this.todaySeekHelpNew = guild?.todaySeekHelpNew ?? {};
    this.todayHelpList = guild?.todayHelpList ?? {};
    this.todayHelpCount = guild?.todayHelpCount ?? 0;
  }

  // Asking for help

  hasRequestHelp(helpId: GuildHelpType, level: number) {
    return hasLevel(this.todaySeekHelpNew[helpId], level);
  }

  /**
   * Counts levels, not kinds of help: two levels of one kind and one of another make three
   * requests.
   */
  checkLimit() {
    const requestCount = Object.values(this.todaySeekHelpNew).reduce(
      (sum, { status }) => sum + status.length,
      0,
    );
    return requestCount < this.helpLimit;
  }

  /**
   * A request is only recorded once it has been sent. Until then `isRequestPending` keeps a second
   * tap from posting it again, as the records don't contain it yet.
   */
  sendHelp(helpId: GuildHelpType, level: number, onSent?: () => void) {
    if (isRequestPending(helpId, level)) return;
    if (!this.checkLimit()) return RollTips.show(DynamicConfigData.Desc.Roll_Tip15);
    Dispatcher.dispatchEvent("guild_askForHelp", helpId, level, () => {
      addLevel(this.todaySeekHelpNew, helpId, level);
      onSent?.();
    });
  }

  // Helping others

  /** Also gets the chat's history, with requests of earlier days and those that the player has already answered. */
  addHelp(message: ChatMessage) {
    const { fromPlayer, receiveMs = 0 } = message;
    const { PlayerModel, ServerTimeModel } = ModelManager;
    // A message without `receiveMs` counts as older than today and is dropped.
    if (fromPlayer?.playerId === PlayerModel.userid || receiveMs < ServerTimeModel.getDateStamp()) return;
    const [helpId, level, playerId] = requestOf(message);
    // The level is left out on purpose: one player has at most one entry for each kind of help,
    // and the one listed first stays.
    const isListed = this.helpData.some((other) => {
      const [otherId, , otherPlayer] = requestOf(other);
      return otherId === helpId && otherPlayer === playerId;
    });
    if (isListed) return;
    if (!this.hasHelpComplete(playerId, helpId, level)) this.helpData.push(message);
    this.notifyHelpChanged();
  }

  hasHelpComplete(playerId: number, helpId: number, level: number) {
    return hasLevel(this.todayHelpList[playerId]?.helpValue[helpId], level);
  }

  /**
   * True once the day's paid help is used up; `reqHelp` itself doesn't check this.
   */
  helpCheck() {
    return this.todayHelpCount >= DynamicConfigData.t_FactionConst[0].rewardMax;
  }

  canGetHelpReward() {
    return !this.helpCheck() && this.helpData.length > 0;
  }

  /**
   * Nothing changes before the reply. `reward` has one entry for each help that was paid: with a
   * count of 18, a maximum of 20 and four entries, the count becomes 20.
   */
  reqHelp(list: readonly HelpRequest[], onHelped?: () => void) {
    RPCReq.sendConcurrently("Guild_Help", { helpMap: {}, helpList: addRequests(list) }, ({ reward = [] }) => {
      const { rewardMax } = DynamicConfigData.t_FactionConst[0];
      this.todayHelpCount = Math.min(rewardMax, this.todayHelpCount + reward.length);
      addRequests(list, this.todayHelpList);
      for (const request of list) {
        // Compares by content and accepts a miss, since a push may have removed the message while
        // the request was under way.
        const index = this.helpData.findIndex((one) => isSame(requestOf(one), request));
        if (index >= 0) this.helpData.splice(index, 1);
      }
      this.notifyHelpChanged();
      onHelped?.();
      RollTips.show(DynamicConfigData.Desc.Roll_Tip14);
    });
  }

  /** All requests that are still open. */
  Guild_SyncHelpInfo(_event: string, { seekHelps = {} }: Pushes["Guild_SyncHelpInfo"]) {
    // Can only remove messages; new ones come through `addHelp`. A push without `seekHelps`
    // empties the list.
    this.helpData = this.helpData.filter((message) => {
      const [helpId, level, playerId] = requestOf(message);
      return hasLevel(seekHelps[playerId]?.helpValue[helpId], level);
    });
    this.notifyHelpChanged();
  }

  protected forgetRequests() {
    this.helpData = [];
    this.notifyHelpChanged();
  }

  protected notifyHelpChanged() {
    this.redCheck();
    Dispatcher.dispatchEvent("guildHelp_updateList");
  }
}

/**
 * Converts to numbers, because requests are compared strictly. Missing parameters become 0.
 */
export function requestOf({ shareParams = [] }: ChatMessage): HelpRequest {
  const [helpId = 0, level = 0, playerId = 0] = shareParams.map(Number);
  return [helpId, level, playerId];
}

/**
 * Looks at the first two parameters only: bodies that wait for a reply are this client's own, so
 * the player needn't be compared.
 */
const isRequestPending = (...request: [helpId: GuildHelpType, level: number]) =>
  RPCReq.pendingBodies("Chat_SendMessage").some(
    ({ shareType, shareParams = [] }) =>
      shareType === ChatShareType.GuildHelpShare && request.every((value, i) => shareParams[i] === value),
  );

const isSame = (one: HelpRequest, other: HelpRequest) => one.every((value, i) => value === other[i]);

const hasLevel = (status: Records["GuildHelpStatus"] | undefined, level: number) =>
  !!status?.status.some(({ key }) => key === level);

/**
 * Adding a level twice changes nothing, which keeps the count in `checkLimit` right.
 */
function addLevel(map: StatusMap, helpId: number, level: number) {
  map[helpId] ??= { helpId, status: [] };
  if (!hasLevel(map[helpId], level)) map[helpId].status.push({ key: level, value: 1 });
}

/**
 * Without `into` it builds a new map, as for the request's body; with it, the list is merged into
 * the existing records.
 */
function addRequests(list: readonly HelpRequest[], into: HelpMap = {}) {
  for (const [helpId, level, playerId] of list) {
    into[playerId] ??= { playerId, helpValue: {} };
    addLevel(into[playerId].helpValue, helpId, level);
  }
  return into;
}
