import { BaseModel, Dispatcher, Scheduler, ViewManager } from "#core";
import { DynamicConfigData, ModelManager } from "#game";

declare global {
  interface Models {
    FishWikiModel: FishWikiModel;
  }
}

export type FishRecord = Records["FishRecord"];

/** `oldInfo`: the player's best fish of its kind before this catch. */
interface Catch {
  oldInfo?: FishRecord;
  newInfo: FishRecord;
  exReward?: Records["ResEntry"][];
}

/** With this many stars a fish counts as a king of its kind. */
export const KING_STARS = 15;

/** Seconds between the windows of two catches. */
const PAUSE = 0.2;

/** The fishing handbook, which holds the best fish of each kind, and the queue of windows for new catches. */
export class FishWikiModel extends BaseModel {
  readonly fishInfo: Partial<Record<number, FishRecord>> = {};
  private readonly winInfos: Catch[] = [];
  /** A fish is still being shown on the hook. */
  private _isPauseCheck = false;

  loginPlayerDataShare({ fishWiki }: Records["PlayerBaseData"]) {
    this.setLoginData(fishWiki);
  }

  setLoginData(fishWiki?: Records["FishWikiInfo"]) {
    for (const fish of fishWiki?.fishDatas ?? []) this.fishInfo[fish.fishId] = fish;
  }

  FishWiki_SyncNewFishData(_event: string, { fish, exReward }: Pushes["FishWiki_SyncNewFishData"]) {
    if (!fish) return;
    const oldInfo = this.getFishInfoById(fish.fishId);
    if (!oldInfo || oldInfo.attVal < fish.attVal) this.fishInfo[fish.fishId] = fish;
    this.winInfos.push({ oldInfo, newInfo: fish, exReward });
    if (!this._isPauseCheck) this.checkOpenInfoWin();
    // Delay the message that the player's power has increased until all windows with catches are closed.
    ModelManager.PlayerRoleModel.setIsPauseShowCombat(true);
    Dispatcher.dispatchEvent("fishWiki_change");
  }

  setPauseCheckFishWin(isPaused: boolean) {
    this._isPauseCheck = isPaused;
    if (!isPaused) this.checkOpenInfoWin();
  }

  get isOpening() {
    return !!ViewManager.getView("FishInfoView");
  }

  get hasUnseenCatch() {
    return this.winInfos.length > 0 || this.isOpening;
  }

  checkOpenInfoWin() {
    if (this.isOpening) return;
    const next = this.winInfos.shift();
    if (next) ViewManager.open("FishInfoView", next);
    else ModelManager.PlayerRoleModel.setIsPauseShowCombat(false);
  }

  /**
   * Also called when the player has only looked at a fish. The next catch's window then opens even if its fish is still
   * being shown on the hook.
   */
  onInfoViewClosed() {
    Scheduler.scheduleOnce(PAUSE, () => this.checkOpenInfoWin());
  }

  getFishInfoById(fishId: number) {
    return this.fishInfo[fishId];
  }

  /** Progress of the group's set bonuses. */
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
