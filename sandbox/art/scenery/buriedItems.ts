/** In the mine and the animals' den, each 100 x 100. */
import { type IconName, icon } from "../skin/icons";
import { place, scaled } from "../svg";
import { glow } from "./landscapePainting";
import { crystals } from "./mineCells";

/**
 * The glow comes first in the string because SVG paints in document order, so the icon lies on top
 * of its light.
 */
const shining = (name: IconName) => glow(50, 52, 58, 54, "#FFE08A/85") + place(14, 12, icon(name, 74));

export const BURIED_ITEMS = {
  crystal: crystals("#E8FCFF", "#6FD4F0", "#2A86C0"),
  cluster: crystals("#F8E8FF", "#C48AF4", "#7A42C0"),
  sycee: shining("sycee"),
  chest: shining("treasure"),
  shovel: shining("shovel"),
  rocket: shining("rocket"),
  bomb: shining("bomb"),
};

/**
 * Rows are x, y, size. The star reaches 13 from its centre, so the largest, at (78, 20), extends
 * 16.9 and stays within 100.
 */
export const glitter = [
  [78, 20, 1.3],
  [20, 76, 0.8],
  [84, 78, 0.6],
]
  .map(([x, y, size]) =>
    scaled(x, y, size, '<path d="M0-13Q1-1 13 0Q1 1 0 13Q-1 1-13 0Q-1-1 0-13Z" fill="#FFFBE6"/>'),
  )
  .join("");
