/*
 * Offers a reward for a video, with the picture and texts of a dungeon or those of the caller.
 * Accepting takes one of two paths: the caller's `buyFun`, or else the ticket request inherited
 * from `VideoWindow`.
 */
import { withDesign } from "#core";
import { DynamicConfigData, ModelManager } from "#game";
import { VideoWindow } from "./entryWindowBases";

/**
 * Offers a dungeon ticket for watching a video, or another reward, which `adDes` describes. `buyFun`, if given, plays
 * the video and claims the reward.
 */
export class CopyConsumeVideoView extends withDesign(VideoWindow, "TeamCopy/CopyConsumeVideoView") {
  declare _args: { copyId?: number; adUrl?: string; adDes?: string; adDesTitle?: string; buyFun?(): void };

  override _initUI() {
    const { copyId, adUrl, adDes, adDesTitle } = this._args;
    const { Desc } = DynamicConfigData;
    const { ui } = this.ui.win;
    this.offerCard(this.ui.win);
    // A dungeon id takes precedence over `adUrl`: id 2 gives `UI/Summon/ad_copy_2.png`.
    ui.adLoader.url = `UI/Summon/${copyId ? `ad_copy_${copyId}` : adUrl}.png`;
    ui.txt_des.text = adDes || Desc.copy_str;
    ui.txt_des2.text = adDesTitle || Desc.copy_str2;
    ModelManager.PrivilegeModel.setIconAd(ui.btn_video);
    ui.btn_video.text = Desc.public_getReward_color2;
    ui.btn_video.addClickListener(() => this.accept());
    ui.btn_cancel.addClickListener(() => this.closeView());
  }

  private accept() {
    const { copyId = 0, buyFun } = this._args;
    // Here the window closes only once the ticket has arrived.
    if (!buyFun) return this.earnTicket(copyId, () => this.closeView());
    // `earnTicket` asks this itself, so only the `buyFun` path has to. If it returns true,
    // `buyFun` isn't run and the window stays open.
    if (ModelManager.PrivilegeModel.tryOpenBuyView()) return;
    buyFun();
    this.closeView();
  }
}
