import { View, ViewManager } from "#core";
import { Label, type Node, type Point } from "#engine";
import { MutiWindow, ViewGroup } from "#game";
import { UIComponent, UIList, UILoader, UIObject } from "#uikit";
import { stage } from "../../src/main/stage";

/** Texts that no player should see: a missing value, a placeholder, markup or a text's key. */
const RAW = /undefined|\bnull\b|NaN|\[object |%[sd]|\[\/?(color|size)|^[a-zA-Z]+_[a-zA-Z]\w*$/;

/** Where to try to tap a window's background, as shares of its width and height. */
const SHARES = [0.5, 0.25, 0.75, 0.04, 0.96];

export const isShown = (node: Node): boolean =>
  node.activeInHierarchy && node.opacity > 0 && (!node.parent || isShown(node.parent));

/** In the order of opening. Each window is followed by the pages in its tabs. */
export function shownViews(): View[] {
  const withPages = (view: View): View[] => [
    view,
    ...(view instanceof MutiWindow ? Object.values<View>(view.ctlView).flatMap(withPages) : []),
  ];
  return ViewManager.viewsOf(View)
    .flatMap(withPages)
    .filter(({ inited, view }) => inited && view?.node.activeInHierarchy);
}

export const shownView = (name: string) =>
  shownViews().findLast((view) => view._viewName === name || view.constructor.name === name);

/** For error messages. */
export const describeScreen = (name: string) =>
  ViewGroup.getClass(name) ? name : `${name}, which no feature in Modules/index.ts brings`;

/**
 * `path`: for example "list.2.btn_get". Returns undefined if a list has no such row, or if a virtual list doesn't show
 * the row and `mayScroll` is false. Throws if a name doesn't exist.
 */
export function findByPath(from: UIObject, path: string, mayScroll = false) {
  let object: UIObject | null = from;
  for (const name of path.split(".")) {
    if (object instanceof UIList && /^\d+$/.test(name)) {
      const index = Number(name);
      if (mayScroll && !object.getItem(index) && index < object.numItems) object.scrollToView(index);
      object = object.getItem(index);
      if (!object) return undefined;
    } else {
      object = object instanceof UIComponent ? childOf(object, name) : null;
      if (!object) throw new Error(`${from.name} has no ${path}: "${name}" is missing`);
    }
  }
  return object;
}

/**
 * A child that was moved into another component, as the home screen's bottom bar is, is found by its name in the
 * design.
 */
const childOf = (parent: UIComponent, name: string) =>
  parent.getChild<UIObject>(name) ?? (parent.ui as Partial<Record<string, UIObject>>)[name] ?? null;

/** A string says why no tap reaches it. */
export function tapPointOf(object: UIObject): Point | string {
  if (!object.isValid || !object.node.activeInHierarchy) return "it is hidden";
  if (!object.touchable) return "it takes no touches";
  const places = fillsScreen(object)
    ? SHARES.flatMap((down) => SHARES.map((across) => pointIn(object, across, down)))
    : [pointIn(object)];
  const isOnStage = ({ x, y }: Point) => x >= 0 && x < stage.width && y > 0 && y <= stage.height;
  const pathAt = ({ x, y }: Point) => stage.touches.pathAt(x, y);
  const free = places.find((place) => isOnStage(place) && pathAt(place).includes(object.node));
  if (free) return free;
  if (!isOnStage(places[0])) return "it is off the screen";
  const names = pathAt(places[0]).map(({ owner }) => (owner instanceof UIObject ? owner.name : ""));
  return `the finger meets ${names.filter(Boolean).reverse().slice(1).join(" > ") || "nothing"}`;
}

/** Other elements may cover the middle of such an object. */
export const fillsScreen = ({ width, height }: UIObject) =>
  width >= stage.root.width && height >= stage.root.height;

export function pointIn(object: UIObject, across = 0.5, down = 0.5): Point {
  const { x, y } = object.localToGlobal(object.width * across, object.height * down);
  return { x: x + stage.root.x, y: stage.height - y };
}

/** A list that reuses its rows may take the object out meanwhile. */
export function scrollTo(object: UIObject) {
  for (let inner: UIObject | null = object; inner?.parent; inner = inner.parent)
    inner.parent.scrollPane?.scrollToView(inner);
}

/** Without markup. */
export function textsBelow(node: Node): string[] {
  if (!node.active || node.opacity === 0) return [];
  const pieces = node instanceof Label ? node.layout.lines.flatMap((line) => line.pieces) : [];
  const own = pieces.map(({ text }) => text).join("");
  return [...(own ? [own] : []), ...node.children.flatMap(textsBelow)];
}

export function squashedPictures(): string[] {
  const below = (node: Node): string[] => {
    if (!node.active || node.opacity === 0) return [];
    const { owner } = node;
    const own =
      owner instanceof UILoader && owner.isSquashed
        ? [`${owner.url} in ${owner.width} x ${owner.height}`]
        : [];
    return [...own, ...node.children.flatMap(below)];
  };
  return below(stage.scene);
}

export const rawTexts = () => textsBelow(stage.scene).filter((text) => RAW.test(text));
