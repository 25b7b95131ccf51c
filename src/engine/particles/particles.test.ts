/*
 * Runs particle systems and a motion streak on nodes, advances them with `Clock.tick`, and
 * compares the bounding boxes of what they draw. `start` puts the node into a layer within a
 * scene, so that movements of the node and of its parent can be told apart. The shared settings
 * have no variance, which makes the results predictable despite the random numbers.
 */
import { Texture, TextureSource } from "pixi.js";
import { expect, test } from "vitest";
import { Clock } from "../Clock";
import { MotionStreak } from "../MotionStreak";
import { Node } from "../Node";
import { ParticleSystem } from "./ParticleSystem";
import { type Flight, type ParticleSettings, PositionType } from "./particleSettings";
import type { TrianglesView } from "./TrianglesView";

/**
 * Twice as high as wide, so that size 10 gives a box of 10 by 20 and a quarter turn shows.
 */
const texture = new Texture({ source: new TextureSource({ width: 10, height: 20 }) });

const flight: Flight = {
  kind: "flight",
  gravity: [0, 0],
  speed: [100, 0],
  radial: [0, 0],
  tangential: [0, 0],
  pointsAhead: false,
};

/** White rectangles that fly to the right. */
const settings: ParticleSettings = {
  total: 5,
  life: [1, 0],
  rate: 10,
  duration: -1,
  blend: "normal",
  startColor: [
    [255, 0],
    [255, 0],
    [255, 0],
    [255, 0],
  ],
  endColor: [
    [255, 0],
    [255, 0],
    [255, 0],
    [0, 0],
  ],
  startSize: [10, 0],
  endSize: [10, 0],
  startSpin: [0, 0],
  endSpin: [0, 0],
  positionType: PositionType.Grouped,
  area: [0, 0],
  angle: [0, 0],
  motion: flight,
};

/**
 * `changes` replaces whole entries, so a case that alters one part of `motion` has to spread
 * `flight` itself.
 */
function start(changes: Partial<ParticleSettings> = {}) {
  const scene = new Node();
  scene.becomeScene();
  const layer = scene.addChild(new Node());
  const node = layer.addChild(new Node());
  const system = node.addComponent(ParticleSystem);
  system.texture = texture;
  system.settings = { ...settings, ...changes };
  return { layer, node, system };
}

/**
 * Bounding box of what a node draws itself, y pointing up: in its own coordinates, or its parent's for a motion streak.
 */
function drawn(node: Node) {
  // Reading `bounds` draws stale triangles first. The view is expected as the first child of the
  // node's view.
  const { minX, minY, maxX, maxY } = (node.view.children[0] as TrianglesView).bounds;
  return [minX, minY, maxX, maxY].map(Math.round);
}

function advance(seconds: number) {
  // The margin absorbs rounding: eight steps of 0.1 add up to slightly less than 0.8, which would
  // cause a ninth tick.
  for (let time = 0; time < seconds - 1e-9; time += 0.1) Clock.tick(0.1);
}

test("particles are created at their rate up to the maximum, and live on after a stop", () => {
  const { system } = start();
  advance(0.3);
  expect(system.count).toBe(3);
  advance(5);
  expect(system.count).toBe(5);
  system.stop();
  // Particles live for 1 second: 0.5 seconds after the stop some are left, after 1.1 seconds none.
  advance(0.5);
  expect(system.isOver).toBe(false);
  advance(0.6);
  expect([system.count, system.isOver]).toEqual([0, true]);

  const short = start({ duration: 0.2 }).system;
  advance(2);
  expect(short.isOver).toBe(true);
});

// The boxes are left, bottom, right, top after 0.5 seconds, half of the particle's life. Flying at
// 100 puts the centre at 50, so the box runs from 45 to 55. Gravity changes the speed before the
// position, so five ticks add up to 1 + 2 + 3 + 4 + 5 = 15 downwards, not 12.5. The orbit has made
// a quarter turn to (0, 50), and growing from 10 to 30 has reached 20.
test.each<[string, Partial<ParticleSettings>, number[]]>([
  ["flies in its direction", {}, [45, -10, 55, 10]],
  ["falls with gravity", { motion: { ...flight, speed: [0, 0], gravity: [0, -100] } }, [-5, -25, 5, -5]],
  [
    "circles around the emitter",
    { motion: { kind: "orbit", startRadius: [50, 0], endRadius: [50, 0], turn: [180, 0] } },
    [-5, 40, 5, 60],
  ],
  ["grows to its end size", { motion: undefined, endSize: [30, 0] }, [-10, -20, 10, 20]],
  ["rotates to its end angle", { motion: undefined, endSpin: [180, 0] }, [-10, -5, 10, 5]],
  [
    "points in its direction of flight",
    { motion: { ...flight, pointsAhead: true }, angle: [90, 0] },
    [-10, 45, 10, 55],
  ],
])("a particle %s", (_name, changes, box) => {
  const { node } = start({ total: 1, ...changes });
  advance(0.5);
  expect(drawn(node)).toEqual(box);
});

// The layer moves by 100 and the node by 40. Free particles make up for both, Relative ones for
// the node's 40, Grouped ones for neither.
test.each([
  [PositionType.Free, -140],
  [PositionType.Relative, -40],
  [PositionType.Grouped, 0],
])("when the emitter moves, particles of position type %s move by %s relative to it", (positionType, x) => {
  const { layer, node } = start({ total: 1, motion: undefined, positionType });
  // A particle must exist, and the node's position be recorded, before anything moves.
  advance(0.2);
  layer.setPosition(100, 0);
  node.setPosition(40, 0);
  advance(0.1);
  expect(drawn(node)).toEqual([x - 5, -10, x + 5, 10]);
});

test("a motion streak follows the path of its node, and fades from the end", () => {
  const { layer } = start();
  const flier = layer.addChild(new Node());
  const streak = flier.addComponent(MotionStreak);
  Object.assign(streak, { texture, width: 10, fadeTime: 0.5, minSeg: 20 });
  advance(0.1);
  expect(drawn(flier)).toEqual([0, 0, 0, 0]);
  for (const x of [30, 60, 90]) {
    flier.setPosition(x, 0);
    advance(0.1);
  }
  // The tail is shrinking: 0.2 of its 0.5 seconds are left.
  expect(drawn(flier)).toEqual([18, -5, 90, 5]);
  flier.angle = 90;
  advance(0.3);
  const [from = 0, , to] = drawn(flier);
  expect(from).toBeGreaterThan(20);
  expect(to).toBe(90);
  // The streak doesn't rotate with its node.
  const corner = layer.view.toLocal({ x: 90, y: 5 }, flier.view.children[0]);
  // The node is turned by 90 degrees, yet the layer's x is kept; just y changes its sign, because
  // it points up in the streak.
  expect([Math.round(corner.x), Math.round(corner.y)]).toEqual([90, -5]);
  advance(0.3);
  // The last move was 0.6 seconds ago, longer than the fade time of 0.5.
  expect(drawn(flier)).toEqual([0, 0, 0, 0]);
});
