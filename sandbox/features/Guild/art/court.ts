/*
 * Paints two tall backdrops as strings of SVG: a courtyard under a night sky with a low glow, and
 * a narrower view through a gateway up a flight of stairs. Both are lists of layers joined from
 * back to front, so a layer's place in its list decides what it covers. The courtyard takes its
 * sky and its paved floor from helpers that share one horizon and one middle line, and must move
 * together with them. The gateway has its own ground and is laid out 720 wide around x = 360. Both
 * reach from the same top edge to the same foot.
 */
import { flat, postAt, roof, solid, stoneLamp, stroke } from "../../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../../art/scenery/landscapePainting";
import { crane, maple, pine } from "../../../art/scenery/props";
import { seededRandom } from "../../../art/seededRandom";
import { disc, mix, paint, place } from "../../../art/svg";

/**
 * The picture runs from y = -400 down to 1320. The middle is the line on which the sun, the path
 * and the vanishing floor are centred; it lies 41 to the right of half the width, so it can't be
 * replaced by width / 2.
 */
export const COURT = { width: 1222, above: 400, below: 40, middle: 652 };
const { width: WIDTH, above: ABOVE, below: BELOW, middle: MIDDLE } = COURT;
/**
 * The sky, the mist, the far hills, the ground and the floor's perspective are all measured from
 * here. Trees, lamps and pools of light have fixed places and don't follow a change.
 */
const HORIZON = 452;
/**
 * The lowest y that both backdrops have to fill: 1280 and the 40 below it.
 */
const FOOT = 1280 + BELOW;

/**
 * Six glows from x = 0 to 1200. Each is wider than the 240 between them, so they run together into
 * one band across the court.
 */
const mist = (y: number, color: string) => times(6, (i) => glow(i * 240, y, 250, 54, color)).join("");

/**
 * Light and haze are painted between the hills: a band of mist lies over the two farther ranges
 * and under the nearest one, which keeps them apart. The coloured sky goes on for 120 below the
 * horizon, so no bare strip can show where hills and ground meet.
 */
const sky = () =>
  [
    gradientShape(`M0 ${-ABOVE}H${WIDTH}V${HORIZON + 120}H0Z`, {
      0: "#13263F",
      38: "#1F4460",
      58: "#326A84",
      80: "#8FBDB2",
      100: "#FBE0A8",
    }),
    place(0, -ABOVE, stars(WIDTH, ABOVE + 200, 130)),
    glow(MIDDLE, 270, 380, 320, "#FFE9B4/95"),
    disc(MIDDLE, 262, 160, 'fill="#FFF1CC"'),
    mountainRange(
      "60 240 330, 250 190 260, 420 170 200, 980 230 330, 1160 220 280",
      HORIZON + 30,
      { color: "#6F9FA6", haze: "#E8DDB4" },
      12,
    ),
    mountainRange(
      "150 190 190, 352 200 180, 860 200 190, 1070 190 200",
      HORIZON + 34,
      { color: "#8DB5B2", haze: "#F2E2B8" },
      31,
    ),
    scatter("442 216 0.55, 492 186 0.4, 398 178 0.36, 888 228 0.4, 960 120 0.34", crane),
    mist(HORIZON - 12, "#FFF3D0/85"),
    mountainRange(
      "-10 230 300, 1230 240 310, 300 150 150, 1010 150 160",
      HORIZON + 46,
      { color: "#3F7880", haze: "#B9CDB4", tree: pine("#2A5A5E") },
      61,
    ),
    mist(HORIZON + 14, "#FFF3D8/80"),
  ].join("");

/**
 * Lays the floor in rows of slabs that grow towards the viewer. Joints and tints are collected
 * apart, because all tints have to lie under all joints.
 */
function slabs() {
  const random = seededRandom(77);
  const lines: string[] = [];
  const tints: string[] = [];
  const gap = 78;
  // Brings a point of the flat floor into perspective by scaling its distance from the middle: by
  // about 0.7 at the horizon and 1.07 at the foot. One slab to the right in the first row, (730,
  // 464) becomes (707.0, 464.0). Joints on the middle line stay upright.
  const at = (x: number, y: number) =>
    `${(MIDDLE + (x - MIDDLE) * (0.7 + ((y - HORIZON) / 840) * 0.36)).toFixed(1)} ${y.toFixed(1)}`;
  let y = HORIZON + 12;
  for (let row = 0; y < FOOT; row++) {
    // The first row is 13 deep and each further one 1.4 deeper. Row 27 is the last to begin above
    // the foot, and ends at about 1357, so the floor has no gap at the bottom.
    const next = y + 13 + row * 1.4;
    lines.push(`M0 ${y}H${WIDTH}`);
    // The range is uneven because the middle lies right of centre. In the narrow first row, -13
    // reaches about 715 to the left, where the edge is 652 away, and 12 reaches about 660 to the
    // right, where it is 570 away.
    for (let i = -13; i <= 12; i++) {
      // Every other row is shifted by half a slab, 39, as in brickwork.
      const x = MIDDLE + (i + (row % 2) / 2) * gap;
      lines.push(`M${at(x, y)}L${at(x, next)}`);
      // About a fifth of the slabs are tinted, half of them lighter and half darker. The second
      // random number is only drawn for these, so another share changes the pattern of all slabs
      // after the first difference.
      if (random() < 0.2)
        tints.push(
          flat(
            `M${at(x, y)}L${at(x + gap, y)}L${at(x + gap, next)}L${at(x, next)}Z`,
            random() < 0.5 ? "#FFFFFF" : "#2A4A55",
            0.08,
          ),
        );
    }
    y = next;
  }
  return tints.join("") + stroke(lines.join(""), "#3A5A5C", 1.8, 0.28);
}

/** A round bronze ornament in the floor. */
const inlay = (x: number, y: number) =>
  place(
    x,
    y,
    `<g transform="scale(1 .36)">${[
      disc(0, 0, 176, 'fill="#F3E3B4" fill-opacity=".5"'),
      disc(0, 0, 170, paint("none", "#8A6A3E", 5)),
      disc(0, 0, 152, paint("none", "#8A6A3E", 2.5)),
      times(
        24,
        (i) => `<g transform="rotate(${i * 15})">${flat("M-7 -150L0 -130L7 -150Z", "#8A6A3E", 0.75)}</g>`,
      ).join(""),
      times(
        8,
        (i) =>
          `<g transform="rotate(${i * 45})">${stroke("M0 -38C-28 -60 -22 -96 0 -118C22 -96 28 -60 0 -38Z", "#8A6A3E", 4, 0.8)}</g>`,
      ).join(""),
      disc(0, 0, 30, paint("none", "#8A6A3E", 4)),
    ].join("")}</g>`,
  );

/**
 * The blades rise from (0, 0), so the places given to scatter are where the tuft touches the
 * ground.
 */
const tuft = stroke("M0 0L-6 -10M0 0L0 -14M0 0L7 -9M-3 0L-11 -5M3 0L12 -4", "#5F9A6A", 2.6);

/** Without buildings and figures. */
export const court = () =>
  [
    sky(),
    gradientShape(
      `M0 ${HORIZON + 8}Q${MIDDLE / 2} ${HORIZON - 4} ${MIDDLE} ${HORIZON - 2}T${WIDTH} ${HORIZON + 8}V${FOOT}H0Z`,
      {
        0: "#F3DFA8",
        26: "#D9CBA0",
        58: "#A6B29E",
        100: "#4F737C",
      },
    ),
    slabs(),
    [0, WIDTH].map((x) => glow(x, 900, 330, 640, "#17394C/66")).join(""),
    glow(MIDDLE, 1330, 800, 190, "#17394C/60"),
    inlay(644, 910),
    flat(`M${MIDDLE - 38} 596H${MIDDLE + 38}L${MIDDLE + 110} 800H${MIDDLE - 110}Z`, "#FFE9A8", 0.22),
    glow(MIDDLE, 630, 270, 90, "#FFD98A/80"),
    glow(398, 744, 190, 60, "#FFCF80/75"),
    glow(414, 1046, 190, 64, "#FFC070/75"),
    glow(890, 1054, 210, 76, "#A060F0/65"),
    glow(898, 746, 180, 54, "#A8F0DC/55"),
    scatter("344 500 0.72, 940 498 0.5, 92 520 0.8, 1128 520 0.74", pine("#2F6A5E")),
    scatter("986 512 0.66, 214 512 0.6, 1196 640 0.9", maple("#C8552E")),
    scatter("60 700 1.05, 1170 812 1.1", pine("#2F6A5E")),
    scatter("150 892 1.1, 1098 1000 1.1, 250 628 0.8, 1046 628 0.8", stoneLamp()),
    scatter(
      "320 752 1, 518 742 1, 992 752 1, 528 1052 1, 310 1056 1, 592 1128 1, 968 1118 1, 902 1136 1, 762 620 1, 542 618 1, 80 960 1.2, 200 1090 1.2, 1140 1120 1.2",
      tuft,
    ),
  ].join("");

const stairs = () => {
  const count = 13;
  // The power above 1 makes the steps grow towards the viewer: the first is about 9 high, the last
  // about 31. The flight runs from 790 to 1090, and the ground that gate paints afterwards, from
  // 1080, covers its lowest edge.
  const yOf = (i: number) => 790 + 300 * (i / count) ** 1.35;
  return times(count, (i) => {
    const share = i / count;
    const [y, next, half] = [yOf(i), yOf(i + 1), 150 + 190 * share];
    // The upper 58 percent is the tread and the darker rest the riser, set in by 1 to spare the
    // outline. Each step reaches 1 below the start of the next, which is painted over it, so no
    // line of background shows between them.
    return (
      solid(
        `M${360 - half} ${y}H${360 + half}V${next + 1}H${360 - half}Z`,
        mix("#F7E6B4", "#A9B8A6", share),
        mix("#E3D3A6", "#8FA39A", share),
        2,
      ) +
      flat(
        `M${361 - half} ${y + (next - y) * 0.58}H${359 + half}V${next}H${361 - half}Z`,
        mix("#B9A77C", "#5F7C7E", share),
        0.9,
      )
    );
  }).join("");
};

/**
 * y is the beam's upper edge. The shadow comes first and shows for 14 below the beam. The beam
 * reaches 10 past both sides, which keeps its end outlines out of the picture. Nine studs stand 90
 * apart from 0 to 720, so the edges cut the outer two in half.
 */
const beam = (y: number) =>
  place(
    0,
    y,
    flat("M0 20H720V38H0Z", "#0E1E2A", 0.28),
    solid("M-10 0H730V24H-10Z", "#B8463A", "#6E2420"),
    stroke("M0 6H720", "#FFD9A0", 2, 0.4),
    times(
      9,
      (i) =>
        solid(`M${i * 90 - 14} 0h28v24h-28Z`, "#F0C05A", "#9A5E22", 2.4) +
        disc(i * 90, 12, 4, 'fill="#84501F"'),
    ).join(""),
  );

/** Behind the list of guilds. */
export const gate = () =>
  [
    gradientShape(`M0 ${-ABOVE}H720V${FOOT}H0Z`, {
      0: "#13263F",
      24: "#1B3552",
      42: "#326A84",
      58: "#8FBDB2",
      70: "#FBE3B0",
      84: "#8FA99E",
      100: "#4F7A84",
    }),
    place(0, -ABOVE, stars(720, ABOVE + 200, 80)),
    glow(360, 620, 460, 420, "#FFE9B4/80"),
    mountainRange(
      "60 210 420, 330 190 300, 640 230 460",
      900,
      { color: "#6F9FA6", haze: "#E8DDB4", tree: pine("#2A5A5E") },
      12,
    ),
    [80, 360, 640].map((x) => glow(x, 800, 340, 70, "#FFF3D8/90")).join(""),
    gradientShape(`M0 806Q360 786 720 806V${FOOT}H0Z`, { 0: "#C9CFA0", 30: "#7FA98A", 100: "#3F6E70" }),
    scatter("40 900 0.62", pine("#2F6A5E")),
    scatter("676 908 0.66", maple("#C8552E")),
    stairs(),
    gradientShape(`M0 1080H720V${FOOT}H0Z`, { 0: "#8FA39A", 100: "#4A6C74" }),
    scatter("178 946 1.1, 542 946 1.1", stoneLamp()),
    glow(360, 800, 300, 90, "#FFF6DC/85"),
    [4, 716].map((x) => postAt(x, 1160, 980, 36)).join(""),
    place(360, 176, roof({ eaves: 430, ridge: 320, height: 84, lift: 30, color: "#2F6A74", tiles: 18 })),
    beam(180),
  ].join("");
