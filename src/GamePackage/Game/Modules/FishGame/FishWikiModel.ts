import { BaseModel, Dispatcher, Scheduler, ViewManager } from "#core";
import { DynamicConfigData, ModelManager } from "#game";

declare global {
  interface Models {
    FishWikiModel: FishWikiModel;
  }
}

export type FishRecord = Records["FishRecord"];

/** A catch whose popup is still to come, with the best of its kind before it. */
interface Catch {
  oldInfo?: FishRecord;
  newInfo: FishRecord;
  exReward?: Records["ResEntry"][];
}

/** With so many stars a fish is the king of its kind. */
export const KING_STARS = 15;

/** Seconds between two popups. */
const PAUSE = 0.2;

/** The handbook of the best fish of each kind, and the popups of catches, one after the other. */
export class FishWikiModel extends BaseModel {
  readonly fishInfo: Partial<Record<number, FishRecord>> = {};
  private readonly winInfos: Catch[] = [];
  /** The fish is still being shown on the hook. */
  private _isPauseCheck = false;

  loginPlayerDataShare({ fishWiki }: Records["PlayerBaseData"]) {
    this.setLoginData(fishWiki);
  }

  setLoginData(fishWiki?: Records["FishWikiInfo"]) {
    for (const fish of fishWiki?.fishDatas ?? []) this.fishInfo[fish.fishId] = fish;
  }

  /** Push: a fish has been landed. */
  FishWiki_SyncNewFishData(_event: string, { fish, exReward }: Pushes["FishWiki_SyncNewFishData"]) {
    if (!fish) return;
    const oldInfo = this.getFishInfoById(fish.fishId);
    if (!oldInfo || oldInfo.attVal < fish.attVal) this.fishInfo[fish.fishId] = fish;
    this.winInfos.push({ oldInfo, newInfo: fish, exReward });
    if (!this._isPauseCheck) this.checkOpenInfoWin();
    // One notice of the new power, when all has been seen.
    ModelManager.PlayerRoleModel.setIsPauseShowCombat(true);
    Dispatcher.dispatchEvent("fishWiki_change");
  }

  setPauseCheckFishWin(isPaused: boolean) {
    this._isPauseCheck = isPaused;
    if (!isPaused) this.checkOpenInfoWin();
  }

  /** Any fish that is looked at holds the next one back. */
  get isOpening() {
    return !!ViewManager.getView("FishInfoView");
  }

  checkOpenInfoWin() {
    if (this.isOpening) return;
    const next = this.winInfos.shift();
    if (next) ViewManager.open("FishInfoView", next);
    else ModelManager.PlayerRoleModel.setIsPauseShowCombat(false);
  }

  /** A popup has closed, whoever had opened it. */
  infoViewClosed() {
    Scheduler.scheduleOnce(PAUSE, () => this.checkOpenInfoWin());
  }

  getFishInfoById(fishId: number) {
    return this.fishInfo[fishId];
  }

  /** For each set of a group: how many of its fish are good enough, and what all of them give. */
  getFishWikiSuitInfo(group: number) {
    const fish = Object.values(DynamicConfigData.t_FishWiki[group] ?? {});
    return Object.values(DynamicConfigData.t_FishWikiAtt[group] ?? {}).map(({ star, att }) => ({
      star,
      totalNum: fish.length,
      activieNum: fish.filter(({ fishId }) => (this.getFishInfoById(fishId)?.star ?? 0) >= star).length,
      attr: att,
    }));
  }
}
