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
  /** A label on the icon, and its ground. */
  iconDesc?: UIText;
  txt_classBG?: UIObject;
}

/** A line of a cost or a reward as widgets take it; gold may bring its exact amount as text. */
export interface ShownEntry extends Pick<ResEntry, "type" | "code"> {
  amount: BigNumLike;
  amountStr?: string;
}

/** The shared cells for lists: bare, with a name, or smaller. */
type ListedCell = `UIPublic/${"ItemCell" | "NamedCell" | "Cell96" | "Cell80" | "Cell64"}`;

const MOUNT_SCALE = 0.16;
/** How far below the middle of the icon's place a mount stands, as a share of its height. */
const MOUNT_FEET = 0.38;

/** One item, money or reward line in the frame of its quality. */
export class ItemCell extends QualityCell<Children> {
  /** 0 while it is empty. */
  itemCode = 0;
  codeType?: ResEntry["type"];
  /** "S" asks for the small frames. */
  typeStr = "";
  careerType?: number;
  /** What `setItemData` was given. */
  itemData?: ItemBase;
  private sparkle?: SpineObj;
  private mount?: { id: number; figure: SpineObj };

  /** One cell for each line, in the order given. */
  static fill(list: ListOf<ListedCell>, lines: readonly ShownEntry[] | undefined) {
    list.fill(lines, (row, line) => {
      const { ui } = row;
      const cell = "itemCell" in ui ? ui.itemCell : (row as Part<"UIPublic/ItemCell">);
      BindManager.addBind(ItemCell, cell).setEntry(line);
      if ("txt_name" in ui) ui.txt_name.text = ItemConfiger.getItemNameByCode(line.code, line.type);
    });
  }

  /** Opens the tips that suit the item's type, beside the anchor if there is one. */
  static showClickItem(entry?: ResEntry, anchor?: UIObject) {
    if (entry) ItemTips.show(entry, anchor);
  }

  override onClickCell() {
    if (!this.itemCode) return;
    ItemCell.showClickItem(
      { code: this.itemCode, amount: 1, type: this.codeType ?? CodeType.ITEM },
      this.view,
    );
  }

  // What it shows

  /** Code 0 empties it. */
  setData(code: number, codeType?: ResEntry["type"], amount: BigNumLike = 1) {
    if (!code) return this.setNull();
    this.codeType = codeType || CodeType.ITEM;
    const quality = this.showItem(code, amount);
    if (this.showColorEffect) this.setColorEffect(quality);
  }

  setEntry({ code, type, amount, amountStr }: ShownEntry) {
    this.setData(code, type, amountStr || amount);
  }

  /** @published */
  setItemInfo({ code, codeType }: { code: number; codeType?: ResEntry["type"] }) {
    this.setData(code, codeType);
  }

  /** @published Leaves the glow to the caller. */
  setItemData(item?: ItemBase) {
    if (!item) return;
    this.itemData = item;
    this.showItem(item.getItemCode(), item.getAmount());
  }

  /** Leaves label, corner mark and glow as they are. */
  setPetData(code: number) {
    this.codeType = CodeType.ITEM;
    this.showIcon(code, 1);
  }

  /** A mount as a small figure; without an id, the empty place of one. */
  setMountData(id: number) {
    const row = id > 0 ? DynamicConfigData.t_MountsModel[id] : undefined;
    this.showInFrame(id, PathConfiger.getMountFrame(row?.color ?? 0));
    if (this.mount?.id !== id) this.setIcon();
    if (!row) return;
    const layer = this.ui.iconLoader;
    layer.visible = true;
    if (this.mount) return;
    const figure = this.putSkeleton(layer, "Spine/mount", row.model, MOUNT_SCALE);
    figure.y -= layer.height * MOUNT_FEET;
    figure.setAnimation(0, "stand", true);
    this.mount = { id, figure };
  }

  /** A hidden weapon; without a code, the empty place of one. */
  setWeaponData(code: number) {
    const row = code > 0 ? ItemConfiger.getInfoByCode(code) : undefined;
    this.showInFrame(code, PathConfiger.getWeaponFrame(row?.color ?? 0));
    this.setIcon(row && this.getIconUrl(row));
  }

  /** Also switches the glow off, until `setColorEffectShow` switches it on again. */
  setNull() {
    this.showInFrame(0, pictures.emptyCell);
    this.itemData = undefined;
    this.setIcon();
    this.setColorEffectShow(false);
  }

  private showItem(code: number, amount: BigNumLike) {
    const row = this.showIcon(code, amount);
    const isMagic = row?.type === ItemType.GodEquip;
    const stage =
      isMagic && row.effectStr ? StringUtil.format(DynamicConfigData.Desc.Mount_desc9, row.effectStr) : "";
    this.setLabel(isMagic ? stage : row?.iconDesc);
    this.setPage("splitCtrl", row?.iconMark === 1);
    return row?.color ?? 1;
  }

  private showIcon(code: number, amount: BigNumLike) {
    const row: ItemRow | undefined = ItemConfiger.getInfoByCode(code);
    this.itemCode = code;
    this.setIcon(row ? this.getIconUrl(row) : pictures.unknownItem);
    this.setFrameColor(row?.color ?? 1);
    this.setPage("foot", row?.type === ItemType.Equip);
    this.setAmount(amount);
    this.setEffectShow(row?.effect1 === 1);
    return row;
  }

  /** A frame, and nothing of what the last item had beside its icon. */
  private showInFrame(code: number, frame: string) {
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
    this.ui.txt_classBG?.setVisible(label !== "");
  }

  // How it looks

  override setIcon(address?: string) {
    this.mount?.figure.destroy();
    this.mount = undefined;
    super.setIcon(address);
  }

  getIconUrl({ code, type }: Pick<ItemRow, "code" | "type">) {
    return type === ItemType.Equip && this.careerType
      ? ItemConfiger.getEquipItemIconByCode(code, this.careerType)
      : ItemConfiger.getItemIconByCode(code);
  }

  /** @published Equipment has a picture for each kind of career. */
  setCareer(careerType: number) {
    this.careerType = careerType;
  }

  setAmount(amount: BigNumLike) {
    this.ui.txt_num.text = amount === "" ? "" : MathUtil.toShortBigStr(amount);
  }

  /** @published For the frames that follow. */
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

  /** Only the outline of what the player hasn't got. */
  setIsBlackIcon(isBlack: boolean) {
    this.setPage("blackCtrl", isBlack);
  }

  override setEffectShow(isShown: boolean) {
    super.setEffectShow(isShown);
    const layer = this.ui.effectLoader;
    if (!isShown || !layer || this.sparkle) return;
    this.sparkle = this.putSkeleton(layer, "Spine/UI", "gq_texiao");
    this.sparkle.setAnimation(0, "animation", true);
  }
}
