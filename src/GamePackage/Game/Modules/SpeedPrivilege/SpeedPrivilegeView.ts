/*
 * Shows which kind of speed-up is available and starts it. Taps on the free and the video button
 * pass through `unlessRunning`, then `speedUp` sends the request through the model and closes the
 * window after the answer. The base class calls `updateGiftUI` when the record, the battle speed
 * or a privilege changes. The switch for boss fights is separate: it is saved on the device and
 * read back through the model.
 */
import { Dispatcher, FileCacheManager, ignoreSecondTap, StringUtil } from "#core";
import {
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  PrivilegeCardType,
  RollTips,
  VideoPurpose,
} from "#game";
import { FileDataType, SDKUtil } from "#login";
import { RPCReq } from "#net";
import { VideoOfferWindowBase } from "./VideoOfferWindowBase";

/** A speed-up, free or for a video, and the option to repeat lost boss fights automatically. */
export class SpeedPrivilegeView extends VideoOfferWindowBase {
  override _initUI() {
    const { PrivilegeModel } = ModelManager;
    const { win } = this.ui;
    const { btn_free, btn_no, btn_video, btnAuto, adLoader } = win.ui;
    win.setPages({ vip: ModuleUtil.isOpen(ModuleId.PrivilegeFight.id) ? "yes" : "no" });
    PrivilegeModel.setIconAd(btn_video);
    adLoader.url = "UI/Summon/act_speed.png";
    btn_free.addClickListener(() => this.unlessRunning(this.speedUp));
    btn_video.addClickListener(() => {
      // If this returns true, the tap is dealt with and no video is played.
      if (!PrivilegeModel.tryOpenBuyView())
        this.unlessRunning(() => SDKUtil.playVideo(VideoPurpose.Speed, 1, this.speedUp));
    });
    btn_no.addClickListener(() => RollTips.show(wording().usedUp));
    btnAuto.addClickListener(() => this.switchAuto());
    this.updateGiftUI();
    this.showAuto();
  }

  protected updateGiftUI() {
    const { PrivilegeModel, SpeedPrivilegeModel: model } = ModelManager;
    const { Desc, t_Speed } = DynamicConfigData;
    const { win } = this.ui;
    const { gifts, videos } = model;
    // Free ones go first: 1 free and 3 videos give "free", 0 and 3 give "video", 0 and 0 give
    // "none".
    const state = gifts.left > 0 ? "free" : videos.left > 0 ? "video" : "none";
    win.setPages({ state });
    // The duration is cut to whole minutes, so 900 is shown as 15.
    win.ui.txt_desc.text = StringUtil.format(
      state === "free" ? Desc.speedprivilege_desc8 : wording().gain,
      Math.floor(t_Speed[0].time / 60),
    );
    win.ui.txt_times.text =
      state === "free"
        ? StringUtil.format(Desc.speedprivilege_desc2, gifts.left, gifts.all)
        : StringUtil.format(wording().count, videos.left, videos.all);
    win.ui.btn_video.ui.img_red.visible = !model.isSpeedOn();
    const { k_Life } = PrivilegeCardType;
    // Offers the next grade if there is one, or else `k_Life` itself.
    const lifeCard = PrivilegeModel.getIsCanBuy(k_Life)
      ? PrivilegeModel.getNextId(k_Life) || k_Life
      : undefined;
    // While speed-ups are left, the card against ads goes first, afterwards the life card. Each
    // replaces the other if that one is missing.
    this.offerCard(state === "none" ? (lifeCard ?? this.adCard) : (this.adCard ?? lifeCard));
  }

  /**
   * Explains a refusal only if a speed-up is running. During a pending request the tap is dropped
   * silently, as the window is about to close.
   */
  private unlessRunning(callback: () => void) {
    if (ModelManager.SpeedPrivilegeModel.isSpeedOn())
      RollTips.show(DynamicConfigData.Desc.speedprivilege_desc5);
    else if (!RPCReq.isPending("Activity_SpeedPrivilege_GetSpeedUp", {})) callback();
  }

  /** When no video is played, two quick taps on the button call this twice. */
  private readonly speedUp = () => {
    const { SpeedPrivilegeModel } = ModelManager;
    // Checked again, because a speed-up may have started between the tap and the end of the video.
    if (!SpeedPrivilegeModel.isSpeedOn())
      SpeedPrivilegeModel.reqSpeedUp(this.whileOpen(() => this.closeView()));
  };

  private switchAuto() {
    // Without the privilege the tap leads to where it is sold, and the saved switch stays as it
    // was.
    if (!ModelManager.PrivilegeModel.hadPrivilege(PrivilegeAddType.AutoChallengeBoss)) {
      RollTips.show(DynamicConfigData.Desc.Challenge_Boss);
      return void ModuleUtil.openModule(ModuleId.PrivilegeFight);
    }
    // A quick second tap would flip the switch straight back.
    ignoreSecondTap();
    const isOn = !FileCacheManager.getBoolForKey(FileDataType.Auto_Challenge_Boss, false);
    FileCacheManager.setBoolForKey(FileDataType.Auto_Challenge_Boss, isOn);
    this.showAuto();
    // Only switching on needs the event, so that automatic fights can begin at once.
    if (isOn) Dispatcher.dispatchEvent("chapter_exeAuto");
  }

  private showAuto() {
    // A switch saved as on still appears as off without the privilege.
    this.ui.win.ui.btnAuto.setPages({
      open: ModelManager.SpeedPrivilegeModel.repeatsBossFights ? "on" : "off",
    });
  }
}

/** Where no videos are played, the texts don't mention any. */
function wording() {
  const { Desc } = DynamicConfigData;
  // The gain text without videos is the one that the free state uses too.
  return ModelManager.PrivilegeModel.isRewardAd()
    ? { count: Desc.speedprivilege_desc7, gain: Desc.speedprivilege_desc8, usedUp: Desc.speedprivilege_desc9 }
    : {
        count: Desc.speedprivilege_desc3,
        gain: Desc.speedprivilege_desc4,
        usedUp: Desc.speedprivilege_desc1,
      };
}
