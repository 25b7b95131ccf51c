import type { SpineObj } from "#core";
import type { UIEvent, UILoader, UIText } from "#uikit";
import { ColorUtil } from "../../Utils/ColorUtil";
import { addSkeleton } from "../effectsAndFigures";
import { showPicture, TapTag, Widget } from "./Widget";

export interface QualityCellChildren {
  frameLoader: UILoader;
  iconLoader: UILoader;
  /** Usually sparkles in front of the icon. */
  effectLoader?: UILoader;
  /** Glow behind the icon. */
  effectLoaderDown: UILoader;
  txt_num: UIText;
}

/** Cell width for which the skeletons are drawn. */
const FULL_SIZE = 112;
/** The glow must stay inside the frame's dark edge. */
const GLOW_SCALE = 0.86;

/** An icon in a frame of its quality's colour. High qualities glow. A tap shows a description. */
export abstract class QualityCell<Children extends QualityCellChildren> extends Widget<Children> {
  _clickAble = true;
  showColorEffect = true;
  /** Called first on a tap. If it returns true, the tap does nothing else. */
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

  /** @published */
  get frameCtrl() {
    return this.view.getController("lockCtrl");
  }

  setSelected(isSelected: boolean) {
    this.setPage("selectCtrl", isSelected);
  }

  setLock(isLocked: boolean) {
    this.setPage("lockCtrl", isLocked);
  }

  /** If not, the parent gets the taps. */
  setClickable(isClickable: boolean) {
    this._clickAble = isClickable;
  }

  setIcon(address?: string) {
    this.ui.iconLoader.visible = Boolean(address);
    showPicture(this.ui.iconLoader, address);
  }

  /** @published */
  setIconType(size: number) {
    this.setPage("iconSize", size);
  }

  setNoAmount(isHidden: boolean) {
    this.setPage("numCtrl", isHidden);
  }

  setEffectShow(isShown: boolean) {
    this.ui.effectLoader?.setVisible(isShown);
  }

  /** The glow, also for items shown later. */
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

  protected putSkeleton(layer: UILoader, path: string, scale = 1) {
    const size = (scale * this.view.width) / FULL_SIZE / layer.scaleX;
    return addSkeleton(layer, path, { isCentered: true, scale: size });
  }
}
