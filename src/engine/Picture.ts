import { Graphics, NineSliceSprite, Rectangle, Texture } from "pixi.js";
import { Node } from "./Node";
import { PictureView } from "./views";

/** What must not stretch when a picture is drawn at another size: left, top, right, bottom. */
export type Insets = readonly [left: number, top: number, right: number, bottom: number];

export interface Fill {
  method: "horizontal" | "vertical" | "radial";
  /** 0 to 1. */
  amount: number;
  /** From the right, from the bottom, or counter-clockwise. */
  reverse?: boolean;
}

/** A node that shows a texture at its own size: stretched, sliced or filled in part. */
export class Picture extends Node {
  /** Hears of pictures that are shown although they have been freed. */
  static onLost?: (name: string) => void;

  declare readonly view: PictureView & { node: Node };
  private _texture = Texture.EMPTY;
  private insets?: Insets;
  private fill?: Fill;
  private sliced?: NineSliceSprite;
  private sector?: Graphics;
  private lossIsKnown = false;

  constructor(name = "", texture?: Texture) {
    super(name, new PictureView() as PictureView & { node: Node });
    if (texture) this.show(texture);
  }

  get texture() {
    return this._texture;
  }

  /** Shows a texture and takes its size, unless one is given. */
  show(texture: Texture | null, insets?: Insets, width = texture?.width ?? 0, height = texture?.height ?? 0) {
    this._texture = texture ?? Texture.EMPTY;
    this.insets = insets;
    this._width = width;
    this._height = height;
    this.lossIsKnown = false;
    this.draw();
    if (this.activeInHierarchy) this.tellLoss();
  }

  /** What it showed has been freed: it must be given again. */
  get isLost() {
    return this._texture.destroyed;
  }

  protected override onActive(active: boolean) {
    if (active) this.tellLoss();
  }

  private tellLoss() {
    if (!this.isLost || this.lossIsKnown) return;
    this.lossIsKnown = true;
    Picture.onLost?.(this._texture.label ?? "");
  }

  setFill(fill: Fill | undefined) {
    this.fill = fill && fill.amount < 1 ? { ...fill, amount: Math.max(fill.amount, 0) } : undefined;
    this.draw();
  }

  protected override onResize() {
    this.draw();
  }

  private draw() {
    const { view, _texture: texture, fill, _anchorX: anchorX, _anchorY: anchorY } = this;
    const [width, height] = [this._width, this._height];
    if (texture.source.destroyed) return this.drawSliced(false);
    const needsSlices = !!this.insets && (width !== texture.width || height !== texture.height);
    this.drawSliced(needsSlices);
    this.drawSector(fill?.method === "radial" ? fill : undefined);
    if (needsSlices) return;
    if (!fill || fill.method === "radial") {
      view.texture = texture;
      view.anchor.set(anchorX, 1 - anchorY);
      return view.setDisplaySize(width, height);
    }
    const { share, offset, size } = part(fill, width, height);
    view.texture = partOf(texture, share);
    view.anchor.set(
      size.width ? (anchorX * width - offset.x) / size.width : 0,
      size.height ? ((1 - anchorY) * height - offset.y) / size.height : 0,
    );
    view.setDisplaySize(size.width, size.height);
  }

  private drawSliced(sliced: boolean) {
    if (!sliced) {
      if (this.sliced) this.sliced.visible = false;
      return;
    }
    this.view.texture = Texture.EMPTY;
    this.view.setDisplaySize(0, 0);
    const [leftWidth, topHeight, rightWidth, bottomHeight] = this.insets!;
    if (!this.sliced) {
      this.sliced = new NineSliceSprite({ texture: this._texture });
      this.addContent(this.sliced);
    }
    const { sliced: view } = this;
    view.visible = true;
    view.texture = this._texture;
    // Slices wider than the picture would fold over each other.
    const squeeze = Math.min(
      1,
      this._width / (leftWidth + rightWidth || 1),
      this._height / (topHeight + bottomHeight || 1),
    );
    view.leftWidth = leftWidth;
    view.rightWidth = rightWidth;
    view.topHeight = topHeight;
    view.bottomHeight = bottomHeight;
    view.scale.set(squeeze || 1);
    view.width = this._width / (squeeze || 1);
    view.height = this._height / (squeeze || 1);
    view.position.set(-this._anchorX * this._width, -(1 - this._anchorY) * this._height);
  }

  private drawSector(fill: Fill | undefined) {
    if (!fill) {
      if (this.sector) {
        this.view.mask = null;
        this.sector.destroy();
        this.sector = undefined;
      }
      return;
    }
    if (!this.sector) {
      this.sector = new Graphics();
      this.addContent(this.sector);
      this.view.mask = this.sector;
    }
    const x = (0.5 - this._anchorX) * this._width;
    const y = (this._anchorY - 0.5) * this._height;
    const top = -Math.PI / 2;
    const turn = 2 * Math.PI * fill.amount;
    this.sector
      .clear()
      .moveTo(x, y)
      .arc(
        x,
        y,
        Math.hypot(this._width, this._height),
        fill.reverse ? top - turn : top,
        fill.reverse ? top : top + turn,
      )
      .fill(0xffffff);
  }

  protected override destroyView() {
    super.destroyView();
    this.sector?.destroy();
  }
}

function part({ method, amount, reverse }: Fill, width: number, height: number) {
  const start = reverse ? 1 - amount : 0;
  const flat = method === "horizontal";
  const share = flat ? new Rectangle(start, 0, amount, 1) : new Rectangle(0, start, 1, amount);
  return {
    share,
    offset: { x: share.x * width, y: share.y * height },
    size: { width: share.width * width, height: share.height * height },
  };
}

function partOf(texture: Texture, share: Rectangle) {
  const { frame, orig } = texture;
  return new Texture({
    source: texture.source,
    frame: new Rectangle(
      frame.x + share.x * frame.width,
      frame.y + share.y * frame.height,
      share.width * frame.width,
      share.height * frame.height,
    ),
    orig: new Rectangle(0, 0, share.width * orig.width, share.height * orig.height),
  });
}
