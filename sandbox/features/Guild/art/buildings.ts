/** The buildings stand on (0, 0). */

import { figureMarkup, unarmed } from "../../../art/figures/figure";
import { draw } from "../../../art/figures/figureNotation";
import { hero } from "../../../art/figures/humans";
import { monster } from "../../../art/figures/monsters";
import {
  brackets,
  ellipse,
  flat,
  groundShadow,
  lamp,
  lattice,
  platform,
  postAt,
  railing,
  roof,
  solid,
  steps,
  stoneLamp,
  stroke,
} from "../../../art/scenery/buildingParts";
import { glow, times } from "../../../art/scenery/landscapePainting";
import { seededRandom } from "../../../art/seededRandom";
import { type IconName, icon } from "../../../art/skin/icons";
import { COLOR, disc, mix, paint, place, scaled, verticalGradient } from "../../../art/svg";

/** 500 wide. */
export function hall(banner: string, tiles = "#2F6A74") {
  // x is the middle of a door, not its left edge: door(-140, 60) starts the lattice at -170. The
  // doors are painted onto the wall, so they have to come after it in the list below.
  const door = (x: number, width: number) => lattice(x - width / 2, -196, width, 82, 3, 4);
  // Later strings lie over earlier ones, so the list runs from back to front. The lower roof comes
  // before the upper floor, whose foot then covers the ridge. The outer lamps, at -222 and 222,
  // hang 20 higher than the inner pair, to follow the lifted eaves. The banner is markup drawn
  // around its own (0, 0) on the sign; the dark field there goes from -28 to 28 across and from
  // -12 to 16 down, and nothing here clips what is larger.
  return [
    groundShadow(270, 26, 0.28, 0, -18),
    place(0, -62, platform(226, 40, 16)),
    place(0, -62, railing(-222, -74, -42) + railing(74, 222, -42)),
    // Ground floor
    solid("M-190 -206H190V-116H-190Z", "#6A2C24", "#8A3A28", 3),
    door(-140, 60),
    door(-70, 52),
    door(70, 52),
    door(140, 60),
    solid("M-32 -200H32V-114H-32Z", "#FFF3C0", "#F8B24E", 3),
    flat("M-30 -198H-18V-116H-30ZM18 -198H30V-116H18Z", "#A2452F"),
    glow(0, -146, 60, 60, "#FFFBE0/90"),
    [-184, -106, -38, 38, 106, 184].map((x) => postAt(x, -112, 98, 15)).join(""),
    brackets(196, -222, 16),
    place(0, -222, roof({ eaves: 250, ridge: 140, height: 60, lift: 30, color: tiles, tiles: 12 })),
    [-222, -146, 146, 222].map((x) => place(x, Math.abs(x) > 200 ? -234 : -214, lamp(0.74))).join(""),
    // Upper floor
    solid("M-108 -318H108V-276H-108Z", "#6A2C24", "#8A3A28", 3),
    [-78, -40, 40, 78].map((x) => lattice(x - 15, -312, 30, 32, 2, 3)).join(""),
    [-104, -58, 58, 104].map((x) => solid(`M${x - 5} -320h10v46h-10Z`, "#D0503A", "#8A2E22", 2.2)).join(""),
    solid("M-112 -278H112V-270H-112Z", "#E8C07A", "#A86A2E", 2.2),
    brackets(114, -332, 14),
    place(0, -332, roof({ eaves: 168, ridge: 70, height: 78, lift: 30, color: tiles, tiles: 9 })),
    // Ridge pearl
    place(
      0,
      -414,
      glow(0, -14, 40, 40, "#FFE19A/80") +
        solid("M-14 0Q-10 -10 -4 -12Q-14 -24 0 -38Q14 -24 4 -12Q10 -10 14 0Z", "#FFF0A8", "#E39A2E", 2.6),
    ),
    // Sign
    place(
      0,
      -304,
      solid("M-34 -18H34V22H-34Z", "#3E7A86", "#1F4654", 3) +
        solid("M-28 -12H28V16H-28Z", "#16323E", "#1F4654", 2) +
        banner,
    ),
    place(0, -62, steps(58, 5, 12.5, 3.5)),
    [-96, 96].map((x) => place(x, -4, stoneLamp())).join(""),
  ].join("");
}

/** Ends of scrolls on a shelf. */
export const rolls = (x: number, y: number, width: number, seed: number) => {
  // The seed settles every random choice below, so a shelf looks the same each time it is drawn.
  // Shelves that stand together need different seeds, or they show the same scrolls.
  const random = seededRandom(seed);
  const colors = ["#F6E6C4", "#E8D3A4", "#F3DDB4", "#B9D8C8", "#E8B7A0", "#C8D4E8"];
  // One place for every full 11 units: a width of 158 gives 14 places. The last one is centred at
  // x + 149 and ends at about x + 154, so the row stays within its width. A width below 11 gives
  // no scrolls.
  return times(Math.floor(width / 11), (i) => {
    // The colour is drawn even for a place that stays empty. Each place so uses up two random
    // numbers, and the chance of a gap can change without giving the other scrolls new colours.
    const color = colors[Math.floor(random() * colors.length)];
    // About one place in eight stays empty. The others are a disc with a dark core, centred 5.5
    // above y, so that the scroll rests on a board whose upper edge is at y.
    return random() < 0.12
      ? ""
      : disc(x + 6 + i * 11, y - 5.5, 5.2, paint(color, "#5A2F22", 1.6)) +
          disc(x + 6 + i * 11, y - 5.5, 1.6, 'fill="#5A2F22"');
  }).join("");
};

/** 276 wide. */
export function library() {
  // A board 4 thick with its upper edge at y, the same y that the scrolls get. It is painted after
  // them and covers the lowest bit of their outlines.
  const shelf = (y: number) => solid(`M-78 ${y}H78V${y + 4}H-78Z`, "#A8683C", "#7A4630", 1.6);
  // From back to front: wall, lit room, shelves, desk, ladder, and only then the posts and roofs
  // that frame them. The ladder's rails are stroked twice, 7 wide in ink and 3.4 wide in wood,
  // which leaves an ink edge of 1.8 on both sides. Each rung lies 14 higher and 2.2 further right
  // than the one before, and so keeps to the lean of the rails.
  return [
    groundShadow(136, 18, 0.3, 0, -4),
    platform(116, 20, 12),
    solid("M-98 -136H98V-30H-98Z", "#7A4630", "#5A2F22", 3),
    solid("M-80 -128H80V-30H-80Z", "#FFE2A0", "#D98A3E", 2.6),
    glow(0, -74, 96, 66, "#FFF6D0/80"),
    [-112, -94, -76].map((y, i) => rolls(-78, y, 158, 21 + i) + shelf(y)).join(""),
    // Reading desk
    solid("M-50 -58H-6V-50H-50Z", "#8A5230", "#5A2F22", 2.2) +
      solid("M-46 -50h6v20h-6ZM-16 -50h6v20h-6Z", "#8A5230", "#5A2F22", 2),
    solid(
      "M-44 -64Q-34 -70 -26 -63Q-18 -70 -10 -64V-58Q-18 -63 -26 -57Q-34 -63 -44 -58Z",
      "#FFFAEC",
      "#E2CDA4",
      2,
    ),
    // Ladder
    stroke("M30 -30L44 -126M52 -30L62 -126", COLOR.ink, 7) +
      stroke("M30 -30L44 -126M52 -30L62 -126", "#C9925A", 3.4) +
      stroke(times(6, (i) => `M${33 + i * 2.2} ${-44 - i * 14}h${20 - i * 0.4}`).join(""), "#C9925A", 3),
    [-92, 92].map((x) => postAt(x, -29, 108, 13, "#3F7A5E")).join(""),
    brackets(102, -150, 14, "#C2432E"),
    // Sign
    place(
      -118,
      -150,
      stroke("M0 -6V6M-9 14L0 6L9 14", COLOR.ink, 2.6) +
        solid("M-10 16H10V70H-10Z", "#FFF6DC", "#EBD3A0", 2.4) +
        stroke("M4 25V33M4 38V43M4 48V57M-4 25V30M-4 35V45", COLOR.ink, 2.4, 0.8) +
        flat("M-7 52H-1V58H-7Z", "#D5452D") +
        solid("M-14 13H14V19H-14ZM-14 67H14V73H-14Z", "#A8683C", "#6A3C26", 2.2),
    ),
    place(0, -150, roof({ eaves: 138, ridge: 74, height: 46, lift: 24, color: "#3D7F5F", tiles: 8 })),
    solid("M-60 -234H60V-192H-60Z", "#7A4630", "#5A2F22", 3),
    [-38, 0, 38].map((x) => lattice(x - 15, -228, 30, 32, 2, 3)).join(""),
    brackets(64, -246, 12, "#C2432E"),
    place(0, -246, roof({ eaves: 98, ridge: 36, height: 56, lift: 24, color: "#3D7F5F", tiles: 6 })),
    place(0, -20, steps(30, 2, 9, 3)),
    [-84, 84].map((x) => place(x, -139, lamp(0.62))).join(""),
  ].join("");
}

/** 268 wide. */
export function trialGate() {
  const guard = monster("automaton", "elite");
  // The guard is painted after the dark room and before the posts and beams, so it stands inside
  // the gate. The three pale glows follow it at once and veil its feet; placed earlier, they would
  // lie behind it. The drum and the spears come after the posts because they stand in front, on
  // either side.
  return [
    groundShadow(130, 17, 0.3, 0, -4),
    platform(112, 16, 12, "#C9CBC4", "#74868C"),
    // The room behind
    solid("M-66 -176H66V-26H-66Z", "#22384A", "#3E6F78", 3),
    glow(0, -84, 82, 88, "#8FE0D0/75"),
    `<g opacity=".92">${scaled(0, -28, 0.72, figureMarkup(guard))}</g>`,
    [-40, 6, 46].map((x) => glow(x, -34, 46, 22, "#DFF8EC/95")).join(""),
    // Posts and beams
    [-84, 84].map((x) => postAt(x, -27, 178, 24, "#8F9AA0")).join(""),
    solid("M-112 -190H112V-168H-112Z", "#B8463A", "#7A2622", 3),
    solid("M-100 -160H100V-148H-100Z", "#B8463A", "#7A2622", 2.6),
    brackets(104, -206, 14),
    place(0, -206, roof({ eaves: 134, ridge: 70, height: 50, lift: 28, color: "#4A4A6E", tiles: 8 })),
    // Drum and spears
    place(
      -104,
      -12,
      draw(`rod wood 5 M-20 0L-10 -34M20 0L10 -34
      oval #C8452E 0 -46 27
      oval #F3E4C0 0 -46 19
      dot #C8452E 0 -46 6`),
    ),
    place(
      92,
      -8,
      draw(`rod wood 4 M-14 0L-10 -96M2 0L2 -108M18 0L14 -96
      shape steel M-10 -118L-4 -96L-16 -96ZM2 -130L8 -108L-4 -108ZM14 -118L20 -96L8 -96Z
      rod wood 5 M-22 -30L26 -30`),
    ),
    [-58, 58].map((x) => place(x, -149, lamp(0.6))).join(""),
  ].join("");
}

/** Striped. The sloping top is `depth` high and ends at y = 0, where the front edge begins. */
function awning(half: number, depth: number, colors: [string, string]) {
  // half is half the width, so this aims at strips about 26 wide and then stretches them to fill
  // the awning exactly. The front stall asks for half = 90: 90 / 13 rounds to 7 strips of 25.7. An
  // odd count gives both ends the same colour. Below 6.5 the count is 0 and nothing is drawn.
  const count = Math.round(half / 13);
  const step = (2 * half) / count;
  return times(count, (i) => {
    // The right edge of one strip is computed like the left edge of the next, so neighbours meet
    // without a gap.
    const [x, x1] = [-half + i * step, -half + (i + 1) * step];
    // The upper edge has 0.8 of the lower edge's width, so the seams lean towards the middle and
    // the top seems to slope away. With half = 90 it runs from -72 to 72.
    const [t, t1] = [x * 0.8, x1 * 0.8];
    const color = colors[i % 2];
    // First the sloping top, from a lighter to a slightly darker shade of the strip's colour, then
    // the flap that hangs in front. The flap begins at -1 to cover the seam at 0 and reaches down
    // to 17. T mirrors the curve before it, which makes the scallop even.
    return (
      solid(
        `M${t} ${-depth}H${t1}L${x1} 0H${x}Z`,
        mix(color, "#FFFFFF", 0.18),
        mix(color, COLOR.ink, 0.12),
        2.2,
      ) +
      solid(`M${x} -1H${x1}V8Q${x1} 17 ${(x + x1) / 2} 17T${x} 8Z`, color, mix(color, COLOR.ink, 0.22), 2.2)
    );
  }).join("");
}

/**
 * Each entry is name, x, y and size, painted in the order of the list. Within a stall below, y +
 * size comes to one number, -46 for the rear stall and -50 for the front one; goods of another
 * size need their y changed along with it.
 */
const wares = (list: [IconName, number, number, number][]) =>
  list.map(([name, x, y, size]) => place(x, y, icon(name, size))).join("");

/** The guild's shop, 260 wide. */
export function market() {
  const keeper = hero({ style: "strawhat", weapon: "fists", robe: "#B8763A", sash: "#2E8F7C" });
  // A stall stands on (0, 0), and its measures across follow from half: the posts are centred at
  // half - 6 on either side, and the awning reaches 16 beyond the counter. What is passed as
  // inside is painted before the posts and the counter, so the counter hides the keeper's lower
  // part. The goods come after the counter, and the awning over everything. The four grooves split
  // the front into fifths: for half = 74 they are 27.2 apart.
  const stall = (half: number, colors: [string, string], goods: string, inside = "") =>
    [
      groundShadow(half + 16, 11, 0.3, 0, -2),
      solid(`M${-half + 6} -122H${half - 6}V-30H${-half + 6}Z`, "#5E3324", "#8A5230", 2.6),
      glow(0, -80, half, 46, "#FFC878/80"),
      inside,
      [-1, 1].map((s) => solid(`M${s * (half - 6) - 5} -126h10V-2h-10Z`, "#A8683C", "#6A3C26", 2.6)).join(""),
      solid(`M${-half} -52H${half}V-42H${-half}Z`, "#E0B070", "#A8683C", 2.6),
      solid(`M${-half + 6} -42H${half - 6}V-2H${-half + 6}Z`, "#96593A", "#5E3324", 2.6),
      stroke(
        times(4, (i) => `M${-half + 6 + ((i + 1) * (2 * half - 12)) / 5} -40V-4`).join(""),
        "#5A2F22",
        2,
        0.6,
      ),
      goods,
      place(0, -122, awning(half + 16, 38, colors)),
    ].join("");
  // The smaller stall is painted first because it stands further back. It covers -8 to 112 at the
  // counter and the larger one -116 to 32, so the front stall hides part of it. The awnings set
  // the whole width, from -132 to 128. The lamps and the jars lie over both stalls.
  return [
    place(
      52,
      -26,
      stall(
        60,
        ["#2E8F7C", "#FFF3D9"],
        wares([
          ["herb", -48, -82, 36],
          ["lotus", -18, -84, 38],
          ["mushroom", 14, -82, 36],
        ]),
      ),
    ),
    place(
      -42,
      0,
      stall(
        74,
        ["#D5452D", "#FFF3D9"],
        wares([
          ["elixir", -68, -92, 42],
          ["pearl", -32, -88, 38],
          ["gourd", 20, -94, 44],
        ]),
        scaled(8, -22, 0.5, figureMarkup(unarmed(keeper))),
      ),
    ),
    place(-112, -104, lamp(0.66)),
    place(36, -108, lamp(0.56)),
    // Two jars
    place(
      62,
      6,
      groundShadow(20, 5) +
        solid("M-12 -30H12L10 -26Q20 -20 18 -8Q16 0 0 0T-18 -8Q-20 -20 -10 -26Z", "#C98A4A", "#7A4630", 2.6) +
        solid("M-9 -37H9V-29H-9Z", "#D5452D", "#9A2A1E", 2.2),
    ),
    place(
      94,
      2,
      groundShadow(18, 5) +
        solid("M-10 -24H10L8 -21Q16 -16 15 -6Q13 0 0 0T-15 -6Q-16 -16 -8 -21Z", "#4F9A8C", "#1F5A58", 2.6),
    ),
  ].join("");
}

/**
 * SVG applies the last transform first: the shard is scaled, then turned around its own middle,
 * then moved. In another order size and turn would also shift its place.
 */
const shard = (x: number, y: number, size: number, turn: number) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">${solid("M0 -16L9 -3L3 14L-8 6Z", "#8A78B8", "#3A3058", 2.6)}${flat("M0 -14L7 -3L0 0Z", "#D8C0FF", 0.6)}</g>`;

/** Turns inside the portal. */
export function vortex() {
  // An arm begins next to (0, 0) and winds outwards. The rotation is around that same point, so
  // copies with different turns form one whirl.
  const arm = (turn: number, color: string, width: number) =>
    `<g transform="rotate(${turn})">${stroke("M0 -4C26 -10 40 16 24 38C10 56 -28 52 -46 28", color, width, 0.9)}</g>`;
  // Three wide dark arms stand 120 degrees apart, and three thin light ones run 14 degrees ahead
  // of them. The bright middle comes last and covers the ends where the arms meet. Everything is
  // centred on (0, 0), so the whole can be turned around that point without wobbling.
  return [
    [0, 120, 240].map((t) => arm(t, "#8A4AD8", 13)).join(""),
    [14, 134, 254].map((t) => arm(t, "#D8A0FF", 6)).join(""),
    glow(0, 0, 36, 36, "#FFF0FF"),
    disc(0, 0, 8, 'fill="#FFFFFF"'),
  ].join("");
}

/** To the Dreamland boss, 250 wide. */
export function portal(within = vortex()) {
  // Eleven stones leave ten gaps of 22 degrees, from -200 to 20. As -90 points straight up, the
  // ring closes over the top and stays open below, where the steps are.
  const stones = times(11, (i) => {
    const angle = -200 + (i * 220) / 10;
    // Read from the right: the stone is pushed 82 outwards, turned into its direction, and moved
    // to the portal's middle at (0, -104). The + 90 is there because an unturned stone already
    // points up: stone 5 has the angle -90, is not turned, and sits at (0, -186). Stones with an
    // even number are lighter and carry a mark, so both ends of the ring do.
    return `<g transform="translate(0 -104) rotate(${angle + 90}) translate(0 -82)">${solid("M-22 -17Q0 -25 22 -17L18 15Q0 9 -18 15Z", i % 2 ? "#5A5276" : "#6A6288", "#2C2640", 3)}${i % 2 ? "" : stroke("M-6 -8L0 -14L6 -8L0 6Z", "#D8A8FF", 2.2)}</g>`;
  });
  const chain = (x0: number, y0: number, x1: number, y1: number) => {
    // The curve is pulled towards a point halfway between the ends and 22 below the lower one;
    // larger y is lower. For the left chain that is (-95, -18), so it sags whichever end is given
    // first.
    const d = `M${x0} ${y0}Q${(x0 + x1) / 2} ${Math.max(y0, y1) + 22} ${x1} ${y1}`;
    // The dashes lie on an unbroken ink line twice as wide. The ink shows in the gaps and along
    // the edges, and the line reads as links.
    return (
      stroke(d, COLOR.ink, 6) +
      `<path d="${d}" fill="none" stroke="#B9A8C8" stroke-width="3" stroke-dasharray="6 4"/>`
    );
  };
  // The strip hangs down from its (0, 0), so a turn swings it from its upper edge. A positive turn
  // carries the lower end to the left: 8 on the left and -10 on the right both swing outwards.
  const charm = (x: number, y: number, turn: number) =>
    `<g transform="translate(${x} ${y}) rotate(${turn})">${solid("M-8 0H8V34H-8Z", "#FFE9A8", "#E8B860", 2.2)}${stroke("M-4 7H4M0 7V24M-4 15H4M-3 27L3 27", "#C8321F", 2)}</g>`;
  // The order makes the depth. The stones come after the dark disc and what is within it, and
  // cover its rim: they reach in to about 67 from the middle, the disc out to 76. The markup
  // passed as within is drawn around the portal's middle and should stay inside that opening. The
  // two short pillars come after the chains and hide their lower ends at (-112, -40) and (112,
  // -40).
  return [
    ellipse(0, 0, 150, 34, 'fill="#6A3AB8" fill-opacity=".28"'),
    groundShadow(120, 17, 0.34),
    glow(0, -104, 150, 150, "#9A5BD8/75"),
    solid("M-104 -4L-92 -26H92L104 -4Z", "#5A5276", "#2C2640", 3),
    solid("M-82 -24L-74 -42H74L82 -24Z", "#6A6288", "#3A3254", 3),
    disc(0, -104, 76, paint(verticalGradient("#2A1450", "#4A1E86"), COLOR.ink, 3)),
    place(0, -104, glow(0, 0, 74, 74, "#C88AFF/90") + within),
    stones.join(""),
    chain(-78, -150, -112, -40),
    chain(78, -150, 112, -40),
    charm(-96, -98, 8),
    charm(97, -92, -10),
    solid("M-118 0L-112 -46H-102L-96 0Z", "#6A6288", "#2C2640", 2.6),
    solid("M96 0L102 -46H112L118 0Z", "#6A6288", "#2C2640", 2.6),
    shard(-112, -178, 0.9, 20),
    shard(108, -190, 1.1, -24),
    shard(-64, -216, 0.7, 50),
    shard(126, -142, 0.6, 10),
    [-40, 46]
      .map((x, i) =>
        flat(`M${x} ${-120 + i * 30}l2.5 -8l2.5 8l8 2.5l-8 2.5l-2.5 8l-2.5 -8l-8 -2.5Z`, "#FFFFFF", 0.95),
      )
      .join(""),
  ].join("");
}

/** For donations. 104 high with the sticks of incense. */
export const cauldron = () =>
  [
    groundShadow(46, 11, 0.34),
    solid("M-32 -18L-36 0H-24L-18 -14ZM32 -18L36 0H24L18 -14Z", "#D89A4A", "#7A4A1E", 2.8),
    solid("M-44 -58Q-46 -10 0 -8T44 -58Z", "#E8B45E", "#84501F", 3),
    flat("M-36 -54Q-36 -26 -18 -18Q-30 -34 -28 -54Z", "#FFF3C0", 0.5),
    stroke("M-34 -40Q-26 -46 -18 -40T-2 -40T14 -40T30 -40", "#6A3C16", 2.6, 0.8),
    disc(0, -28, 8, paint("#D5452D", COLOR.ink, 2.4)),
    solid(
      "M-46 -62Q-60 -66 -56 -84H-46Q-48 -72 -38 -68ZM46 -62Q60 -66 56 -84H46Q48 -72 38 -68Z",
      "#E8B45E",
      "#84501F",
      2.8,
    ),
    ellipse(0, -60, 48, 11, paint(verticalGradient("#FFE19A", "#B8762E"), COLOR.ink, 3)),
    ellipse(0, -60, 38, 7.5, 'fill="#6A4A3A"'),
    glow(0, -66, 44, 20, "#FFB050/85"),
    [-16, -8, 0, 9, 17]
      .map(
        (x, i) =>
          stroke(`M${x} -58L${x * 1.25} ${-92 - (i % 2) * 8}`, COLOR.ink, 4.4) +
          stroke(`M${x} -58L${x * 1.25} ${-92 - (i % 2) * 8}`, "#C8452E", 2) +
          disc(x * 1.25, -93 - (i % 2) * 8, 2.8, 'fill="#FFE08A"'),
      )
      .join(""),
  ].join("");

export function smoke(width: number, height: number) {
  // The outline climbs to the tip at -height and comes back down another way to (0, 0), so the
  // wisp is narrow at both ends. The sign of sway sets the side it leans to: for a width of 100
  // the two tips lie at 12 and -9.6.
  const wisp = (sway: number, opacity: number) =>
    `<path d="M0 0C${-sway} ${-height * 0.2} ${sway * 1.2} ${-height * 0.34} ${sway * 0.2} ${-height * 0.5}S${sway} ${-height * 0.8} ${sway * 0.4} ${-height}C${sway * 1.8} ${-height * 0.78} ${-sway * 0.2} ${-height * 0.62} ${sway} ${-height * 0.45}S${-sway * 0.2} ${-height * 0.2} 0 0Z" fill="url(#smoke)" fill-opacity="${opacity}"/>`;
  // The gradient is measured on each wisp's own box, from bottom to top: clear at the foot,
  // strongest after a fifth, clear again at the tip. It therefore fits any height. The filter's
  // area is widened to three times the width because the blur would otherwise be cut off at the
  // sides of so narrow a shape.
  return `<linearGradient id="smoke" x1="0" y1="1" x2="0" y2="0"><stop stop-color="#FFF6E0" stop-opacity="0"/><stop offset=".2" stop-color="#FFF6E0" stop-opacity=".7"/><stop offset="1" stop-color="#FFF6E0" stop-opacity="0"/></linearGradient>
    <filter id="soft" x="-100%" width="300%"><feGaussianBlur stdDeviation="2.6"/></filter>
    <g filter="url(#soft)">${wisp(width * 0.3, 0.9)}${wisp(-width * 0.24, 0.6)}</g>`;
}

/** Pressed on a guild's banner when a player joins. The old man at the gate holds it face up. */
export const stamp = () =>
  [
    stroke("M0 6V14M0 14Q-12 22 -6 32M0 14Q12 22 6 32", "#D5452D", 4),
    solid("M-12 -38C-28 -22 -18 4 0 6C18 4 28 -22 12 -38Z", "#FFE9A8", "#C98A3A", 3.2),
    solid("M-28 -54Q-31 -38 -18 -36H18Q31 -38 28 -54Z", "#FFE19A", "#B8762E", 3.2),
    solid("M-43 -60Q-43 -54 -37 -54H37Q43 -54 43 -60V-112H-43Z", "#8FE3C5", "#2E8F7C", 3.4),
    flat("M-37 -62H-26V-108H-37Z", "#FFFFFF", 0.4),
    stroke("M-41 -98H41", "#FFE19A", 4),
    solid("M-43 -122H43V-110H-43Z", "#E0503A", "#B82A1C", 3),
  ].join("");

/** Rays around the place where the seal lands on the banner. */
export const burst = () =>
  times(16, (i) => {
    // The rays are 22.5 degrees apart. The 0.2 turns them all by about half a step, so that none
    // points straight up or sideways.
    const angle = (i / 16) * Math.PI * 2 + 0.2;
    // The inner ends alternate between 78 and 86, the outer ones go through 100, 110 and 120.
    // Together that gives lengths from 14 to 42, which keeps the ring lively without random
    // numbers. Nothing is drawn nearer than about 78, which leaves room for the seal.
    const [near, far] = [78 + (i % 2) * 8, 100 + (i % 3) * 10];
    const at = (radius: number) => `${Math.cos(angle) * radius} ${Math.sin(angle) * radius}`;
    return stroke(`M${at(near)}L${at(far)}`, "#FFE9A8", 5 - (i % 2) * 2, 0.95);
  }).join("");
