/*
 * Two windows that preview the idle income a video pays and then start that video. On opening,
 * each requests the income and fills its reward row through `showIncome`. The video button hands
 * over to `watchForIncome`, whose callback after the payment closes the window. `HangUpAdView`
 * adapts the layout of its base class, while `HangUpExView` has one of its own.
 */
import { LayerDepth } from "#core";
import {
  BindManager,
  DynamicConfigData,
  GameResType,
  ModelManager,
  MoneyType,
  RollTips,
  screenCenterOf,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { VideoOfferWindowBase } from "../../SpeedPrivilege/VideoOfferWindowBase";
import { watchForIncome } from "./claimIncomeForVideo";

const EXTRA_HEIGHT = 48;

/** Offers two hours of idle income for a video, or the card that replaces videos. */
export class HangUpAdView extends VideoOfferWindowBase {
  override _initUI() {
    const { Desc } = DynamicConfigData;
    const { frame, btn_video, btn_no, adLoader, txt_times, txt_desc } = this.ui.win.ui;
    this.ui.win.setPages({ state: "video", vip: "no" });
    frame.text = Desc.HangUpAdView_Desc2;
    btn_video.text = Desc.HangUpAdView_Desc3;
    txt_desc.text = Desc.HangUpAdView_Desc1;
    txt_times.text = "";
    adLoader.url = "UI/Summon/ad_7.png";
    this.makeRoom();
    ModelManager.ChapterModel.reqVideoIncome(
      this.whileOpen((income) => showIncome(this.ui.win.ui.rewards, income)),
    );
    ModelManager.PrivilegeModel.setIconAd(btn_video);
    btn_no.addClickListener(() => RollTips.show(Desc.speedprivilege_desc1));
    // Without a starting point, no coins fly here, unlike in `HangUpExView`.
    btn_video.addClickListener(() =>
      watchForIncome(
        undefined,
        this.whileOpen(() => this.closeView()),
      ),
    );
    this.updateGiftUI();
    this.chaper_adverStateChange();
  }

  /** The offer may have opened before the income for the last video arrived. */
  chaper_adverStateChange() {
    if (ModelManager.ChapterModel.video.wait > 0) this.closeView();
  }

  /**
   * Must run once per window, since each call adds the height again. The sum of `y` and `height`
   * stays the same, for example 300 + 500 becomes 252 + 548, so the window grows upwards.
   */
  private makeRoom() {
    const { win } = this.ui;
    win.ui.rewards.visible = true;
    win.height += EXTRA_HEIGHT;
    win.y -= EXTRA_HEIGHT;
  }

  protected updateGiftUI() {
    this.ui.win.ui.btn_video.ui.img_red.visible = !ModelManager.SpeedPrivilegeModel.isSpeedOn();
    this.offerCard(this.adCard);
  }
}

/** Like `HangUpAdView`, but without the offer of the card. Only patch scripts open this window. */
export class HangUpExView extends windowOf("Chapter/HangUpExView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { btn_exReward, rewards } = this.ui.win.ui;
    ModelManager.PrivilegeModel.setIconAd(btn_exReward);
    btn_exReward.addClickListener(() =>
      watchForIncome(
        screenCenterOf(btn_exReward),
        this.whileOpen(() => this.closeView()),
      ),
    );
    ModelManager.ChapterModel.reqVideoIncome(this.whileOpen((income) => showIncome(rewards, income)));
  }
}

function showIncome(
  row: Part<"UIPublic/RewardRow">,
  { coin, rewards = [] }: Requests["Chapter_GetAdvertReward"]["reply"],
) {
  // The reply holds the coins as a bare amount. They become an entry of the same form as the other
  // rewards, so that one row can show both.
  const gold = { type: GameResType.Money, code: MoneyType.Gold, amount: coin };
  BindManager.bindRewardRow(row).setData([gold, ...rewards]);
}
