/*
 * Runs input fields on a new stage for each test, with small objects in place of the real text
 * editor. `editing.editor` is shared by the tests, so those that set it put it back to null at the
 * end. What a field paints is read from its laid-out lines or its ink bounds, because it can
 * differ from `text`.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Stage } from "#engine";
import { inkBoundsOf } from "../engine/text/testTextBounds";
import { type ChildData, editing, KitEvent, UIInput, UIRoot, UIText } from "./index";

beforeEach(() => {
  UIRoot.start(new Stage());
});

function inputOf(design: Partial<ChildData> = {}) {
  const input = UIRoot.instance.addChild(new UIInput());
  const text = { size: 24, color: "#000000", autoSize: "none" } as const;
  input.setup({ type: "input", name: "field", xy: [0, 0], size: [120, 40], text, ...design });
  return input;
}

const painted = ({ node }: UIInput) =>
  node.layout.lines.flatMap(({ pieces }) => pieces.map(({ text }) => text)).join("");

test("an input accepts text up to its maximum length, and reports each change and the end of editing", () => {
  const close = vi.fn();
  editing.editor = { open: () => ({ close }) };
  const input = inputOf({ input: { prompt: "name", maxLength: 3 } });
  const events: string[] = [];
  for (const event of [KitEvent.EditingBegan, KitEvent.TextChange, KitEvent.EditingEnded])
    input.on(event, () => events.push(`${event} ${input.text}`));
  expect(painted(input)).toBe("name");
  input.requestFocus();
  // The HTML text field shows it instead.
  expect(painted(input)).toBe("");
  // The fourth character is cut off, which leaves the text as it was, so there is no third change
  // event. The emoji counts as one character, though it takes two UTF-16 units.
  for (const typed of ["剑", "剑🔥客", "剑🔥客们"]) input.typed(typed);
  // Hiding the field ends the editing and closes the editor.
  input.visible = false;
  expect(events).toEqual([
    "editing-did-began ",
    "text-changed 剑",
    "text-changed 剑🔥客",
    "editing-did-ended 剑🔥客",
  ]);
  expect([painted(input), close.mock.calls.length]).toEqual(["剑🔥客", 1]);
  editing.editor = null;
});

test("a listener can change the text before the keyboard opens", () => {
  const open = vi.fn(({ text }: UIInput) => ({ text, close() {} }));
  editing.editor = { open };
  const input = inputOf();
  input.setInputEventLister((kind) => {
    if (kind === "begin") input.text = "41";
  });
  // The listener runs first, so the editor already opens with the new text.
  input.requestFocus();
  expect(open).toHaveReturnedWith(expect.objectContaining({ text: "41" }));
  editing.editor = null;
});

test("an input can be tapped before the texts of a new screen appear", () => {
  editing.editor = { open: () => ({ close() {} }) };
  UIText.deferredTexts = [];
  const input = inputOf();
  UIText.deferredTexts = null;
  const { touches, height } = UIRoot.instance.stage;
  // Touches count y from the bottom, so this is 20 below the top edge, in the middle of the field,
  // which is 40 high.
  touches.begin(1, 60, height - 20);
  touches.end(1, 60, height - 20);
  expect(input.focused).toBe(true);
  editing.editor = null;
});

test("a password is shown as dots", () => {
  const input = inputOf({ input: { password: true } });
  input.text = "s🔥t";
  // One dot for each character: the emoji gets one, not two.
  expect(painted(input)).toBe("●●●");
});

test.each([
  ["a line that is too long", true],
  ["a text with too many lines", false],
])("an input shows the beginning of %s, and paints nothing outside its area", (_case, singleLine) => {
  const text = { size: 24, color: "#000000", autoSize: "none", valign: "middle", singleLine } as const;
  const input = inputOf({ text });
  const { width, height } = input;
  // At size 24, 40 characters need about 960, eight times the field's width.
  input.text = "国".repeat(40);
  const { left, top, right, bottom } = inkBoundsOf(input.node);
  // The text reaches the field's right edge, where the last visible character may be cut off.
  expect(right).toBeGreaterThan(width - 24);
  expect(right).toBeLessThan(width + 2);
  expect(bottom).toBeLessThan(height + 2);
  expect(Math.min(left, top)).toBeGreaterThanOrEqual(0);
});
