/*
 * Draws a cell for magic equipment on top of `PieceCell`, adding stars, a stage label and a
 * silhouette for empty slots. Both `setWearData` and `setData` can show the next stage of a piece
 * instead of the piece itself, which `nextStageOf` builds from the tables. `equipType` remembers
 * the slot even when the cell is empty, so that a tap there can open the choice for that slot.
 */
import { ViewManager } from "#core";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { type GodEquipHole, magicPieceOf } from "../../Types/GodEquipHole";
import { ColorUtil } from "../../Utils/ColorUtil";
import { PieceCell } from "./EquipItemCell";

const MAX_STARS = 3;

export class MagicEquipItemCell extends PieceCell<GodEquipHole, Screens["UIPublic/MagicEquipCell"]> {
  equipType = 0;
  isCantOperate = false;
  /** The piece's random values are unknown, so its description shows the lowest ones from the tables. */
  isItemPreview = false;

  override setWearData(piece?: GodEquipHole | null, careerId?: number, showsNext = false) {
    if (piece) {
      this.equipType = piece.type;
      // `||=` keeps a true value that was set beforehand.
      this.isItemPreview ||= !piece.itemData.getItemSPecialData();
    }
    // The inherited method calls `setData` with the piece alone, so `showsNext` is false there and
    // the piece isn't advanced by two stages.
    super.setWearData(piece && showsNext ? nextStageOf(piece) : piece, careerId);
  }

  override setData(piece?: GodEquipHole | null, showsNext = false) {
    super.setData(piece && showsNext ? nextStageOf(piece) : piece);
  }

  protected showPiece({ itemData, strengthenLv }: GodEquipHole) {
    const code = itemData.getItemCode();
    const { color, effectStr, effect1 } = itemData.getItemInfo();
    this.ui.defaultIcon.visible = false;
    this.setIcon(ItemConfiger.getItemIconByCode(code));
    this.setQuality(color);
    // Must follow `setQuality`, which sets the same page from the quality. Here the page is the
    // piece's own number of stars, so 2 stays 2 and 5 would be cut to 3.
    this.setPage("starCtrl", Math.min(MAX_STARS, DynamicConfigData.t_GodEquip[code]?.stars ?? 0));
    this.setLevel(strengthenLv);
    // A text that isn't a number becomes NaN, which `setClassLevel` treats like no stage and hides
    // the label.
    this.setClassLevel(Number(effectStr));
    this.setEffectShow(effect1 === 1);
  }

  override setEmpty() {
    super.setEmpty();
    this.ui.defaultIcon.visible = true;
    this.setClassLevel(0);
    this.setShowEquipedTxt(false);
  }

  /** `showsShade`: an empty cell shows a silhouette of what belongs there. */
  setEquipType(slot: number, showsShade = false) {
    this.equipType = slot;
    // Only chooses the picture. Whether it is visible is up to `showPiece` and `setEmpty`.
    if (showsShade) this.ui.defaultIcon.url = PathConfiger.getMagicEquipItemDefIcon(slot);
  }

  override setLevel(level?: number | string) {
    // Level 3 is written as "+3", while level 0 or a missing one leaves the text blank.
    super.setLevel(level ? `+${level}` : "");
  }

  setClassLevel(stage?: number) {
    const { txt_class, txt_classBG } = this.ui;
    txt_class.visible = txt_classBG.visible = Boolean(stage);
    if (!stage) return;
    txt_class.text = stage + DynamicConfigData.Desc.GodEquip_Stage;
    txt_class.color = ColorUtil.getItemColor(stage);
  }

  setShowEquipedTxt(isShown = false) {
    this.setPage("equipedCtrl", isShown);
  }

  /** Shows a tick. */
  setChosen(isChosen: boolean) {
    this.setPage("selectArrowCtrl", isChosen);
  }

  setClickFunc(hook?: () => unknown) {
    if (hook) this.onClick = hook;
  }

  override onClickCell() {
    const { equipData: data, careerId, isItemPreview, isCantOperate, equipType } = this;
    // The tips treat the piece as the player's own only if it is neither a preview nor locked
    // against changes.
    const isMe = this.isMe && !isItemPreview && !isCantOperate;
    if (data) ViewManager.open("MagicEquipNewTipsView", { isMe, data, careerId, isItemPreview });
    else if (!isCantOperate) ViewManager.open("MagicEquipHasView", { equipType });
  }
}

/**
 * Returns a copy with only `itemData` exchanged, so the level and the other fields stay and the
 * player's piece isn't changed. If there is no next stage to build, the piece itself is returned.
 */
function nextStageOf(piece: GodEquipHole): GodEquipHole {
  const next = magicPieceOf({
    code: DynamicConfigData.t_GodEquip[piece.itemData.getItemCode()]?.nextId ?? 0,
  });
  return next ? { ...piece, itemData: next.itemData } : piece;
}
