// Windows about one kind of equipment (all items with the same code), shown with first-level values.

import { LayerDepth, StringUtil } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  ColorUtil,
  DynamicConfigData,
  EquipType,
  ItemConfiger,
  ModelManager,
  PathConfiger,
  showProgress,
  textOf,
  windowOf,
} from "#game";
import type { Part } from "#uikit";

/** Weapons, and everything else. */
export enum EquipKind {
  /**
   * EquipView derives a page and a text key from these numbers: 1 leads to page 0 and
   * `equip_kind1`. Changing them breaks both.
   */
  Attack = 1,
  Defence = 2,
}

export class EquipInfoView extends windowOf("Equip/EquipInfoView") {
  declare _args: { type?: EquipKind; id: number; isTips?: boolean };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { id, type = EquipKind.Attack, isTips } = this._args;
    // Fills the window first, because the item cell whose effects are switched off below is bound
    // in there.
    const cell = showFacts(this.ui.facts, id);
    cell.setColorEffectShow(false);
    cell.setEffectShow(false);
    this.setPages({ state: isTips ? "tips" : "choice" });
    this.ui.btn_strenth.addClickListener(() => this.closeView());
    this.ui.btn_equip.addClickListener(() => {
      // No `uuid` is passed, unlike in EquipView: this window knows the code, not a particular
      // piece.
      ModelManager.EquipModel.reqWearByKind(type, id);
      this.closeView();
    });
  }
}

export class EquipTipsView extends windowOf("ItemTips/EquipTipsView") {
  declare _args: { code: number; isTips?: boolean };
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    const { id, itemId, type } = DynamicConfigData.t_Equip[this._args.code];
    showFacts(this.ui.facts, id);
    BindManager.bindTestAdd(this.ui.testAdd).setData(itemId);
    // Has to follow `showFacts`, which sets the visibility of `attrUpDown` itself and would undo
    // this.
    if (ModelManager.EquipModel[type === EquipType.Attack ? "attId" : "defId"])
      this.ui.facts.ui.attrUpDown.visible = false;
  }
}

/**
 * Fills the part that both windows share and returns its item cell for further adjustment. `code`
 * must exist in `t_Equip`, since destructuring a missing row throws.
 */
function showFacts({ ui }: Part<"UIPublic/KindFacts">, code: number) {
  const { EquipModel } = ModelManager;
  const { itemId, quality } = DynamicConfigData.t_Equip[code];
  // Without a level, or with level 0, the values of level 1 are shown.
  const level = EquipModel.getEquipLevelById(code) || 1;
  const [attribute, bonus] = EquipModel.getEquipEffectById(code, level);
  // An effect without an attribute id leaves its line empty instead of looking up a name for it.
  const attributeText = (id: number, value: number) =>
    id ? `${AttrbuteConfiger.getAttrName(id)} ${AttrbuteConfiger.getAttrShowStr(id, value)}` : "";
  ui.txt_name.text = ItemConfiger.getItemNameByCode(itemId);
  ui.txt_quality.text = textOf(`equip_quality_${quality}`);
  ui.txt_name.color = ui.txt_quality.color = ColorUtil.getItemColor(quality);
  ui.icon.url = PathConfiger.getAttrIcon(attribute);
  ui.txt_level.text = StringUtil.format(DynamicConfigData.Desc.equip_lv, level);
  ui.txt_effect1.text = attributeText(...EquipModel.getOwnEffectById(code, level));
  ui.txt_effect2.text = attributeText(attribute, bonus);
  showProgress(ui.pg_exp, 0, 0);
  // A bonus of 0 hides the mark. Otherwise its sign decides what is passed on: 12 gives true, -5
  // gives false.
  ui.attrUpDown.visible = bonus !== 0;
  BindManager.bindAttrUpDown(ui.attrUpDown).setData(
    bonus >= 0,
    AttrbuteConfiger.getAttrShowStr(attribute, bonus),
  );
  const cell = BindManager.bindItemCell(ui.itemCell);
  cell.setData(itemId);
  cell.setNoAmount(true);
  return cell;
}
