import type { UIList, UIObject } from "#uikit";

// A pop-up is as high as what it holds.

/** Lets a whole grow or shrink until a part that stretches with it has this height. */
export function fitPart(whole: UIObject, part: UIObject, height: number) {
  whole.height += height - part.height;
}

/** The height that a filled list needs for its rows, but for no more than `mostRows`; an empty one keeps its own. */
export function heightOfRows(list: UIList, perRow: number, mostRows: number) {
  list.ensureBoundsCorrect();
  const [first, next] = [list.getItem(0), list.getItem(perRow)];
  if (!first) return list.height;
  const rows = Math.min(mostRows, Math.ceil(list.numItems / perRow));
  return first.height + (next ? (rows - 1) * (next.y - first.y) : 0);
}

/** Shows a filled row of things as much smaller as it takes for all of them to be seen. */
export function fitRow(row: UIList) {
  row.ensureBoundsCorrect();
  const [width, height] = [row.width * row.scaleX, row.height * row.scaleY];
  const scale = Math.min(1, width / (row.scrollPane?.contentWidth || width));
  row.setScale(scale);
  row.setSize(width / scale, height / scale);
}

/** Puts those that show one below the other, from where the first stands. The answer is where a next one would. */
export function stackParts(parts: readonly UIObject[], gap: number) {
  let { y } = parts[0];
  for (const part of parts.filter(({ visible, height }) => visible && height > 0)) {
    part.y = y;
    y += part.height + gap;
  }
  return y;
}
