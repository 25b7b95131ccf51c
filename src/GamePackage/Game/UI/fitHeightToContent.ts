import { ViewManager } from "#core";
import { later } from "#engine";
import { UIComponent, type UIList, type UIObject } from "#uikit";

/** UI units. `moves` is the distance downwards. */
type Change = { child: UIObject; grows: number; moves: number };

/**
 * The part may be at any depth. Everything around it grows by the same amount, everything below it moves, and the
 * window stays centred on the screen. Windows with tabs grow only downwards, so that the tabs stay in place. Returns a
 * function that undoes all of it.
 */
export function resizeWindowPart(part: UIObject, height: number) {
  const step = height - part.height;
  const changes: Change[] = [];
  for (let inner = part; step !== 0 && !isScreen(inner); inner = inner.parent!)
    changes.unshift(...changesAround(inner.parent!, inner, step));
  applyChanges(changes);
  return () =>
    applyChanges(changes.map(({ child, grows, moves }) => ({ child, grows: -grows, moves: -moves })));
}

const isScreen = ({ parent }: UIObject) => !parent || ViewManager.isLayer(parent);

const hasTabs = (screen: UIComponent) => screen.getChild("frame")?.packageItem?.name === "TabFrame";

function changesAround(whole: UIComponent, part: UIObject, step: number): Change[] {
  const shift = isScreen(whole) && !hasTabs(whole) ? -step / 2 : 0;
  const [top, foot] = [part.top, part.top + part.height];
  // Leave out backgrounds: they fill the screen, whatever the window's height is.
  const parts = whole.children.filter((child) => !isScreen(whole) || child.height < whole.height);
  // The currency bar stays at the top of the screen.
  const counters = shift === 0 ? [] : parts.flatMap(currencyBarOf);
  return parts
    .map((child) => {
      const [from, to] = [child.top, child.top + child.height];
      const isAround = child === part || (from <= top && to >= foot);
      const isBelow = !isAround && from + to > top + foot;
      return { child, grows: isAround ? step : 0, moves: shift + (isBelow ? step : 0) };
    })
    .concat(counters.map((child) => ({ child, grows: 0, moves: -shift })));
}

const currencyBarOf = (frame: UIObject) =>
  (frame instanceof UIComponent && frame.getChild("moneyComp")) || [];

/** From the outside in, because a change of an outer object also resizes the objects that the design ties to it. */
function applyChanges(changes: readonly Change[]) {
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

const fitted = new WeakMap<UIList, () => void>();

/** The maximum is the designed height, plus what a taller screen adds. */
export function fitWindowToList(list: UIList) {
  const restoreHeight = () => {
    fitted.get(list)?.();
    fitted.delete(list);
  };
  // An empty list needs nothing else, because its placeholder sets the window's height.
  if (list.numItems === 0) return restoreHeight();
  later(0, () => {
    if (!list.isValid || list.numItems === 0) return;
    restoreHeight();
    const height = Math.min(list.sourceHeight + roomAround(list), list.lengthOf(list.numItems));
    fitted.set(list, resizeWindowPart(list, height));
  });
}

/**
 * On a screen that is taller than the design. A window with tabs can only use half of the additional height, because it
 * grows only downwards.
 */
function roomAround(list: UIList) {
  let screen: UIComponent = list;
  while (!isScreen(screen)) screen = screen.parent!;
  const room = Math.max(0, screen.height - screen.sourceHeight);
  return hasTabs(screen) ? room / 2 : room;
}

/** For a landscape background, where no fading edge can hide a cut row. The remaining space is left above the list. */
export function showWholeRows(list: UIList) {
  const room = list.sourceHeight + roomAround(list);
  const [first, both] = [list.lengthOf(1), list.lengthOf(2)];
  const height = list.lengthOf(1 + Math.floor((room - first) / (both - first)));
  list.y += list.height - height;
  list.height = height;
}

/** `part` stretches with `whole`, and gets this height. */
export function resizeToFitPart(whole: UIObject, part: UIObject, height: number) {
  whole.height += height - part.height;
}

/** If there are more than `maxRows`, the last visible row is cut in half, which shows that the list can be scrolled. */
export function heightOfRows(list: UIList, perRow: number, maxRows: number) {
  list.ensureBoundsCorrect();
  const [first, next] = [list.getItem(0), list.getItem(perRow)];
  if (!first) return list.height;
  if (!next) return first.height;
  const rows = Math.ceil(list.numItems / perRow);
  return first.height + ((rows > maxRows ? maxRows - 0.5 : rows) - 1) * (next.y - first.y);
}

/** For a horizontal list, which then needn't scroll. */
export function shrinkListToFit(row: UIList) {
  row.ensureBoundsCorrect();
  const [width, height] = [row.width * row.scaleX, row.height * row.scaleY];
  const scale = Math.min(1, width / (row.scrollPane?.contentWidth || width));
  row.setScale(scale);
  row.setSize(width / scale, height / scale);
}

/** Returns the y for a further part. */
export function stackParts(parts: readonly UIObject[], gap: number) {
  let { y } = parts[0];
  for (const part of parts.filter(({ visible, height }) => visible && height > 0)) {
    part.y = y;
    y += part.height + gap;
  }
  return y;
}
