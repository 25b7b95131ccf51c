/*
 * Writes a small skeleton, its atlas and a placeholder picture for tests. Each animation lasts
 * until its last key: 1 second for "stand", 0.5 for "run". The scale of "hip" doubles the offset
 * of "position", which therefore rests at x 10, y 100.
 */
import type { SkeletonFile } from "#engine";
import type { Output } from "../../../tools/content/Output";

const ATLAS = "figure.png\nsize: 64,64\nhand\nbounds: 0,0,10,10\n";

/** A character with a weapon. It can also be a mount: a rider follows its bone "position". */
const FIGURE: SkeletonFile = {
  bones: [
    { name: "root" },
    { name: "hip", parent: "root", y: 100, scaleX: 2 },
    { name: "position", parent: "hip", x: 5 },
    { name: "wings", parent: "hip", x: -10, y: 20 },
    { name: "anqi", parent: "hip", x: 10 },
  ],
  slots: [{ name: "wuqi", bone: "hip", attachment: "hand" }],
  skins: [
    { name: "default", attachments: { wuqi: { hand: { width: 10, height: 10 } } } },
    { name: "kong", attachments: {} },
  ],
  animations: {
    stand: { bones: { hip: { translate: [{ time: 1 }] } } },
    run: { bones: { hip: { translate: [{ time: 0.5 }] } } },
    attack: { bones: { hip: { translate: [{ time: 0.5 }] } }, events: [{ time: 0.25, name: "stack_key" }] },
    animation: { bones: { hip: { translate: [{ time: 1 }] } } },
  },
};

export function addFigures(output: Output, ...paths: string[]) {
  for (const [n, path] of paths.entries()) {
    const folder = path.slice(0, path.lastIndexOf("/") + 1);
    output.add(`${path}.atlas`, ATLAS);
    // Spaces after the JSON don't change its meaning, but make the files of one call differ: none
    // for the first path, one for the second.
    output.add(`${path}.skel`, JSON.stringify(FIGURE) + " ".repeat(n));
    output.add(`${folder}figure.png`, "picture");
  }
}
