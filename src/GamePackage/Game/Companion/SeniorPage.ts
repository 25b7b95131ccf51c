import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { tabPageOf } from "../FMVC/Core/viewBaseClasses";
import { playLevelUpGlow } from "../UI/effectsAndFigures";
import { bindWearButtons, SeniorFacts, Stone, showCompanionCell, showWearButtons } from "./companionWidgets";
import { CompanionTier, type MountBaseModel } from "./MountBaseModel";

/** Further stars are shown in purple, starting again from the left. */
const STAR_SLOTS = [1, 2, 3, 4, 5];

/** Last tab: unlocks senior companions, raises their stars, and lets the player wear one. */
export abstract class SeniorPage extends tabPageOf("HiddenWeapons/HiddenWeaponsSeniorView") {
  curSelectIndex = 0;

  abstract getModel(): MountBaseModel;
  protected abstract get buttonTitles(): [unlock: string, starUp: string];
  protected abstract announceName(name: string): void;

  override _initUI() {
    const model = this.getModel();
    const worn = this.items.findIndex(({ id }) => id === model.wornId);
    const ready = this.items.findIndex(({ id }) => model.canStarUp(id));
    this.select(Math.max(0, worn < 0 ? ready : worn));
  }

  override _initEvent() {
    const { ui } = this;
    bindWearButtons(ui, this.getModel(), () => this.item.id);
    for (const arrow of [ui.btn_left, ui.btn_left1])
      arrow.addClickListener(() => this.select(this.curSelectIndex - 1));
    for (const arrow of [ui.btn_right, ui.btn_right1])
      arrow.addClickListener(() => this.select(this.curSelectIndex + 1));
    ui.btn_unlock.addClickListener(() => this.starUp());
  }

  _refresh() {
    this.redraw();
  }

  private starUp() {
    const model = this.getModel();
    const { id } = this.item;
    const cost = model.starCost(id);
    if (!cost || !ModelManager.PlayerModel.isCostEnough([cost])) return;
    const playGlow = this.whileOpen(() => this.item.id === id && playLevelUpGlow(this.ui.effect));
    model.reqStarUpSenior(id, () => (model.starOf(id) === 1 ? model.setShowReward(id, cost) : playGlow()));
  }

  private select(index: number) {
    this.curSelectIndex = (index + this.items.length) % this.items.length;
    this.redraw();
  }

  private get items() {
    return this.getModel().listOf(CompanionTier.Senior);
  }

  private get item() {
    return this.items[this.curSelectIndex];
  }

  protected redraw() {
    const { ui, item } = this;
    const model = this.getModel();
    const star = model.starOf(item.id);
    this.showList();
    ui.star.fill(STAR_SLOTS, (icon, slot) =>
      icon.setPages({ c1: star >= STAR_SLOTS.length + slot ? "purple" : star >= slot ? "lit" : "dark" }),
    );
    const row = BindManager.addBind(SeniorFacts, ui.facts).setData(model, item.id, star);
    BindManager.addBind(Stone, ui.stone).setData(model, item, row);
    showWearButtons(ui, star > 0, !!model.equipData[item.id]);
    this.showCost();
    // A hidden tab is updated too, but must not change the name that the window shows.
    if (this.view.visible) this.announceName(item.name);
  }

  private showList() {
    const { ui, items, curSelectIndex } = this;
    const model = this.getModel();
    ui.mountList.fill(items, (cell, item, index) => {
      const { id } = item;
      showCompanionCell(cell, item);
      cell.setPages({ state: model.equipData[id] ? "worn" : model.senior[id] ? "owned" : "missing" });
      cell.ui.red_img.visible = model.canStarUp(id);
      cell.addClickListener(() => this.select(index));
    });
    ui.mountList.selectedIndex = curSelectIndex;
    ui.mountList.scrollToView(curSelectIndex);
    ui.btn_left.visible = curSelectIndex > 0;
    ui.btn_right.visible = curSelectIndex < items.length - 1;
  }

  private showCost() {
    const { btn_unlock, costCell, txt_max } = this.ui;
    const model = this.getModel();
    const { id } = this.item;
    const cost = model.starCost(id);
    this.setPages({ next: cost ? "some" : "none" });
    BindManager.bindCompletionSeal(txt_max).setData(!cost, id);
    if (!cost) return;
    const cell = BindManager.bindItemCell(costCell.ui.itemCell);
    cell.setNoAmount(true);
    cell.setColorEffectShow(false);
    cell.setClickable(false);
    cell.setEntry(cost);
    BindManager.bindCostItem(costCell).setEntry(cost);
    btn_unlock.text = this.buttonTitles[model.senior[id] ? 1 : 0];
    btn_unlock.ui.img_red.visible = model.canStarUp(id);
  }
}
