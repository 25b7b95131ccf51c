import { Graphics } from "pixi.js";
import type { ChildData } from "./format";
import { UIObject } from "./UIObject";

type Shape = NonNullable<ChildData["graph"]>;

/** A plain shape, also an invisible one that marks a place or stops touches. */
export class UIGraph extends UIObject {
  private readonly drawing = new Graphics();
  private shape: Shape = { shape: "rect" };

  constructor() {
    super();
    this.node.addContent(this.drawing);
  }

  get color() {
    return this.shape.fill ?? "#ffffff";
  }
  set color(fill: string) {
    this.draw({ ...this.shape, fill });
  }

  drawRect(lineSize: number, line: string, fill: string, radius = 0) {
    this.draw({ shape: "rect", lineSize, line, fill, radius });
  }

  drawEllipse(lineSize: number, line: string, fill: string) {
    this.draw({ shape: "ellipse", lineSize, line, fill });
  }

  clear() {
    this.draw({ shape: "rect" });
  }

  private draw(shape: Shape) {
    this.shape = shape;
    const { drawing, width, height } = this;
    drawing.clear();
    const { fill, line, lineSize = 0, radius = 0 } = shape;
    if (!width || !height || (!fill && !lineSize)) return;
    if (shape.shape === "ellipse") drawing.ellipse(width / 2, height / 2, width / 2, height / 2);
    else if (radius) drawing.roundRect(0, 0, width, height, radius);
    else drawing.rect(0, 0, width, height);
    if (fill) drawing.fill(fill);
    if (lineSize && line) drawing.stroke({ color: line, width: lineSize, alignment: 1 });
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
    if (!this.drawing.destroyed) this.drawing.destroy();
  }
}
