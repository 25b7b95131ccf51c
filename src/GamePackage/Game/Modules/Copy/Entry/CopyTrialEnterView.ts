/*
 * Shows the stage and the best damage of the trial dungeon, and lets the player fight or claim the
 * reward of that record again. Fight and sweep each have a button for a ticket and one for a
 * video. The former check the ticket at the click, the latter go through `earnTicket` and act when
 * the ticket has arrived. A sweep ends in `CopyRewardView`, which leads back here when it closes.
 */
import { Dispatcher, StringUtil, ViewManager, withDesign } from "#core";
import {
  DynamicConfigData,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  RollTips,
} from "#game";
import { showPrize } from "../dungeonWindowParts";
import { trialStageAt } from "../trialStages";
import { EntryWindow } from "./entryWindowBases";

/** Reported for each fight, although the trial dungeon has no levels. */
const LEVEL = 20;

/** The player fights, or gets the reward of their record again. */
export class CopyTrialEnterView extends withDesign(EntryWindow, "Copy/CopyTrialEnterView") {
  override _initUI() {
    const { copyId, copyConfig } = this;
    const { ui } = this.ui.copyEnter;
    Dispatcher.dispatchEvent("openView_mark", "CopyTrialEnterView");
    this.initEntry(this.ui.copyEnter);
    ui.bannerLoader.url = "UI/Copy/banner.png";
    ui.loader_flag.url = `UI/Copy/copyType_${copyId}.png`;
    for (const loader of [ui.rewardIcon, ui.rewardIcon2]) showPrize(loader, copyConfig.cointype);
    ModelManager.PrivilegeModel.setIconAd(ui.btn_videoWipe);
    ui.btn_enter.addClickListener(() => {
      if (ModelManager.CopyModel.requireTicket(copyId)) this.enter();
    });
    ui.btn_videoEnter.addClickListener(() => this.earnTicket(copyId, () => this.enter()));
    ui.btn_wipe.addClickListener(() => this.sweep());
    ui.btn_videoWipe.addClickListener(() => this.sweep(true));
    ui.btn_gray.addClickListener(() => RollTips.show(DynamicConfigData.Desc.copy_noTimes));
    ui.btn_privilege.addClickListener(offerLifeCard);
    this.updateUI();
  }

  updateUI() {
    const { copyEnter } = this.ui;
    copyEnter.ui.txt_boxNum.text = `${ModelManager.CopyModel.getCopyLevel(this.copyId)}`;
    copyEnter.ui.txt_record.text = StringUtil.format(
      DynamicConfigData.Desc.copy_maxRecord,
      MathUtil.toShortBigStr(this.record),
    );
    copyEnter.setPages({ privilegeCtrl: "open" });
    this.showAdmission();
  }

  readonly copy_copyInfoChange = this.updateUI;

  private get record() {
    return ModelManager.CopyModel.getCopyMaxDemanad(this.copyId);
  }

  /**
   * Unlike `CopyEnterView`, this window doesn't stay behind the fight.
   */
  private enter() {
    if (ModelManager.CopyModel.mustWait()) return;
    ViewManager.open("CopyFightView", { id: this.copyId, level: LEVEL });
    this.closeView();
  }

  /** A video would be useless without a record and the privilege card. */
  private sweep(isForVideo = false) {
    const { copyId } = this;
    // The record is a number in a string, and "0" also stands for a dungeon without an entry in
    // `copyMap`. There is no reward to repeat then.
    if (!MathUtil.isBigger(this.record, "0")) return RollTips.show(DynamicConfigData.Desc.copy_canNotMopUp);
    if (!isForVideo && !ModelManager.CopyModel.requireTicket(copyId)) return;
    const hasCard = ModelManager.PrivilegeModel.hadPrivilege(PrivilegeAddType.CopySweep);
    // The second call comes without the flag, so it goes through the ticket check and then sweeps.
    // The window stays open meanwhile, because `earnTicket` wraps the callback in `whileOpen`.
    if (isForVideo && hasCard) return this.earnTicket(copyId, () => this.sweep());
    if (hasCard) this.doWipeUp();
    else offerLifeCard();
    this.closeView();
  }

  private doWipeUp() {
    // Read before the request, so that the stage and the damage shown belong together even if a
    // push changes the record before the reply.
    const { record: hpNum } = this;
    ModelManager.CopyModel.reqSweep(this.copyId, undefined, (reward) =>
      ViewManager.open("CopyRewardView", { reward, boxNum: trialStageAt(hpNum).id, hpNum }),
    );
  }
}

function offerLifeCard() {
  ModuleUtil.openModule(ModuleId.Privilege_Forever);
}
