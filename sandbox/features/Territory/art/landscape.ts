/*
 * Paints the Territory background as one SVG string: sky, sun, two mountain ranges, then grassy
 * terraces at the centres given in `PLACES`, joined by bridges. `landscape` joins the pieces in
 * order, and later pieces cover earlier ones, so the order of its list is the depth of the scene.
 * Below the tower, mist and clouds follow a row of terraces, so they veil that row's foot but not
 * the row after it. Coordinates are those of the 720 x 1280 screen; negative y reaches into the
 * strip above it.
 */
import { CLOUD } from "../../../art/scenery/battleMap";
import { ellipse, flat, stroke } from "../../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  sunbeams,
  times,
} from "../../../art/scenery/landscapePainting";
import { bamboo, crane, lanternPost, maple, pine, stone } from "../../../art/scenery/props";
import { bridge, type Spot, terrace } from "../../../art/scenery/rockPillars";
import { seededRandom } from "../../../art/seededRandom";
import { disc, mix, place } from "../../../art/svg";
import { PLACES } from "../places";

const WIDTH = 720;
/** How far the background extends above and below the design's screen, in UI units. */
export const [ABOVE, BELOW] = [400, 40];
const LEAF = "#2F6A54";

const cloud = (color: string) => gradientShape(CLOUD, { 0: color, 45: `${color}/90`, 100: `${color}/0` });
const clouds = (places: string, color = "#FFF8E6") => scatter(places, cloud(color));

/**
 * Grass for a terrace of half-width `half`, centred on the origin. The tufts, blades and flowers
 * draw from one random sequence in that order, so an extra `random()` call changes whatever is
 * drawn after it.
 */
function meadow(half: number, seed: number) {
  const random = seededRandom(seed);
  // Tufts hanging from the front edge. Tuft i stays between i + 0.2 and i + 0.8 of 25 equal slices
  // of the half circle, so neighbours vary without changing order. With `half` 122, a tuft is
  // about 18 wide and hangs 13 to 28 down.
  const rim = times(25, (i) => {
    const angle = (Math.PI * (i + 0.2 + random() * 0.6)) / 25;
    const [x, y] = [Math.cos(angle) * half, Math.sin(angle) * half * 0.29 + 2];
    const [wide, long] = [half * 0.075, 9 + random() * 15];
    return `M${(x - wide).toFixed(1)} ${y.toFixed(1)}q${wide * 0.3} ${long} ${wide} ${long + 4}q${wide * 0.7} ${-4} ${wide} ${-long - 4}Z`;
  });
  // A random point on the grass. The square root spreads the points evenly over the area, since a
  // plain random radius would crowd them in the middle; 0.9 keeps them off the edge.
  const somewhere = () => {
    const [angle, far] = [random() * 2 * Math.PI, Math.sqrt(random()) * 0.9];
    return [Math.cos(angle) * half * far, Math.sin(angle) * half * 0.27 * far];
  };
  const blades = times(16, () => {
    const [x, y] = somewhere();
    return `M${x} ${y}l-4 -8M${x} ${y}l1 -10M${x} ${y}l5 -7`;
  });
  const flowers = times(14, (i) => {
    const [x, y] = somewhere();
    return disc(x, y, 1.8 + random() * 1.4, `fill="${["#FFF6DC", "#FFC8D4", "#FFE28A"][i % 3]}"`);
  });
  return [
    flat(rim.join(""), "#6FA04E"),
    flat(rim.filter((_, i) => i % 3 === 0).join(""), "#88B65C"),
    ellipse(0, -1, half * 0.985, half * 0.28, `fill="${mix("#A9D070", "#FFF3C4", 0.12)}"`),
    ellipse(half * 0.1, half * 0.05, half * 0.72, half * 0.19, 'fill="#E8DCA0" fill-opacity=".65"'),
    stroke(blades.join(""), "#6A9F4C", 2.2, 0.7),
    flowers.join(""),
  ].join("");
}

/**
 * The origin is the middle of the upper edge. The water widens by 5 on both sides on its way down.
 * With width 26 and height 170, the white streaks stand at x -7.28, 0 and 7.28 and end at 102, 119
 * and 136.
 */
const waterfall = (x: number, y: number, width: number, height: number) =>
  place(
    x,
    y,
    gradientShape(`M${-width / 2} 0Q0 6 ${width / 2} 0L${width / 2 + 5} ${height}H${-width / 2 - 5}Z`, {
      0: "#E6FAFC",
      40: "#A6DCE6",
      100: "#D8F2EE/0",
    }),
    stroke(
      times(3, (i) => `M${(i - 1) * width * 0.28} ${8 + (i % 2) * 14}V${height * (0.6 + 0.1 * i)}`).join(""),
      "#FFFFFF",
      2.6,
      0.75,
    ),
  );

export function landscape() {
  const { tower, research, contract, mine, parking, manor, fishing } = PLACES;
  // Bridge ends are given relative to a ground's centre: `at(research, 90, -8)` is (218, 512),
  // which is still on that terrace of half-width 118.
  const at = ({ x, y }: Spot, dx: number, dy: number) => ({ x: x + dx, y: y + dy });
  // The x of the place is also the seed of its meadow, so moving a place sideways changes its
  // grass too.
  const on = (spot: Spot, half: number, ...plants: string[]) =>
    place(spot.x, spot.y, terrace(half), meadow(half, spot.x), ...plants);
  const mist = (y: number) => [60, 380, 700].map((x) => glow(x, y, 340, 80, "#FFF6DC/80")).join("");
  return [
    gradientShape(`M0 ${-ABOVE}H${WIDTH}V${1280 + BELOW}H0Z`, {
      0: "#2F7486",
      22: "#4A95A0",
      34: "#A9CDB8",
      43: "#FFE6B0",
      58: "#F6E4BC",
      78: "#BFD8C4",
      100: "#7FB0A8",
    }),
    glow(360, 236, 440, 400, "#FFF3C8"),
    sunbeams(360, 236, 760, 14, "#E9F2D2"),
    disc(360, 236, 158, 'fill="#FFF4CE"'),
    disc(360, 236, 142, 'fill="#FFFBE8"'),
    scatter("96 150 0.6, 150 118 0.44, 58 108 0.4, 626 170 0.5, 662 142 0.36, 560 -120 0.5", crane),
    mountainRange(
      "20 210 340, 176 170 210, 552 180 200, 700 210 350",
      560,
      { color: "#8CBFBA", haze: "#FBE7BE", tree: pine("#5C9490") },
      11,
    ).join(""),
    clouds("-60 462 0.8, 470 470 0.75"),
    mountainRange(
      "-10 190 300, 730 190 260, 380 150 170",
      900,
      { color: "#7FB0A8", haze: "#E9E8C8", tree: pine("#4F8A80") },
      31,
    ).join(""),
    on(tower, 122, scatter("-98 4 0.5, 104 4 0.44", pine(LEAF))),
    bridge(at(research, 90, -8), at(tower, -84, 16)),
    bridge(at(contract, -88, -10), at(tower, 84, 16)),
    on(research, 118, scatter("-98 2 0.46", bamboo(LEAF))),
    waterfall(research.x + 84, research.y + 22, 26, 170),
    on(contract, 118, scatter("100 -2 0.5", maple("#D8552E"))),
    mist(690),
    clouds("-130 640 1, 250 610 0.9, 560 650 0.9"),
    on(mine, 130, scatter("-112 4 0.5", pine(LEAF)), scatter("112 14 0.5", stone)),
    on(parking, 128, scatter("112 2 0.48", pine(LEAF))),
    bridge(at(mine, 118, 4), at(parking, -114, 0)),
    mist(920),
    clouds("-160 868 1.05, 290 850 0.8, 600 880 0.9"),
    on(manor, 134, scatter("-116 0 0.54", maple("#F2A0B6"))),
    on(fishing, 152, scatter("134 -8 0.5", bamboo(LEAF)), scatter("-134 4 0.5", lanternPost)),
    waterfall(fishing.x + 116, fishing.y + 24, 34, 190),
    bridge(at(manor, 122, 4), at(fishing, -140, 4)),
    mist(1160),
    clouds("-140 1096 1.2, 250 1112 1, 520 1090 1.2"),
  ].join("");
}
