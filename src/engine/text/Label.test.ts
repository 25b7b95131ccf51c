/*
 * Checks when and how sharply labels are painted and where their ink lands. Labels in one scene
 * queue themselves in a static set of `Label`, and a call of `Label.paintWaiting` stands for one
 * frame. That queue outlives a test, so the scene is emptied after each.
 */
import { afterEach, expect, test } from "vitest";
import { Node } from "../Node";
import { Label } from "./Label";
import { TextTextureSource } from "./TextTextureSource";
import { inkBoundsOf } from "./testTextBounds";

const scene = new Node();
scene.becomeScene();
afterEach(() => scene.destroyAllChildren());

function labelOf(text: string) {
  const label = scene.addChild(new Label());
  label.setText(text);
  return label;
}

/**
 * 0 until the first painting, which is what gives the view a texture with a `TextTextureSource`.
 */
function shareOf({ view }: Label) {
  const { source } = view.texture;
  return source instanceof TextTextureSource ? source.visibleRows / source.pixelHeight : 0;
}

test("new texts are painted within a budget per frame, but a visible text that changes is repainted at once", () => {
  const labels = Array.from({ length: 10 }, () => labelOf("江湖夜雨十年灯"));
  // The first label leaves a part of the 20 and the second uses up the rest, so the others wait.
  Label.paintWaiting(20);
  expect(labels.map(shareOf)).toEqual([1, 1, 0, 0, 0, 0, 0, 0, 0, 0]);

  const painted = labels[0]!;
  const { width } = painted.view.texture;
  painted.setText("江湖");
  // Even a budget of 0 repaints a label whose existing texture shows an outdated text.
  Label.paintWaiting(0);
  expect(painted.view.texture.width).toBeLessThan(width);
  expect(shareOf(labels[2]!)).toBe(0);

  // Eight labels are left, two for each frame.
  for (let frame = 0; frame < 4; frame++) Label.paintWaiting(20);
  expect(labels.map(shareOf)).toEqual(labels.map(() => 1));
});

test("a long text is painted in parts, also if it is hidden in between", () => {
  const label = labelOf("桃李春风一杯酒，江湖夜雨十年灯。\n".repeat(30));
  Label.paintWaiting(100);
  const first = shareOf(label);
  expect(first).toBeGreaterThan(0);
  expect(first).toBeLessThan(0.5);

  label.active = false;
  // The hidden label leaves the queue here; showing it queues it again, because its source isn't
  // whole yet.
  Label.paintWaiting(100);
  label.active = true;
  Label.paintWaiting(100);
  expect(shareOf(label)).toBeGreaterThan(first);
  Label.paintWaiting();
  expect(shareOf(label)).toBe(1);
});

test("texts are painted in the resolution that their parents' scale needs", () => {
  const card = scene.addChild(new Node());
  const label = card.addChild(new Label());
  label.setText("江湖夜雨十年灯");
  Label.paintWaiting();
  const { width } = label.view.texture;
  card.active = false;
  card.permanentScale = 2;
  card.active = true;
  Label.paintWaiting();
  // Texture widths are rounded up to multiples of 16 pixels, so the ratio is only roughly 2.
  expect(label.view.texture.width / width).toBeCloseTo(2, 0);
});

// The last two numbers are the expected centre of the ink, measured from the anchor point with y
// pointing down. Anchor [0, 1] is the top left corner, so "right" mirrors "left": 200 - 11 = 189.
test.each([
  ["left", "top", [0, 1], 1, 11, 13],
  ["center", "middle", [0, 1], 1, 100, 50],
  ["right", "bottom", [0, 1], 1, 189, 87],
  ["center", "middle", [0.5, 0.5], 1, 0, 0],
  ["center", "middle", [0, 1], 10, 100, 50],
] as const)(
  "%s and %s aligned text is placed correctly in a label with anchor %j and an outline of %i",
  (align, valign, [anchorX, anchorY], outline, x, y) => {
    const label = scene.addChild(new Label());
    label.setAnchor(anchorX, anchorY);
    label.setSize(200, 100);
    label.setText("国", { size: 20, stroke: ["#FFFFFF", outline] }, { autoSize: "none", align, valign });
    const { left, top, right, bottom } = inkBoundsOf(label);
    expect(Math.abs((left + right) / 2 - x)).toBeLessThan(1.5);
    expect(Math.abs((top + bottom) / 2 - y)).toBeLessThan(1.5);
    // The character is about 18 units wide.
    expect(Math.abs(right - left - 18 - outline)).toBeLessThan(2);
  },
);

test("a text that was grey for a while is placed on whole pixels again, so that it isn't blurred", () => {
  const label = scene.addChild(new Label());
  label.grey = true;
  label.grey = false;
  expect(label.view.roundPixels).toBe(true);
});
