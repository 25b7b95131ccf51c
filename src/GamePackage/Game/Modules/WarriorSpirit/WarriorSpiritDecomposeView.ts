/*
 * Keeps a set of marked uids and redraws the whole page from it after each change. The toggles
 * change the set and then call _refresh, which first drops marks that are no longer valid and then
 * fills the list and the reward. The model's answer to a breakdown comes back as the
 * WarriorSpirit_Resolve event, which clears the marks.
 */
import { LayerDepth, StringUtil } from "#core";
import { Alert, DynamicConfigData, ItemCell, ModelManager, RollTips, tabPageOf } from "#game";
import { KitEvent } from "#uikit";
import { fillSpiritList } from "./spiritCellsAndFilters";

const MAX_MARKS = 200;
const MIN_CONFIRM_QUALITY = 7;

/**
 * The player marks spirits and breaks them down into dust. Spirits in slots can't be marked. Marked spirits stay marked
 * when a filter hides them.
 */
export class WarriorSpiritDecomposeView extends tabPageOf("WarriorSpirit/WarriorSpiritDecomposeView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.WarriorSpiritModel;
  private currentSquadId = 1;
  private marks = new Set<string>();

  override _initUI() {
    const { planBox, btn_all, btn_up, list_icon, more } = this.ui.win.ui;
    const filters = Object.values(DynamicConfigData.t_WarriorSpiritMenu);
    planBox.setItems(
      filters.map(({ show }) => show),
      filters.map(({ id }) => id),
    );
    planBox.selectedIndex = 0;
    planBox.on(KitEvent.StatusChanged, () => {
      this.currentSquadId = Number(planBox.value) || 0;
      this._refresh();
    });
    btn_all.on(KitEvent.StatusChanged, () => this.markAll(btn_all.selected));
    btn_up.addClickListener(() => this.breakDown());
    list_icon.setArrow({ bottomArrowp: more });
    this._refresh();
  }

  WarriorSpirit_Resolve() {
    this.ui.win.ui.btn_all.selected = false;
    this.markAll(false);
  }

  _refresh() {
    const { win } = this.ui;
    // This must come before the drawing below, which reads the marks for its pages, ticks and
    // reward.
    this.marks = new Set(this.marked.map(({ uid }) => uid));
    const spirits = this.model.recordsOf(this.shown);
    win.setPages({
      dataCtrl: spirits.length > 0 ? "some" : "none",
      marks: this.marks.size > 0 ? "some" : "none",
    });
    fillSpiritList(
      win.ui.list_icon,
      spirits,
      (uid) => this.marks.has(uid),
      (uid) => this.toggle(uid),
    );
    ItemCell.fill(win.ui.list_reward, this.model.getListDestroyReward(this.marks));
  }

  private get shown() {
    // The menu entry's level is the highest quality to list. Without an entry the model's default
    // of 0 applies.
    return this.model.getConditionUidList(DynamicConfigData.t_WarriorSpiritMenu[this.currentSquadId]?.level);
  }

  /** Without spirits that were put into a slot or lost since. */
  private get marked() {
    return this.model.recordsOf(this.marks).filter((spirit) => !this.model.getCellInfoIsUp(spirit));
  }

  private toggle(uid: string) {
    // Unmarking comes first, so it still works when the limit is reached.
    if (!this.marks.delete(uid)) {
      if (this.marks.size >= MAX_MARKS)
        return RollTips.show(StringUtil.format(DynamicConfigData.Desc.WarriorSpirit_str16, MAX_MARKS));
      this.marks.add(uid);
    }
    this._refresh();
  }

  private markAll(isOn: boolean) {
    // Earlier marks come first and survive the cut: 150 marks and 70 new spirits make 220, so the
    // last 20 of the new ones are left out. Switching off also clears marks hidden by the filter.
    this.marks = new Set(isOn ? [...new Set([...this.marks, ...this.shown])].slice(0, MAX_MARKS) : []);
    this._refresh();
  }

  private breakDown() {
    if (this.marks.size === 0) return RollTips.show(DynamicConfigData.Desc.WarriorSpirit_noMarks);
    // Reads the marks again when the player agrees, so a spirit put into a slot meanwhile is left
    // out.
    const onYes = () => this.model.reqResolve(this.marked.map(({ uid }) => uid));
    if (this.marked.every(({ quality }) => quality < MIN_CONFIRM_QUALITY)) onYes();
    else Alert.show({ text: DynamicConfigData.Desc.WarriorSpirit_str29, type: "yes_no", onYes });
  }
}
