import type { Texture } from "pixi.js";
import { type Fill, type Insets, Picture, reportError, reportMissing } from "#engine";
import { ALIGNMENT_FRACTION } from "./alignment";
import { createItem } from "./factory";
import { isSquashed } from "./isSquashed";
import type { ChildData } from "./packageFormat";
import { textureOf, UIPackage } from "./packages";
import { UIObject } from "./UIObject";

type Design = NonNullable<ChildData["loader"]>;
type PictureDone = (texture: Texture | null, fromCache: boolean) => void;

/** Loads pictures that aren't in a UI package. Set by the game's asset loading. */
export const pictureSource: {
  load(path: string, belong: string | undefined, done: PictureDone): void;
} = {
  // Answering with null, instead of not at all, lets `setURL` forget the path and try
  // `fallbackUrl`.
  load: (path, _belong, done) => {
    reportError(`pictureSource.load isn't set yet, so this picture can't be loaded: ${path}`);
    done(null, false);
  },
};

/** Shows the content of a URL: a picture or component of a UI package, or a picture file. */
export class UILoader extends UIObject {
  /** Requested last; empty after clearing, undefined after `setTextureByScale9Grid` or if it can't be loaded. */
  tempLoadUrl?: string = "";
  /** Many loaders never need it: they show only effects, or nothing. */
  private _picture?: Picture;
  /**
   * Created by `showItem` and owned by the loader: `clearContent` disposes it before something
   * else is shown.
   */
  private content?: UIObject;
  private design: Design = {};
  private partialFill?: Fill;
  private _color = "#ffffff";
  fallbackUrl = "";

  private get picture() {
    if (!this._picture) {
      this._picture = this.node.addChild(new Picture("content"), 0);
      this._picture.setAnchor(0, 1);
    }
    return this._picture;
  }

  get url() {
    return this.tempLoadUrl ?? "";
  }
  set url(value: string) {
    this.setURL(value);
  }

  override get icon() {
    return this.url;
  }
  override set icon(value: string) {
    this.setURL(value);
  }

  /** If another path is set before loading has finished, only the last one is shown. */
  setURL(path?: string | null, onShown?: () => void, insets?: readonly number[]) {
    if (!path) {
      this.clearContent();
      this.tempLoadUrl = "";
      return;
    }
    // Comes after the clearing above, so that a pooled loader can still be emptied.
    if (this.IsInPool) {
      console.log(`${this.name}该组件在节点处内，终止setURL操作`);
      return;
    }
    if (!this.isValid || (path === this.tempLoadUrl && !this._picture?.isLost)) return;
    this.tempLoadUrl = path;
    if (path.startsWith("ui://")) return this.showItem(path);
    pictureSource.load(path, this.belong, (texture, fromCache) => {
      if (this.IsInPool) {
        console.log(`${this.name}该组件在节点处内，终止setURL getCache操作`);
        return;
      }
      if (!texture) {
        // Clear the path, so that the same picture can be requested again.
        console.error(`注意：资源:${path}不存在`);
        // A newer request has taken over, so its path must stay and no fallback may replace it.
        if (this.tempLoadUrl !== path) return;
        this.tempLoadUrl = undefined;
        // Comparing with `path` prevents an endless loop when the fallback itself can't be loaded.
        if (this.fallbackUrl && this.fallbackUrl !== path) this.setURL(this.fallbackUrl);
        return;
      }
      if (!this.isValid || this.tempLoadUrl !== path) return;
      this.setTexture(texture, insets?.length === 4 ? sidesOf(insets) : undefined);
      if (!fromCache) this.node.emit("texture-added");
      onShown?.();
    });
  }

  /** `insets`: top, bottom, left, right. @published */
  setURLByScale9Grid(path: string, insets: readonly number[]) {
    this.setURL(path, undefined, insets);
  }

  /** @published */
  setTextureByScale9Grid(texture: Texture | null, insets?: Insets) {
    // A load still in progress then finds another path than its own, so its late picture can't
    // replace this texture.
    this.tempLoadUrl = undefined;
    this.setTexture(texture, insets);
  }

  /** The loader never frees the texture. */
  setTexture(texture: Texture | null, insets?: Insets) {
    this.clearContent();
    this.picture.show(texture, insets);
    this.arrange();
  }

  get texture() {
    return this.picture.texture;
  }

  /** Null for pictures. */
  get component() {
    return this.content ?? null;
  }

  private showItem(url: string) {
    this.clearContent();
    const item = UIPackage.getItemByURL(url);
    if (!item) {
      this.tempLoadUrl = undefined;
      return reportMissing("picture", url);
    }
    const found = textureOf(item);
    if (found) return this.setTexture(found.texture, found.insets);
    this.content = createItem(item);
    this.node.addChild(this.content.node);
    this.arrange();
  }

  private clearContent() {
    this.content?.dispose();
    this.content = undefined;
    // Uses the field, not the getter, so that clearing an unused loader doesn't create a
    // `Picture`.
    this._picture?.show(null);
  }

  get color() {
    return this._color;
  }
  set color(value: string) {
    this._color = value;
    this.picture.color = value;
  }

  get fillAmount() {
    return this.partialFill?.amount ?? 1;
  }
  set fillAmount(amount: number) {
    // The order of the spreads matters: a method from the design overrides "horizontal", and the
    // new amount overrides the old one.
    this.partialFill = { method: "horizontal", ...this.partialFill, amount };
    this.picture.setFill(this.partialFill);
  }

  get fill() {
    return this.design.fill ?? "none";
  }
  set fill(fill: NonNullable<Design["fill"]>) {
    // Copied, not changed in place, because `design` can be the very object in `setupData`, from
    // which `setup` may restore the settings later.
    this.design = { ...this.design, fill };
    this.arrange();
  }

  get autoSize() {
    return this.design.autoSize ?? false;
  }
  set autoSize(autoSize: boolean) {
    this.design = { ...this.design, autoSize };
    this.arrange();
  }

  /** A loaded picture is shown with wrong proportions, although the design doesn't allow that. */
  get isSquashed() {
    const { fill, mayStretch, keeps } = this.design;
    const texture = this._picture?.texture;
    const isPainting = !!texture?.width && !this.url.startsWith("ui://");
    return isPainting && fill === "scaleFree" && !mayStretch && !keeps && isSquashed(texture, this);
  }

  setAlign(align: NonNullable<Design["align"]>, valign: NonNullable<Design["valign"]>) {
    this.design = { ...this.design, align, valign };
    this.arrange();
  }

  setShrinkOnly(shrinkOnly: boolean) {
    this.design = { ...this.design, shrinkOnly };
    this.arrange();
  }

  private arrange() {
    const { _picture: picture, content } = this;
    const natural = content
      ? { width: content.sourceWidth, height: content.sourceHeight }
      : { width: picture?.texture.width ?? 0, height: picture?.texture.height ?? 0 };
    const { fill = "none", align = "left", valign = "top", shrinkOnly, autoSize, keeps } = this.design;
    // Done before the check for emptiness, so an automatically sized loader without content
    // shrinks to 0 × 0.
    if (autoSize) this.setSize(natural.width, natural.height);
    if (!natural.width || !natural.height) return;
    if (picture && keeps) return this.arrangeKept(picture, keeps);
    let scaleX = this.width / natural.width;
    let scaleY = this.height / natural.height;
    // For a loader of 200 × 100 and a picture of 100 × 100, the factors start as 2 and 1. "scale"
    // makes both 1, "matchWidth" both 2, "matchHeight" both 1, and "scaleFree" keeps 2 and 1,
    // which distorts the picture.
    if (fill === "none" || autoSize) scaleX = scaleY = 1;
    else if (fill === "scale") scaleX = scaleY = Math.min(scaleX, scaleY);
    else if (fill === "matchWidth") scaleY = scaleX;
    else if (fill === "matchHeight") scaleX = scaleY;
    // Each factor is capped separately, so 2 and 0.5 become 1 and 0.5.
    if (shrinkOnly) [scaleX, scaleY] = [Math.min(scaleX, 1), Math.min(scaleY, 1)];
    const size = { width: natural.width * scaleX, height: natural.height * scaleY };
    const x = (this.width - size.width) * ALIGNMENT_FRACTION[align];
    const y = (this.height - size.height) * ALIGNMENT_FRACTION[valign];
    if (content) {
      content.setScale(scaleX, scaleY);
      content.setPosition(x, y);
    } else {
      picture?.setSize(size.width, size.height);
      // The picture is an engine node, where y points up; `content` above is a `UIObject`, which
      // flips y itself.
      picture?.setPosition(x, -y);
    }
  }

  /** Scales the picture to the loader's width. Only the part between `head` and `foot` is stretched vertically. */
  private arrangeKept(picture: Picture, [head, foot]: readonly [number, number]) {
    const { texture } = picture;
    // `head` and `foot` are in the loader's units, so they are divided by the zoom that `setScale`
    // applies afterwards. With a width of 300 and a texture 100 wide, the zoom is 3: a head of 30
    // becomes an inset of 10 and is drawn 30 high again.
    const zoom = this.width / texture.width;
    picture.show(texture, [0, head / zoom, 0, foot / zoom], texture.width, this.height / zoom);
    picture.setScale(zoom);
  }

  protected override onResize() {
    // With `autoSize`, `arrange` itself sets the size, so calling it here would start it again
    // from within.
    if (!this.design.autoSize) this.arrange();
  }

  override setup(data: ChildData) {
    // Must precede `super.setup`, whose `setSize` can reach `arrange` through `onResize` and would
    // use the previous design.
    this.design = data.loader ?? {};
    super.setup(data);
    if (data.fillAmount) {
      this.partialFill = data.fillAmount;
      this.picture.setFill(this.partialFill);
    }
    if (data.color) this.color = data.color;
    const item = this.packageItem;
    if (item) this.setURL(item.url);
    else if (data.icon ?? data.src) this.setURL(data.icon ?? data.src);
  }

  override dispose() {
    if (!this.isValid) return;
    // The base class doesn't call the content's `dispose`, which removes its listeners and ends
    // its relations.
    this.clearContent();
    super.dispose();
  }

  setColor(value: string) {
    this.color = value;
  }
  /** @published */
  setFillAmount(value: number) {
    this.fillAmount = value;
  }
}

function sidesOf([top, bottom, left, right]: readonly number[]): Insets {
  // Reorders to left, top, right, bottom: [1, 2, 3, 4] becomes [3, 1, 4, 2].
  return [left!, top!, right!, bottom!];
}
