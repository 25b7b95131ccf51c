/*
 * Offers a tapped chest in return for a video: when the video has been watched the claim is sent,
 * and closing the window without one dismisses the chest. `state` goes from offered to watching to
 * claiming, and returns to offered if the video is left or fails, or if the claim fails.
 */
import { LayerDepth } from "#core";
import {
  BindManager,
  DynamicConfigData,
  GameResType,
  IconFlyUtil,
  ModelManager,
  MoneyType,
  screenCenterOf,
  VideoPurpose,
  windowOf,
} from "#game";
import { AdState, SDKUtil } from "#login";
import { DIAMOND_CHEST, showChest } from "./chests";
import { FlyBoxOperation } from "./FlyBoxModel";

const FLYING_DIAMONDS = 5;

/** For a tapped chest: the player watches a video to open it, or dismisses it. */
export class FlyBoxView extends windowOf("FlyBox/FlyBoxView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;
  private readonly model = ModelManager.FlyBoxModel;
  /**
   * Read once on opening, because the model falls back to its usual kind as soon as a reply clears
   * `rewardData`.
   */
  private readonly kind = this.model.kind;
  private state: "offered" | "watching" | "claiming" = "offered";

  override _initUI() {
    const { scene, prize, btn_video, btn_close } = this.ui;
    const cell = BindManager.bindItemCell(prize.ui.showItem);
    showChest(scene.ui.chest, this.kind);
    cell.setVisible(this.kind === DIAMOND_CHEST);
    if (this.kind === DIAMOND_CHEST)
      cell.setData(MoneyType.Diamond, GameResType.Money, DynamicConfigData.t_FlyBox[this.kind].effect[0]);
    ModelManager.PrivilegeModel.setIconAd(btn_video);
    btn_video.addClickListener(() => this.watch());
    btn_close.addClickListener(() => {
      // During a video or a claim the chest must not be dismissed, or there would be nothing left
      // to claim when the video ends.
      if (this.state === "offered") this.model.reqFlyBoxReward(FlyBoxOperation.Dismiss);
      this.closeView();
    });
  }

  private watch() {
    if (this.state === "claiming" || ModelManager.PrivilegeModel.tryOpenBuyView()) return;
    this.state = "watching";
    SDKUtil.playVideo(VideoPurpose.FlyBox, this.kind, () => this.claim());
  }

  PlayAd_State(_event: string, { state }: { state: AdState }) {
    if (state === AdState.Left) this.state = "offered";
  }

  PlayAd_Failed() {
    this.state = "offered";
  }

  private claim() {
    const onClaimed = () => {
      if (this.kind === DIAMOND_CHEST) IconFlyUtil.flyDiamand(FLYING_DIAMONDS, screenCenterOf(this.ui.prize));
      this.closeView();
    };
    this.state = "claiming";
    // Only the success callback needs the window, so only it is wrapped in `whileOpen`. The claim
    // itself goes through the model and counts even after the window has closed.
    this.model.reqFlyBoxReward(
      FlyBoxOperation.Claim,
      this.whileOpen(onClaimed),
      () => (this.state = "offered"),
    );
  }
}
