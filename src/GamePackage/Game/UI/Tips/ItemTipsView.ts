/*
 * Shows one item or currency in a bubble: a head with icon, frame, name, quality and the amount
 * held, and below it either a description or a list of contents. First opening and showing again
 * share one path, as _initUI registers the resize handler and then calls _onUIShowAgain. That
 * fills the head, switches the frame to one of two layouts and gets back the part which that
 * layout uses. The frame's height comes from this part, and positioning comes after it because it
 * reads the height.
 */
import { LayerDepth, StringUtil } from "#core";
import { KitEvent } from "#uikit";
import { DynamicConfigData, textOf } from "../../../Configs/DynamicConfigData";
import { ItemType } from "../../../Configs/GameDefType/ItemType";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { BindManager } from "../../FMVC/Core/BindManager";
import { windowOf } from "../../FMVC/Core/viewBaseClasses";
import type { ItemRow } from "../../Types/ItemBase";
import type { ResEntry } from "../../Types/ResEntry";
import { ItemsUtil } from "../../Utils/ItemsUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { type Anchor, positionBubble } from "./positionBubble";

/** Space below the last line, in UI units. */
const FOOT = 20;

/** A bubble beside the item's cell. For a treasure chest it lists the contents. Any tap closes it. */
export class ItemTipsView extends windowOf("ItemTips/ItemTipsView") {
  declare _args: Pick<ResEntry, "type" | "code"> & Partial<Anchor>;
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    // When the device is rotated, the item's cell moves.
    this.view?.on(KitEvent.SizeChanged, () => this.closeView());
    this._onUIShowAgain(this._args);
  }

  /**
   * Copes with a code that has no config row: the quality falls back to 1 and the description to
   * an empty text.
   */
  override _onUIShowAgain({ type, code, pos, size }: this["_args"]) {
    const { frame } = this.ui;
    const row: ItemRow | undefined = ItemConfiger.getInfoByCode(code);
    this.showHead(type, code, row?.color ?? 1);
    const body = row?.type === ItemType.Treasure ? this.showContents(row.para) : this.showWords(row?.descStr);
    // Must follow the filling, since the body's height depends on its text or rows. A body at y
    // 120 that is 80 high gives 120 + 80 + 20 = 220.
    frame.height = body.y + body.height + FOOT;
    // Without a position the frame keeps its place, and there is no fade-in.
    if (pos) positionBubble(frame, { pos, size });
    BindManager.bindTestAdd(this.ui.testAdd).setData(code);
  }

  private showHead(type: ResEntry["type"], code: number, quality: number) {
    const { icon, frameLoader, txt_name, txt_quality, txt_held } = this.ui.frame.ui;
    const held = ItemsUtil.ownedAmount({ type, code });
    icon.url = ItemConfiger.getItemIconByCode(code, type);
    frameLoader.url = PathConfiger.getItemFrame(quality);
    txt_name.text = ItemConfiger.getItemColorNameByCode(code, type);
    txt_quality.text = textOf(`equip_quality_${quality}`);
    txt_held.text = StringUtil.format(DynamicConfigData.Desc.itemTips_held, MathUtil.toShortBigStr(held));
  }

  /**
   * Returns the text object so that the caller can measure it, as showContents does with its list.
   */
  private showWords(description = "") {
    const { frame } = this.ui;
    frame.setPages({ layout: "words" });
    frame.ui.txt_desc.text = description;
    return frame.ui.txt_desc;
  }

  private showContents(contents: readonly ResEntry[] = []) {
    const { frame } = this.ui;
    const list = frame.ui.list_contents;
    frame.setPages({ layout: "contents" });
    list.fill(contents, ({ ui }, { type, code, amount }) => {
      const cell = BindManager.bindItemCell(ui.itemCell);
      cell.setData(code, type);
      cell.setNoAmount(true);
      cell.setClickable(false);
      ui.txt_name.text = ItemConfiger.getItemColorNameByCode(code, type);
      ui.txt_amount.text = `x${MathUtil.toShortBigStr(amount)}`;
    });
    // The caller reads the list's height next, so the list must first be as high as its rows.
    list.resizeToFit();
    return list;
  }
}
