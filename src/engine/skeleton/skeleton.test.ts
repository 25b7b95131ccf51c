/*
 * Tests skeletons from their files to the finished triangles. Most tests load a small skeleton
 * into a component, start an animation, let time pass and compare bones, slots, events or vertices
 * with numbers that can be worked out by hand. Time passes in two ways: ticks of the clock reach
 * the component through its scene, while advance moves it directly. Some tests skip the component
 * and build a skeleton or its triangles themselves.
 */
import { Texture, TextureSource } from "pixi.js";
import { beforeEach, expect, test, vi } from "vitest";
import { Clock } from "../Clock";
import { Node } from "../Node";
import { readSkeleton } from "./readSkeleton";
import { Skeleton } from "./Skeleton";
import { SkeletonComponent } from "./SkeletonComponent";
import { COLOR_SIZE } from "./SkeletonData";
import { SkeletonTriangles } from "./SkeletonTriangles";
import type { SkeletonFile } from "./skeletonFormat";

/**
 * With 100 pixels on each side, texture coordinates are hundredths of the pixel positions in the
 * atlas.
 */
const page = () => new Texture({ source: new TextureSource({ width: 100, height: 100 }) });
/**
 * The hand fills its whole picture. The face was cut from 20 by 40 to 10 by 30 pixels, with 5
 * removed on the left and none at the bottom, and lies on its side.
 */
const ATLAS = `
page.png
size:100,100
filter:Linear,Linear
hand
bounds:0,0,20,10
face
bounds:50,0,10,30
offsets:5,0,20,40
rotate:90
`;

/** The arm points up, from (10, 0) to the hand at (10, 10). */
const ARM: SkeletonFile = {
  bones: [
    { name: "root" },
    { name: "arm", parent: "root", x: 10, rotation: 90 },
    { name: "hand", parent: "arm", x: 10 },
  ],
  slots: [
    { name: "behind", bone: "root" },
    { name: "hand", bone: "hand", attachment: "hand" },
    { name: "face", bone: "root", attachment: "face" },
  ],
  skins: [
    {
      name: "default",
      attachments: {
        hand: { hand: { width: 20, height: 10 }, fist: { path: "hand", width: 10, height: 10 } },
        face: { face: { width: 20, height: 40 } },
      },
    },
    { name: "empty" },
    { name: "strong", attachments: { hand: { hand: { width: 40, height: 20 } } } },
  ],
  animations: {
    wave: {
      bones: { arm: { rotate: [{ value: 0 }, { time: 1, value: -90 }] } },
      events: [{ name: "start" }, { time: 0.5, name: "blow", int: 7 }],
    },
    grip: {
      slots: {
        hand: {
          attachment: [
            { time: 0.5, name: "fist" },
            { time: 1, name: null },
          ],
        },
      },
    },
  },
};

const read = (skeleton: SkeletonFile, atlas = ATLAS) =>
  readSkeleton({ name: "test", skeleton, atlas, pages: new Map([["page.png", page()]]) });

/**
 * Builds the triangles of all slots or of one. The other slots are hidden by an alpha of 0, which
 * leaves out their pictures but keeps clipping polygons working. The colours are restored
 * afterwards, so the skeleton is unchanged for the rest of the test.
 */
function meshOf(skeleton: Skeleton, onlySlot?: number) {
  const mesh = new SkeletonTriangles();
  const { colors } = skeleton;
  const before = colors.slice();
  for (const slot of skeleton.order)
    if (onlySlot !== undefined && slot !== onlySlot) colors[slot * COLOR_SIZE + 3] = 0;
  mesh.build(skeleton, null);
  colors.set(before);
  return mesh;
}
/**
 * Adding 0 turns -0 into 0, because toEqual treats the two as different.
 */
const rounded = (numbers: ArrayLike<number>, from = 0, to = numbers.length) =>
  Array.from(numbers)
    .slice(from, to)
    .map((number) => Math.round(number * 1000) / 1000 + 0);

let scene: Node;
let figure: SkeletonComponent;
// The figure hangs in an active scene, otherwise the clock's ticks wouldn't reach it.
beforeEach(() => {
  vi.restoreAllMocks();
  scene = new Node("scene");
  scene.becomeScene();
  figure = scene.addChild(new Node("figure")).addComponent(SkeletonComponent);
  figure.data = read(ARM);
});

test("child bones and attached nodes follow the rotation of their bone", () => {
  const hand = figure.findBone("hand")!;
  const follower = figure.nodeOnBone("hand")!;
  // The arm starts at (10, 0) and points up, so the hand, 10 further along it, is at (10, 10).
  expect([hand.worldX, hand.worldY].map(Math.round)).toEqual([10, 10]);
  figure.setAnimation(0, "wave", false);
  Clock.tick(0.25);
  Clock.tick(0.25);
  // After half of the one-second wave the arm has turned from 90 to 45 degrees, and the hand is 10
  // away diagonally.
  const diagonal = 10 * Math.SQRT1_2;
  expect(hand.worldX).toBeCloseTo(10 + diagonal);
  expect(hand.worldY).toBeCloseTo(diagonal);
  expect(follower.position.x).toBeCloseTo(10 + diagonal);
  expect(follower.angle).toBeCloseTo(45);
  expect(figure.nodeOnBone("hand")).toBe(follower);
  expect(figure.nodeOnBone("nothing")).toBeNull();
});

test("reading one bone early in a frame doesn't leave the others in an old pose", () => {
  // A node on the arm makes the skeleton compute the arm's matrix early, before that of the hand.
  figure.nodeOnBone("arm");
  figure.setAnimation(0, "wave", false);
  figure.advance(0.5);
  expect(figure.findBone("hand")!.worldY).toBeCloseTo(10 * Math.SQRT1_2);
  figure.advance(0.5);
  // Six numbers for each bone, with the position in the last two. The hand is bone 2, so its
  // position starts at 2 * 6 + 4 = 16. At the end of the wave the arm lies flat and the hand is at
  // (20, 0).
  expect(rounded(figure.skeleton!.matrices(), 16)).toEqual([20, 0]);
});

test.each([
  ["normal", [-3, 0]],
  ["onlyTranslation", [0, 1]],
  ["noRotationOrReflection", [0, 3]],
  ["noScale", [-1, 0]],
] as const)(
  "a bone that inherits %s has the same position, but transforms its children differently",
  (inherit, child) => {
    const bones = [
      { name: "root", rotation: 90, scaleX: 2, scaleY: 3 },
      { name: "joint", parent: "root", y: -10, inherit },
      { name: "end", parent: "joint", y: 1 },
    ];
    // The joint's y of -10 is scaled by 3 and turned by 90 degrees, which gives (30, 0) in all
    // four cases. The end is 1 above the joint: turned and scaled it is at (-3, 0), with neither
    // at (0, 1), only scaled at (0, 3) and only turned at (-1, 0).
    const skeleton = new Skeleton(read({ bones })!);
    const [joint, end] = ["joint", "end"].map((name) => skeleton.findBone(name)!);
    expect(rounded([joint!.worldX, joint!.worldY])).toEqual([30, 0]);
    expect(rounded([end!.worldX - joint!.worldX, end!.worldY - joint!.worldY])).toEqual(child);
  },
);

// A shear of 45 degrees turns an axis without changing its length, so a child 10 along it ends up
// at 7.071 in both directions.
test("shearing a bone tilts one of its axes and keeps the other", () => {
  const places = [{ shearX: 45 }, { shearY: 45 }].map((shear) => {
    const bones = [
      { name: "root", ...shear },
      { name: "right", parent: "root", x: 10 },
      { name: "up", parent: "root", y: 10 },
    ];
    const skeleton = new Skeleton(read({ bones })!);
    return ["right", "up"]
      .map((name) => skeleton.findBone(name)!)
      .map(({ worldX, worldY }) => rounded([worldX, worldY]));
  });
  expect(places).toEqual([
    [
      [7.071, 7.071],
      [0, 10],
    ],
    [
      [10, 0],
      [-7.071, 7.071],
    ],
  ]);
});

/**
 * Describes the same face as the other atlas. It has no hand.
 */
const OLDER_ATLAS = `
page.png
  size: 100, 100
face
  rotate: true
  xy: 50, 0
  size: 10, 30
  orig: 20, 40
  offset: 5, 0
  index: -1
`;
test.each([
  ["current", ATLAS],
  ["older", OLDER_ATLAS],
])(
  "a picture that is trimmed and rotated in an atlas of the %s format is drawn upright",
  (_spelling, atlas) => {
    // The hand missing from the older atlas is reported while reading, which would clutter the
    // output.
    vi.spyOn(console, "error").mockImplementation(() => {});
    const mesh = meshOf(new Skeleton(read(ARM, atlas)!), 2);
    // Lower left, lower right, upper right, upper left.
    expect(rounded(mesh.positions, 0, 8)).toEqual([-5, -20, 5, -20, 5, 10, -5, 10]);
    // The face takes up 30 by 10 pixels in the atlas, starting at x 50. As it lies on its side,
    // going right in the picture means going up in the atlas.
    expect(rounded(mesh.uvs, 0, 8)).toEqual([0.8, 0.1, 0.8, 0, 0.5, 0, 0.5, 0.1]);
  },
);

/**
 * The setup x of 100 shows that keyframes are added to the setup pose, and the scale of 2 that a
 * bone's own scale doesn't change its translation.
 */
const moving = (keys: object[], version?: string): SkeletonFile => ({
  skeleton: { spine: version },
  bones: [{ name: "root", x: 100, scaleX: 2 }],
  animations: { move: { bones: { root: { translate: keys } } } },
});
// All cases are measured after 0.5 of 2 seconds, a quarter of the way, where a linear track has
// moved 2.5 of 10. The three equivalent spellings of the steep curve have moved 9.49 by then. The
// last curve starts and ends at 0 with both control points at 8, which gives 3 * 8 * 0.75 * 0.25 =
// 4.5.
test.each([
  ["linearly", moving([{}, { time: 2, x: 10 }]), 102.5],
  ["without transition", moving([{ curve: "stepped" }, { time: 2, x: 10 }]), 100],
  ["along a curve given in fractions", moving([{ curve: [0, 1, 0, 1] }, { time: 2, x: 10 }]), 109.49],
  [
    "along a curve in the older format",
    moving([
      { curve: 0, c2: 1, c3: 0 },
      { time: 2, x: 10 },
    ]),
    109.49,
  ],
  [
    "along a curve given in seconds and values",
    moving([{ curve: [0, 10, 0, 10, 0, 0, 2, 0] }, { time: 2, x: 10 }], "4.1.20"),
    109.49,
  ],
  [
    "along a curve that goes out and back",
    moving([{ curve: [0.667, 8, 1.333, 8, 0, 0, 2, 0] }, { time: 2 }], "4.1.20"),
    104.5,
  ],
])("a track moves to its next keyframe %s", (_way, file, x) => {
  figure.data = read(file);
  figure.setAnimation(0, "move", false);
  figure.advance(0.5);
  // One decimal place accepts a difference of up to 0.05.
  expect(figure.findBone("root")!.x).toBeCloseTo(x, 1);
});

test("rotations of the older format take the shorter direction, whatever their numbers are", () => {
  // The short way is 20 degrees across 180. The plain average of the two numbers would be 0.
  const rotate = [{ angle: 170 }, { time: 1, angle: -170 }];
  figure.data = read({ bones: [{ name: "root" }], animations: { turn: { bones: { root: { rotate } } } } });
  figure.setAnimation(0, "turn", false);
  figure.advance(0.5);
  expect(figure.findBone("root")!.rotation).toBeCloseTo(180);
});

test("an animation changes what slots show, and slots that the next one doesn't touch are reset", () => {
  const hand = figure.findSlot("hand")!;
  figure.setAnimation(0, "grip", false);
  // The first keyframe is at 0.5 seconds, so until then the slot shows what the setup pose says.
  expect(hand.attachment).toBe("hand");
  figure.advance(0.5);
  expect(hand.attachment).toBe("fist");
  figure.advance(0.5);
  expect(hand.attachment).toBeNull();
  // Waving has no track for the hand's slot, so starting it brings back the picture of the setup
  // pose.
  figure.setAnimation(0, "wave", false);
  expect(hand.attachment).toBe("hand");
  // The wave doesn't touch the face either, so a value set by hand survives the next step.
  figure.findSlot("face")!.attachment = null;
  figure.advance(0.1);
  expect(figure.findSlot("face")!.attachment).toBeNull();
});

test("higher tracks override lower ones, and clearing all tracks keeps the pose until it is reset", () => {
  const arm = figure.findBone("arm")!;
  figure.setAnimation(0, "wave", true);
  // The two animations change different things, so both remain visible: the turned arm of the
  // lower track and the fist of the higher one.
  figure.setAnimation(1, "grip", false);
  figure.advance(0.5);
  expect([arm.rotation, figure.findSlot("hand")!.attachment]).toEqual([45, "fist"]);
  figure.clearTracks();
  figure.advance(1);
  // Exactly 45, because without tracks nothing writes to the pose any more.
  expect(arm.rotation).toBe(45);
  figure.setToSetupPose();
  expect([arm.rotation, figure.findSlot("hand")!.attachment]).toEqual([90, "hand"]);
});

test("a changed drawing order moves the named slots, and the others fill the gaps", () => {
  const slots = ["a", "b", "c", "d", "e"].map((name) => ({ name, bone: "root" }));
  // Slot b goes from place 1 to 3 and e from 4 to 0. Places 1, 2 and 4 go to a, c and d. The
  // second keyframe has no offsets and restores the order of the file.
  const offsets = [
    { slot: "b", offset: 2 },
    { slot: "e", offset: -4 },
  ];
  const animations = { turn: { drawOrder: [{ time: 1, offsets }, { time: 2 }] } };
  figure.data = read({ bones: [{ name: "root" }], slots, animations });
  const order = () => [...figure.skeleton!.order].map((slot) => slots[slot]!.name).join("");
  figure.setAnimation(0, "turn", false);
  expect(order()).toBe("abcde");
  figure.advance(1);
  expect(order()).toBe("eacbd");
  figure.advance(1);
  expect(order()).toBe("abcde");
});

/**
 * Returns an array that keeps growing while the figure plays. An event's number is added to its
 * name unless it is 0. Tests that replace onEvent afterwards record only the ends.
 */
function listen() {
  const events: string[] = [];
  figure.onEvent = (_entry, event) => events.push(`${event.data.name}${event.int || ""}`);
  figure.onComplete = (entry) => events.push(`end of ${entry.animation.name}`);
  return events;
}

test("every event and every end is reported once, also when one long step contains many", () => {
  const events = listen();
  const once = figure.setAnimation(0, "wave", false)!;
  // This is 1.5 seconds for an animation of 1 second, so it must end once and then stay at its
  // end.
  for (let frame = 0; frame < 90; frame++) Clock.tick(1 / 60);
  expect(events).toEqual(["start", "blow7", "end of wave"]);
  expect([once.isComplete(), once.getAnimationTime()]).toEqual([true, 1]);
  // Emptied instead of replaced, because the listeners hold on to this array.
  events.length = 0;
  figure.setAnimation(0, "wave", true);
  // Two full passes and a quarter of a third, which contains the start at 0 but not the blow at
  // 0.5.
  figure.advance(2.25);
  const pass = ["start", "blow7", "end of wave"];
  expect(events).toEqual([...pass, ...pass, "start"]);
});

test("a listener that starts another animation drops the events of the first, and a listener that throws stops nothing", () => {
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  const events = listen();
  // The first event throws, and the second one, which must still arrive, starts the other
  // animation. The end of the wave lies within the same long step but is no longer reported.
  figure.onEvent = (_entry, event) => {
    if (event.data.name === "start") throw new Error("broken listener");
    figure.setAnimation(0, "grip", false);
  };
  figure.setAnimation(0, "wave", false);
  figure.advance(2);
  expect(error).toHaveBeenCalledOnce();
  // The rest of the long step isn't passed on to the new animation either, or its end would be
  // here already.
  expect(events).toEqual([]);
  figure.advance(1);
  expect(events).toEqual(["end of grip"]);
});

test("a skeleton that is destroyed by an event's listener reports no further events", () => {
  const events = listen();
  // The event at time 0 destroys the figure during the first tick. Neither later time nor a new
  // animation may have an effect after that.
  figure.onEvent = () => figure.node.destroy();
  figure.setAnimation(0, "wave", false);
  Clock.tick(0.1);
  figure.advance(2);
  expect(figure.setAnimation(0, "wave", false)).toBeNull();
  expect(events).toEqual([]);
});

test("a skeleton doesn't move while paused or hidden, but `advance` still works", () => {
  const arm = figure.findBone("arm")!;
  figure.setAnimation(0, "wave", false);
  figure.paused = true;
  Clock.tick(0.1);
  // Unpaused before the node is deactivated, so each of the two has to stop the animation by
  // itself.
  figure.paused = false;
  figure.node.active = false;
  Clock.tick(0.1);
  expect(arm.rotation).toBe(90);
  figure.advance(0.5);
  expect(arm.rotation).toBe(45);
});

test("with an update interval the pose changes less often, but the animation keeps its speed", () => {
  const poses: number[] = [];
  figure.updateInterval = 1 / 30;
  figure.setAnimation(0, "wave", false);
  for (let frame = 0; frame < 6; frame++) {
    Clock.tick(1 / 60);
    poses.push(Math.round(figure.findBone("arm")!.rotation));
  }
  // The arm turns by 90 degrees a second, so 3 in each interval of 1/30 second. The pose changes
  // on every second frame, by the time of both.
  expect(poses).toEqual([90, 87, 87, 84, 84, 81]);
});

test("a skin overrides the default one, and an unknown skin changes nothing", () => {
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  const width = () => {
    const { positions } = meshOf(figure.skeleton!, 1);
    // Measured as the length of the lower edge, because the hand is turned by 90 degrees and its
    // width isn't along x.
    return Math.round(Math.hypot(positions[2]! - positions[0]!, positions[3]! - positions[1]!));
  };
  expect(figure.setSkin("strong")).toBe(true);
  expect(width()).toBe(40);
  expect(figure.setSkin("unheard of")).toBe(false);
  expect(error).toHaveBeenCalledOnce();
  expect(width()).toBe(40);
  // The empty skin has no picture for the hand, so that of the default skin shows again.
  figure.setSkin("empty");
  expect(width()).toBe(20);
});

test("a picture replaced in one character's slot doesn't change others, and stays when an animation starts", () => {
  const other = scene.addComponent(SkeletonComponent);
  other.data = figure.data;
  const sword = page();
  expect(figure.findSlot("hand")!.setTexture(sword, 4)).toBe(true);
  // This slot shows nothing in the setup pose, so there is no picture to replace.
  expect(figure.findSlot("behind")!.setTexture(sword, 4)).toBe(false);
  figure.setAnimation(0, "wave", true);
  const [own, others] = [figure, other].map(({ skeleton }) => meshOf(skeleton!, 1));
  expect(own!.runs[0]!.texture).toBe(sword);
  // The picture of 100 pixels is shown at 400, so its lower left corner is at (-200, -200) from
  // the hand. Turned by 90 degrees that is (200, -200), and the hand itself is at (10, 10).
  expect(rounded(own!.positions, 0, 2)).toEqual([210, -190]);
  expect(others!.runs[0]!.texture).not.toBe(sword);
});

test("a picture has the colours of its slot, which animations can fade, and can become white", () => {
  const slots = [{ name: "hand", bone: "root", attachment: "hand", color: "ff8000ff" }];
  const rgba = [{ color: "ff8000ff" }, { time: 1, color: "ff800000" }];
  const skins = [{ name: "default", attachments: { hand: { hand: { width: 20, height: 10 } } } }];
  const animations = { fade: { slots: { hand: { rgba } } } };
  figure.data = read({ bones: [{ name: "root" }], slots, skins, animations });
  /** Colours as AABBGGRR. */
  const seen = () => {
    const { lights, darks, runCount } = meshOf(figure.skeleton!);
    // A picture that has faded completely isn't drawn at all, so the result is 0 instead of
    // colours.
    return runCount && [lights[0]!, darks[0]!].map((color) => color.toString(16).padStart(8, "0"));
  };
  expect(seen()).toEqual(["ff0080ff", "00000000"]);
  figure.setAnimation(0, "fade", false);
  figure.advance(0.5);
  // Half of the alpha is 127.5, which is rounded to 128, or 80 in hexadecimal.
  expect(seen()).toEqual(["800080ff", "00000000"]);
  figure.advance(0.5);
  expect(seen()).toBe(0);
  const white = new SkeletonTriangles();
  white.whiteness = 1;
  figure.setToSetupPose();
  white.build(new Skeleton(figure.data!), null);
  // The dark colour becomes white. Its highest byte is 0 and therefore missing from the text.
  expect(white.darks[0]!.toString(16)).toBe("ffffff");
});

test("a weighted mesh bends between its bones, and can be deformed", () => {
  const bones = [{ name: "left" }, { name: "right", x: 10 }];
  // Three vertices, each with its number of bones first. The first follows the left bone, the
  // second the right one, and the third half of each: (5, 5) from the left and (-5, 5) from the
  // right bone at x 10 are the same point.
  const mesh = {
    type: "mesh",
    path: "hand",
    uvs: [0, 0, 1, 0, 1, 1],
    triangles: [0, 1, 2],
    vertices: [1, 0, 0, 0, 1, 1, 1, 0, 0, 1, 2, 0, 5, 5, 0.5, 1, -5, 5, 0.5],
  };
  figure.data = read({
    bones,
    slots: [{ name: "cloth", bone: "left", attachment: "cloth" }],
    skins: [{ name: "default", attachments: { cloth: { cloth: mesh } } }],
    animations: {
      bend: {
        bones: { right: { translate: [{}, { time: 1, y: 10 }] } },
        attachments: {
          default: { cloth: { cloth: { deform: [{}, { time: 1, offset: 2, vertices: [4, 0] }] } } },
        },
      },
    },
  });
  expect(rounded(meshOf(figure.skeleton!).positions, 0, 6)).toEqual([0, 0, 10, 0, 5, 5]);
  figure.setAnimation(0, "bend", false);
  figure.advance(0.5);
  // Halfway, the right bone is 5 higher. The second vertex follows it fully and also moves 2 to
  // the right, half of its deformation of 4. The third has half the weight on that bone and rises
  // by 2.5.
  expect(rounded(meshOf(figure.skeleton!).positions, 0, 6)).toEqual([0, 0, 12, 5, 5, 7.5]);
});

test("a concave clipping polygon clips the slots up to its last one", () => {
  // A square of 10 without its lower right quarter.
  const notch = [-5, -5, 0, -5, 0, 0, 5, 0, 5, 5, -5, 5];
  const names = ["clip", "inside", "last", "free"];
  const picture = { path: "hand", width: 20, height: 20 };
  figure.data = read({
    bones: [{ name: "root", rotation: 30 }],
    slots: names.map((name) => ({ name, bone: "root", attachment: name })),
    skins: [
      {
        name: "default",
        attachments: {
          clip: { clip: { type: "clipping", end: "last", vertexCount: 6, vertices: notch } },
          inside: { inside: picture },
          last: { last: picture },
          free: { free: picture },
        },
      },
    ],
  });
  // Adds up the triangles' areas, each half of the cross product of two of its edges. This doesn't
  // depend on how the clipping cuts the picture into triangles.
  const areaOf = (slot: number) => {
    const { indices, positions, runs } = meshOf(figure.skeleton!, slot);
    let area = 0;
    for (let at = 0; at < runs[0]!.indexCount; at += 3) {
      const [ax, ay, bx, by, cx, cy] = [0, 1, 2].flatMap((corner) => {
        const from = indices[at + corner]! * 2;
        return [positions[from]!, positions[from + 1]!];
      }) as [number, number, number, number, number, number];
      area += Math.abs((bx - ax) * (cy - ay) - (by - ay) * (cx - ax)) / 2;
    }
    return Math.round(area * 100) / 100;
  };
  // Three quarters of the square of 100 remain for the two clipped pictures. The one after the
  // last clipped slot keeps its 20 by 20.
  expect([1, 2, 3].map(areaOf)).toEqual([75, 75, 400]);
});

test("a clipping polygon that opens like a curtain shows what is behind it", () => {
  const square = [-5, -5, 5, -5, 5, 5, -5, 5];
  figure.data = read({
    bones: [{ name: "root" }, { name: "curtain", parent: "root" }],
    slots: [
      { name: "clip", bone: "curtain", attachment: "clip" },
      { name: "stage", bone: "root", attachment: "stage" },
    ],
    skins: [
      {
        name: "default",
        attachments: {
          clip: { clip: { type: "clipping", end: "stage", vertexCount: 4, vertices: square } },
          stage: { stage: { path: "hand", width: 20, height: 20 } },
        },
      },
    ],
    animations: { open: { bones: { curtain: { scale: [{ x: 0 }, { time: 1 }] } } } },
  });
  figure.setAnimation(0, "open", false);
  // The same object is built twice, so nothing of the first result may remain in the second.
  const mesh = new SkeletonTriangles();
  const isStageVisible = [0, 1].map((seconds) => {
    figure.advance(seconds);
    mesh.build(figure.skeleton, null);
    return mesh.runs[0]!.indexCount > 0;
  });
  expect(isStageVisible).toEqual([false, true]);
});

test("the bounding box of a skeleton contains only what its slots show", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  // The trimmed face covers -5 to 5 and -20 to 10. The hand, turned upright around (10, 10),
  // covers 5 to 15 and 0 to 20. Without the hand only the face's box is left.
  const box = { x: -5, y: -20, width: 20, height: 40 };
  expect(figure.getBounds()).toEqual(box);
  figure.findSlot("hand")!.attachment = null;
  figure.advance(0);
  expect(figure.getBounds()).toEqual({ x: -5, y: -20, width: 10, height: 30 });
});

test("broken files and missing pictures log one error, and leave an empty place", () => {
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  // The slot refers to a bone that doesn't exist. The next file isn't valid JSON.
  const broken = { ...ARM, slots: [{ name: "hand", bone: "tail" }] };
  expect(read(broken)).toBeNull();
  expect(readSkeleton({ name: "x", skeleton: "{", atlas: "", pages: new Map() })).toBeNull();
  expect(error).toHaveBeenCalledTimes(2);

  // Without pages the regions are known but have no textures. The hand and the face are reported
  // in a single error.
  const blind = readSkeleton({ name: "blind", skeleton: ARM, atlas: ATLAS, pages: new Map() });
  expect(error).toHaveBeenCalledTimes(3);
  figure.data = blind;
  expect(figure.setAnimation(0, "unheard of", true)).toBeNull();
  figure.setAnimation(0, "wave", true);
  Clock.tick(0.1);
  expect(meshOf(figure.skeleton!).runCount).toBe(0);
  // Neither the unknown animation nor drawing without pictures logs anything further.
  expect(error).toHaveBeenCalledTimes(3);
});
