/*
 * Draws a tower as a stack of equal storeys, each narrower than the one below by `taper` on either
 * side. Storeys are painted from the ground up, so each wall covers the ridge of the roof beneath
 * it.
 */
import { place } from "../svg";
import { brackets, lamp, lattice, postAt, roof, solid } from "./buildingParts";
import { times } from "./landscapePainting";

/**
 * Less than the 60 from a storey's foot to its ridge (38 to the eaves, 22 of roof), which makes
 * the storeys overlap by 13.
 */
const STOREY_HEIGHT = 47;

/** `half`: half the width of the lowest storey. */
export const pagoda = (storeys: number, half: number, taper: number) =>
  times(storeys, (i) => storey(i, half - i * taper)).join("");

function storey(floor: number, half: number) {
  // Negative because y grows downwards: floor 2 stands at -94.
  const foot = -floor * STOREY_HEIGHT;
  // The lowest storey has space for a door between its windows.
  const windows =
    floor === 0
      ? [21 - half, half - 21]
      : half > 36
        ? [19 - half, 0, half - 19]
        : [-half / 2 + 2, half / 2 - 2];
  return [
    solid(`M${-half} ${foot - 30}H${half}V${foot}H${-half}Z`, "#A83E30", "#7A2A26", 2.6),
    windows.map((x) => lattice(x - 8, foot - 25, 16, 20, 2, 2)).join(""),
    [-half, half].map((x) => postAt(x, foot, 30, 8, "#D0503A")).join(""),
    floor > 0
      ? solid(`M${-half - 8} ${foot - 7}H${half + 8}V${foot - 2}H${-half - 8}Z`, "#E8C07A", "#A86A2E", 2)
      : "",
    brackets(half + 2, foot - 38, 9),
    place(
      0,
      foot - 38,
      roof({
        eaves: half + 31,
        ridge: half * 0.62,
        height: 22,
        lift: 13,
        color: "#33508A",
        tiles: Math.round(half / 8),
      }),
    ),
    [-1, 1].map((side) => place(side * (half + 25), foot - 43, lamp(0.36))).join(""),
  ].join("");
}
