import { Color, type ColorSource, Matrix, Texture } from "pixi.js";
import { Component } from "./Component";
import type { Point } from "./Node";
import { packColor } from "./packColor";
import { type Triangles, TrianglesView } from "./particles/TrianglesView";

interface TrailPoint extends Point {
  /** Unit vector from the next older point to this one. */
  towards: Point;
  /** To the next older point. */
  distance: number;
  /** Seconds until the point is removed. */
  time: number;
}

/** In PixiJS, y points down. */
const UPSIDE_DOWN = new Matrix(1, 0, 0, -1);

/** A fading ribbon along the node's path. */
export class MotionStreak extends Component {
  /** Stretched from head to tail. The texture's upper edge is at the tail. */
  texture: Texture | null = null;
  width = 1;
  /** Seconds after which a part of the ribbon has disappeared. */
  fadeTime = 1;
  /** The path gets a new point each time the node has moved this far, in design units. */
  minSeg = 1;
  color: ColorSource = 0xffffff;

  private readonly view = new TrianglesView((mesh) => this.draw(mesh));
  /** From head to tail: none, or at least two. */
  private points: TrailPoint[] = [];
  private last?: Point;
  /** Seconds in which the end of the tail moves to the next point, so that the tail shrinks smoothly. */
  private tailTime = 0;

  override onLoad() {
    this.node.addContent(this.view);
  }

  override onEnable() {
    this.reset();
  }

  /** Call it when the node has jumped to another position. */
  reset() {
    this.points = [];
    this.last = undefined;
    this.view.refresh();
  }

  override lateUpdate(dt: number) {
    const { x, y } = this.node;
    const { last } = this;
    if (last && (last.x !== x || last.y !== y)) this.moveHead({ x, y }, last, dt);
    this.last = { x, y };
    if (this.points.length === 0) return;
    this.age(dt);
    this.undoNodeTransform();
    this.view.refresh();
  }

  private moveHead({ x, y }: Point, last: Point, dt: number) {
    const { points, fadeTime } = this;
    if (points.length === 0) {
      for (let end = 0; end < 2; end++)
        points.push({ x: last.x, y: last.y, distance: 0, towards: { x: 0, y: 0 }, time: fadeTime });
      this.tailTime = fadeTime;
    }
    const [head, second] = points as [TrailPoint, TrailPoint];
    const distance = Math.hypot(x - second.x, y - second.y);
    const towards = distance ? { x: (x - second.x) / distance, y: (y - second.y) / distance } : head.towards;
    const time = fadeTime + dt;
    points[0] = { x, y, distance, towards, time };
    if (points.length === 2) second.towards = towards;
    if (distance >= this.minSeg) points.unshift({ x, y, distance, towards, time });
  }

  private age(dt: number) {
    const { points } = this;
    for (const point of points) point.time -= dt;
    while (points.length > 0 && points.at(-1)!.time <= 0) {
      points.pop();
      this.tailTime = points.at(-1)?.time ?? 0;
    }
    if (points.length < 2) points.length = 0;
    else if (points.length > 2) this.shortenTail(points.at(-1)!, points.at(-2)!);
    else this.tailTime = points[1]!.time;
  }

  private shortenTail(tail: TrailPoint, next: TrailPoint) {
    const share = tail.time / this.tailTime;
    if (share > 1) return;
    tail.x = next.x - next.distance * next.towards.x * share;
    tail.y = next.y - next.distance * next.towards.y * share;
  }

  private draw(mesh: Triangles) {
    const { red, green, blue, alpha } = Color.shared.setValue(this.color);
    mesh.start(this.texture ?? Texture.EMPTY, "normal");
    for (const { x, y, towards, time } of this.texture ? this.points : []) {
      const left = Math.min(time / this.fadeTime, 1);
      const color = packColor(red, green, blue, alpha * left);
      const [sideX, sideY] = [(-towards.y * this.width) / 2, (towards.x * this.width) / 2];
      mesh.addVertex(x + sideX, y + sideY, 1, left, color);
      const vertex = mesh.addVertex(x - sideX, y - sideY, 0, left, color);
      if (vertex < 3) continue;
      mesh.addTriangle(vertex - 3, vertex - 2, vertex - 1);
      mesh.addTriangle(vertex - 2, vertex - 1, vertex);
    }
  }

  /** The ribbon's vertices are in the coordinates of the node's parent. */
  private undoNodeTransform() {
    const { view } = this.node;
    view.updateLocalTransform();
    this.view.setFromMatrix(view.localTransform.clone().invert().append(UPSIDE_DOWN));
  }
}
