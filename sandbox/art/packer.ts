import type * as packing from "maxrects-packer";
// @ts-expect-error The package's types belong to its main file, which Node can't import.
import { MaxRectsPacker as Packer } from "maxrects-packer/dist/maxrects-packer.mjs";

/** Finds places for rectangles on pages. */
export const MaxRectsPacker: typeof packing.MaxRectsPacker = Packer;
