import { CanvasSource, Rectangle, Texture } from "pixi.js";
import { context2d, createCanvas } from "../canvas";
import { Node } from "../Node";
import { PictureView } from "../views";
import { fontOf, type Layout, type LayoutOptions, layoutText, type Run, type TextStyle } from "./layout";

export type AutoSize = "none" | "both" | "height" | "shrink";

export interface LabelBox {
  /** none: fixed box; both: as large as the text; height: fixed width; shrink: smaller letters until it fits. */
  autoSize: AutoSize;
  align: "left" | "center" | "right";
  valign: "top" | "middle" | "bottom";
  lineHeight?: number;
  singleLine?: boolean;
}

export const defaultStyle: TextStyle = {
  size: 22,
  color: "#2A1A1C",
  weight: 700,
  italic: false,
  underline: false,
  letterSpacing: 0,
};

/**
 * Text in one or many styles. Its size is known as soon as the text is set; the letters are painted
 * before the next frame is drawn, and only while someone can see them.
 */
export class Label extends Node {
  /** Pixels per unit, so that letters are as sharp as the screen. */
  static resolution = 2;
  private static readonly waiting = new Set<Label>();

  declare readonly view: PictureView & { node: Node };
  layout: Layout = { lines: [], width: 0, height: 0 };
  private runs: readonly Run[] = [];
  private box: LabelBox = { autoSize: "both", align: "left", valign: "top" };
  private painted?: { texture: Texture; resolution: number };

  constructor(name = "") {
    super(name, new PictureView() as PictureView & { node: Node });
  }

  setRuns(runs: readonly Run[], box: Partial<LabelBox> = {}) {
    this.runs = runs;
    this.box = { ...this.box, ...box };
    this.arrange();
  }

  setText(text: string, style: Partial<TextStyle> = {}, box: Partial<LabelBox> = {}) {
    this.setRuns(text ? [{ text, style: { ...defaultStyle, ...style } }] : [], box);
  }

  /** How far the text is moved down in a box that is higher than it. */
  get textTop() {
    const { valign } = this.box;
    const room = this._height - this.layout.height;
    return valign === "top" ? 0 : valign === "middle" ? room / 2 : room;
  }

  protected override onResize() {
    if (this.box.autoSize === "both") return;
    this.arrange();
  }

  private arrange() {
    const { autoSize, align, lineHeight, singleLine } = this.box;
    const options: LayoutOptions = {
      align,
      lineHeight,
      singleLine,
      width: autoSize === "both" ? undefined : this._width,
    };
    this.layout = layoutText(this.runs, options);
    if (autoSize === "shrink") this.shrink(options);
    if (autoSize === "both") this.setOwnSize(this.layout.width, this.layout.height);
    if (autoSize === "height") this.setOwnSize(this._width, this.layout.height);
    Label.waiting.add(this);
  }

  private setOwnSize(width: number, height: number) {
    // Sizes that the text itself decides must not start a new layout.
    const { autoSize } = this.box;
    this.box.autoSize = "both";
    this.setSize(width, height);
    this.box.autoSize = autoSize;
  }

  private shrink(options: LayoutOptions) {
    const fits = () => this.layout.height <= this._height + 0.5 && this.layout.width <= this._width + 0.5;
    for (let share = 0.95; share > 0.4 && !fits(); share -= 0.05) {
      const smaller = this.runs.map((run) => ({
        ...run,
        style: { ...run.style, size: Math.floor(run.style.size * share) },
      }));
      this.layout = layoutText(smaller, options);
    }
  }

  private paint() {
    this.unpaint();
    const { lines, width, height } = this.layout;
    if (width === 0 || height === 0) return;
    const edge = Math.max(0, ...this.runs.map((run) => run.style.stroke?.[1] ?? 0)) + 1;
    const left = Math.min(...lines.filter((line) => line.pieces.length).map((line) => line.pieces[0]!.x));
    const { resolution } = Label;
    const canvas = createCanvas(
      Math.ceil((width + 2 * edge) * resolution),
      Math.ceil((height + 2 * edge) * resolution),
    );
    const context = context2d(canvas);
    context.scale(resolution, resolution);
    context.translate(edge - left, edge);
    context.lineJoin = "round";
    const pieces = lines.flatMap((line) => line.pieces).filter(({ run }) => !run.gap);
    for (const { run, text, x, y } of pieces) {
      const { stroke, letterSpacing } = run.style;
      if (!stroke?.[1]) continue;
      context.font = fontOf(run.style);
      context.letterSpacing = `${letterSpacing}px`;
      context.globalAlpha = run.alpha ?? 1;
      [context.strokeStyle, context.lineWidth] = stroke;
      context.strokeText(text, x, y);
    }
    for (const { run, text, x, y, width } of pieces) {
      const { color, size, underline, letterSpacing } = run.style;
      context.font = fontOf(run.style);
      context.letterSpacing = `${letterSpacing}px`;
      context.globalAlpha = run.alpha ?? 1;
      context.fillStyle = color;
      context.fillText(text, x, y);
      if (underline) context.fillRect(x, y + size * 0.12, width, Math.max(1, size / 14));
    }
    const source = new CanvasSource({
      resource: canvas as HTMLCanvasElement,
      alphaMode: "premultiply-alpha-on-upload",
    });
    const size = { width: canvas.width / resolution, height: canvas.height / resolution };
    const texture = new Texture({ source, orig: new Rectangle(0, 0, size.width, size.height) });
    this.painted = { texture, resolution };
    const { view } = this;
    view.texture = texture;
    view.anchor.set(
      (this._anchorX * this._width - left + edge) / size.width,
      ((1 - this._anchorY) * this._height - this.textTop + edge) / size.height,
    );
    view.setDisplaySize(size.width, size.height);
  }

  private unpaint() {
    if (!this.painted) return;
    this.view.texture = Texture.EMPTY;
    this.view.setDisplaySize(0, 0);
    this.painted.texture.destroy(true);
    this.painted = undefined;
  }

  protected override destroyView() {
    Label.waiting.delete(this);
    this.unpaint();
    super.destroyView();
  }

  /** Paints what has changed and can be seen. The stage calls it before it draws. */
  static paintWaiting() {
    for (const label of Label.waiting) {
      if (!label.activeInHierarchy) continue;
      Label.waiting.delete(label);
      label.paint();
    }
  }

  /** After the screen's size has changed: every text in sight gets its letters anew. */
  static repaintAll(top: Node) {
    if (top instanceof Label && top.painted && top.painted.resolution !== Label.resolution)
      Label.waiting.add(top);
    for (const child of top.children) Label.repaintAll(child);
  }
}
