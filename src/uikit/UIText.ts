/*
 * Shows text in a `Label` and fits the object's size to it. Source, style and box are the whole
 * input: a change to one of them leads to `arrange`, which turns the source into runs, hands them
 * to the node and takes over its size as `autoSize` demands. Subclasses adapt this by overriding
 * `runs` or `arrange`. `setup` fills in all three before it arranges once.
 */
import { defaultStyle, Label, type LabelBox, type TextStyle } from "#engine";
import { type MarkedRun, parseMarkup } from "./markup";
import type { ChildData } from "./packageFormat";
import { UIObject } from "./UIObject";

/** Supports tags in brackets, such as `[color=#…]` and `[size=…]`; `UIRichText` supports more. */
export class UIText extends UIObject {
  /** While a screen is built for the first time, its texts are added here, to be shown over several frames. */
  static deferredTexts: UIText[] | null = null;

  /**
   * Only narrows the type. A real field could be reset to undefined after the parent's constructor
   * has assigned it.
   */
  declare readonly node: Label;
  protected source = "";
  protected style: TextStyle = defaultStyle;
  protected box: LabelBox = { autoSize: "both", align: "left", valign: "top" };

  constructor() {
    super();
    this.touchable = false;
  }

  protected override createNode() {
    return new Label();
  }

  override get text() {
    return this.source;
  }
  override set text(value: string) {
    // Callers may pass anything through `setText`: null and undefined become an empty text, the
    // number 0 becomes "0".
    const text = value === undefined || value === null ? "" : String(value);
    if (text === this.source) return;
    this.source = text;
    this.arrange();
  }

  get color() {
    return this.style.color;
  }
  set color(color: string) {
    if (color !== this.color) this.restyle({ color });
  }

  get fontSize() {
    return this.style.size;
  }
  set fontSize(size: number) {
    if (size !== this.fontSize) this.restyle({ size });
  }

  get stroke() {
    return this.style.stroke?.[1] ?? 0;
  }
  /**
   * Color and width are stored as a pair, so setting one fills in the other from its getter: the
   * default color here, or width 0 if only the color is set.
   */
  set stroke(width: number) {
    this.restyle({ stroke: [this.strokeColor, width] });
  }

  get strokeColor() {
    return this.style.stroke?.[0] ?? "#2A1A1C";
  }
  set strokeColor(color: string) {
    this.restyle({ stroke: [color, this.stroke] });
  }

  get align() {
    return this.box.align;
  }
  set align(align: LabelBox["align"]) {
    this.rebox({ align });
  }

  get valign() {
    return this.box.valign;
  }

  get autoSize() {
    return this.box.autoSize;
  }
  set autoSize(autoSize: LabelBox["autoSize"]) {
    this.rebox({ autoSize });
  }

  get singleLine() {
    return this.box.singleLine ?? false;
  }
  set singleLine(singleLine: boolean) {
    this.rebox({ singleLine });
  }

  get clips() {
    return this.box.clips ?? false;
  }
  set clips(clips: boolean) {
    this.rebox({ clips });
  }

  /** Size of the text itself, whatever the size of its box. */
  get textWidth() {
    return this.node.layout.width;
  }
  get textHeight() {
    return this.node.layout.height;
  }

  private restyle(style: Partial<TextStyle>) {
    // Makes a new object, because the style may still be the shared `defaultStyle`.
    this.style = { ...this.style, ...style };
    this.arrange();
  }

  private rebox(box: Partial<LabelBox>) {
    this.box = { ...this.box, ...box };
    this.arrange();
  }

  protected runs(): MarkedRun[] {
    return parseMarkup(this.source, this.style);
  }

  protected arrange() {
    if (!this.isValid) return;
    this.node.setRuns(this.runs(), this.box);
    const { autoSize } = this.box;
    if (autoSize === "both") this.setSize(this.node.width, this.node.height);
    else if (autoSize === "height") this.setSize(this.width, this.node.height);
  }

  /**
   * With a fixed width, the height depends on where lines break, so a new width needs a new
   * layout. The other modes don't.
   */
  protected override onResize(widthBefore: number) {
    if (this.box.autoSize === "height" && widthBefore !== this.width) this.arrange();
  }

  override setup(data: ChildData) {
    // Before the text, because a text with a fixed width would be laid out twice otherwise.
    super.setup(data);
    const { text: design } = data;
    if (design) {
      const {
        size,
        color,
        ground: backgroundColor,
        weight = 700,
        italic = false,
        underline = false,
        stroke,
      } = design;
      // Replaces the whole style: what the design leaves out gets the defaults above, not the
      // earlier values.
      this.style = { size, color, backgroundColor, weight, italic, underline, stroke };
      const { autoSize = "both", align = "left", valign = "top", lineHeight, singleLine } = design;
      this.box = { autoSize, align, valign, lineHeight, singleLine };
      this.source = design.text ?? "";
    }
    this.arrange();
    this.defer();
  }

  /**
   * Does nothing unless a list is being collected. Texts that aren't visible are left out, and
   * queued ones are hidden under a reason of their own.
   */
  defer() {
    if (!UIText.deferredTexts || !this.visible) return;
    this.hideBy("deferral", true);
    UIText.deferredTexts.push(this);
  }

  setText(value: unknown) {
    this.text = value as string;
  }
  getText() {
    return this.text;
  }
  setColor(value: string) {
    this.color = value;
  }
  /** @published */
  getColor() {
    return this.color;
  }
  /** @published */
  setFontSize(value: number) {
    this.fontSize = value;
  }
  /** @published */
  getFontSize() {
    return this.fontSize;
  }
  /** @published */
  getTextSize() {
    return { width: this.textWidth, height: this.textHeight };
  }
}
