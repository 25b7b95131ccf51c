/*
 * Checks line breaking, alignment and gaps by laying out short texts, and the size that a label
 * derives from such a layout. Expected positions are multiples of 22, the width of one Chinese
 * character in the default style.
 */
import { expect, test } from "vitest";
import { defaultStyle, Label } from "./Label";
import { layoutText } from "./layout";

/**
 * A space that still fits stays at the end of its line, so lines are trimmed before they are
 * compared.
 */
const lines = (text: string, width: number, singleLine = false) =>
  layoutText([{ text, style: defaultStyle }], { width, singleLine }).lines.map((line) =>
    line.pieces
      .map((piece) => piece.text)
      .join("")
      .trim(),
  );

// Widths such as 22 * 6 + 1 leave room for six characters and a spare pixel. In the first case
// "层，" is one word of 44, so after five characters it would reach 154 and moves down whole. "登上塔"
// keeps its lone last character because moving "上" down would leave fewer than two characters
// above.
test.each([
  [
    "Chinese text breaks between any characters, but never before closing punctuation",
    "试炼塔三十层，缺一位。",
    22 * 6 + 1,
    ["试炼塔三十", "层，缺一位。"],
  ],
  [
    "opening punctuation stays with the following character",
    "同意《协议》",
    22 * 3 + 1,
    ["同意", "《协", "议》"],
  ],
  ["words and numbers aren't split", "power 12,860 now", 90, ["power", "12,860", "now"]],
  ["a word that is wider than the line is split", "abcdefghijklmnop", 80, ["abcdef", "ghijkl", "mnop"]],
  ["line breaks in the text are kept", "一\n\n二", 500, ["一", "", "二"]],
  [
    "no paragraph ends with a single character on its own line",
    "每秒受到总攻击力的伤害。\n另起一行",
    22 * 11 + 1,
    ["每秒受到总攻击力的", "伤害。", "另起一行"],
  ],
  ["a single character may end a paragraph whose lines are very short", "登上塔", 22 * 2 + 1, ["登上", "塔"]],
])("a text is broken into lines: %s", (_case, text, width, expected) =>
  expect(lines(text, width)).toEqual(expected),
);

// The lines are 22 and 44 wide, which leaves 78 and 56 of 100 free: centering shifts by half of
// that, right alignment by all.
test.each([
  ["left", [0, 0]],
  ["center", [39, 28]],
  ["right", [78, 56]],
] as const)("the lines of a text are aligned %s", (align, starts) => {
  const { lines: found } = layoutText([{ text: "一\n二三", style: defaultStyle }], { width: 100, align });
  expect(found.map(({ pieces }) => Math.round(pieces[0]!.x))).toEqual(starts);
});

// The line is 66 wide in a room of 40. Without `clips`, the free space of -26 would push its
// beginning out on the left.
test.each(["left", "center", "right"] as const)("a clipped line aligned %s keeps its beginning", (align) => {
  const text = [{ text: "一二三", style: defaultStyle }];
  const { lines } = layoutText(text, { width: 40, align, singleLine: true, clips: true });
  expect(lines[0]!.pieces[0]!.x).toBe(0);
});

// 22 + 60 exceeds 70, so the gap and the text after it each start a new line. An overhanging gap
// counts only as text height, 22 * 1.3 = 28.6.
test("a gap makes its line higher, and is placed like a word", () => {
  const gap = { text: "", style: defaultStyle, gap: { width: 60, height: 60, offset: 5 } };
  const { lines: found, height } = layoutText(
    [{ text: "得", style: defaultStyle }, gap, { text: "得", style: defaultStyle }],
    { width: 70 },
  );
  expect(found.map((line) => line.pieces.length)).toEqual([1, 1, 1]);
  expect(found[1]!.height).toBe(60);
  expect(height).toBeGreaterThan(60);
  expect(layoutText([{ ...gap, gap: { ...gap.gap, mayOverhang: true } }]).height).toBeLessThan(30);
});

test("a label knows its size at once, and reduces its font size to fit into a box", () => {
  const label = new Label();
  label.setText("万剑归宗");
  expect(label.width).toBeCloseTo(88, 0);
  const boxed = new Label();
  boxed.setSize(44, 30);
  boxed.setText("万剑归宗", {}, { autoSize: "shrink" });
  expect(boxed.width).toBe(44);
  expect(boxed.layout.width).toBeLessThanOrEqual(45);
});
