/*
 * Gives each quality of items its name and text color.
 */
import { table } from "../../../table";

/** Lowest first. */
const qualities = [
  ["凡品", "#FFFFFF"],
  ["下品", "#63d588"],
  ["中品", "#55bada"],
  ["上品", "#9259ed"],
  ["精品", "#f1bb03"],
  ["极品", "#e6802a"],
  ["仙品", "#ef4532"],
  ["完美", "#dd5ec7"],
  ["先天", "#00FFFF"],
  ["至宝", "#fed721"],
  ["至宝一星", "#fed721"],
  ["至宝二星", "#fed721"],
  ["至宝三星", "#fed721"],
];

/**
 * Ids follow the position, from 1: inserting a quality renumbers those after it.
 */
export default table({
  key: "id",
  rows: qualities.map(([name, color], i) => ({ id: i + 1, name, color })),
});
