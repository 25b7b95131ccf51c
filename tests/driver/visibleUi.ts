import { View, ViewManager } from "#core";
import { Label, type Node, type Point } from "#engine";
import { MutiWindow, ViewGroup } from "#game";
import { UIComponent, UIList, UILoader, UIObject } from "#uikit";
import { stage } from "../../src/main/stage";

/** What no player should read: a value that wasn't there, a placeholder, the key of a text. */
const RAW = /undefined|\bnull\b|NaN|\[object |%[sd]|\[\/?(color|size)|^[a-zA-Z]+_[a-zA-Z]\w*$/;

/** Places in the ground behind a window that a finger tries, in shares of its size: the middle first. */
const SHARES = [0.5, 0.25, 0.75, 0.04, 0.96];

export const isShown = (node: Node): boolean =>
  node.activeInHierarchy && node.opacity > 0 && (!node.parent || isShown(node.parent));

/** The built screens and pages that are in sight, the one opened last at the end. */
export function shownViews(): View[] {
  const withPages = (view: View): View[] => [
    view,
    ...(view instanceof MutiWindow ? Object.values<View>(view.ctlView).flatMap(withPages) : []),
  ];
  return ViewManager.viewsOf(View)
    .flatMap(withPages)
    .filter(({ inited, view }) => inited && view?.node.activeInHierarchy);
}

/** By the name it was opened by, or by its class. */
export const shownView = (name: string) =>
  shownViews().findLast((view) => view._viewName === name || view.constructor.name === name);

/** A screen that is waited for, as an error names it. */
export const awaited = (name: string) =>
  ViewGroup.getClass(name) ? name : `${name}, which no feature in Modules/index.ts brings`;

/**
 * What a path such as "list.2.btn_get" leads to. Nothing when a list has no such row, or none in view unless it may
 * scroll there; a name that doesn't exist throws.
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

/** By the name that it has now, or by that of the design, for a part that has moved elsewhere as the page bar does. */
const childOf = (parent: UIComponent, name: string) =>
  parent.getChild<UIObject>(name) ?? (parent.ui as Partial<Record<string, UIObject>>)[name] ?? null;

/** Where on the stage a finger reaches the object, or what is in its way. Nobody looks for the part that hears. */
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

/** It fills the screen, and other things stand on it. */
export const fillsScreen = ({ width, height }: UIObject) =>
  width >= stage.root.width && height >= stage.root.height;

export function pointIn(object: UIObject, across = 0.5, down = 0.5): Point {
  const { x, y } = object.localToGlobal(object.width * across, object.height * down);
  return { x: x + stage.root.x, y: stage.height - y };
}

/** Scrolls whatever holds the object until it is in view. */
export function scrollTo(object: UIObject) {
  for (let inner = object; inner.parent; inner = inner.parent) inner.parent.scrollPane?.scrollToView(inner);
}

/** What can be read at and below a node, without its markup. */
export function textsBelow(node: Node): string[] {
  if (!node.active || node.opacity === 0) return [];
  const pieces = node instanceof Label ? node.layout.lines.flatMap((line) => line.pieces) : [];
  const own = pieces.map(({ text }) => text).join("");
  return [...(own ? [own] : []), ...node.children.flatMap(textsBelow)];
}

/** Paintings in sight that are squashed, by the path of each. */
export function squashedPaintings(): string[] {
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

/** Texts in sight that were not meant for players. */
export const rawTexts = () => textsBelow(stage.scene).filter((text) => RAW.test(text));
