/*
 * Draws the slots above and the filtered list below, both from the model's current data. The first
 * draw uses what is already known, and then reqGetInfo asks for fresh data, whose answer triggers
 * WarriorSpirit_update. That event redraws slots and list, while a change in the bag or the filter
 * redraws the list alone. Tapping a slot also moves the filter to the tag that the model suggests
 * for it.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  RollTips,
  tabPageOf,
} from "#game";
import type { Part } from "#uikit";
import { ALL_TAGS } from "./SpiritTables";
import { openSpiritShop, setIconInfo, showInSlot, TagTabs } from "./spiritCellsAndFilters";

const showSpirit = (uid: string) =>
  ViewManager.open("WarriorSpiritItemView", { uid, ...KEEP_OPENER_VISIBLE });

/** The spirits in their slots, and all of the player's spirits below. */
export class WarriorSpiritSetView extends tabPageOf("WarriorSpirit/WarriorSpiritSetView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.WarriorSpiritModel;
  /**
   * Unset until _initUI creates it; drawList then treats the filter as "all".
   */
  private tabs?: TagTabs;
  /** By slot: uid of the spirit last drawn there. */
  private readonly drawn = new Map<number, string | undefined>();

  override _initUI() {
    const { btn_attr, btn_preview, btn_get, tablist, list_icon, more, empty } = this.ui.win.ui;
    const { WarriorSpirit_none, WarriorSpirit_toWish } = DynamicConfigData.Desc;
    btn_attr.addClickListener(() => ViewManager.open("WarriorSpiritAttributeReView"));
    btn_preview.addClickListener(() => ViewManager.open("WarriorSpiritSetPreView"));
    btn_get.addClickListener(openSpiritShop);
    BindManager.bindEmptyList(empty).setData(WarriorSpirit_none, {
      title: WarriorSpirit_toWish,
      go: () => ModuleUtil.openModule(ModuleId.WarriorSpiritLottery.id),
    });
    list_icon.setArrow({ bottomArrowp: more });
    // The tabs must exist before the first draw, which asks them for the chosen tag.
    this.tabs = new TagTabs(tablist, () => this.drawList());
    this.WarriorSpirit_update();
    this.model.reqGetInfo();
  }

  _refresh() {
    this.drawList();
  }

  WarriorSpirit_updateCell() {
    this.drawList();
  }

  WarriorSpirit_update() {
    this.ui.win.ui.list_equip.fill(this.model.getPosOpenList(), (slot, pos) => {
      // Undefined for an empty slot. Locked slots are drawn too, with the open flag passed on.
      const spirit = this.model.getPosData(pos);
      showInSlot(slot, this.model.getPosIsOpen(pos)[0], spirit);
      // Plays when the slot's spirit has changed since the last draw. A slot drawn empty and then
      // filled counts, but the first draw doesn't, because drawn has no entry for it yet.
      if (spirit && this.drawn.has(pos) && this.drawn.get(pos) !== spirit.uid) slot.play("arrived");
      // Stored after the comparison above, which needs the old uid.
      this.drawn.set(pos, spirit?.uid);
      RedManager.register(`M_Set_${pos}`, slot.ui.red);
      slot.addClickListener(() => this.tapSlot(pos));
    });
    this.drawList();
  }

  private tapSlot(pos: number) {
    const [isOpen, condition] = this.model.getPosIsOpen(pos);
    // A locked slot tells its condition and leaves the filter alone.
    if (!isOpen)
      return RollTips.show(StringUtil.format(DynamicConfigData.Desc.chat_openCondition, condition));
    const spirit = this.model.getPosData(pos);
    if (spirit) showSpirit(spirit.uid);
    // The filter moves for filled and empty slots alike, so suitable spirits are listed below.
    this.tabs?.choose(this.model.getPosOpenTag(pos).tag);
  }

  private drawList() {
    // Choice boxes appear under "all" alone, since the list for a tag holds just spirits.
    const tag = this.tabs?.tagId ?? ALL_TAGS;
    const uids =
      tag === ALL_TAGS ? this.model.getAllCellAndChoseUidList() : this.model.getTagUidList(tag, true);
    this.ui.win.setPages({ dataCtrl: uids.length > 0 ? "some" : "none" });
    this.ui.win.ui.list_icon.fill(uids, (cell, uid) => this.drawCell(cell, uid));
  }

  private drawCell(cell: Part<"WarriorSpirit/SpiritCell">, uid: string) {
    const { iconUi, red } = cell.ui;
    // A uid may belong to a box or to a spirit, so both are looked up.
    const box = this.model.getChoseCellData(uid);
    const spirit = this.model.getCellData(uid);
    red.visible = box !== undefined;
    cell.setPages({ showCtrl: spirit && this.model.getCellInfoIsUp(spirit) ? "inlaid" : "plain" });
    if (box) {
      setIconInfo(box.getItemCode(), iconUi);
      // A box has no level, so this text shows how many are in the stack.
      iconUi.ui.txt_lv.text = `${box.getAmount()}`;
      cell.addClickListener(() => ViewManager.open("WarriorSpiritChoseView", { box }));
    } else if (spirit) {
      setIconInfo(spirit.id, iconUi, spirit.lv);
      cell.addClickListener(() => showSpirit(uid));
    }
  }
}
