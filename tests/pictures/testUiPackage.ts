/*
 * Makes a small UI package in memory for the picture tests. Coloured blocks are painted on a
 * canvas, which is encoded and decoded again to become the only atlas page; the items cut their
 * pictures out of it and combine them into components. The places in the blocks and in the items
 * have to agree, and so do those in the atlas text of scenes.ts.
 */
import { context2d, createCanvas, decodeTexture } from "#engine";
import { type ComponentData, type PackageData, UIPackage } from "#uikit";

/** Width and height of the atlas page, in pixels. */
export const PAGE = 64;

/**
 * In pixels of the atlas page, counted from its top left corner.
 */
type Block = [color: string, x: number, y: number, width: number, height: number];

/** All pictures are asymmetrical, so that a rotated or mirrored one is noticed. */
const BLOCKS: Block[] = [
  // A frame with four different corners.
  ["#6b3a1e", 0, 0, 24, 24],
  ["#f4d9a0", 4, 4, 16, 16],
  ["#e4503a", 0, 0, 6, 6],
  ["#3a8fe4", 18, 0, 6, 6],
  ["#46b45a", 18, 18, 6, 6],
  ["#f0c030", 0, 18, 6, 6],
  // A flag whose lower half is half transparent.
  ["#e4503a", 28, 0, 16, 8],
  ["#f0c030", 44, 0, 16, 8],
  ["#3a8fe480", 28, 8, 16, 8],
  ["#ffffff80", 44, 8, 16, 8],
  ["#101010", 28, 0, 4, 4],
  // A spark.
  ["#ffffff40", 28, 20, 16, 16],
  ["#ffffff", 32, 24, 8, 8],
  ["#ff8030", 32, 24, 4, 4],
];

const box = (data: Omit<ComponentData, "type">): ComponentData => ({ type: "component", ...data });

/**
 * A picture's frame holds the index of its page, then x, y, width and height there. The slice of 6
 * equals the size of the frame's coloured corners, so these keep their shape when it is stretched.
 * The relations matter where a component gets another size: the window's button is 100 wide
 * instead of 88, so its mark moves from x = 66 to 78 and stays 6 away from the right edge.
 */
const items: PackageData["items"] = {
  frame: { type: "picture", id: "pic1", size: [24, 24], frame: [0, 0, 0, 24, 24], slice: [6, 6, 6, 6] },
  flag: { type: "picture", id: "pic2", size: [32, 16], frame: [0, 28, 0, 32, 16] },
  spark: { type: "picture", id: "pic3", size: [16, 16], frame: [0, 28, 20, 16, 16] },
  Button: box({
    id: "but1",
    size: [88, 36],
    role: "button",
    controllers: [{ name: "button", pages: ["up", "selected"] }],
    children: [
      {
        type: "image",
        name: "ground",
        src: "frame",
        xy: [0, 0],
        size: [88, 36],
        relations: [{ target: "", sides: ["width-width", "height-height"] }],
      },
      {
        type: "image",
        name: "mark",
        src: "flag",
        xy: [66, 6],
        size: [16, 8],
        relations: [{ target: "", sides: ["right-right"] }],
        gears: [{ kind: "visible", controller: "button", pages: ["selected"] }],
      },
      {
        type: "text",
        name: "title",
        xy: [0, 0],
        size: [88, 36],
        text: { size: 18, color: "#4a2410", align: "center", valign: "middle", autoSize: "none" },
        relations: [{ target: "", sides: ["width-width", "height-height"] }],
      },
    ],
  }),
  Row: box({
    id: "row1",
    size: [150, 24],
    children: [
      {
        type: "graph",
        name: "ground",
        xy: [0, 2],
        size: [150, 20],
        graph: { shape: "rect", fill: "#c58a4a", radius: 8 },
      },
      { type: "image", name: "flag", src: "flag", xy: [8, 4], size: [32, 16] },
    ],
  }),
  Hole: box({
    id: "hol1",
    size: [80, 80],
    overflow: "hidden",
    children: [
      { type: "image", name: "flag", src: "flag", xy: [-20, 20], size: [96, 48], rotation: 20 },
      { type: "image", name: "frame", src: "frame", xy: [30, 50], size: [80, 60] },
    ],
  }),
  Window: box({
    id: "win1",
    size: [180, 130],
    children: [
      { type: "image", name: "ground", src: "frame", xy: [0, 0], size: [180, 130] },
      {
        type: "rich",
        name: "title",
        xy: [10, 8],
        size: [160, 26],
        text: {
          text: "炉火[color=#c03020]正旺[/color]",
          size: 20,
          color: "#4a2410",
          align: "center",
          autoSize: "none",
        },
      },
      {
        type: "list",
        name: "rows",
        xy: [15, 40],
        size: [150, 55],
        list: { item: "Pictures/Row", layout: "column", gap: [0, 4], scroll: { direction: "vertical" } },
      },
      { type: "component", name: "ok", src: "Button", xy: [40, 98], size: [100, 26], title: "好" },
    ],
  }),
};

/** It doesn't belong to the game, so changes of the game's art don't affect the reference pictures. */
export async function addPackage() {
  const canvas = createCanvas(PAGE, PAGE) as HTMLCanvasElement;
  const context = context2d(canvas);
  for (const [color, ...place] of BLOCKS) {
    // The blocks are painted in order and overlap. Clearing first makes each one replace what is
    // below it; a half transparent colour would otherwise mix with it.
    context.clearRect(...place);
    context.fillStyle = color;
    context.fillRect(...place);
  }
  // toBlob reports its result through a callback, and passes null if the canvas can't be encoded.
  const file = await new Promise<Blob | null>((done) => canvas.toBlob(done));
  const page = await decodeTexture(new Uint8Array(await file!.arrayBuffer()));
  // Scenes and the list's item address the package by the name Pictures. The textures are in the
  // order of the page names, so the single page has index 0, as in the frames above.
  return UIPackage.add({ id: "pictures", name: "Pictures", pages: ["page.png"], items }, [page!]);
}
