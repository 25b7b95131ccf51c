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
    /** A fight of a copy was paid: first the entry window moves its level on, then it looks at its tickets. */
    copypass_refresh: [];
    battle_onCopyResult: [];
  }
  interface RedDots {
    [copy: `M_COPY_${number}`]: true;
  }
}

/** Who chooses the mount copy's skills. */
export enum SkillChoice {
  Automatic = 0,
  ByHand = 1,
}

/** The module that is called after a copy, where there is one. */
export const moduleOfCopy = (copyId: number) =>
  Object.entries(ModuleId).find(([name]) => name === `Copy_${copyId}`)?.[1].id;

/** How far the player has come in each copy, and what is left of the day's tickets and videos. */
export class CopyModel extends BaseModel {
  copyInfo: { copyMap: Partial<Record<number, Records["CopyRecord"]>> } = { copyMap: {} };
  /** The level of each copy that was entered last. */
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

  /** No video is offered while there are tickets. */
  pack_item_change(_event: string, changes: readonly BagChangeRecord[]) {
    const tickets = Object.values(DynamicConfigData.t_CopyConst).map(({ itemId }) => itemId);
    if (changes.some(({ itemCode }) => tickets.includes(itemCode))) this.redCheck();
  }

  // Tickets

  getCopyTimesLeft(copyId: number) {
    const { itemId } = DynamicConfigData.t_CopyConst[copyId];
    return itemId ? ModelManager.PackModel.getItemsFromAllPackByCode(itemId) : 0;
  }

  /** Despite its name, the videos that were already watched today. */
  getVideoTimesLeft(copyId: number) {
    return this.copyInfo.copyMap[copyId]?.freeNum ?? 0;
  }

  videosToWatch(copyId: number) {
    return DynamicConfigData.t_CopyConst[copyId].frequency - this.getVideoTimesLeft(copyId);
  }

  /** What lets the player in now, as a page of the designs' "timesCtrl". */
  admission(copyId: number) {
    if (this.getCopyTimesLeft(copyId) > 0) return "tickets";
    return this.videosToWatch(copyId) > 0 ? "video" : "spent";
  }

  /** To so many the tickets are refilled. A privilege has the number of its copy. */
  allowance(copyId: number) {
    return (
      DynamicConfigData.t_CopyConst[copyId].ticket + ModelManager.PrivilegeModel.getPrivilegeValue(copyId)
    );
  }

  /** Tickets of fights and sweeps that the server is about to pay don't count any more. */
  hasTicket(copyId: number, showsShortage = true) {
    const reported = [...RPCReq.pendingBodies("Copy_GetReward"), ...RPCReq.pendingBodies("Copy_Sweep")];
    const due = reported.filter(({ id }) => id === copyId).length;
    const cost = itemEntry(DynamicConfigData.t_CopyConst[copyId].itemId, 1 + due);
    return ModelManager.PlayerModel.isCostEnough([cost], showsShortage);
  }

  /** Until a won fight is paid, nobody knows which level is the next. */
  mustWait() {
    return RPCReq.mustWaitFor("Copy_GetReward");
  }

  earnTicket(id: number, onTicket?: () => void) {
    const play = (earned: () => void) => SDKUtil.playVideo(VideoPurpose.CopyTicket, id, earned);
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

  /** The highest that may be entered: the one after the last win, as long as there is one. */
  getNextLevel(copyId: number) {
    return Math.min(this.getCopyMaxLevel(copyId), this.getCopyLevel(copyId) + 1);
  }

  /** The best damage. */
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

  /** Wins a level anew without a fight; the trial has none. */
  reqSweep(id: number, level: number | undefined, then: (reward: Records["ResEntry"][]) => void) {
    RPCReq.send("Copy_Sweep", { id, level }, ({ rewardList }) => then(rewardList));
  }

  /** A won fight is paid for certain. */
  reqReward(won: Requests["Copy_GetReward"]["request"], then: (reward: Records["ResEntry"][]) => void) {
    RPCReq.sendReliably("Copy_GetReward", won, ({ rewardList }) => then(rewardList));
  }

  reqSetFlag(id: number, flag: number) {
    RPCReq.sendNow("Copy_SetFlag", { id, flag }, () => this.setCopyFlag(id, flag));
  }

  // The sign of a video that pays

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
