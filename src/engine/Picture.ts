import { Graphics, Rectangle, Texture } from "pixi.js";
import type { Insets } from "./NineSliceMesh";
import { Node } from "./Node";
import { PictureView } from "./pixiViews";

export interface Fill {
  method: "horizontal" | "vertical" | "radial";
  /** Visible fraction, from 0 to 1. */
  amount: number;
  /** From the right, from the bottom, or counter-clockwise. */
  reverse?: boolean;
}

/** A node that shows a texture: stretched, as a nine-slice, or only a part of it (progress bars). */
export class Picture extends Node {
  /** Called when a picture is shown whose texture has been freed: an error. */
  static onLost?: (name: string) => void;

  declare readonly view: PictureView & { node: Node };
  private _texture = Texture.EMPTY;
  private insets?: Insets;
  private fill?: Fill;
  private mask?: Graphics;
  /** The visible part, if the picture is partly filled without a mask. */
  private partTexture?: Texture;
  private isLossReported = false;
  /**
   * Changed while hidden, and updated when shown. Most pictures change often while a screen is built, and many are
   * never shown.
   */
  private isStale = false;

  constructor(name = "", texture?: Texture) {
    super(name, new PictureView() as PictureView & { node: Node });
    if (texture) this.show(texture);
  }

  get texture() {
    return this._texture;
  }

  show(texture: Texture | null, insets?: Insets, width = texture?.width ?? 0, height = texture?.height ?? 0) {
    this._texture = texture ?? Texture.EMPTY;
    this.insets = insets;
    this._width = width;
    this._height = height;
    this.isLossReported = false;
    this.draw();
    if (this.activeInHierarchy) this.reportLoss();
  }

  /** The picture must get a new texture then. */
  get isLost() {
    return this._texture.destroyed;
  }

  protected override onActive(active: boolean) {
    if (!active) return;
    if (this.isStale) this.draw();
    this.reportLoss();
  }

  private reportLoss() {
    if (!this.isLost || this.isLossReported) return;
    this.isLossReported = true;
    Picture.onLost?.(this._texture.label ?? "");
  }

  setFill(fill: Fill | undefined) {
    const { method = "horizontal", amount = 1, reverse } = fill ?? {};
    this.fill = amount < 1 ? { method, amount: Math.max(amount, 0), reverse } : undefined;
    this.draw();
  }

  protected override onResize() {
    this.draw();
  }

  private draw() {
    this.isStale = !this.activeInHierarchy;
    if (this.isStale) return;
    const { view, _texture: texture, fill, _anchorX: anchorX, _anchorY: anchorY } = this;
    const [width, height] = [this._width, this._height];
    const needsSlices = !!this.insets && (width !== texture.width || height !== texture.height);
    view.slice(needsSlices ? this.insets : undefined);
    this.drawMask(needsSlices || fill?.method === "radial" ? fill : undefined);
    if (needsSlices || !fill || fill.method === "radial") {
      view.texture = texture;
      view.anchor.set(anchorX, 1 - anchorY);
      return view.setDisplaySize(width, height);
    }
    const { share, offset, size } = partOf(fill, width, height);
    view.texture = this.cutTexture(share);
    view.anchor.set(
      size.width ? (anchorX * width - offset.x) / size.width : 0,
      size.height ? ((1 - anchorY) * height - offset.y) / size.height : 0,
    );
    view.setDisplaySize(size.width, size.height);
  }

  private cutTexture(share: Rectangle) {
    const { frame, orig, source } = this._texture;
    this.partTexture ??= new Texture({ source, frame: new Rectangle(), orig: new Rectangle() });
    const { partTexture } = this;
    partTexture.frame.x = frame.x + share.x * frame.width;
    partTexture.frame.y = frame.y + share.y * frame.height;
    partTexture.frame.width = share.width * frame.width;
    partTexture.frame.height = share.height * frame.height;
    partTexture.orig.width = share.width * orig.width;
    partTexture.orig.height = share.height * orig.height;
    if (partTexture.source !== source) partTexture.source = source;
    partTexture.updateUvs();
    return partTexture;
  }

  /** Only radial fills and partly filled nine-slices need a mask; others show a part of the texture instead. */
  private drawMask(fill: Fill | undefined) {
    if (!fill) {
      // When the shape is no longer a mask, PixiJS draws it itself: so clear it.
      if (this.mask) this.view.mask = null;
      this.mask?.clear();
      return;
    }
    if (!this.mask) {
      this.mask = new Graphics();
      this.addContent(this.mask);
    }
    this.view.mask = this.mask;
    const { _width: width, _height: height } = this;
    const left = -this._anchorX * width;
    const top = (this._anchorY - 1) * height;
    this.mask.clear();
    // A mask must have an area, even if nothing is visible: use a rectangle outside the picture.
    if (fill.amount === 0) this.mask.rect(left - 2, top - 2, 1, 1);
    else if (fill.method === "radial") {
      const [x, y] = [left + width / 2, top + height / 2];
      const up = -Math.PI / 2;
      const turn = 2 * Math.PI * fill.amount;
      const [from, to] = fill.reverse ? [up - turn, up] : [up, up + turn];
      this.mask.moveTo(x, y).arc(x, y, Math.hypot(width, height), from, to);
    } else {
      const { offset, size } = partOf(fill, width, height);
      this.mask.rect(left + offset.x, top + offset.y, size.width, size.height);
    }
    this.mask.fill(0xffffff);
  }

  protected override destroyView() {
    super.destroyView();
    this.mask?.destroy();
    this.partTexture?.destroy();
  }
}

function partOf({ method, amount, reverse }: Fill, width: number, height: number) {
  const start = reverse ? 1 - amount : 0;
  const flat = method === "horizontal";
  const share = flat ? new Rectangle(start, 0, amount, 1) : new Rectangle(0, start, 1, amount);
  return {
    share,
    offset: { x: share.x * width, y: share.y * height },
    size: { width: share.width * width, height: share.height * height },
  };
}
