import { afterEach, expect, test } from "vitest";
import { Node } from "../Node";
import { Label } from "./Label";
import { LettersSource } from "./LettersSource";

const scene = new Node();
scene.becomeScene();
afterEach(() => scene.destroyAllChildren());

function labelOf(text: string) {
  const label = scene.addChild(new Label());
  label.setText(text);
  return label;
}

/** How much of it has been painted, 0 to 1. */
function shareOf({ view }: Label) {
  const { source } = view.texture;
  return source instanceof LettersSource ? source.shown / source.pixelHeight : 0;
}

test("new texts come a ration at a time, and one that shows already changes at once", () => {
  const labels = Array.from({ length: 10 }, () => labelOf("江湖夜雨十年灯"));
  Label.paintWaiting(20);
  expect(labels.map(shareOf)).toEqual([1, 1, 0, 0, 0, 0, 0, 0, 0, 0]);

  const { width } = labels[0].view.texture;
  labels[0].setText("江湖");
  Label.paintWaiting(0);
  expect(labels[0].view.texture.width).toBeLessThan(width);
  expect(shareOf(labels[2])).toBe(0);

  for (let frame = 0; frame < 4; frame++) Label.paintWaiting(20);
  expect(labels.map(shareOf)).toEqual(labels.map(() => 1));
});

test("a long text comes in bands, also when it is hidden in between", () => {
  const label = labelOf("桃李春风一杯酒，江湖夜雨十年灯。\n".repeat(30));
  Label.paintWaiting(100);
  const first = shareOf(label);
  expect(first).toBeGreaterThan(0);
  expect(first).toBeLessThan(0.5);

  label.active = false;
  Label.paintWaiting(100);
  label.active = true;
  Label.paintWaiting(100);
  expect(shareOf(label)).toBeGreaterThan(first);
  Label.paintWaiting();
  expect(shareOf(label)).toBe(1);
});
