import type { SpineObj } from "#core";
import type { UIEvent, UILoader, UIText } from "#uikit";
import { ColorUtil } from "../../Utils/ColorUtil";
import { SpineUtil } from "../../Utils/SpineUtil";
import { showPicture, TapTag, Widget } from "./widget";

export interface QualityCellChildren {
  frameLoader: UILoader;
  iconLoader: UILoader;
  /** The sparkle over the icon. */
  effectLoader?: UILoader;
  /** The glow under it. */
  effectLoaderDown: UILoader;
  txt_num: UIText;
}

/** Effects and figures are drawn for a cell this wide. */
const FULL_SIZE = 112;
/** The glow runs along the inside of the frame, whose dark edge stays sharp. */
const GLOW_SCALE = 0.86;

/** An icon in the frame of its quality, which glows if that is high and answers a tap with its tips. */
export abstract class QualityCell<Children extends QualityCellChildren> extends Widget<Children> {
  _clickAble = true;
  showColorEffect = true;
  /** Hears a tap first; by answering true it keeps the tips away. */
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

  /** @published The padlock. */
  get frameCtrl() {
    return this.view.getController("lockCtrl");
  }

  setSelected(isSelected: boolean) {
    this.setPage("selectCtrl", isSelected);
  }

  setLock(isLocked: boolean) {
    this.setPage("lockCtrl", isLocked);
  }

  /** A cell that isn't clickable leaves the tap to what it stands in. */
  setClickable(isClickable: boolean) {
    this._clickAble = isClickable;
  }

  /** Without an address there is no icon. */
  setIcon(address?: string) {
    this.ui.iconLoader.visible = Boolean(address);
    showPicture(this.ui.iconLoader, address);
  }

  /** @published A page of the design's "iconSize". */
  setIconType(size: number) {
    this.setPage("iconSize", size);
  }

  setNoAmount(isHidden: boolean) {
    this.setPage("numCtrl", isHidden);
  }

  /** The sparkle. */
  setEffectShow(isShown: boolean) {
    this.ui.effectLoader?.setVisible(isShown);
  }

  /** The glow, now and for the things that follow. */
  setColorEffectShow(isShown: boolean) {
    this.showColorEffect = isShown;
    this.ui.effectLoaderDown.visible = isShown;
  }

  setColorEffect(quality: number) {
    const layer = this.ui.effectLoaderDown;
    layer.visible = quality >= ColorUtil.Item_StartEffect;
    if (!layer.visible) return this.glow?.setVisible(false);
    this.glow ??= this.putSkeleton(layer, "Spine/UI", "shouchong_texiao", GLOW_SCALE);
    this.glow.setVisible(true);
    if (this.glow.getAniName() !== `k${quality}`) this.glow.setAnimation(0, `k${quality}`, true);
  }

  protected setFrame(address: string) {
    showPicture(this.ui.frameLoader, address);
  }

  /** In the middle of a layer, and as much smaller as the cell is. */
  protected putSkeleton(layer: UILoader, folder: string, name: string, scale = 1) {
    const middle = { x: layer.width / 2, y: -layer.height / 2 };
    const skeleton = SpineUtil.createSpineObj(layer, middle, false, folder, name);
    const size = (scale * this.view.width) / FULL_SIZE / layer.scaleX;
    skeleton.setScale(size, size);
    return skeleton;
  }
}
