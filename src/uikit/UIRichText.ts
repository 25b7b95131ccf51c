/*
 * Adds pictures and tappable links to the text layout of `UIText`. After each layout, a loader is
 * put at every gap that the markup has reserved for a picture. Taps are looked up in the same
 * laid-out lines, so both pictures and links depend on the latest layout.
 */
import type { Touch, TouchKind } from "#engine";
import { KitEvent } from "./events";
import { factory } from "./factory";
import { screenPoint } from "./fingers";
import { type MarkedRun, parseMarkup } from "./markup";
import type { UILoader } from "./UILoader";
import { UIText } from "./UIText";

/** Can contain links and pictures. A tap on a link sends an event with the link's target. */
export class UIRichText extends UIText {
  underlineLinks = false;
  /**
   * How pictures in a text are placed. 1: they don't make their line higher; 2: they keep their proportions within the
   * given size.
   */
  isCorrectPos: 0 | 1 | 2 = 0;
  private pictures: UILoader[] = [];

  constructor() {
    super();
    // `UIText` turns touches off, but links need them.
    this.touchable = true;
  }

  protected override runs(): MarkedRun[] {
    const runs = parseMarkup(this.source, this.style, {
      elements: true,
      underlineLinks: this.underlineLinks,
    });
    if (this.isCorrectPos !== 1) return runs;
    // Copies the runs with gaps instead of changing the parsed ones.
    return runs.map((run) => (run.gap ? { ...run, gap: { ...run.gap, mayOverhang: true } } : run));
  }

  protected override arrange() {
    super.arrange();
    this.placePictures();
  }

  private placePictures() {
    // Positions and even the number of pictures may differ after a new layout, so all are made
    // anew.
    for (const picture of this.pictures) picture.dispose();
    this.pictures = [];
    if (!this.isValid) return;
    const top = this.node.textTop;
    for (const { run, x, y } of this.node.layout.lines.flatMap((line) => line.pieces)) {
      const { image, gap } = run as MarkedRun;
      if (!image || !gap) continue;
      const picture = new factory.kinds.loader() as UILoader;
      picture.belong = this.belong;
      picture.fill = this.isCorrectPos === 2 ? "scale" : "scaleFree";
      picture.setShrinkOnly(this.isCorrectPos === 2);
      picture.setAlign("center", "middle");
      picture.touchable = false;
      picture.setSize(gap.width, gap.height);
      // The picture's lower edge lies at the piece's `y`: with `top` 4, `y` 30 and a height of 20,
      // it starts at 14.
      picture.setPosition(x, top + y - gap.height);
      this.node.addChild(picture.node);
      picture.setURL(image.src);
      this.pictures.push(picture);
    }
  }

  linkAt(x: number, y: number) {
    const top = this.node.textTop;
    for (const line of this.node.layout.lines) {
      // The lower border is excluded, so a point between two adjoining lines belongs to the
      // second.
      if (y < top + line.top || y >= top + line.top + line.height) continue;
      return line.pieces.find((piece) => x >= piece.x && x < piece.x + piece.width)?.run.link;
    }
    return undefined;
  }

  override onTouch(kind: TouchKind, touch: Touch) {
    if (kind === "click") {
      const { x, y } = this.globalToLocal(screenPoint(touch));
      const link = this.linkAt(x, y);
      if (link !== undefined) this.emit(KitEvent.Link, link, this.eventOf(KitEvent.Link, touch));
      // A listener of the link event can stop the touch, and then the usual click handling is
      // skipped.
      if (touch.stopped) return;
    }
    super.onTouch(kind, touch);
  }

  override dispose() {
    for (const picture of this.pictures) picture.dispose();
    this.pictures = [];
    super.dispose();
  }
}
