import { Texture } from "pixi.js";
import { Node } from "../Node";
import { PictureView } from "../pixiViews";
import { freeTexture } from "../textures";
import { drawLetters, outlineWidthOf, paintCostOf } from "./drawLetters";
import { type LayoutOptions, layoutText, type TextLayout, type TextRun, type TextStyle } from "./layout";
import { type Painting, TextTextureSource } from "./TextTextureSource";

export type AutoSize = "none" | "both" | "height" | "shrink";

export interface LabelBox {
  /** none: fixed box; both: as large as the text; height: fixed width; shrink: smaller letters until it fits. */
  autoSize: AutoSize;
  align: "left" | "center" | "right";
  valign: "top" | "middle" | "bottom";
  lineHeight?: number;
  singleLine?: boolean;
  /** What doesn't fit into the box is cut off; the text's beginning stays in sight. */
  clips?: boolean;
}

export const defaultStyle: TextStyle = {
  size: 22,
  color: "#2A1A1C",
  weight: 700,
  italic: false,
  underline: false,
};

/** Pixels on a side that every graphics card takes. */
const LARGEST_TEXTURE = 4096;
/** A new text of more letters than this may come in parts. */
const LONG_TEXT = 50;

/**
 * Text in one or many styles. Its size is known as soon as the text is set; the letters are painted
 * before the next frame is drawn, and only while someone can see them.
 */
export class Label extends Node {
  private static readonly waiting = new Set<Label>();
  private static _resolution = 2;

  declare readonly view: PictureView & { node: Node };
  private laidOut: TextLayout | undefined = undefined;
  private runs: readonly TextRun[] = [];
  private box: LabelBox = { autoSize: "both", align: "left", valign: "top" };
  private source?: TextTextureSource;
  /** Where the texture lies, from the text's own upper left corner. */
  private painted = { x: 0, y: 0, width: 0, height: 0 };
  /** Pixels per unit of what is painted; 0 once the text has changed. */
  private sharpness = 0;

  constructor(name = "") {
    super(name, new PictureView() as PictureView & { node: Node });
    this.view.roundPixels = true;
  }

  setRuns(runs: readonly TextRun[], box: Partial<LabelBox> = {}) {
    this.runs = runs;
    this.box = { ...this.box, ...box };
    this.arrange();
  }

  setText(text: string, style: Partial<TextStyle> = {}, box: Partial<LabelBox> = {}) {
    this.setRuns(text ? [{ text, style: { ...defaultStyle, ...style } }] : [], box);
  }

  /** How far the text is moved down in a box that is higher than it. */
  get textTop() {
    const { valign, clips } = this.box;
    const room = this._height - this.layout.height;
    if (clips && room < 0) return 0;
    return valign === "top" ? 0 : valign === "middle" ? room / 2 : room;
  }

  protected override onResize() {
    if (this.box.autoSize === "both") this.placeLetters();
    else this.arrange();
  }

  /** In a box of a fixed size the text is laid out only when somebody asks, however often it has changed. */
  get layout() {
    return (this.laidOut ??= this.layOut());
  }

  private arrange() {
    const { autoSize } = this.box;
    this.laidOut = undefined;
    if (autoSize === "both") this.setOwnSize(this.layout.width, this.layout.height);
    if (autoSize === "height") this.setOwnSize(this._width, this.layout.height);
    this.sharpness = 0;
    if (this.activeInHierarchy) Label.waiting.add(this);
  }

  private setOwnSize(width: number, height: number) {
    // Sizes that the text itself decides must not start a new layout.
    const { autoSize } = this.box;
    this.box.autoSize = "both";
    this.setSize(width, height);
    this.box.autoSize = autoSize;
  }

  private layOut() {
    const { autoSize, align, lineHeight, singleLine } = this.box;
    const width = autoSize === "both" ? undefined : this._width;
    const options: LayoutOptions = { align, lineHeight, singleLine, width };
    let layout = layoutText(this.runs, options);
    for (let share = 0.95; autoSize === "shrink" && share > 0.4 && !this.holds(layout); share -= 0.05) {
      const smaller = this.runs.map((run) => ({
        ...run,
        style: { ...run.style, size: Math.floor(run.style.size * share) },
      }));
      layout = layoutText(smaller, options);
    }
    return layout;
  }

  private holds({ width, height }: TextLayout) {
    return height <= this._height + 0.5 && width <= this._width + 0.5;
  }

  /** With less than the whole `share` only its upper part shows. */
  private paint(share: number) {
    const { layout, view } = this;
    const { lines, width, height } = layout;
    this.sharpness = this.needed;
    if (width === 0 || height === 0) {
      this.painted = { x: 0, y: 0, width: 0, height: 0 };
      return this.placeLetters();
    }
    const edge = outlineWidthOf(layout);
    const left = Math.min(...lines.filter((line) => line.pieces.length).map((line) => line.pieces[0]!.x));
    const longest = Math.max(width, height) + 2 * edge + 2;
    const resolution = Math.min(this.sharpness, LARGEST_TEXTURE / longest);
    const x = Math.floor((left - edge) * resolution);
    const y = Math.floor(-edge * resolution);
    // Texts that count grow and shrink by a hair.
    const columns = Math.ceil(((left + width + edge) * resolution - x) / 16) * 16;
    const rows = Math.ceil((height + edge) * resolution) - y;
    const clip = this.box.clips && ([0, -this.textTop, this._width, this._height] as const);
    const source = this.source ?? new TextTextureSource();
    const painting: Painting = (context, from, to) => {
      context.transform(resolution, 0, 0, resolution, -x, -y);
      if (clip) {
        context.beginPath();
        context.rect(...clip);
        context.clip();
      }
      const [top, bottom] = [(from + y) / resolution - edge, (to + y) / resolution + edge];
      const near = lines.filter((line) => line.top <= bottom && line.top + line.height >= top);
      drawLetters(context, near, resolution);
    };
    source.repaint(columns, rows, painting, Math.ceil(rows * share));
    if (!this.source) view.texture = new Texture({ source });
    this.source = source;
    this.painted = {
      x: x / resolution,
      y: y / resolution,
      width: columns / resolution,
      height: rows / resolution,
    };
    this.placeLetters();
  }

  private placeLetters() {
    const { view, painted, _anchorX: anchorX, _anchorY: anchorY } = this;
    const { x, y, width, height } = painted;
    if (width && height)
      view.anchor.set(
        (anchorX * this._width - x) / width,
        ((1 - anchorY) * this._height - this.textTop - y) / height,
      );
    view.setDisplaySize(width, height);
  }

  protected override onActive(active: boolean) {
    if (active && !this.isPainted) Label.waiting.add(this);
  }

  protected override destroyView() {
    Label.waiting.delete(this);
    if (this.source) freeTexture(this.view.texture);
    this.source = undefined;
    super.destroyView();
  }

  /**
   * Paints what has changed and can be seen. The stage calls it before it draws. Of texts that have never shown it
   * paints about so many letters, and the others the next time: a new window gets them while it comes in.
   */
  static paintWaiting(ration = Number.POSITIVE_INFINITY) {
    if (Label.waiting.size === 0) return;
    for (const label of [...Label.waiting]) {
      const effort = label.activeInHierarchy ? label.paintWithin(ration) : 0;
      const isDone = !label.activeInHierarchy || label.isPainted;
      ration -= effort;
      if (isDone || effort > 0) Label.waiting.delete(label);
      // A long text lets the others go before its next band.
      if (!isDone) Label.waiting.add(label);
    }
  }

  /** The sharpness with which it has to be painted where it stands. */
  private get needed() {
    let sharpness = Label._resolution;
    for (let node: Node | null = this; node; node = node.parent) sharpness *= node.permanentScale;
    return sharpness;
  }

  private get isPainted() {
    return this.sharpness === this.needed && (this.source?.isWhole ?? true);
  }

  /** The answer is how many letters it took. */
  private paintWithin(ration: number) {
    const { source, layout } = this;
    const isChanged = this.sharpness !== this.needed;
    const effort = paintCostOf(layout);
    // What shows already never lags.
    const isUrgent = !!source && isChanged;
    if (!isUrgent && ration <= 0) return 0;
    const share = isUrgent ? 1 : Math.min(1, Math.max(ration, LONG_TEXT) / effort);
    if (isChanged) this.paint(share);
    else source?.showMore(Math.ceil(source.pixelHeight * share));
    return effort * share;
  }

  /** The screen shows this many pixels per unit: letters are painted anew, as sharp as it can show them. */
  static sharpen(resolution: number, scene: Node) {
    Label._resolution = resolution;
    const visit = (node: Node) => {
      if (!node.activeInHierarchy) return;
      if (node instanceof Label) node.onActive(true);
      for (const child of node.children) visit(child);
    };
    visit(scene);
  }
}
