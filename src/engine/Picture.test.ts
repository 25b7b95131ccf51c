/*
 * Checks the geometry of pictures and rounded boxes by reading mesh corners, uvs and bounds
 * straight from their views, so no renderer is needed. Pictures are added to one shared scene,
 * because `Picture` puts off drawing until it is active there. Blank sources of known sizes make
 * the expected numbers easy to work out by hand.
 */
import { Rectangle, Texture } from "pixi.js";
import { expect, test } from "vitest";
import { Node } from "./Node";
import { Picture } from "./Picture";
import { PictureView } from "./pixiViews";
import { RoundedBox } from "./RoundedBox";
import { blankSource, freeTexture } from "./textures";

const scene = new Node("scene");
scene.becomeScene();

/** The x positions of the four vertical grid lines, and the y positions of the horizontal ones. */
function linesOf(numbers: Float32Array) {
  // The mesh is a grid of 4 x 4 corners, stored row by row as x, y pairs: corners 0 to 3 are the
  // top row, and 0, 4, 8, 12 the left column. Adding 0 turns -0 into 0, which `toEqual` tells
  // apart.
  const at = (corners: number[], axis: number) =>
    corners.map((corner) => Math.round(numbers[corner * 2 + axis]! * 1000) / 1000 + 0);
  return [at([0, 1, 2, 3], 0), at([0, 4, 8, 12], 1)];
}

test("the edges of a nine-slice picture keep their width, and only shrink if the picture is too small for them", () => {
  const source = blankSource(100, 100);
  const texture = new Texture({ source, frame: new Rectangle(50, 0, 40, 20) });
  const picture = scene.addChild(new Picture());
  // Puts the top left corner at the origin, so that the lines start at 0.
  picture.setAnchor(0, 1);
  picture.show(texture, [10, 4, 20, 8], 200, 100);
  expect(linesOf(picture.view.mesh.positions)).toEqual([
    [0, 10, 180, 200],
    [0, 4, 92, 100],
  ]);
  // The uvs are fractions of the whole source, not of the frame: the left inset ends at (50 + 10)
  // / 100 = 0.6, and the right one starts at (90 - 20) / 100 = 0.7.
  expect(linesOf(picture.view.mesh.uvs)).toEqual([
    [0.5, 0.6, 0.7, 0.9],
    [0, 0.04, 0.12, 0.2],
  ]);
  // The side edges need 10 + 20 = 30 but get 15, so they are halved. The top and bottom edges are
  // halved too, although there is room for them, which keeps the corners in proportion.
  picture.setSize(15, 100);
  expect(linesOf(picture.view.mesh.positions)).toEqual([
    [0, 5, 5, 15],
    [0, 2, 96, 100],
  ]);
});

test.each([
  [12, [0, 12, 188, 200], [0, 12, 38, 50]],
  [99, [0, 25, 175, 200], [0, 25, 25, 50]],
])("a box of 200 x 50 has a corner radius of %i, but at most half its height", (radius, across, down) => {
  const box = new RoundedBox();
  box.draw(200, 50, radius, "#15212B80");
  // The mesh is larger than the box by 1 / scale, so multiply to get back to the box's units.
  // Radius 99 is limited to 50 / 2 = 25, where the two middle lines across the height meet.
  const drawn = linesOf(box.mesh.positions).map((line) => line.map((at) => Math.round(at * box.scale.x)));
  expect(drawn).toEqual([across, down]);
  expect([box.tint, Math.round(box.alpha * 255)]).toEqual([0x15212b, 0x80]);
});

test.each([
  ["horizontal", false, [0, 0, 25, 40]],
  ["horizontal", true, [75, 0, 100, 40]],
  ["vertical", false, [0, 0, 100, 10]],
  ["vertical", true, [0, 30, 100, 40]],
] as const)(
  "%s fill shows only a quarter of the picture, from the other end if reversed (%s)",
  (method, reverse, box) => {
    const picture = scene.addChild(new Picture("", new Texture({ source: blankSource(100, 40) })));
    picture.setAnchor(0, 1);
    // Reversed, the visible part starts at 1 - 0.25 = 0.75 of the size: at x = 75 of 100, or y =
    // 30 of 40.
    picture.setFill({ method, reverse, amount: 0.25 });
    const { minX, minY, maxX, maxY } = picture.view.bounds;
    expect([minX, minY, maxX, maxY].map((side) => side + 0)).toEqual(box);
  },
);

test("pictures show nothing after their texture is freed", () => {
  const [whole, source] = [new Texture({ source: blankSource(64, 64) }), blankSource(64, 64)];
  const part = new Texture({ source, frame: new Rectangle(0, 0, 32, 32) });
  const pictures = [whole, part].map((texture) => scene.addChild(new Picture("", texture)));
  freeTexture(whole);
  // `part` shares its source with other possible textures, so `false` must leave that source
  // alive.
  freeTexture(part, false);
  expect(pictures.map(({ view }) => view.texture.source)).toEqual([
    Texture.EMPTY.source,
    Texture.EMPTY.source,
  ]);
  expect(source.destroyed).toBe(false);
  // Resizing draws again although the texture is gone, and must not throw.
  for (const picture of pictures) picture.setSize(20, 20);
});

test("changing a picture's size doesn't scale its children", () => {
  const view = new PictureView();
  const node = new Node("picture", view as PictureView & { node: Node });
  node.addChild(new Node("badge"));
  view.setDisplaySize(50, 20);
  expect(view.children).toHaveLength(1);
  // The size has to go into the mesh: a scale on the view would also apply to the badge.
  expect(view.scale.x).toBe(1);
});
