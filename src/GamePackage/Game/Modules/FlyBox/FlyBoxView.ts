import { LayerDepth } from "#core";
import {
  BindManager,
  DynamicConfigData,
  GameResType,
  IconFlyUtil,
  ModelManager,
  MoneyType,
  middleOf,
  Video,
  watchVideo,
  windowOf,
} from "#game";
import { DIAMOND_CHEST, showChest } from "./chests";
import { FlyBoxOperation } from "./FlyBoxModel";

const FLYING_DIAMONDS = 5;

/** A caught chest: a video opens it, or the player lets it go. */
export class FlyBoxView extends windowOf("FlyBox/FlyBoxView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;
  private readonly model = ModelManager.FlyBoxModel;
  private readonly kind = this.model.kind;
  /** One video is enough, however long the answer takes. */
  private isClaiming = false;

  override _initUI() {
    const { scene, prize, btn_video, btn_close } = this.ui;
    const cell = BindManager.bindItemCell(prize.ui.showItem);
    showChest(scene.ui.chest, this.kind);
    cell.setVisible(this.kind === DIAMOND_CHEST);
    if (this.kind === DIAMOND_CHEST)
      cell.setData(MoneyType.Diamond, GameResType.Money, DynamicConfigData.t_FlyBox[this.kind].effect[0]);
    ModelManager.PrivilegeModel.setIconAd(btn_video);
    btn_video.addClickListener(() => {
      if (!this.isClaiming) watchVideo(Video.FlyBox, () => this.claim(), this.kind);
    });
    btn_close.addClickListener(() => {
      if (!this.isClaiming) this.model.reqFlyBoxReward(FlyBoxOperation.Dismiss);
      this.closeView();
    });
  }

  private claim() {
    const claimed = () => {
      if (this.kind === DIAMOND_CHEST) IconFlyUtil.flyDiamand(FLYING_DIAMONDS, middleOf(this.ui.prize));
      this.closeView();
    };
    this.isClaiming = true;
    this.model.reqFlyBoxReward(
      FlyBoxOperation.Claim,
      this.whileOpen(claimed),
      () => (this.isClaiming = false),
    );
  }
}
