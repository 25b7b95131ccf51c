import { Dispatcher, ViewManager, withDesign } from "#core";
import type { Part } from "#uikit";
import { GamePlayType } from "../../../Configs/GameDefType/GamePlayType";
import { BindManager } from "../../FMVC/Core/BindManager";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { ColorUtil } from "../../Utils/ColorUtil";
import { celebrate, playEffect } from "../effects";
import { Reveal } from "./Reveal";
import { RewardPopup, type RewardPopupArgs } from "./RewardPopup";
import { isPopupShown, type RewardExtra, RewardQueue } from "./RewardQueue";
import { nameOf, qualityOf, type RewardLine, worthShowing } from "./rewardLines";

type Cell = Part<"UIPublic_Window/AwardShowCell">;

const rowHeight = 120;
const PER_ROW = 5;
const LEAST_ROWS = 2;
/** With more rows the list scrolls, and half a row more tells so. */
const maxItemRow = 5;
/** Cells are designed for four to a row, and shown that large where so few are all there is. */
const FEW = 4;

/** Congratulates the player on the lines of a reward, the finest first. */
export class AwardShowView extends withDesign(RewardPopup, "UIPublic_Window/AwardShowView") {
  declare _args: { reward: readonly RewardLine[] } & RewardExtra & RewardPopupArgs;

  private reveal?: Reveal;
  /** A first purchase has been paid out; its guide waits until no more rewards follow. */
  private isGuideDue = false;

  override _initUI() {
    const { effectLoader, petalLoader, awardPanel } = this.ui;
    celebrate(effectLoader, petalLoader);
    this.reveal = new Reveal(awardPanel.ui.list_item);
    awardPanel.ui.btn_ok.addClickListener(() => {
      const { callback } = this._args;
      this.closeView();
      callback?.();
    });
    super._initUI();
  }

  protected override present() {
    const { awardPanel } = this.ui;
    const lines = worthShowing(this._args.reward);
    this.putAway();
    this.fitTo(lines.length);
    awardPanel.turn({ state: lines.length > 0 ? "filled" : "empty" });
    this.reveal?.start(lines.length, () =>
      awardPanel.ui.list_item.fill(lines, (cell, line, index) => this.draw(cell, line, index)),
    );
    awardPanel.play("t0");
  }

  private fitTo(lines: number) {
    const { awardPanel } = this.ui;
    const list = awardPanel.ui.list_item;
    const rows = Math.max(LEAST_ROWS, Math.ceil(lines / PER_ROW));
    const height = rowHeight * (rows > maxItemRow ? maxItemRow + 0.5 : rows);
    const width = list.width * list.scaleX;
    const scale = lines > FEW ? FEW / PER_ROW : 1;
    awardPanel.height += height - list.height * list.scaleY;
    list.setScale(scale);
    list.setSize(width / scale, height / scale);
  }

  private draw(cell: Cell, line: RewardLine, index: number) {
    // AWAITS MagicEquipCell: it draws the lines of the item type GodEquip
    const { itemCell, txt_name, effectLoaderUp, effectLoaderDown } = cell.ui;
    const quality = qualityOf(line);
    const shines = quality >= ColorUtil.Item_StartEffect;
    const item = BindManager.bindItemCell(itemCell);
    item.setColorEffectShow(false);
    item.setLine(line);
    txt_name.text = nameOf(line);
    cell.turn({ colorCtrl: shines ? "shining" : "plain" });
    if (shines) playEffect(effectLoaderDown, "Spine/UI/shouchong_texiao", `k${quality}`, true);
    effectLoaderUp.visible = false;
    this.reveal?.cell(cell, index, () => {
      cell.play("t0");
      effectLoaderUp.visible = quality > 1;
      if (quality > 1) playEffect(effectLoaderUp, "Spine/UI/kuang_texiao", `g${quality - 1}`);
    });
  }

  protected override putAway() {
    this.reveal?.stop();
    this.ui.awardPanel.ui.list_item.setData([]);
  }

  protected override handOn(args: this["_args"]) {
    if (args.type === GamePlayType.FirstRecharge) this.isGuideDue = true;
    if (args.type === GamePlayType.Tower) Dispatcher.dispatchEvent("PataView_updateWin");
    if (RewardQueue.showRewardData.length === 0) ModelManager.PlayerModel.set_awardData(false);
    this.tellOpener(args);
    RewardQueue.goOn();
    if (isPopupShown()) return;
    Dispatcher.dispatchEvent("AwardShowView_closeEnd");
    if (!this.isGuideDue) return;
    this.isGuideDue = false;
    const guideName = ViewManager.isOpenView("PlayerUpgradeView") ? "chagehero" : "charge";
    Dispatcher.dispatchEvent("guide_open", { guideMode: 2, guideName });
  }
}
