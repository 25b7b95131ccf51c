/*
 * Paints the world map, with a terrace for each point and bridges between neighbours, and the
 * picture for idle income. Both return SVG markup, in which later elements cover earlier ones. The
 * positions come from `points` and the colours from the moods of the battle maps.
 */
import { MOOD_NAMES, MOODS, type MoodName, paintLayer, paintSky } from "../../art/scenery/battleMap";
import { glow, gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { crane, house } from "../../art/scenery/props";
import { bridge, groundEllipse, terrace } from "../../art/scenery/rockPillars";
import { icon } from "../../art/skin/icons";
import { COLOR, disc, paint, place, scaled } from "../../art/svg";
import { MAP_SIZE, points } from "./worldMap";

const TERRACE = 124;

/** In the colours of its chapters. */
function station({ id, x, y }: (typeof points)[number]) {
  // Ids start at 1, and the moods repeat when there are more points than moods.
  const { colors, tree, building } = MOODS[MOOD_NAMES[(id - 1) % MOOD_NAMES.length]];
  // The colours are separated by spaces and used by position: the sixth is the rock, the eighth
  // the leaves, the ninth the grass.
  const [rock, , leaf, grass] = colors.split(" ").slice(5);
  // House and larger tree stand on the side towards the nearer edge of the map.
  const outward = x < MAP_SIZE.width / 2 ? -1 : 1;
  return place(
    x,
    y,
    terrace(TERRACE, { rock, grass, leaf }),
    scaled(outward * 62, -12, id === points.length ? 0.8 : 0.56, house(building)),
    scatter(`${outward * 108} 6 0.4, ${outward * -24} -24 0.3`, tree(leaf)),
  );
}

export function worldMap() {
  const { width, height } = MAP_SIZE;
  const mist = (y: number) => [60, 380, 700].map((x) => glow(x, y, 320, 60, "#FFF8E4/70")).join("");
  // Without the first point, index `i` of `to` is that of its predecessor in `points`.
  const bridges = points.slice(1).map((to, i) => {
    const from = points[i];
    const along = (share: number) => ({
      x: from.x + (to.x - from.x) * share,
      y: from.y + (to.y - from.y) * share,
    });
    // Leaves out 14% at both ends, near the middle of the terraces: over a distance of 200 the
    // bridge runs from 28 to 172.
    return bridge(along(0.14), along(0.86));
  });
  // Sky and mountains come first. The stations follow from last to first, so that earlier points
  // cover later ones where they overlap, and the bridges lie on top.
  return [
    gradientShape(`M0 0H${width}V${height}H0Z`, {
      0: "#3F838C",
      12: "#7FB2AE",
      26: "#FBE7BE",
      60: "#CFDDC2",
      100: "#8FB4A6",
    }),
    glow(170, 150, 240, 240, "#FFFBEA/85"),
    disc(170, 150, 48, 'fill="#FFFBEA"'),
    scatter("600 120 0.6, 650 160 0.44, 560 90 0.4", crane),
    mountainRange("20 200 300, 330 170 200, 700 200 320", 560, { color: "#9CC3BC", haze: "#FBE7BE" }, 17),
    mountainRange("-20 190 300, 740 190 280", 1050, { color: "#8AB5AE", haze: "#DDE2C2" }, 23),
    mountainRange("-20 190 280, 730 200 320", 1560, { color: "#7FAAA2", haze: "#B9CFB8" }, 29),
    ...points.toReversed().map((point) => station(point) + mist(point.y + 210)),
    ...bridges,
  ].join("");
}

export function idleIncomePicture(mood: MoodName) {
  const layers = (["far", "middle", "near"] as const).map((layer) => paintLayer(MOODS[mood], layer, 7));
  // Used for both the clipping and the outline, so they coincide. It begins at 1, which leaves
  // room for the outer half of the stroke of 2.
  const frame = 'x="1" y="1" width="546" height="238" rx="12"';
  return `<clipPath id="within"><rect ${frame}/></clipPath><g clip-path="url(#within)">${[
    scaled(0, -70, 0.77, paintSky(MOODS[mood])),
    scaled(0, -62, 0.56, layers.join("")),
    glow(274, 150, 170, 110, "#FFF3C4/85"),
    place(274, 216, groundEllipse(120, 14, `fill="${COLOR.ink}" opacity=".28"`)),
    place(194, 62, icon("treasure", 160)),
    scatter("150 160 1, 340 168 0.85", icon("coins", 64)),
  ].join("")}</g><rect ${frame} ${paint("none", "#84501F", 2)}/>`;
}
