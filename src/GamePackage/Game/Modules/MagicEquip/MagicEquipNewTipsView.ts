/*
 * Shows the details of one magic piece: head, base and special attributes, skill, wearing
 * conditions and, for the player's own piece, buttons to change or improve it. The window is
 * filled once, on opening, and the layout is computed last because it depends on how many lines
 * each part received. A preview shows minimum values from the configuration instead of the piece's
 * own. The buttons close this window and pass the piece on as `FromTips`; a window that gets it
 * can call `returnToTips` when it closes, which opens the details anew with current data.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  AppearanceType,
  AttrbuteConfiger,
  BindManager,
  ColorUtil,
  DynamicConfigData,
  type GodEquipHole,
  MagicEquipType,
  ModelManager,
  PathConfiger,
  RollTips,
  stackParts,
  upTo,
  windowOf,
} from "#game";
import { listedAttributes, qualityTag, showAppearanceInUse, showSpecialLine } from "../Equip/pieceDisplay";
import {
  conditionsOf,
  mayWear,
  pieceCode,
  pieceQuality,
  pieceRow,
  pieceValues,
  slotName,
} from "./magicPieces";
import { showSkill } from "./showSkill";

/** Of base attributes, and of special attributes. */
const MAX_ROWS = 4;
/** Heights. `FOOT` is the space below the scroll, and below the buttons. */
const ROW = 44;
const GAP = 6;
const FOOT = 24;

export class MagicEquipNewTipsView extends windowOf("ItemTips/MagicEquipNewTipsView") {
  declare _args: {
    data?: GodEquipHole;
    isMe?: boolean;
    careerId?: number;
    isItemPreview?: boolean;
    /** Shown instead of the piece's own. */
    cfg?: { name: string; color: number };
    /** Shows the player's own sword instead of `data`. */
    jump?: boolean;
  };
  override _rootDepth = LayerDepth.Tips;
  protected override isLarge = true;
  private readonly model = ModelManager.MagicEquipModel;

  override _initUI() {
    const { jump, data, isItemPreview } = this._args;
    const piece = jump ? this.model.getWearEquipByType(MagicEquipType.Attack) : data;
    // With `jump` there is no piece when the attack slot is empty. The window is still being set
    // up here, so it closes in the next frame.
    if (!piece) return this.closeViewNextFrame();
    const { win } = this.ui;
    const { scroll, list_base, exline, list_special, skillContent, conditionTips, buttons } = win.ui;
    this.showHead(piece);
    if (isItemPreview) this.showMinimumValues(piece);
    else this.showValues(piece);
    // Also sets the height of the skill part, so it has to run before the parts are stacked.
    showSkill(skillContent, piece);
    this.showButtons(piece);
    // The text comes first, because an empty one hides the line below and so affects the layout.
    conditionTips.text = conditionsOf(piece);
    win.setPages({ conditions: mayWear(piece) ? "met" : "unmet" });
    conditionTips.visible = conditionTips.text !== "";
    exline.visible = list_special.numItems > 0;
    // Three attributes make a list 3 * 44 = 132 high, and an empty list gets 0. The lists must be
    // filled by now.
    for (const list of [list_base, list_special]) list.height = ROW * list.numItems;
    // The heights of scroll and window and the position of the buttons all follow from where the
    // stacked parts end.
    const end = stackParts([list_base, exline, list_special, skillContent, conditionTips], GAP) + FOOT;
    scroll.height = end - scroll.y;
    buttons.y = end + GAP;
    // Hidden buttons take no space: the window is then `end` + 24 high, otherwise `end` + 6 + the
    // buttons' height + 24.
    win.height = (buttons.visible ? buttons.y + buttons.height : end) + FOOT;
  }

  /**
   * `showButtons` calls this too, for the first state of the button.
   */
  Appearance_UpdateView() {
    showAppearanceInUse(this.ui.win.ui.tipsEmbellishBtn, AppearanceType.GodEquip1);
  }

  private showHead(piece: GodEquipHole) {
    const { halo, equipCellSmall, txt_name, txt_quality } = this.ui.win.ui;
    // The player's own sword keeps its own name and quality, even if the caller also passed a
    // `cfg`.
    const cfg = this._args.jump ? undefined : this._args.cfg;
    const quality = pieceQuality(piece);
    const cell = BindManager.bindMagicEquipItemCell(equipCellSmall);
    cell.setData(piece);
    cell.setNoFrame(true);
    txt_name.text = cfg?.name ?? piece.itemData.getItemInfo().name ?? "";
    txt_quality.text = qualityTag(cfg?.color ?? quality) + slotName(piece.type);
    halo.color = txt_name.color = txt_quality.color = ColorUtil.getItemColor(quality);
  }

  /** For a piece that doesn't exist yet. */
  private showMinimumValues(piece: GodEquipHole) {
    // A code without a configuration row gives two empty lists instead of an error.
    const { baseAttr = [], specialRandom = 0 } = pieceRow(piece) ?? {};
    this.showBase(
      baseAttr
        .slice(0, MAX_ROWS)
        .map(({ attrId, minVal }) => [attrId, AttrbuteConfiger.getAttrShowStr2(attrId, minVal)]),
    );
    // The special attributes aren't known yet, so numbered lines with a help icon stand for them.
    // A `specialRandom` of 6 still gives 4 lines.
    this.ui.win.ui.list_special.fill(upTo(Math.min(specialRandom, MAX_ROWS)), ({ ui }, number) => {
      ui.icon.url = "Icon/item/help.png";
      ui.exName.text = DynamicConfigData.Desc.GodEquip_specialRandom + number;
    });
  }

  private showValues(piece: GodEquipHole) {
    const values = pieceValues(piece);
    this.showBase(
      listedAttributes(values, "baseAttr").map(({ id, value }) => {
        const valueText = (amount: number) => AttrbuteConfiger.getAttrShowStr2(id, amount);
        // The bonus comes from the level of the slot, not from the piece's own values. If it is 0,
        // the third text stays empty instead of reading "+(0)".
        const bonus = this.model.getEquipStrengthenAddition(pieceCode(piece), piece.strengthenLv, id);
        return [id, valueText(value), bonus ? `+(${valueText(bonus)})` : ""];
      }),
    );
    this.ui.win.ui.list_special.fill(listedAttributes(values, "specialAttr", MAX_ROWS), showSpecialLine);
  }

  private showBase(lines: [attribute: number, value: string, bonus?: string][]) {
    this.ui.win.ui.list_base.fill(lines, (row, [id, value, bonus]) =>
      BindManager.bindAttrRow(row).setTexts(
        PathConfiger.getAttrIcon(id),
        AttrbuteConfiger.getAttrName(id),
        value,
        bonus,
      ),
    );
  }

  private showButtons(piece: GodEquipHole) {
    const { buttons, tipsEmbellishBtn } = this.ui.win.ui;
    const { btn_change, btn_nurturance } = buttons.ui;
    const { isMe = false, isItemPreview, jump } = this._args;
    const { model } = this;
    const { type } = piece;
    // Handed to the next window so that it can come back here. With `jump`, or without a career in
    // the arguments, the player's own career is used.
    const origin = {
      equipData: piece,
      careerId: (!jump && this._args.careerId) || ModelManager.PlayerModel.getCareerId(),
    };
    buttons.visible = isMe;
    // A preview never shows red dots, although the slot of its type might have some.
    btn_change.ui.img_red.visible = !isItemPreview && model.getRed_canChange(type);
    btn_nurturance.ui.img_red.visible =
      !isItemPreview && (model.getRed_StrengthenByType(type) || model.getRed_AdcancedByType(type));
    btn_change.addClickListener(() => {
      // With nothing to change to, a message appears and the details stay open.
      // `MagicEquipHasView` would hide its content and lead to summoning instead.
      if (model.getEquipTempList(type).length === 0)
        return RollTips.show(StringUtil.format(DynamicConfigData.Desc.GodEquip_tips1, slotName(type)));
      this.closeView();
      ViewManager.open("MagicEquipHasView", { equipType: type, ...origin });
    });
    btn_nurturance.addClickListener(() => {
      this.closeView();
      ViewManager.open("MagicEquipDisposeMainView", origin);
    });
    tipsEmbellishBtn.visible = isMe && type === MagicEquipType.Attack;
    tipsEmbellishBtn.addClickListener(() =>
      ViewManager.open("MagicEquipAdornView", { appearanceType: AppearanceType.GodEquip1 }),
    );
    this.Appearance_UpdateView();
  }
}

/** The piece whose details are shown again when the window closes. */
export interface FromTips {
  equipData?: GodEquipHole;
  careerId?: number;
}

/** With the piece's current values. */
export function returnToTips({ equipData, careerId }: FromTips) {
  // Windows opened without a piece and a career just close, and nothing reopens while all windows
  // are being left.
  if (!equipData || !careerId || ViewManager.isLeavingAll) return;
  const pieces = ModelManager.MagicEquipModel.getAllGodEquipListByType(equipData.type);
  // Looks among worn and unworn pieces, so one that was put on or taken off meanwhile is still
  // found by its uuid. If it is gone, for example broken down, the old data is shown.
  const data =
    pieces.find(({ itemData }) => itemData.getUuid() === equipData.itemData.getUuid()) ?? equipData;
  ViewManager.open("MagicEquipNewTipsView", { isMe: true, data, careerId });
}
