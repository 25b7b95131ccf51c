/*
 * Draws one reward, item, pet, mount or weapon in a framed cell and opens its tips on a tap. The
 * setters for items end in `showIcon`, which looks up the table row and sets picture, frame,
 * amount and sparkle; `showItem` adds the label and the corner mark. Mounts, weapons and the empty
 * cell start from `showInFrame` instead, which wipes the previous item. Cells are reused, so each
 * path has to undo what another may have left behind, above all the mount's skeleton, which
 * `setIcon` removes.
 */
import { type SpineObj, StringUtil } from "#core";
import type { ListOf, Part, UIObject, UIText } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemType } from "../../../Configs/GameDefType/ItemType";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { pictures } from "../../Consts/pictures";
import { BindManager } from "../../FMVC/Core/BindManager";
import { CodeType } from "../../Types/CodeType";
import type { ItemBase, ItemRow } from "../../Types/ItemBase";
import type { ResEntry } from "../../Types/ResEntry";
import type { BigNumLike } from "../../Utils/BigNumUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { ItemTips } from "../Tips/ItemTips";
import { QualityCell, type QualityCellChildren } from "./QualityCell";

interface Children extends QualityCellChildren {
  /** Such as the stage of magic equipment. */
  iconDesc?: UIText;
  txt_classBG?: UIObject;
}

/** An amount can be too large for a JavaScript number: then `amountStr` has the exact amount. */
export interface ShownEntry extends Pick<ResEntry, "type" | "code"> {
  amount: BigNumLike;
  amountStr?: string;
}

type ListedCell = `UIPublic/${"ItemCell" | "NamedCell" | "Cell96" | "Cell80" | "Cell64"}`;

const MOUNT_SCALE = 0.16;
/** Distance from the icon's centre, as a fraction of the icon's height. */
const MOUNT_FEET = 0.38;

/** Also for currencies and other rewards. */
export class ItemCell extends QualityCell<Children> {
  /** 0 if the cell is empty. */
  itemCode = 0;
  codeType?: ResEntry["type"];
  /** "S" for the small frame. */
  typeStr = "";
  careerType?: number;
  /** Only set by `setItemData`. */
  itemData?: ItemBase;
  private sparkle?: SpineObj;
  private mount?: { id: number; figure: SpineObj };

  static fill(list: ListOf<ListedCell>, entries: readonly ShownEntry[] | undefined) {
    list.fill(entries, (row, entry) => {
      const { ui } = row;
      // Some row designs contain the cell as a child named `itemCell`, and in the others the row
      // itself is the cell.
      const cell = "itemCell" in ui ? ui.itemCell : (row as Part<"UIPublic/ItemCell">);
      BindManager.addBind(ItemCell, cell).setEntry(entry);
      if ("txt_name" in ui) ui.txt_name.text = ItemConfiger.getItemNameByCode(entry.code, entry.type);
    });
  }

  static showClickItem(entry?: ResEntry, anchor?: UIObject) {
    if (entry) ItemTips.show(entry, anchor);
  }

  override onClickCell() {
    // Empty cells have code 0 and ignore taps.
    if (!this.itemCode) return;
    ItemCell.showClickItem(
      { code: this.itemCode, amount: 1, type: this.codeType ?? CodeType.ITEM },
      this.view,
    );
  }

  // Contents

  setData(code: number, codeType?: ResEntry["type"], amount: BigNumLike = 1) {
    // Code 0 empties the cell, whereas `setItemData` without an item leaves it as it is.
    if (!code) return this.setNull();
    this.codeType = codeType || CodeType.ITEM;
    const quality = this.showItem(code, amount);
    if (this.showColorEffect) this.setColorEffect(quality);
  }

  setEntry({ code, type, amount, amountStr }: ShownEntry) {
    // An empty `amountStr` counts as missing, and `amount` is used.
    this.setData(code, type, amountStr || amount);
  }

  /** @published */
  setItemInfo({ code, codeType }: { code: number; codeType?: ResEntry["type"] }) {
    this.setData(code, codeType);
  }

  /** Doesn't change the glow. @published */
  setItemData(item?: ItemBase) {
    if (!item) return;
    this.itemData = item;
    this.showItem(item.getItemCode(), item.getAmount());
  }

  /** Doesn't change the label, the corner mark and the glow. */
  setPetData(code: number) {
    this.codeType = CodeType.ITEM;
    this.showIcon(code, 1);
  }

  /** A small animated figure, or the empty mount slot if `id` is 0. */
  setMountData(id: number) {
    const row = id > 0 ? DynamicConfigData.t_MountsModel[id] : undefined;
    this.showInFrame(id, PathConfiger.getMountFrame(row?.color ?? 0));
    // Showing the same mount again keeps its running figure. For another id, or if there is no
    // figure, `setIcon` destroys the old one and clears the picture.
    if (this.mount?.id !== id) this.setIcon();
    if (!row) return;
    const layer = this.ui.iconLoader;
    layer.visible = true;
    // A figure that is still here belongs to the same id, because the call of `setIcon` above
    // removed any other. Creating a second one would put two on top of each other.
    if (this.mount) return;
    const figure = this.putSkeleton(layer, `Spine/mount/${row.model}`, MOUNT_SCALE);
    // In a layer 100 units high this lowers `y` by 38.
    figure.y -= layer.height * MOUNT_FEET;
    figure.setAnimation(0, "stand", true);
    this.mount = { id, figure };
  }

  /** The empty weapon slot if `code` is 0. */
  setWeaponData(code: number) {
    const row = code > 0 ? ItemConfiger.getInfoByCode(code) : undefined;
    this.showInFrame(code, PathConfiger.getWeaponFrame(row?.color ?? 0));
    // Without a row the address is undefined, which clears the picture and any mount left from
    // before.
    this.setIcon(row && this.getIconUrl(row));
  }

  /** Also turns the glow off, until `setColorEffectShow` turns it on again. */
  setNull() {
    this.showInFrame(0, pictures.emptyCell);
    this.itemData = undefined;
    this.setIcon();
    this.setColorEffectShow(false);
  }

  /**
   * Returns the quality, so that `setData` can set the glow to match while `setItemData` leaves it
   * alone.
   */
  private showItem(code: number, amount: BigNumLike) {
    const row = this.showIcon(code, amount);
    const isMagic = row?.type === ItemType.GodEquip;
    // Magic equipment shows its stage, or no label if the row has none. Its `iconDesc` is not
    // used.
    const stage =
      isMagic && row.effectStr ? StringUtil.format(DynamicConfigData.Desc.Mount_desc9, row.effectStr) : "";
    this.setLabel(isMagic ? stage : row?.iconDesc);
    this.setPage("splitCtrl", row?.iconMark === 1);
    return row?.color ?? 1;
  }

  private showIcon(code: number, amount: BigNumLike) {
    const row: ItemRow | undefined = ItemConfiger.getInfoByCode(code);
    this.itemCode = code;
    // A code without a row still gives a filled cell, with a substitute picture and the frame of
    // quality 1. The code is kept, so the cell still reacts to taps.
    this.setIcon(row ? this.getIconUrl(row) : pictures.unknownItem);
    this.setFrameColor(row?.color ?? 1);
    this.setPage("foot", row?.type === ItemType.Equip);
    this.setAmount(amount);
    this.setEffectShow(row?.effect1 === 1);
    return row;
  }

  /** Clears everything that the last item showed, except its icon. */
  private showInFrame(code: number, frame: string) {
    // Negative codes become 0, which makes the cell count as empty for taps.
    this.itemCode = Math.max(code, 0);
    this.codeType = CodeType.ITEM;
    this.setFrame(frame);
    this.setAmount("");
    this.setLabel();
    this.setPage("splitCtrl", false);
    this.setPage("foot", false);
    this.setEffectShow(false);
    this.setColorEffect(0);
  }

  private setLabel(label = "") {
    if (this.ui.iconDesc) this.ui.iconDesc.text = label;
    // An empty label hides its background too, or a bare patch would remain on the cell.
    this.ui.txt_classBG?.setVisible(label !== "");
  }

  // Appearance

  override setIcon(address?: string) {
    // Every change of picture goes through here, so no setter can leave a mount's figure on top of
    // the new icon. The field is cleared too, or `setMountData` would take the destroyed figure
    // for a live one.
    this.mount?.figure.destroy();
    this.mount = undefined;
    super.setIcon(address);
  }

  getIconUrl({ code, type }: Pick<ItemRow, "code" | "type">) {
    // The career type matters only for equipment. If it is unset or 0, the item's general icon is
    // used.
    return type === ItemType.Equip && this.careerType
      ? ItemConfiger.getEquipItemIconByCode(code, this.careerType)
      : ItemConfiger.getItemIconByCode(code);
  }

  /** Weapons have a different icon for each type of career. @published */
  setCareer(careerType: number) {
    this.careerType = careerType;
  }

  setAmount(amount: BigNumLike) {
    // Only the empty string blanks the text. An amount of 0 is formatted like any other.
    this.ui.txt_num.text = amount === "" ? "" : MathUtil.toShortBigStr(amount);
  }

  /** For the items shown from now on. @published */
  setIsSmall(isSmall: boolean) {
    this.typeStr = isSmall ? "S" : "";
  }

  setFrameColor(quality: number) {
    this.setFrame(PathConfiger.getItemFrame(quality, this.typeStr));
  }

  /** @published */
  setNoFrame() {
    this.setFrame(pictures.emptyCell);
  }

  setFrameShow(isShown: boolean) {
    this.ui.frameLoader.visible = isShown;
  }

  setIsBlackIcon(isBlack: boolean) {
    this.setPage("blackCtrl", isBlack);
  }

  override setEffectShow(isShown: boolean) {
    super.setEffectShow(isShown);
    const layer = this.ui.effectLoader;
    // The skeleton is created when the effect is first shown and then kept, so switching between
    // items doesn't load it again. Designs without an `effectLoader` go without it.
    if (!isShown || !layer || this.sparkle) return;
    this.sparkle = this.putSkeleton(layer, "Spine/UI/gq_texiao");
    this.sparkle.setAnimation(0, "animation", true);
  }
}
