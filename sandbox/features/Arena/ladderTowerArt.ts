/** The ranking is a tower at night, the line-up a training hall. */

import { draw } from "../../art/figures/figureNotation";
import { post, postAt, roof, solid } from "../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { leaning } from "../../art/scenery/noticeBoard";
import { lantern, pine } from "../../art/scenery/props";
import {
  box,
  COLOR,
  disc,
  line,
  mix,
  notchedLine,
  paint,
  place,
  scaled,
  verticalGradient,
} from "../../art/svg";

/**
 * Shared by the roofs of the tower, its storeys and the booth, so that they look like one
 * building.
 */
const TILES = "#2E5A72";

/**
 * Painted from back to front: sky, stars, moon, then the far and the near mountains. The sky
 * begins at -400, because the background extends that far above the designed screen, and ends at
 * 1330, a little below the picture's lower edge at 1320. The moon is a crescent between two arcs
 * with radii 46 and 40. Some parts may be lists themselves, so callers flatten the result before
 * joining it.
 */
const night = () => [
  gradientShape("M0 -400H720V1330H0Z", {
    0: "#0E1630",
    26: "#1E2E56",
    40: "#3A4E86",
    52: "#7A78A8",
    62: "#2A3458",
  }),
  place(0, -400, stars(720, 640, 90)),
  glow(566, 86, 150, 150, "#FFF3D0/60"),
  `<path d="M552 42A46 46 0 1 0 610 102A40 40 0 1 1 552 42Z" fill="#FFF6DE"/>`,
  mountainRange(
    "40 220 330, 680 220 360, 200 150 190, 520 160 210",
    520,
    { color: "#4A5A92", haze: "#8A86B4" },
    77,
  ),
  mountainRange(
    "-20 240 260, 740 240 270",
    620,
    { color: "#2E3C6A", haze: "#5A6294", tree: pine("#22305A") },
    83,
  ),
];

/** The middle of the lowest eaves is near (0, 0). */
const top = () => [
  place(0, -118, line("M0 -58V-112", COLOR.ink, 10) + line("M0 -58V-112", COLOR.bronzeLight, 5)),
  disc(0, -232, 11, paint(COLOR.bronzeLight, COLOR.ink, 3)),
  gradientShape("M-150 -70H150V6H-150Z", { 0: "#8A3A2E", 100: "#5A2622" }),
  glow(0, -26, 150, 50, "#FFC865/90"),
  [-108, -36, 36, 108].map((x) => place(x, 4, post(74, 14))),
  place(0, -70, roof({ eaves: 214, ridge: 70, height: 104, lift: 26, color: TILES, tiles: 12 })),
  scatter("-190 -84 0.6, 190 -84 0.6", lantern),
  place(0, 4, roof({ eaves: 356, ridge: 236, height: 42, lift: 22, color: TILES, tiles: 18 })),
];

/**
 * The wall is painted last and starts at 326, just under the lowest eaves, which `place` puts near
 * 316. It runs down to 1330 like the sky, so no gap shows at the bottom.
 */
export const towerAtNight = () =>
  [
    ...night(),
    place(360, 316, ...top().flat()),
    gradientShape("M24 326H696V1330H24Z", { 0: "#5A2622", 100: "#33181A" }),
  ]
    .flat()
    .join("");

/**
 * The same scene without the wall below the eaves, and as a list of parts instead of one string.
 */
export const towerTop = () => [...night().flat(), place(360, 316, ...top().flat())];

/**
 * The eaves reach almost the full width, while the wall is set in by 26 on both sides. The window
 * keeps its place and width whatever the width of the storey; only its height follows.
 */
export function storey(width: number, height: number, isOwn: boolean) {
  // The lower 22 are left for the eaves: a height of 118 gives a wall of 96.
  const wall = height - 22;
  const [light, dark] = isOwn ? ["#4FB09C", "#277A6D"] : ["#8E4636", "#5E2A26"];
  const window = `<rect x="92" y="10" width="100" height="${wall - 16}" rx="8" ${paint(verticalGradient("#FFE9A8", "#F0A84A"), COLOR.ink, 3)}/>`;
  // The upright bar is at 142, the middle of a window that reaches from 92 to 192.
  const bars = `M142 12V${wall - 8}M94 ${wall / 2}H190`;
  // The order matters, since later shapes cover earlier ones: posts hide the side edges of the
  // wall, and the eaves hide the feet of the posts. Each post is 16 wide and centred on an edge,
  // for example 18 to 34 around 26. The 22 tile lines are 31 apart and end at 673, which suits a
  // width of 704; another width needs another number of lines.
  return [
    `<path d="M26 0H${width - 26}V${wall}H26Z" ${paint(verticalGradient(light, dark), COLOR.ink, 3)}/>`,
    window + line(bars, "#B8642E88", 4),
    [18, width - 34]
      .map(
        (x) =>
          `<path d="M${x} 0h16v${wall}h-16Z" ${paint(isOwn ? COLOR.bronzeLight : "#C2432E", COLOR.ink, 3)}/>`,
      )
      .join(""),
    `<path d="M14 ${wall}H${width - 14}L${width - 2} ${height - 3}H2Z" ${paint(verticalGradient(mix(TILES, "#FFF0C8", 0.3), TILES), COLOR.ink, 3)}/>`,
    line(times(22, (i) => `M${22 + i * 31} ${wall + 2}v14`).join(""), "#17303E88", 2),
  ].join("");
}

/**
 * The figure comes in two parts, so that `ticketBooth` can paint the counter between them: the
 * body is behind it, the hands lie on top.
 */
const KEEPER = leaning({ style: "elder", robe: "#3E6A8A", sash: "#E8C84A", x: 156 }, 336);

/** At the tower's foot. The screen hangs tallies from the beam, and writes on the counter. */
export const ticketBooth = () => [
  scaled(0, 60, 606 / 720, night().flat().join("")),
  solid("M46 112H560V350H46Z", "#F3AE52", "#FFE3A0"),
  glow(303, 220, 260, 130, "#FFF6D0/80"),
  solid("M268 146H552V158H268Z", "#A8663E", "#6E3E26"),
  KEEPER.body,
  [46, 560].map((x) => postAt(x, 350, 240, 20)),
  place(303, 112, roof({ eaves: 300, ridge: 200, height: 58, lift: 22, color: TILES, tiles: 16 })),
  gradientShape("M0 540H606V676H0Z", { 0: "#5A6A86", 100: "#2A3458" }),
  glow(303, 556, 300, 40, "#FFC865/50"),
  solid("M26 336H580V552H26Z", "#7E4732", "#4A2420"),
  place(34, 352, notchedLine(538, 192, 0, 12, COLOR.bronze)),
  solid("M14 328H592V346H14Z", "#D8905A", "#9A5A36"),
  KEEPER.hands,
];

/** Admits to one fight. */
export const tally = draw(`
  line ink 3 M24 0L24 18
  shape #D8A05A M8 16L40 16L40 82L24 92L8 82Z
  line #84501F 2.5 M14 24L34 24L34 78L24 84L14 78Z
  shape red M24 34L33 50L24 66L15 50Z`);

/**
 * Painted from back to front. The mountains stand on 236, where the window ends and the floor
 * begins, and the window frame follows them to cover their edges. Many lines are drawn twice,
 * first wide in ink and then narrower in colour, which leaves an outline: 11 under 6 shows 2.5 of
 * ink on each side. The racks end at 137 and begin again at 479, clear of the window between 150
 * and 466. The platform reaches below 236, so it has to come after the floor.
 */
export const dojo = () => [
  gradientShape("M0 0H616V380H0Z", { 0: "#6E3A2A", 60: "#A8663E" }),
  gradientShape("M150 30H466V236H150Z", { 0: "#9CC3BC", 60: "#FBE7BE" }),
  mountainRange(
    "230 130 120, 400 150 142",
    236,
    { color: "#5C9490", haze: "#F2E8CC", tree: pine("#2F6A54") },
    12,
  ),
  line("M150 30H466V236H150ZM255 30V236M361 30V236", COLOR.ink, 11),
  line("M150 30H466V236H150ZM255 30V236M361 30V236", "#8A4A2E", 6),
  [40, 110, 506, 576].map((x) => line(`M${x} 60V232`, COLOR.ink, 9) + line(`M${x} 60V232`, "#C9CDD2", 5)),
  [75, 541].map(
    (x) =>
      line(`M${x - 62} 96H${x + 62}M${x - 62} 190H${x + 62}`, COLOR.ink, 12) +
      line(`M${x - 62} 96H${x + 62}M${x - 62} 190H${x + 62}`, "#7E4732", 7),
  ),
  gradientShape("M0 236H616V380H0Z", { 0: "#E0B47A", 100: "#A8703E" }),
  line("M0 270H616M0 312H616M0 356H616", "#7E473255", 3),
  line("M0 236H616", COLOR.ink, 4),
  glow(308, 330, 280, 60, "#FFF3D0/45"),
  // A platform for the hero who fights. The helpers stand lower.
  gradientShape("M190 214L214 184H402L426 214Z", { 0: "#C4472E", 100: "#A83422" }),
  line("M190 214L214 184H402L426 214Z", COLOR.ink, 3),
  gradientShape("M190 214H426V250H190Z", { 0: "#7E4732", 100: "#4A241E" }),
  line("M190 214H426V250H190Z", COLOR.ink, 3),
  line("M202 225H414", COLOR.bronze, 3),
  scaled(150, 30, 0.7, lantern),
  scaled(466, 30, 0.7, lantern),
];

/** Behind a helper's icon. */
export const helperRing = (size: number) =>
  disc(
    size / 2,
    size / 2,
    size / 2 - 2,
    paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3),
  ) + disc(size / 2, size / 2, size / 2 - 7, paint(verticalGradient("#5E8A98", "#27424E")));

/** Covers a helper's icon until they can strike again. */
export const helperShade = (size: number) =>
  disc(size / 2, size / 2, size / 2 - 6, `fill="${COLOR.night}" fill-opacity=".72"`);

/**
 * The corner radius is half of the inner size, which turns the box into a circle: with size 64, a
 * box of 60 has corners of 30. There is no fill, so the icon stays visible inside.
 */
export const helperLight = (size: number) => box(size, size, 2, size / 2 - 2, paint("none", "#FFE96A", 5));
