/*
 * Shows the merging tab: up to four chosen spirits in slots, the rate of the matching recipe, and
 * the list of spirits that still fit. The choice itself lives in the model: taps change it there,
 * and the model's event then redraws slots, buttons and list together. Merging goes from a check
 * through a confirmation to the model's request, whose reply leads to WarriorMix_refreshMakeUi.
 */
import { StringUtil } from "#core";
import { Alert, DynamicConfigData, ModelManager, RollTips, tabPageOf } from "#game";
import { ALL_TAGS } from "../SpiritTables";
import { fillSpiritList, openSpiritShop, showInSlot, TagTabs } from "../spiritCellsAndFilters";

export class WarriorSpiritMixView extends tabPageOf("WarriorSpirit/WarriorSpiritMixView") {
  private readonly model = ModelManager.WarriorSpiritMixModel;
  private readonly spirits = ModelManager.WarriorSpiritModel;
  private tabs?: TagTabs;

  override _initUI() {
    const { btn_ok, btn_clear, btn_hint, btn_get, tablist, list_icon, more } = this.ui.win.ui;
    btn_ok.addClickListener(() => this.blend());
    btn_clear.addClickListener(() => this.model.getIsClearGray() || this.model.clearUid(true));
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.WarriorSpirit_str22, btn_hint));
    btn_get.addClickListener(openSpiritShop);
    list_icon.setArrow({ bottomArrowp: more });
    this.tabs = new TagTabs(tablist, () => this.drawCandidates());
    this._refresh();
  }

  _refresh() {
    this.model.clearUid(false);
    this.draw();
  }

  WarriorMix_refreshPosUi() {
    this.draw();
  }

  /**
   * Runs after a failed attempt too. The model empties the choice before it sends the event, so
   * the slots are drawn empty.
   */
  WarriorMix_refreshMakeUi() {
    this.ui.win.play("flare");
    this.draw();
  }

  WarriorSpirit_update() {
    this.draw();
  }

  private draw() {
    const { model } = this;
    const { btn_ok, btn_clear, txt_rate, pos1, pos2, pos3, pos4 } = this.ui.win.ui;
    btn_clear.grayed = model.getIsClearGray();
    // Has to come before `recipe` is read, because this check also selects the first matching
    // recipe if it is complete.
    btn_ok.grayed = !model.getIsHaveAllUid();
    const { recipe } = model;
    // The rate is in hundredths of a percent: 2500 is shown as 25%.
    txt_rate.text = recipe
      ? StringUtil.format(DynamicConfigData.Desc.WarriorSpirit_rate, `${recipe.rate / 100}%`)
      : "";
    const chosen = model.getCurUidList();
    [pos1, pos2, pos3, pos4].forEach((slot, index) => {
      // Without a recipe all four slots count as open. A recipe of three qualities leaves pos4
      // closed.
      showInSlot(slot, !recipe || index < recipe.quality.length, this.spirits.getCellData(chosen[index]));
      // A tap on an empty slot passes undefined, which removeUid ignores.
      slot.addSingleTapListener(() => model.removeUid(chosen[index]));
    });
    this.drawCandidates();
  }

  private drawCandidates() {
    const { model, spirits } = this;
    const tag = this.tabs?.tagId ?? ALL_TAGS;
    const qualities = model.getCurAllQuality();
    const uids =
      tag === ALL_TAGS
        ? spirits.getAllCellUidList(false, qualities)
        : spirits.getTagUidList(tag, false, qualities);
    this.ui.win.setPages({ dataCtrl: uids.length > 0 ? "some" : "none" });
    fillSpiritList(
      this.ui.win.ui.list_icon,
      spirits.recordsOf(uids),
      (uid) => model.isHaveUid(uid),
      (uid) => (model.isHaveUid(uid) ? model.removeUid(uid) : model.addUid(uid)),
    );
  }

  private blend() {
    const { Desc } = DynamicConfigData;
    if (!this.model.getIsHaveAllUid()) return RollTips.show(Desc.WarriorSpirit_str26);
    // The choice is read when the player confirms, not when the question appears.
    const onYes = () => this.model.reqMakeWarrior(this.model.getCurUidList());
    Alert.show({ id: "WarriorSpiritMixView_btn_ok", text: Desc.WarriorSpirit_str28, type: "yes_no", onYes });
  }
}
