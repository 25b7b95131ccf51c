import { BaseModel, Dispatcher } from "#core";
import {
  type BagChangeRecord,
  CopyType,
  DynamicConfigData,
  earnByVideo,
  itemEntry,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  RedUpdateManager,
  VideoPurpose,
} from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";

declare global {
  interface Models {
    CopyModel: CopyModel;
  }

  interface EventNames {
    copy_copyInfoChange: [];
    /** The reward of a dungeon fight has arrived. The entry window selects the next level. */
    copypass_refresh: [];
    battle_onCopyResult: [];
  }
  interface RedDots {
    [copy: `M_COPY_${number}`]: true;
  }
}

/** In the mount dungeon. */
export enum SkillChoice {
  Automatic = 0,
  ByHand = 1,
}

export const moduleOfCopy = (copyId: number) =>
  Object.entries(ModuleId).find(([name]) => name === `Copy_${copyId}`)?.[1].id;

/** Progress in each dungeon, and today's tickets and videos. */
export class CopyModel extends BaseModel {
  copyInfo: { copyMap: Partial<Record<number, Records["CopyRecord"]>> } = { copyMap: {} };
  /** By dungeon: the level last entered with a ticket, not for a video. */
  readonly saveLevels: Partial<Record<number, number>> = {};
  private readonly copyMaxLevels: Partial<Record<number, number>> = {};

  loginPlayerDataShare({ copy }: Records["PlayerBaseData"]) {
    this.setLoginCopyData(copy);
  }

  setLoginCopyData(copy?: Records["CopyInfo"]) {
    if (!copy) return;
    this.copyInfo = { copyMap: { ...copy.copyMap } };
    this.redCheck();
  }

  Copy_PushInfo(_event: string, { data }: Pushes["Copy_PushInfo"]) {
    for (const record of Object.values(data.copyMap ?? {})) this.copyInfo.copyMap[record.id] = record;
    this.redCheck();
    Dispatcher.dispatchEvent("copy_copyInfoChange");
  }

  /** The red dots for videos depend on the number of tickets. */
  pack_item_change(_event: string, changes: readonly BagChangeRecord[]) {
    const tickets = Object.values(DynamicConfigData.t_CopyConst).map(({ itemId }) => itemId);
    if (changes.some(({ itemCode }) => tickets.includes(itemCode))) this.redCheck();
  }

  // Tickets and videos

  getCopyTimesLeft(copyId: number) {
    const { itemId } = DynamicConfigData.t_CopyConst[copyId];
    return itemId ? ModelManager.PackModel.getItemsFromAllPackByCode(itemId) : 0;
  }

  /** Despite the name: how many were already watched today. */
  getVideoTimesLeft(copyId: number) {
    return this.copyInfo.copyMap[copyId]?.freeNum ?? 0;
  }

  videosToWatch(copyId: number) {
    return DynamicConfigData.t_CopyConst[copyId].frequency - this.getVideoTimesLeft(copyId);
  }

  /** The result is a page of the designs' controller `timesCtrl`. */
  admission(copyId: number) {
    if (this.getCopyTimesLeft(copyId) > 0) return "tickets";
    return this.videosToWatch(copyId) > 0 ? "video" : "spent";
  }

  /** With the bonus of privilege cards, which has the dungeon's id in `PrivilegeAddType`. */
  dailyTicketCount(copyId: number) {
    return (
      DynamicConfigData.t_CopyConst[copyId].ticket + ModelManager.PrivilegeModel.getPrivilegeValue(copyId)
    );
  }

  hasTicket(copyId: number) {
    return ModelManager.PlayerModel.canPay(this.ticketCost(copyId));
  }

  /** Like `hasTicket`, but tells the player what is missing. */
  requireTicket(copyId: number) {
    return ModelManager.PlayerModel.isCostEnough(this.ticketCost(copyId));
  }

  /** The tickets of pending requests are still in the bag. */
  private ticketCost(copyId: number) {
    const reported = [...RPCReq.pendingBodies("Copy_GetReward"), ...RPCReq.pendingBodies("Copy_Sweep")];
    const pendingCount = reported.filter(({ id }) => id === copyId).length;
    return [itemEntry(DynamicConfigData.t_CopyConst[copyId].itemId, 1 + pendingCount)];
  }

  /** The next level isn't known until the server has replied to a won fight. */
  mustWait() {
    return RPCReq.mustWaitFor("Copy_GetReward");
  }

  earnTicket(id: number, onTicket?: () => void) {
    const play = (onWatched: () => void) => SDKUtil.playVideo(VideoPurpose.CopyTicket, id, onWatched);
    earnByVideo(play, "Copy_GetFreeTicket", { id }, onTicket);
  }

  // Progress

  getCopyLevel(copyId: number) {
    return this.copyInfo.copyMap[copyId]?.level ?? 0;
  }

  getCopyMaxLevel(copyId: number) {
    const { t_Copy, t_LampTrials } = DynamicConfigData;
    const levels = copyId === CopyType.Copy4 ? t_LampTrials : (t_Copy[copyId] ?? {});
    return (this.copyMaxLevels[copyId] ??= Math.max(0, ...Object.keys(levels).map(Number)));
  }

  /** In the team dungeon, it may only open on a later day of the server. */
  getNextLevel(copyId: number) {
    return Math.min(this.getCopyMaxLevel(copyId), this.getCopyLevel(copyId) + 1);
  }

  /** Best damage in the trial dungeon. */
  getCopyMaxDemanad(copyId: number) {
    return this.copyInfo.copyMap[copyId]?.damage ?? "0";
  }

  getCopyFlag(copyId: number) {
    return this.copyInfo.copyMap[copyId]?.flag ?? 0;
  }

  setCopyFlag(copyId: number, flag: number) {
    const record = this.copyInfo.copyMap[copyId];
    if (record) record.flag = flag;
  }

  /** The reward of a level that was already won, without another fight. `level` is undefined for the trial. */
  reqSweep(id: number, level: number | undefined, then: (reward: Records["ResEntry"][]) => void) {
    RPCReq.send("Copy_Sweep", { id, level }, ({ rewardList }) => then(rewardList));
  }

  reqReward(won: Requests["Copy_GetReward"]["request"], then: (reward: Records["ResEntry"][]) => void) {
    RPCReq.sendReliably("Copy_GetReward", won, ({ rewardList }) => then(rewardList));
  }

  reqSetFlag(id: number, flag: number) {
    RPCReq.sendNow("Copy_SetFlag", { id, flag }, () => this.setCopyFlag(id, flag));
  }

  // Red dots

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  _redCheck() {
    for (const { id } of Object.values(DynamicConfigData.t_CopyConst)) {
      const module = moduleOfCopy(id);
      if (module)
        RedManager.updateValue(
          `AD_COPY_${id}`,
          !ModuleUtil.getModuleOpenTips(module) && this.admission(id) === "video",
        );
    }
  }
}
