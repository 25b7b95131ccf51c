/*
 * Draws a cell for a piece of equipment, or an empty one. `PieceCell` holds what all kinds of
 * equipment share: `setWearData` notes whose piece it is and passes it to `setData`, which resets
 * the cell and hands over to the subclass's `showPiece`. `EquipItemCell` fills that in from the
 * item tables and opens the tips on a tap.
 */
import { StringUtil, ViewManager } from "#core";
import type { UIObject } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { AppearanceType } from "../../../Configs/GameDefType/AppearanceType";
import { EquipType } from "../../../Configs/GameDefType/EquipType";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import type { ShownPiece } from "../../Types/EquipRecord";
import { QualityCell, type QualityCellChildren } from "./QualityCell";

interface Children extends QualityCellChildren {
  /** Marks a weapon whose look is hidden by another appearance. */
  disguiseLoader: UIObject;
  upGrade?: UIObject;
}

/** Higher qualities use the same frame, with stars added. */
const BEST_FRAME = 10;

/** For equipment and magic equipment. */
export abstract class PieceCell<Piece, Parts extends Children = Children> extends QualityCell<Parts> {
  equipData?: Piece;
  isMe = false;
  careerId = 0;
  /** Weapons have a different icon for each type of career. */
  careerType = 0;

  protected abstract showPiece(piece: Piece): void;

  setWearData(piece?: Piece | null, careerId?: number) {
    if (piece) {
      // Without a `careerId` the piece counts as the player's own, and the player's career is
      // used. With no piece, these three fields keep their old values.
      this.isMe = !careerId;
      this.careerId = careerId || ModelManager.PlayerModel.getCareerId();
      this.careerType = DynamicConfigData.t_Career[this.careerId]?.type ?? 0;
    }
    // Has to come last, because `showPiece` may choose the icon by `careerType`.
    this.setData(piece);
  }

  setData(piece?: Piece | null) {
    if (!piece) return this.setEmpty();
    this.equipData = piece;
    this.ui.disguiseLoader.visible = false;
    this.setNoAmount(false);
    this.showPiece(piece);
  }

  setEmpty() {
    this.equipData = undefined;
    this.ui.disguiseLoader.visible = false;
    this.ui.txt_num.text = "";
    this.setNoAmount(true);
    this.setIcon();
    this.setUpGrade(false);
    this.setEffectShow(false);
    this.setQuality(0);
    // `setQuality` touches the glow only if `showColorEffect` is on, so it is cleared here in any
    // case.
    this.setColorEffect(0);
  }

  protected setQuality(quality: number) {
    // Quality 12 gives frame 10 and star page 2, while quality 7 gives frame 7 and star page 0.
    const frame = Math.min(quality, BEST_FRAME);
    this.setFrame(PathConfiger.getEquipItemFrame(frame));
    this.setPage("starCtrl", quality - frame);
    if (this.showColorEffect) this.setColorEffect(frame);
  }

  setLevel(text: string) {
    this.ui.txt_num.text = text;
  }

  /** The arrow marks better equipment. */
  setUpGrade(isShown: boolean) {
    this.ui.upGrade?.setVisible(isShown);
  }

  /** @published */
  setNoFrame(isHidden: boolean) {
    this.ui.frameLoader.visible = !isHidden;
  }

  /** @published */
  setCareer(careerType: number) {
    this.careerType = careerType;
  }

  /** @published */
  setcareerId(careerId: number) {
    this.careerId = careerId;
  }
}

export class EquipItemCell extends PieceCell<ShownPiece> {
  protected showPiece({ id, level }: ShownPiece) {
    const row = ItemConfiger.getEquipInfoByItemCode(id);
    // Only rows whose `Career` is 1 are drawn by career type. All others pass 0.
    this.setIcon(ItemConfiger.getEquipItemIconByCode(id, row?.Career === 1 ? this.careerType : 0));
    this.setQuality(row?.quality ?? 1);
    this.setLevel(StringUtil.format(DynamicConfigData.Desc.summon_level2, level));
    this.setEffectShow(row?.effec1 === 1);
  }

  /**
   * Call it after each `setData` or `setWearData`, since both hide `disguiseLoader` again when
   * they show or clear a piece.
   */
  setAppearenceIcon() {
    const row = this.equipData && ItemConfiger.getEquipInfoByItemCode(this.equipData.id);
    this.ui.disguiseLoader.visible = row?.part === EquipType.Attack;
    this.setPage(
      "newDisguise",
      Boolean(ModelManager.PlayerModel.useAppearance[AppearanceType.Weapon]?.useId),
    );
  }

  override onClickCell() {
    const { isMe, equipData: data, careerId } = this;
    if (data) ViewManager.open("EquipNewTipsView", { isMe, data, careerId });
  }
}
