import { ColorMatrixFilter } from "pixi.js";
import type { Node } from "#engine";

let greyFilter: ColorMatrixFilter | undefined;

/** Takes the colour out of a node and all below it, or gives it back. */
export function grey(node: Node, on: boolean) {
  if (!greyFilter) {
    greyFilter = new ColorMatrixFilter();
    greyFilter.desaturate();
    greyFilter.resolution = "inherit";
  }
  node.view.filters = on ? [greyFilter] : [];
}
