import { Texture } from "pixi.js";
import { Node } from "../Node";
import { PictureView } from "../pixiViews";
import { freeTexture } from "../textures";
import { drawLetters, outlineMarginOf, paintCostOf } from "./drawLetters";
import { type LayoutOptions, layoutText, type TextLayout, type TextRun, type TextStyle } from "./layout";
import { type Painting, TextTextureSource } from "./TextTextureSource";

export type AutoSize = "none" | "both" | "height" | "shrink";

export interface LabelBox {
  /**
   * none: fixed size; both: size of the text; height: fixed width; shrink: smaller font (down to about 40 %) if the
   * text doesn't fit.
   */
  autoSize: AutoSize;
  align: "left" | "center" | "right";
  valign: "top" | "middle" | "bottom";
  lineHeight?: number;
  singleLine?: boolean;
  /** Of a text that doesn't fit, only the beginning is visible. */
  clips?: boolean;
}

export const defaultStyle: TextStyle = {
  size: 22,
  color: "#2A1A1C",
  weight: 700,
  italic: false,
  underline: false,
};

/** That practically every GPU supports, in pixels. */
const MAX_TEXTURE_SIZE = 4096;
/** Texts whose painting costs more (see `paintCostOf`) may be painted in several frames. */
const LONG_TEXT = 50;

/**
 * Text with one or more styles. Its size is known as soon as the text is set. It is painted just before a frame is
 * drawn, and only if it is visible.
 */
export class Label extends Node {
  private static readonly unpainted = new Set<Label>();
  private static _resolution = 2;

  declare readonly view: PictureView & { node: Node };
  private cachedLayout: TextLayout | undefined = undefined;
  private runs: readonly TextRun[] = [];
  private box: LabelBox = { autoSize: "both", align: "left", valign: "top" };
  private source?: TextTextureSource;
  /** `x` from the label's left edge, `y` from the top of the text. */
  private textureBox = { x: 0, y: 0, width: 0, height: 0 };
  /** Pixels per design unit; 0 if the text has changed since it was painted. */
  private paintedResolution = 0;

  constructor(name = "") {
    super(name, new PictureView() as PictureView & { node: Node });
    this.view.roundPixels = true;
  }

  setRuns(runs: readonly TextRun[], box: Partial<LabelBox> = {}) {
    this.runs = runs;
    this.box = { ...this.box, ...box };
    this.layoutChanged();
  }

  setText(text: string, style: Partial<TextStyle> = {}, box: Partial<LabelBox> = {}) {
    this.setRuns(text ? [{ text, style: { ...defaultStyle, ...style } }] : [], box);
  }

  /** From the top of the label. */
  get textTop() {
    const { valign, clips } = this.box;
    const room = this._height - this.layout.height;
    if (clips && room < 0) return 0;
    return valign === "top" ? 0 : valign === "middle" ? room / 2 : room;
  }

  protected override onResize() {
    if (this.box.autoSize === "both") this.placeLetters();
    else this.layoutChanged();
  }

  get layout() {
    return (this.cachedLayout ??= this.computeLayout());
  }

  private layoutChanged() {
    const { autoSize } = this.box;
    this.cachedLayout = undefined;
    if (autoSize === "both") this.setOwnSize(this.layout.width, this.layout.height);
    if (autoSize === "height") this.setOwnSize(this._width, this.layout.height);
    this.paintedResolution = 0;
    if (this.activeInHierarchy) Label.unpainted.add(this);
  }

  private setOwnSize(width: number, height: number) {
    // The size is the result of a layout here, so it must not start a new one.
    const { autoSize } = this.box;
    this.box.autoSize = "both";
    this.setSize(width, height);
    this.box.autoSize = autoSize;
  }

  private computeLayout() {
    const { autoSize, align, lineHeight, singleLine, clips } = this.box;
    const width = autoSize === "both" ? undefined : this._width;
    const options: LayoutOptions = { align, lineHeight, singleLine, clips, width };
    let layout = layoutText(this.runs, options);
    for (let scale = 0.95; autoSize === "shrink" && scale > 0.4 && !this.hasRoomFor(layout); scale -= 0.05) {
      const smaller = this.runs.map((run) => ({
        ...run,
        style: { ...run.style, size: Math.floor(run.style.size * scale) },
      }));
      layout = layoutText(smaller, options);
    }
    return layout;
  }

  private hasRoomFor({ width, height }: TextLayout) {
    return height <= this._height + 0.5 && width <= this._width + 0.5;
  }

  /** Only the upper part if `share` is less than 1. */
  private paint(share: number) {
    const { layout, view } = this;
    const { lines, width, height } = layout;
    this.paintedResolution = this.neededResolution;
    if (width === 0 || height === 0) {
      this.textureBox = { x: 0, y: 0, width: 0, height: 0 };
      return this.placeLetters();
    }
    const outlineMargin = outlineMarginOf(layout);
    const left = Math.min(...lines.filter((line) => line.pieces.length).map((line) => line.pieces[0]!.x));
    const longest = Math.max(width, height) + 2 * outlineMargin + 2;
    const resolution = Math.min(this.paintedResolution, MAX_TEXTURE_SIZE / longest);
    const x = Math.floor((left - outlineMargin) * resolution);
    const y = Math.floor(-outlineMargin * resolution);
    // Rounded up, so that small changes of the text's width, as in a running number, don't need a texture of another
    // size.
    const columns = Math.ceil(((left + width + outlineMargin) * resolution - x) / 16) * 16;
    const rows = Math.ceil((height + outlineMargin) * resolution) - y;
    const clip = this.box.clips && ([0, -this.textTop, this._width, this._height] as const);
    const source = this.source ?? new TextTextureSource();
    const painting: Painting = (context, from, to) => {
      context.transform(resolution, 0, 0, resolution, -x, -y);
      if (clip) {
        context.beginPath();
        context.rect(...clip);
        context.clip();
      }
      const [top, bottom] = [(from + y) / resolution - outlineMargin, (to + y) / resolution + outlineMargin];
      const near = lines.filter((line) => line.top <= bottom && line.top + line.height >= top);
      drawLetters(context, near, resolution);
    };
    source.repaint(columns, rows, painting, Math.ceil(rows * share));
    if (!this.source) view.texture = new Texture({ source });
    this.source = source;
    this.textureBox = {
      x: x / resolution,
      y: y / resolution,
      width: columns / resolution,
      height: rows / resolution,
    };
    this.placeLetters();
  }

  private placeLetters() {
    const { view, textureBox, _anchorX: anchorX, _anchorY: anchorY } = this;
    const { x, y, width, height } = textureBox;
    if (width && height)
      view.anchor.set(
        (anchorX * this._width - x) / width,
        ((1 - anchorY) * this._height - this.textTop - y) / height,
      );
    view.setDisplaySize(width, height);
  }

  protected override onActive(active: boolean) {
    if (active && !this.isPainted) Label.unpainted.add(this);
  }

  protected override destroyView() {
    Label.unpainted.delete(this);
    if (this.source) freeTexture(this.view.texture);
    this.source = undefined;
    super.destroyView();
  }

  /**
   * Visible texts that have changed are repainted at once. Of new ones, about `budget` characters are painted, and the
   * rest in the next frames, so that opening a window isn't delayed.
   */
  static paintWaiting(budget = Number.POSITIVE_INFINITY) {
    if (Label.unpainted.size === 0) return;
    for (const label of [...Label.unpainted]) {
      const cost = label.activeInHierarchy ? label.paintWithin(budget) : 0;
      const isDone = !label.activeInHierarchy || label.isPainted;
      budget -= cost;
      if (isDone || cost > 0) Label.unpainted.delete(label);
      // At the end of the queue, so that the other texts are painted before its next part.
      if (!isDone) Label.unpainted.add(label);
    }
  }

  private get neededResolution() {
    let sharpness = Label._resolution;
    for (let node: Node | null = this; node; node = node.parent) sharpness *= node.permanentScale;
    return sharpness;
  }

  private get isPainted() {
    return this.paintedResolution === this.neededResolution && (this.source?.isWhole ?? true);
  }

  private paintWithin(budget: number) {
    const { source, layout } = this;
    const isChanged = this.paintedResolution !== this.neededResolution;
    const cost = paintCostOf(layout);
    // An outdated text is visible.
    const isUrgent = !!source && isChanged;
    if (!isUrgent && budget <= 0) return 0;
    const share = isUrgent ? 1 : Math.min(1, Math.max(budget, LONG_TEXT) / cost);
    if (isChanged) this.paint(share);
    else source?.showMore(Math.ceil(source.pixelHeight * share));
    return cost * share;
  }

  /** Pixels per design unit. If it has changed, visible texts are repainted. */
  static setResolution(resolution: number, scene: Node) {
    Label._resolution = resolution;
    const visit = (node: Node) => {
      if (!node.activeInHierarchy) return;
      if (node instanceof Label) node.onActive(true);
      for (const child of node.children) visit(child);
    };
    visit(scene);
  }
}
