/*
 * Creates, moves and draws the particles of a node. Assigning `settings` restarts it; each
 * `update` then shifts the particles against the node's movement, creates new ones, ages all and
 * drops the dead, and marks the view as stale. The view calls `draw` when its mesh is next read.
 * After `stop`, or at the end of the duration, the existing particles live on until `isOver`
 * becomes true.
 */
import { Texture } from "pixi.js";
import { Component } from "../Component";
import type { Point } from "../Node";
import { packColor } from "../packColor";
import { Particle } from "./Particle";
import { type ParticleSettings, PositionType } from "./particleSettings";
import { type Triangles, TrianglesView } from "./TrianglesView";

const ORIGIN: Point = { x: 0, y: 0 };

/** Starts as soon as it has settings. */
export class ParticleSystem extends Component {
  texture: Texture | null = null;

  private _settings: ParticleSettings | null = null;
  private readonly view = new TrianglesView((mesh) => this.draw(mesh));
  private particles: Particle[] = [];
  private isEmitting = false;
  private elapsed = 0;
  /** Particles to create, with the fraction left over from the last frame. */
  private due = 0;
  /** Of the node, in the last frame. */
  private lastPosition?: Point;

  override onLoad() {
    this.node.addContent(this.view);
  }

  override onEnable() {
    // The node may have moved while this was disabled. Without a last position, the next frame
    // doesn't shift the particles by that whole distance.
    this.lastPosition = undefined;
  }

  get settings() {
    return this._settings;
  }
  set settings(settings: ParticleSettings | null) {
    this._settings = settings;
    this.restart();
  }

  restart() {
    this.particles = [];
    this.elapsed = this.due = 0;
    this.isEmitting = !!this._settings;
  }

  stop() {
    this.isEmitting = false;
  }

  get isOver() {
    return !this.isEmitting && this.particles.length === 0;
  }

  get count() {
    return this.particles.length;
  }

  override update(dt: number) {
    const { settings } = this;
    if (!settings || this.isOver) return;
    // Before `emit`, because new particles start at the node's present position and must not be
    // shifted.
    this.leaveBehind(settings.positionType);
    if (this.isEmitting) this.emit(settings, dt);
    this.particles = this.particles.filter((particle) => particle.advance(dt));
    // Also reached in the frame in which the last particle dies, so the view is emptied before
    // `isOver` ends the updates.
    this.view.refresh();
  }

  private emit(settings: ParticleSettings, dt: number) {
    // Capped at the free places, so that a full system saves up no particles. With rate 10 and
    // `dt` 0.25, 2.5 are due: two are created and 0.5 waits.
    this.due = Math.min(this.due + settings.rate * dt, settings.total - this.particles.length);
    for (; this.due >= 1; this.due--) this.particles.push(new Particle(settings));
    this.elapsed += dt;
    // Checked after creating, so a duration of 0 still emits for one frame.
    if (settings.duration >= 0 && this.elapsed >= settings.duration) this.isEmitting = false;
  }

  /** Moves the particles against the node's movement, so that they stay where they are. */
  private leaveBehind(type: PositionType) {
    if (type === PositionType.Grouped) return;
    const space = type === PositionType.Relative ? this.node.parent : null;
    if (this.lastPosition) {
      // The old position in the node's present coordinates: after a move by 40 to the right it is
      // -40, which is what the particles are shifted by.
      const { x, y } = this.node.globalToLocal(this.lastPosition, space);
      // If the node or a parent has scale 0, the coordinates aren't finite.
      const hasMoved = (x !== 0 || y !== 0) && Number.isFinite(x + y);
      for (const particle of hasMoved ? this.particles : []) {
        particle.x += x;
        particle.y += y;
      }
    }
    this.lastPosition = this.node.localToGlobal(ORIGIN, space);
  }

  private draw(mesh: Triangles) {
    const texture = this.texture ?? Texture.EMPTY;
    // Needed without a texture too, since it clears the triangles of the previous draw.
    mesh.start(texture, this.settings?.blend ?? "normal");
    // Half the height per unit of width. A picture of 10 by 20 gives 1, so size 10 reaches 10 up
    // and 10 down.
    const height = texture.height / (texture.width || 1) / 2;
    for (const particle of this.texture ? this.particles : []) {
      const { x, y, size, angle } = particle;
      const color = packColor(particle.color(0), particle.color(1), particle.color(2), particle.color(3));
      const [cos, sin] = [Math.cos(angle) * size, Math.sin(angle) * size];
      const [rightX, rightY, upX, upY] = [cos / 2, sin / 2, -sin * height, cos * height];
      // The corners go from upper left to upper right, lower right and lower left; both triangles
      // share the diagonal from the first to the third.
      const first = mesh.addVertex(x - rightX + upX, y - rightY + upY, 0, 0, color);
      mesh.addVertex(x + rightX + upX, y + rightY + upY, 1, 0, color);
      mesh.addVertex(x + rightX - upX, y + rightY - upY, 1, 1, color);
      mesh.addVertex(x - rightX - upX, y - rightY - upY, 0, 1, color);
      mesh.addTriangle(first, first + 1, first + 2);
      mesh.addTriangle(first, first + 2, first + 3);
    }
  }
}
