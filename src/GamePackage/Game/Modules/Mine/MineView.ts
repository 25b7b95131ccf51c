/*
 * Puts together the mine's window: the ground panel and tool widgets come from the shared digging
 * setup, and this class adds the depth counter, the winches, the workers and the ways to automatic
 * digging, videos and the tunnel. The panel reports through onRoll when the ground scrolls, and
 * the counter and winches follow it. Events from the model update the depth in the other cases.
 */
import { Dispatcher, StringUtil, ViewManager } from "#core";
import {
  addSkeleton,
  countUp,
  type DiggingWidgets,
  DynamicConfigData,
  ItemConfiger,
  KEEP_OPENER_VISIBLE,
  type MineItemType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeCardType,
  RollTips,
  setUpDiggingWindow,
  toolRow,
  windowOf,
} from "#game";
import { MineGridPanel } from "./MineGridPanel";
import { type AutoMiningResult, MineAutoType } from "./MineModel";

/** Animation, x position and scale. */
const WORKERS = [
  ["midao1", 44, 0.25],
  ["midao2", -84, -0.25],
] as const;

export class MineView extends windowOf("Mine/MineView") {
  protected override backgroundPath = "Bg/Mine_bg.jpg";
  override showMoneyType = this._commonMoneyType;
  private readonly model = ModelManager.MineModel;
  /**
   * Unset until _initUI has run, hence the optional access on leaving.
   */
  private widgets?: DiggingWidgets<MineGridPanel>;

  override _initUI() {
    const { ui } = this;
    ui.bgLoader.url = this.backgroundPath;
    this.widgets = setUpDiggingWindow(this, {
      model: this.model,
      panel: MineGridPanel,
      offerVideo: (tool) => this.offerVideo(tool),
      onRoll: (isRolling, from) => this.roll(isRolling, from),
    });
    ui.btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.mine_help, ui.btn_hint));
    ui.btn_auto.addClickListener(() => this.openAutomatic());
    ui.btn_tunnel.addClickListener(() => ModuleUtil.openModule(ModuleId.Tunnel));
    // Called by hand once, so that the tunnel button has its state from the start.
    this.module_open();
    this.showWorkers();
    this.showDepth();
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
  }

  module_open() {
    this.ui.btn_tunnel.setPages({
      state: ModuleUtil.isOpen(ModuleId.Tunnel.id) ? "open" : "locked",
    });
  }

  /** In the mine's entrance. */
  private showWorkers() {
    const { effectLoader } = this.ui;
    for (const [animation, x, scale] of WORKERS)
      addSkeleton(effectLoader, "Spine/UI/p7_wakuanghouzi", { animation, at: { x, y: 0 }, scale });
  }

  Mine_listChange() {
    this.showDepth();
  }

  Mine_AutoBoom(_event: string, { depth }: AutoMiningResult) {
    // The model already holds the new depth when this event comes, so the counter needs the old
    // one from the result to have a distance to run.
    this.showDepth(depth);
  }

  /**
   * Without an argument both ends are the current depth, and the text simply shows it.
   */
  private showDepth(from = this.model.depth) {
    countUp(this.ui.txt_depth, from, this.model.depth, (metres) => `${metres.toString()}m`);
  }

  private roll(isRolling: boolean, from: number) {
    const { roll_1, roll_2 } = this.ui;
    for (const winch of [roll_1, roll_2]) {
      // Playing and stopping must name the same transition, or the winches would go on turning
      // after the scroll.
      if (isRolling) winch.play("t0");
      else winch.getTransition("t0")?.stop();
    }
    // The count starts together with the scroll, from the depth that is being left; at the end of
    // the scroll nothing is left to do.
    if (isRolling) this.showDepth(from);
  }

  private openAutomatic() {
    // Any result but k_Normal means that the depth or the card permits it. Otherwise the player
    // gets a hint and the card's window.
    if (this.model.checkAutoDepth() !== MineAutoType.k_Normal)
      return ViewManager.open("MineAutoView", KEEP_OPENER_VISIBLE);
    RollTips.show(DynamicConfigData.Desc.mine_autoTip);
    ModelManager.PrivilegeModel.openModule(PrivilegeCardType.k_mining);
  }

  private offerVideo(tool: MineItemType) {
    const { PrivilegeModel, GiftModel } = ModelManager;
    // If this opens a purchase window, the offer ends here and no video is proposed.
    if (PrivilegeModel.tryOpenBuyView()) return;
    const watch = () => this.model.GetAdItem(tool);
    // Owners of this gift skip the offer window and go straight to GetAdItem.
    if (GiftModel.hasBuyIngoreAdGift()) return watch();
    const { mine_tip1, mine_tip2 } = DynamicConfigData.Desc;
    const { add, itemCode } = toolRow(tool);
    const adDes = StringUtil.format(mine_tip1, add, ItemConfiger.getItemNameByCode(itemCode));
    const offer = { adUrl: "ad_act_811", adDes, adDesTitle: mine_tip2, buyFun: watch };
    ViewManager.open("CopyConsumeVideoView", { ...offer, ...KEEP_OPENER_VISIBLE });
  }

  override _exit() {
    // Prizes still on their way are cancelled with the window.
    this.widgets?.flights.cancel();
    // The den unlocks at a certain depth. Announcing it earlier would interrupt the digging.
    Dispatcher.dispatchEvent("module_check");
  }
}
