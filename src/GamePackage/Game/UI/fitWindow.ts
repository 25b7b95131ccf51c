import { ViewManager } from "#core";
import { later } from "#engine";
import { UIComponent, type UIList, type UIObject } from "#uikit";

// A window is as high as what it holds.

/** By how much something grows, and moves down. */
type Change = { child: UIObject; grows: number; moves: number };

/**
 * Gives a part of a window another height, and the window with it, however deep the part lies: what stands around it
 * takes the same step, what lies below follows, and the window keeps to the middle of the screen. One with tabs keeps
 * those where they are. The answer takes all of it back.
 */
export function resizeWindowPart(part: UIObject, height: number) {
  const step = height - part.height;
  const changes: Change[] = [];
  for (let inner = part; step !== 0 && !isScreen(inner); inner = inner.parent!)
    changes.unshift(...changesAround(inner.parent!, inner, step));
  change(changes);
  return () => change(changes.map(({ child, grows, moves }) => ({ child, grows: -grows, moves: -moves })));
}

const isScreen = ({ parent }: UIObject) => !parent || ViewManager.isLayer(parent);

const hasTabs = (screen: UIComponent) => screen.getChild("frame")?.packageItem?.name === "TabFrame";

function changesAround(whole: UIComponent, part: UIObject, step: number): Change[] {
  const shift = isScreen(whole) && !hasTabs(whole) ? -step / 2 : 0;
  const [top, foot] = [part.top, part.top + part.height];
  // What fills a screen lies behind the window.
  const parts = whole.children.filter((child) => !isScreen(whole) || child.height < whole.height);
  // The player's money stays at the top of the screen.
  const counters = shift === 0 ? [] : parts.flatMap(moneyOf);
  return parts
    .map((child) => {
      const [from, to] = [child.top, child.top + child.height];
      const isAround = child === part || (from <= top && to >= foot);
      const isBelow = !isAround && from + to > top + foot;
      return { child, grows: isAround ? step : 0, moves: shift + (isBelow ? step : 0) };
    })
    .concat(counters.map((child) => ({ child, grows: 0, moves: -shift })));
}

const moneyOf = (frame: UIObject) => (frame instanceof UIComponent && frame.getChild("moneyComp")) || [];

/** From the outside in: whatever the design ties to what changes, each ends where it should. */
function change(changes: readonly Change[]) {
  const places = changes.map(({ child, grows, moves }) => ({
    child,
    top: child.top + moves,
    height: child.height + grows,
  }));
  for (const { child, top, height } of places) {
    child.height = height;
    child.y += top - child.top;
  }
}

/** What takes back that a window is as high as this list. */
const fitted = new WeakMap<UIList, () => void>();

/** Makes a window as high as the rows of its list need, but no higher than designed, or by what a tall screen has more. */
export function fitWindowToList(list: UIList) {
  const takeBack = () => {
    fitted.get(list)?.();
    fitted.delete(list);
  };
  // What stands in the place of an empty list finds the window as designed, and gives way first when there are rows.
  if (list.numItems === 0) return takeBack();
  later(0, () => {
    if (!list.isValid || list.numItems === 0) return;
    takeBack();
    const height = Math.min(list.sourceHeight + roomAround(list), list.lengthOf(list.numItems));
    fitted.set(list, resizeWindowPart(list, height));
  });
}

/** By how much a window may grow on a screen that is higher than its design; one with tabs grows only at its foot. */
function roomAround(list: UIList) {
  let screen: UIComponent = list;
  while (!isScreen(screen)) screen = screen.parent!;
  const room = Math.max(0, screen.height - screen.sourceHeight);
  return hasTabs(screen) ? room / 2 : room;
}

/**
 * Lets a list over a landscape, where no mist can lie on its foot, show whole rows only, however high the screen is. What
 * is left over lies above them.
 */
export function showWholeRows(list: UIList) {
  const room = list.sourceHeight + roomAround(list);
  const [first, both] = [list.lengthOf(1), list.lengthOf(2)];
  const height = list.lengthOf(1 + Math.floor((room - first) / (both - first)));
  list.y += list.height - height;
  list.height = height;
}

/** Lets a whole grow or shrink until a part that stretches with it has this height. */
export function resizeToFitPart(whole: UIObject, part: UIObject, height: number) {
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
export function shrinkListToFit(row: UIList) {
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
