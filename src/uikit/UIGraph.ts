/*
 * Draws a rectangle or an ellipse at the object's current size. Changes of colour, shape or size
 * all go through `draw`, which remembers the shape and renders it again. It uses one of two views,
 * each created when first needed and then reused.
 */
import { type Container, Graphics } from "pixi.js";
import { RoundedBox } from "#engine";
import type { ChildData } from "./packageFormat";
import { UIObject } from "./UIObject";

type Shape = NonNullable<ChildData["graph"]>;

/** A simple shape. May be invisible, to mark a position or block touches. */
export class UIGraph extends UIObject {
  private drawing?: Graphics;
  private box?: RoundedBox;
  private shape: Shape = { shape: "rect" };

  get color() {
    return this.shape.fill ?? "#ffffff";
  }
  set color(fill: string) {
    this.draw({ ...this.shape, fill });
  }

  drawRect(lineSize: number, lineColor: string, fill: string, radius = 0) {
    this.draw({ shape: "rect", lineSize, line: lineColor, fill, radius });
  }

  clear() {
    this.draw({ shape: "rect" });
  }

  private draw(shape: Shape) {
    this.shape = shape;
    const { width, height } = this;
    const { fill, line, lineSize = 0, radius = 0 } = shape;
    // Both views are emptied or hidden first, since the new shape may use the other one or none.
    this.drawing?.clear();
    if (this.box) this.box.visible = false;
    // The shape is already stored, so one with no width or height yet appears once a resize calls
    // `draw` again.
    if (!width || !height || (!fill && !lineSize)) return;
    // Only filled, rounded rectangles without a border use the box: radius 8 with `lineSize` 0
    // does, but with `lineSize` 2 it goes to the `Graphics`.
    if (shape.shape === "rect" && radius && fill && !lineSize) return this.drawBox(radius, fill);
    this.drawing ??= this.adding(new Graphics());
    const { drawing } = this;
    if (shape.shape === "ellipse") drawing.ellipse(width / 2, height / 2, width / 2, height / 2);
    else if (radius) drawing.roundRect(0, 0, width, height, radius);
    else drawing.rect(0, 0, width, height);
    if (fill) drawing.fill(fill);
    // Alignment 1 puts the border inside the outline, so that it doesn't extend past the object's
    // width and height.
    if (lineSize && line) drawing.stroke({ color: line, width: lineSize, alignment: 1 });
  }

  private drawBox(radius: number, fill: string) {
    this.box ??= this.adding(new RoundedBox());
    this.box.visible = true;
    this.box.draw(this.width, this.height, radius, fill);
  }

  private adding<View extends Container>(view: View) {
    this.node.addContent(view);
    return view;
  }

  protected override onResize() {
    this.draw(this.shape);
  }

  override setup(data: ChildData) {
    super.setup(data);
    if (data.graph) this.draw(data.graph);
  }

  override dispose() {
    super.dispose();
    // The base class may already have destroyed the views along with the node; those are skipped.
    for (const view of [this.drawing, this.box]) if (!view?.destroyed) view?.destroy();
  }
}
