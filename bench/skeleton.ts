/*
 * Times the animation and mesh building of many skeletons per frame and reports it next to a plain
 * matrix loop over the same number of bones. The skeleton, its atlas and its animation are made up
 * in code, so no art files are needed. The setup import stays first because modules run in the
 * order of their imports.
 */
import "../tests/setup";

import { Texture, TextureSource } from "pixi.js";
import { AnimationState } from "../src/engine/skeleton/AnimationState";
import { readSkeleton } from "../src/engine/skeleton/readSkeleton";
import { Skeleton } from "../src/engine/skeleton/Skeleton";
import { SkeletonTriangles } from "../src/engine/skeleton/SkeletonTriangles";
import type { SkeletonFile } from "../src/engine/skeleton/skeletonFormat";
import { bestTimes, type Report } from "./timing";

const FIGURES = 60;
const BONES = 25;
const FRAMES = 100;
const MAX_MILLISECONDS = 3;

/** Script time of the skeletons in a frame of a crowded battle. */
export default async function measure(report: Report) {
  const source = new TextureSource({ width: 512, height: 512 });
  // The key must equal the page name in the first line of `ATLAS`.
  const pages = new Map([["page.png", new Texture({ source })]]);
  const data = readSkeleton({ name: "bench", skeleton: dancer(), atlas: ATLAS, pages })!;
  // The figures share the parsed data, but each has its own pose, animation state and mesh, as
  // separate fighters would.
  const figures = Array.from({ length: FIGURES }, () => {
    const skeleton = new Skeleton(data);
    const state = new AnimationState(skeleton);
    state.setAnimation(0, "dance", true);
    return { skeleton, state, mesh: new SkeletonTriangles() };
  });
  // The state carries over between calls: 100 frames in each of 12 turns make 20 seconds, so the
  // one-second dance has to loop.
  const frame = () => {
    for (const { skeleton, state, mesh } of figures) {
      state.advance(1 / 60);
      mesh.build(skeleton, null);
    }
  };
  // Both times are ms per call, and one call of `frame` covers all figures. The ratio helps to
  // tell a slower engine from a slower machine.
  const [figuresTime, bareTime] = bestTimes(FRAMES, [frame, bareMatrices]);
  const note = `${(figuresTime / bareTime).toFixed(1)} times the bare matrix work`;
  report(`${FIGURES} figures of ${BONES} bones, ms a frame`, figuresTime, MAX_MILLISECONDS, note);
}

const ATLAS = "page.png\nsize:512,512\npart\nbounds:0,0,64,64\n";

function dancer(): SkeletonFile {
  const names = Array.from({ length: BONES }, (_, index) => `bone${index}`);
  const curve = [0.4, 0, 0.6, 1];
  const times = [0, 0.25, 0.5, 0.75, 1];
  const tracks = {
    rotate: times.map((time) => ({ time, value: time * 40, curve })),
    translate: times.map((time) => ({ time, x: time * 4, y: time, curve })),
  };
  // The bones form a binary tree: 1 and 2 hang on 0, 3 and 4 on 1. For bone 0 the index is -1,
  // which gives no parent and makes it the root. Parents come before their children.
  return {
    bones: names.map((name, index) => ({ name, parent: names[(index - 1) >> 1], x: 20, rotation: 10 })),
    slots: names.map((name) => ({ name, bone: name, attachment: "part" })),
    skins: [
      {
        name: "default",
        attachments: Object.fromEntries(names.map((name) => [name, { part: { width: 64, height: 64 } }])),
      },
    ],
    animations: { dance: { bones: Object.fromEntries(names.map((name) => [name, tracks])) } },
  };
}

const matrices = new Float32Array(FIGURES * BONES * 6);

/** The least work that any engine needs, for comparison. */
function bareMatrices() {
  // Starts at the second matrix, because each one is built from the one before it, in a single
  // chain instead of a tree.
  for (let bone = 6; bone < matrices.length; bone += 6) {
    const cos = Math.cos(bone);
    const sin = Math.sin(bone);
    const [a, b, c, d] = [matrices[bone - 6]!, matrices[bone - 5]!, matrices[bone - 4]!, matrices[bone - 3]!];
    matrices[bone] = a * cos + c * sin;
    matrices[bone + 1] = b * cos + d * sin;
    matrices[bone + 2] = c * cos - a * sin;
    matrices[bone + 3] = d * cos - b * sin;
    // Moves the bone 20 along its parent's x axis, the same offset as in `dancer`, and adds the
    // parent's own position.
    matrices[bone + 4] = a * 20 + matrices[bone - 2]!;
    matrices[bone + 5] = b * 20 + matrices[bone - 1]!;
  }
}
