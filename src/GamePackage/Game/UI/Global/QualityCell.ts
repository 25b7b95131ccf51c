import type { SpineObj } from "#core";
import type { UIEvent, UILoader, UIText } from "#uikit";
import { ColorUtil } from "../../Utils/ColorUtil";
import { addSkeleton } from "../effectsAndFigures";
import { showPicture, TapTag, Widget } from "./Widget";

export interface QualityCellChildren {
  frameLoader: UILoader;
  iconLoader: UILoader;
  /** The cell's sparkling effect above the icon. */
  effectLoader?: UILoader;
  /** The glow below the icon of the cell's item. */
  effectLoaderDown: UILoader;
  txt_num: UIText;
}

/** Width of an item's cell for which its effects and skeletons are drawn. In other cells they are scaled. */
const FULL_SIZE = 112;
/** Scale of the glow in an item's cell. The glow must stay inside the frame's dark edge. */
const GLOW_SCALE = 0.86;

/** An icon in a frame of its quality's colour. High qualities glow. A tap shows a description. */
export abstract class QualityCell<Children extends QualityCellChildren> extends Widget<Children> {
  _clickAble = true;
  showColorEffect = true;
  /** Called first when the cell is tapped. If it returns true, no description is shown. */
  onClick?: () => unknown;
  private glow?: SpineObj;

  abstract onClickCell(): void;

  override _initOnce() {
    this.setEffectShow(false);
    this.view.addClickListener((event: UIEvent) => {
      if (!this._clickAble) return;
      event.stopPropagation();
      if (this.onClick?.() !== true) this.onClickCell();
    }, TapTag.cell);
  }

  get selectCtrl() {
    return this.view.getController("selectCtrl");
  }

  /** The controller that shows or hides the cell's padlock. @published */
  get frameCtrl() {
    return this.view.getController("lockCtrl");
  }

  setSelected(isSelected: boolean) {
    this.setPage("selectCtrl", isSelected);
  }

  setLock(isLocked: boolean) {
    this.setPage("lockCtrl", isLocked);
  }

  /** Sets whether the cell handles taps. If not, its parent gets them. */
  setClickable(isClickable: boolean) {
    this._clickAble = isClickable;
  }

  /** Sets the icon of the item's cell by its path, or hides it if there is none. */
  setIcon(address?: string) {
    this.ui.iconLoader.visible = Boolean(address);
    showPicture(this.ui.iconLoader, address);
  }

  /**
   * Sets the size of the icon in the item's cell: selects a page of the design's controller "iconSize".
   * @published
   */
  setIconType(size: number) {
    this.setPage("iconSize", size);
  }

  setNoAmount(isHidden: boolean) {
    this.setPage("numCtrl", isHidden);
  }

  /** Shows or hides the sparkling effect of the item's cell. */
  setEffectShow(isShown: boolean) {
    this.ui.effectLoader?.setVisible(isShown);
  }

  /** Turns the glow of the item's cell on or off, also for items shown later. */
  setColorEffectShow(isShown: boolean) {
    this.showColorEffect = isShown;
    this.ui.effectLoaderDown.visible = isShown;
  }

  setColorEffect(quality: number) {
    const layer = this.ui.effectLoaderDown;
    layer.visible = quality >= ColorUtil.Item_StartEffect;
    if (!layer.visible) return this.glow?.setVisible(false);
    this.glow ??= this.putSkeleton(layer, "Spine/UI/shouchong_texiao", GLOW_SCALE);
    this.glow.setVisible(true);
    if (this.glow.getAniName() !== `k${quality}`) this.glow.setAnimation(0, `k${quality}`, true);
  }

  protected setFrame(address: string) {
    showPicture(this.ui.frameLoader, address);
  }

  /** Adds a skeleton animation to the item's cell, in the centre of a layer and scaled to the cell's size. */
  protected putSkeleton(layer: UILoader, path: string, scale = 1) {
    const size = (scale * this.view.width) / FULL_SIZE / layer.scaleX;
    return addSkeleton(layer, path, { isCentered: true, scale: size });
  }
}
