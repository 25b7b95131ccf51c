import { LayerDepth } from "#core";
import { DynamicConfigData, ItemCell, MathUtil, ModelManager, middleOf, RollTips, windowOf } from "#game";
import { RPCReq } from "#net";
import { VideoOfferWindow } from "../../SpeedPrivilege/VideoOfferWindow";
import { watchForIncome } from "./income";

/** Offers hours of idle income for a video, above the card that spares the video. */
export class HangUpAdView extends VideoOfferWindow {
  override _initUI() {
    const { Desc } = DynamicConfigData;
    const { frame, btn_video, btn_no, adLoader, txt_times, txt_desc } = this.ui.win.ui;
    this.ui.win.turn({ state: "video", vip: "no" });
    frame.text = Desc.HangUpAdView_Desc2;
    btn_video.text = Desc.HangUpAdView_Desc3;
    txt_desc.text = Desc.HangUpAdView_Desc1;
    txt_times.text = "";
    adLoader.url = "UI/Summon/ad_7.png";
    ModelManager.PrivilegeModel.setIconAd(btn_video);
    btn_no.addClickListener(() => RollTips.show(Desc.speedprivilege_desc1));
    btn_video.addClickListener(() =>
      watchForIncome(
        undefined,
        this.whileOpen(() => this.closeView()),
      ),
    );
    this.updateGiftUI();
  }

  protected updateGiftUI() {
    this.ui.win.ui.btn_video.ui.img_red.visible = !ModelManager.SpeedPrivilegeModel.isSpeedOn();
    this.offerCard(this.adCard);
  }
}

/** The same offer with all that it would bring. */
export class HangUpExView extends windowOf("Chapter/HangUpExView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { btn_exReward, txt_gold, list_reward } = this.ui.win.ui;
    ModelManager.PrivilegeModel.setIconAd(btn_exReward);
    btn_exReward.addClickListener(() =>
      watchForIncome(
        middleOf(btn_exReward),
        this.whileOpen(() => this.closeView()),
      ),
    );
    RPCReq.send(
      "Chapter_GetAdvertReward",
      {},
      this.whileOpen(({ coin, rewards = [] }) => {
        txt_gold.text = MathUtil.toShortBigStr(coin);
        ItemCell.fill(list_reward, rewards);
      }),
    );
  }
}
