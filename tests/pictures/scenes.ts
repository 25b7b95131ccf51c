/*
 * Builds the small scenes that are photographed and compared with reference pictures. A scene
 * fills the empty node it gets, or adds components of the test package to UIRoot, and returns
 * without waiting: what has to move is advanced by simulated frames. The caller then draws once
 * and removes everything again. The package must have been added before a scene runs, since all
 * textures except those of the letters come from it.
 */
import {
  Clock,
  Label,
  MotionStreak,
  Node,
  type ParticleSettings,
  ParticleSystem,
  Picture,
  PositionType,
  readSkeleton,
  SkeletonComponent,
  type SkeletonFile,
  type Spread,
} from "#engine";
import {
  createObject,
  textureOf,
  type UIButton,
  type UIComponent,
  type UIList,
  UIPackage,
  UIRoot,
} from "#uikit";
import { PAGE } from "./testUiPackage";

/**
 * The bounds repeat the places of flag and spark in testUiPackage.ts, because the skeleton draws
 * from the same page. Change both together.
 */
const ATLAS = `
page.png
size:${PAGE},${PAGE}
filter:Linear,Linear
flag
bounds:28,0,32,16
spark
bounds:28,20,16,16
`;

const ARM: SkeletonFile = {
  bones: [
    { name: "root" },
    { name: "arm", parent: "root", x: 10 },
    { name: "hand", parent: "arm", x: 56, rotation: 30 },
  ],
  slots: [
    { name: "arm", bone: "arm", attachment: "flag" },
    { name: "hand", bone: "hand", attachment: "flag", color: "80ff80ff", dark: "402000" },
    { name: "spark", bone: "hand", attachment: "spark", blend: "additive" },
    { name: "shade", bone: "root", attachment: "flag", blend: "multiply" },
  ],
  skins: [
    {
      name: "default",
      attachments: {
        arm: { flag: { x: 28, width: 64, height: 32 } },
        hand: { flag: { x: 28, width: 64, height: 32 } },
        spark: { spark: { x: 30, width: 40, height: 40 } },
        shade: { flag: { x: 50, y: 10, width: 48, height: 24 } },
      },
    },
  ],
  animations: { wave: { bones: { arm: { rotate: [{ value: 0 }, { time: 1, value: 60 }] } } } },
};

/**
 * The second number is the variation. At zero all particles start alike, which keeps the picture
 * the same in every run.
 */
const always = (value: number): Spread => [value, 0];

/**
 * With 15 new particles per second that live for one second, about 15 exist at a time, so the
 * total of 40 doesn't limit them.
 */
const SPRAY: ParticleSettings = {
  total: 40,
  life: always(1),
  rate: 15,
  duration: -1,
  blend: "normal",
  startColor: [always(255), always(255), always(255), always(255)],
  endColor: [always(255), always(64), always(64), always(128)],
  startSize: always(12),
  endSize: always(32),
  startSpin: always(0),
  endSpin: always(90),
  positionType: PositionType.Grouped,
  area: [0, 0],
  angle: always(60),
  motion: {
    kind: "flight",
    gravity: [0, -200],
    speed: always(200),
    radial: always(0),
    tangential: always(0),
    pointsAhead: false,
  },
};

/**
 * Without random or time-dependent parts. Each scene draws into an empty node whose y axis points up, or into the UI's
 * root.
 */
export const scenes: Record<string, (parent: Node) => void> = {
  text(parent) {
    const large = put(parent, new Label(), 100, 95);
    large.setText("炉火Fg", { size: 48, color: "#ffe19a", stroke: ["#7a2010", 6] });
    const small = put(parent, new Label(), 100, 35);
    small.setText("江湖夜雨 Lv.27", { size: 20, color: "#ffffff", stroke: ["#205080", 3] });
  },

  stretchedFrame(parent) {
    picture(parent, "frame", 80, 75).setSize(140, 110);
    picture(parent, "frame", 177, 100).setSize(30, 60);
    const tinted = picture(parent, "frame", 177, 40);
    tinted.setSize(30, 40);
    tinted.color = "#80c0ff";
  },

  grey(parent) {
    // The same two pictures in colour above and in grey below, so one reference covers both ways
    // of drawing.
    for (const [y, grey] of [
      [105, false],
      [40, true],
    ] as const) {
      const flag = picture(parent, "flag", 60, y);
      flag.setSize(96, 48);
      const frame = picture(parent, "frame", 155, y);
      frame.setSize(60, 48);
      flag.grey = frame.grey = grey;
    }
  },

  mask(parent) {
    const dial = picture(parent, "flag", 150, 70);
    dial.setSize(80, 80);
    dial.setFill({ method: "radial", amount: 0.7 });
    // The bar is 180 wide around x = 100, so it starts at 10 and, filled to 0.6, ends at 10 + 108
    // = 118. Its upper edge is at y = 22, which is 140 - 22 = 118 pixels from the top. BAR in
    // pictureDifference.test.ts relies on these numbers.
    const bar = picture(parent, "flag", 100, 14);
    bar.setSize(180, 16);
    bar.setFill({ method: "horizontal", amount: 0.6 });
    const hole = UIRoot.instance.addChild(createObject("Pictures", "Hole")!);
    hole.setPosition(12, 20);
  },

  skeleton(parent) {
    picture(parent, "frame", 100, 70).setSize(180, 120);
    const figure = put(parent, new Node(), 30, 30).addComponent(SkeletonComponent);
    // The key must be the page name that stands in ATLAS.
    const pages = new Map([["page.png", UIPackage.getByName("Pictures")!.pages[0]!]]);
    figure.data = readSkeleton({ name: "arm", skeleton: ARM, atlas: ATLAS, pages });
    figure.setAnimation(0, "wave", false);
    // Half of the one-second animation, so the arm is between its keys 0 and 60. Pausing keeps
    // later ticks from moving it.
    figure.advance(0.5);
    figure.paused = true;
  },

  ribbon(parent) {
    const runner = put(parent, new Node(), 30, 30);
    const streak = runner.addComponent(MotionStreak);
    Object.assign(streak, { texture: textureNamed("flag").texture, width: 30, fadeTime: 1, minSeg: 4 });
    // The 20 frames last 0.67 seconds, less than fadeTime, so the start of the ribbon hasn't faded
    // out completely. Each step is at least 7 long, more than minSeg.
    advance(20, (frame) => runner.setPosition(30 + frame * 7, 30 + frame ** 2 / 5));
  },

  /** The particles use additive blending, but must be drawn in one draw call with the pictures around them. */
  spray(parent) {
    picture(parent, "frame", 100, 35).setSize(180, 50);
    const spray = put(parent, new Node(), 20, 20).addComponent(ParticleSystem);
    spray.texture = textureNamed("spark").texture;
    spray.settings = { ...SPRAY, blend: "add" };
    // One second, the life of a particle, so the spray has reached its full length.
    advance(30);
    picture(parent, "flag", 100, 20);
  },

  button() {
    ["进入", "选中", "灰色"].forEach((title, index) => {
      const button = UIRoot.instance.addChild(createObject("Pictures", "Button") as UIButton);
      // The last button starts at 98, 96 and is 88 × 36, so it ends at 186, 132, just inside the
      // picture of 200 × 140.
      button.setPosition(14 + index * 42, 8 + index * 44);
      button.title = title;
      button.selected = index === 1;
      button.grayed = index === 2;
    });
  },

  window() {
    const window = UIRoot.instance.addChild(createObject("Pictures", "Window") as UIComponent);
    window.setPosition(10, 5);
    const rows = window.getChild("rows") as UIList;
    rows.setNumItems(5);
    advance(5);
    // Five rows of 24 with gaps of 4 are 136 high, but the list shows only 55. Scrolled by 16, it
    // cuts the first row, which shows whether the list clips its content.
    rows.scrollPane!.posY = 16;
    window.alpha = 0.9;
  },
};

function put<Kind extends Node>(parent: Node, node: Kind, x: number, y: number) {
  parent.addChild(node).setPosition(x, y);
  return node;
}

const textureNamed = (name: string) => textureOf(UIPackage.getItemByURL(`Pictures/${name}`)!)!;

function picture(parent: Node, name: string, x: number, y: number) {
  const made = put(parent, new Picture(), x, y);
  const { texture, insets } = textureNamed(name);
  made.show(texture, insets);
  return made;
}

/**
 * Simulates frames of 1/30 second without waiting for real time. The callback runs before the
 * tick, so the tick already sees the new position.
 */
function advance(frames: number, before?: (frame: number) => void) {
  for (let frame = 0; frame < frames; frame++) {
    before?.(frame);
    Clock.tick(1 / 30);
  }
}
