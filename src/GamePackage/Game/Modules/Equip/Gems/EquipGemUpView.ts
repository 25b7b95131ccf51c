import { LayerDepth, StringUtil } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  DynamicConfigData,
  GameResType,
  ModelManager,
  PathConfiger,
  RollTips,
  type ShownPiece,
  windowOf,
} from "#game";
import { showPieceHead } from "../pieceDisplay";
import { gemAttributes, gemLevelText } from "./gemTexts";

/** Merges gems to reach the next level. The server checks that there are enough. */
export class EquipGemUpView extends windowOf("EquipGem/EquipGemUpView") {
  declare _args: { data: ShownPiece; gem?: Records["GemRecord"] };
  override _rootDepth = LayerDepth.PopWindow;
  /** Of the gem in the hole when this window was built. `_args.gem` may be older. */
  private code = 0;

  override _initUI() {
    const { data: piece, gem } = this._args;
    this.code = this.codeNow ?? gem?.code ?? 0;
    const step: Tables["t_EquipGemUpLevel"] | undefined = DynamicConfigData.t_EquipGemUpLevel[this.code];
    showPieceHead(this.ui.head, piece);
    this.ui.btn_up.addClickListener(() =>
      ModelManager.EquipGemModel.reqEquipGemUpLevel(piece.type, gem?.pos ?? 0),
    );
    if (step) this.showStep(step);
  }

  private get codeNow() {
    const { data: piece, gem } = this._args;
    return ModelManager.EquipGemModel.getGemCode(piece.type, gem?.pos ?? 0);
  }

  /** The event is also sent when another hole changes, and after a reroll. */
  equiphole_change() {
    if (this.codeNow === this.code) return;
    RollTips.show(DynamicConfigData.Desc.Roll_Tip7);
    this.closeView();
  }

  Bag_ItemOpers() {
    this.showSpares();
  }

  /** Missing ones are dimmed. */
  private showSpares() {
    const { code } = this;
    const { num = 1 } = DynamicConfigData.t_EquipGemUpLevel[code] ?? {};
    const held = ModelManager.EquipGemModel.obtainableCount(code);
    this.ui.step.ui.spares.fill(Array(num - 1).fill(code), (cell, _code, index) => {
      BindManager.bindItemCell(cell.ui.itemCell).setEntry({ type: GameResType.Item, code, amount: "" });
      cell.alpha = index < held ? 1 : 0.35;
    });
  }

  private showStep({ code, nextCode, num }: Tables["t_EquipGemUpLevel"]) {
    const { step, list, txt_des, costItem } = this.ui;
    const type = GameResType.Item;
    BindManager.bindItemCell(step.ui.curCell).setEntry({ type, code, amount: "" });
    BindManager.bindItemCell(step.ui.nextCell).setEntry({ type, code: nextCode, amount: "" });
    const cost = BindManager.bindCostItem(costItem);
    // The server merges gems of lower levels to make up for missing ones.
    cost.countHeld = () => ModelManager.EquipGemModel.obtainableCount(code);
    cost.setEntry({ type, code, amount: num - 1 });
    this.showSpares();
    step.ui.txt_curLv.text = gemLevelText(code);
    step.ui.txt_lv.text = gemLevelText(nextCode);
    txt_des.text = StringUtil.format(DynamicConfigData.Desc.equip_quality_format3, num);
    list.fill(gemAttributes(code), ({ ui }, { id, value }, index) => {
      ui.icon.url = PathConfiger.getAttrIcon(id);
      ui.txt_name.text = AttrbuteConfiger.getAttrName(id);
      ui.txt_now.text = AttrbuteConfiger.getAttrShowStr(id, value);
      ui.txt_next.text = AttrbuteConfiger.getAttrShowStr(id, gemAttributes(nextCode)[index].value);
    });
  }
}
