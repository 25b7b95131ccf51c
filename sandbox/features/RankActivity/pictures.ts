/*
 * Draws the art of the races as SVG: a tall backdrop with curtains and a podium, banners and icons
 * for the activities, and the sign of the shop. stage and foot return the layers of the backdrop
 * from back to front. Banners and icons both look up their race's type in BANNERS, which keeps the
 * two in step. At the end, `files` assigns the pictures to paths, together with those of the title
 * rewards.
 */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { type Figure, figureMarkup } from "../../art/figures/figure";
import { hiddenWeapon } from "../../art/figures/hiddenWeapons";
import { hero } from "../../art/figures/humans";
import { monster } from "../../art/figures/monsters";
import { mount } from "../../art/figures/mounts";
import { pet } from "../../art/figures/pets";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { onlookers } from "../../art/scenery/arena";
import { roof } from "../../art/scenery/buildingParts";
import { backdrop, framed } from "../../art/scenery/framedPainting";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  sunbeams,
  times,
} from "../../art/scenery/landscapePainting";
import { lantern, pine } from "../../art/scenery/props";
import { seededRandom } from "../../art/seededRandom";
import { type IconName, icon } from "../../art/skin/icons";
import {
  box,
  COLOR,
  disc,
  flipped,
  line,
  mix,
  paint,
  place,
  ring,
  scaled,
  verticalGradient,
} from "../../art/svg";
import { titlePictures } from "../Appearance/titleArt";
import { allRaces, type Race, titles } from "./races";

/**
 * The group refers to the clip path by its id, so an id must not occur twice within one picture.
 */
const clip = (id: string, shape: string, body: string) =>
  `<clipPath id="${id}">${shape}</clipPath><g clip-path="url(#${id})">${body}</g>`;

// The podium

const [FAN_X, FAN_Y, FAN] = [360, 292, 196];

/** Behind the winner. */
function fan() {
  // Steps of PI / 12 are 15 degrees, so 24 ribs go once around. Each runs from radius 70 to 182;
  // the first one from x 430 to 542 at the height of the centre.
  const ribs = times(24, (i) => {
    const [x, y] = [Math.cos((i * Math.PI) / 12), Math.sin((i * Math.PI) / 12)];
    return `M${FAN_X + 70 * x} ${FAN_Y + 70 * y}L${FAN_X + 182 * x} ${FAN_Y + 182 * y}`;
  }).join("");
  const hills = mountainRange(
    "250 130 190, 370 150 260, 490 130 170",
    480,
    { color: "#E8A060", haze: "#FFE0A0", tree: pine("#C8743A") },
    100,
  );
  // From back to front. The hills come last, over disc and ribs, but are clipped at radius 182,
  // just inside the ring of radius 184, which therefore stays whole.
  return [
    disc(FAN_X, FAN_Y, FAN, paint(verticalGradient("#FFF6D8", "#FFC870"), COLOR.ink, 4)),
    disc(FAN_X, FAN_Y, FAN - 12, paint("none", "#D8862E", 3)),
    line(ribs, "#E8A84888", 3),
    clip("raceFan", `<circle cx="${FAN_X}" cy="${FAN_Y}" r="182"/>`, `<g opacity=".55">${hills}</g>`),
  ];
}

function confetti() {
  // The fixed seed gives the same confetti at each drawing. The numbers are used up in sequence,
  // so one more call of random() in the loop would move nearly all the pieces.
  const random = seededRandom(12);
  const colors = ["#FFD23E", "#FF8A6E", "#8FE3B5", "#FFFBE6", "#F584BE"];
  return times(56, () => {
    const color = colors[Math.floor(random() * colors.length)];
    // Positions fall between 20 and 700 across and between 90 and 470 down, which leaves a margin
    // at the sides of the 720 wide stage.
    const [x, y, turn] = [20 + random() * 680, 90 + random() * 380, random() * 180].map(Math.round);
    return `<rect x="-4" y="-2.5" width="9" height="5" rx="1" transform="translate(${x} ${y}) rotate(${turn})" fill="${color}" opacity=".85"/>`;
  });
}

/**
 * The left curtain only. The stage mirrors it for the right side, where its edge at x 128 comes to
 * 592, so a change here shows on both sides.
 */
const curtain = [
  `<path d="M-10 -170H128V60C120 170 96 250 62 330C54 352 66 400 58 570H-10Z" ${paint(verticalGradient("#E0402E", "#7A1E22"), COLOR.ink, 4)}/>`,
  line(
    "M100 -170V66C92 170 70 250 36 330M66 -170V66C62 170 44 240 16 320M30 -170V66C26 150 18 220 0 290M44 372C48 430 40 500 42 566M20 372C24 430 16 500 18 566",
    "#4A121873",
    4,
  ),
  line("M112 -170V66C104 170 80 250 48 330", "#FF9A7A99", 4),
  `<path d="M-10 322Q30 350 66 326L70 346Q30 374 -10 344Z" ${paint(verticalGradient("#FFE19A", "#C98A3A"), COLOR.ink, 3)}/>`,
].join("");

function bunting(from: number, to: number, y: number, sag: number) {
  // The lanterns hang at 1/6, 1/2 and 5/6 of the width, at the height of the string there. Between
  // 200 and 470, with y 62 and a sag of 26, the middle one is at x 335 and y 88, the outer ones at
  // about y 76.
  const lanterns = times(3, (i) => {
    const share = (i + 0.5) / 3;
    return scaled(from + (to - from) * share, y + 4 * sag * share * (1 - share), 0.8, lantern);
  });
  // A quadratic curve sinks only half as far as its control point, hence twice the sag. The
  // lanterns' formula describes the same parabola, so both must change together.
  return line(`M${from} ${y}Q${(from + to) / 2} ${y + 2 * sag} ${to} ${y}`, COLOR.ink, 3) + lanterns.join("");
}

/** The screen draws medal and score over it. */
const block = (x: number, half: number, height: number, color: string) =>
  place(
    x,
    560,
    `<path d="M${-half} ${-height}H${half}V0H${-half}Z" ${paint(verticalGradient(mix(color, "#FFFFFF", 0.12), mix(color, COLOR.ink, 0.35)), COLOR.ink, 4)}/>`,
    `<path d="M${-half + 10} ${-height - 16}H${half - 10}L${half + 4} ${-height + 4}V${-height + 12}H${-half - 4}V${-height + 4}Z" ${paint(verticalGradient("#FFF3C8", "#E0A848"), COLOR.ink, 4)} stroke-linejoin="round"/>`,
    line(`M${-half + 10} ${-height + 24}V-10H${half - 10}V${-height + 24}`, "#FFD98F", 2),
  );

/** Only visible on tall screens. */
const eaves = () => [
  gradientShape("M0 -260H720V10H0Z", { 0: "#231A3E", 60: "#5A3258", 100: "#B8604A" }),
  place(0, -260, stars(720, 150, 30)),
  place(360, 2, roof({ eaves: 420, ridge: 250, height: 104, lift: 34, color: "#35505A", tiles: 15 })),
];

/** In front of the stage, below the player's own row. */
const CROWD = [
  { color: "#5A2420", y: 1346, size: 0.9, count: 8, gap: 96 },
  { color: "#2A0F14", y: 1420, size: 1.15, count: 7, gap: 104 },
];

/**
 * From back to front. The eaves and the beam below them come after the curtains and hide their
 * upper ends. The middle block spans x 242 to 478, exactly between the side blocks; it is drawn
 * after them because its ledge sticks out by 4 on each side and has to lie over theirs. The
 * floor's lines spread from 76 to 112 apart towards the viewer, which gives it depth.
 */
const stage = () => [
  gradientShape("M0 -170H720V640H0Z", { 0: "#4A1E3E", 50: "#B8404A", 85: "#F59A5A" }),
  sunbeams(360, 300, 620, 26, "#FFE19A"),
  glow(360, 290, 330, 300, "#FFD878/100"),
  ...fan(),
  ...confetti(),
  curtain,
  `<g transform="translate(720 0) scale(-1 1)">${curtain}</g>`,
  gradientShape("M0 528H720V640H0Z", { 0: "#D8904E", 100: "#8A4A2A" }),
  line("M0 528H720", COLOR.ink, 4),
  line(times(9, (i) => `M${360 + (i - 4) * 76} 530L${360 + (i - 4) * 112} 640`).join(""), "#7A3E22", 2.5),
  bunting(200, 470, 62, 26),
  bunting(470, 740, 62, 26),
  ...eaves(),
  `<path d="M-4 -3H724V58H-4Z" ${paint(verticalGradient("#5A2A22", "#3A1A1A"), COLOR.ink, 4)}/>`,
  line("M0 62H720", "#E8B04A", 4),
  block(138, 104, 82, "#8A5A7A"),
  block(582, 104, 82, "#A8623A"),
  block(360, 118, 124, "#C8322A"),
  glow(360, 300, 150, 170, "#FFFBE0/90"),
];

/** Behind the window's pages and the player's own row. */
const foot = () => [
  `<path d="M0 596H720V1460H0Z" fill="${verticalGradient("#5A2F22", "#2E171A")}"/>`,
  line("M0 596H720", COLOR.ink, 4),
  line("M0 600H720", COLOR.bronze, 3),
  `<path d="M0 1124H720V1460H0Z" fill="${verticalGradient("#7A2A20", "#3A1418")}"/>`,
  line("M0 1124H720", COLOR.ink, 4),
  line("M0 1128H720", "#FFE19A", 3),
  ...onlookers(CROWD),
];

// Banners

const FLOOR = 276;

/**
 * Puts the figure's origin on the floor line, so its size can change without moving it off the
 * ground.
 */
const standing = (x: number, size: number, figure: Figure) => scaled(x, FLOOR, size, figureMarkup(figure));
/**
 * Five icons around x 440, the two upper ones first, so that the lower ones overlap them. The
 * first lands at x 366 and y 140. With fewer than five kinds, the list starts over.
 */
const heap = (...kinds: IconName[]) =>
  [
    [-34, -128],
    [36, -124],
    [-70, -70],
    [0, -84],
    [70, -66],
  ]
    .map(([x, y], i) => place(440 + x - 40, FLOOR + y - 8, icon(kinds[i % kinds.length], 84)))
    .join("");

/**
 * The record type demands an entry for each type of race, so a new type without one doesn't
 * compile. The two colours of `sky` run from top to bottom and also tint the mountains.
 */
const BANNERS: Record<Race["type"], { icon: IconName; sky: [string, string]; show(): string }> = {
  SummonRank: {
    icon: "skillTicket",
    sky: ["#4A2E7A", "#E88A6A"],
    show: () => standing(450, 0.94, hero({ style: "buns", weapon: "fan", robe: "#7A52B0", sash: "#E0607A" })),
  },
  CostItemRank: {
    icon: "fodder",
    sky: ["#2E7A6A", "#F5D98A"],
    show: () => standing(440, 1.1, mount("tiger")),
  },
  GemLvRank: {
    icon: "ruby",
    sky: ["#23407A", "#8ADCE0"],
    // Four kinds for five places: the last icon is a ruby again.
    show: () => heap("ruby", "emerald", "sapphire", "amethyst"),
  },
  SummonRank2: {
    icon: "petTicket",
    sky: ["#8A3A4A", "#FFC98A"],
    // The rabbit is flipped, so that the two pets face opposite ways.
    show: () =>
      scaled(390, FLOOR, 1.3, figureMarkup(pet("fox"))) +
      scaled(510, FLOOR, 1.2, flipped(figureMarkup(pet("rabbit")))),
  },
  CostItemRank2: {
    icon: "ore",
    sky: ["#3A3048", "#E8A05A"],
    // Placed 90 above the floor line, so it doesn't use `standing`.
    show: () => scaled(450, FLOOR - 90, 1.3, figureMarkup(hiddenWeapon("lotus"))),
  },
  WarriorSpiritRank: { icon: "wishLantern", sky: ["#1E2A5A", "#C07AC0"], show: () => heap("wishLantern") },
  SceneBossRank: {
    icon: "boss",
    sky: ["#3A4A3A", "#F0B06A"],
    show: () => standing(450, 1.3, monster("gourd", "chief")),
  },
  GuildCostRank: {
    icon: "guild",
    sky: ["#1F4A5A", "#F0C88A"],
    // The second hero is mirrored and a little smaller, 0.74 against 0.8.
    show: () =>
      standing(390, 0.8, hero({ style: "elder", weapon: "staff", robe: "#3E7A92", sash: "#B9A88E" })) +
      scaled(
        520,
        FLOOR,
        0.74,
        flipped(figureMarkup(hero({ style: "braid", weapon: "spear", robe: "#C9862E", sash: "#2C5E7E" }))),
      ),
  },
  FishGameRank: { icon: "fishingRod", sky: ["#1F5A7A", "#FFC98A"], show: () => heap("fish") },
  ChapterRank: {
    icon: "adventure",
    sky: ["#2E6A8A", "#FBE7BE"],
    show: () =>
      standing(450, 0.94, hero({ style: "topknot", weapon: "sword", robe: "#3A6A9A", sash: "#E0A03A" })),
  },
};

const banner = ({ type }: Race) => {
  // Only the type counts here: races that differ just in `summon` get equal banners under
  // different file names.
  const { sky, show } = BANNERS[type];
  // The landscape is the same for all races apart from the sky's colours. Sunbeams and glow are
  // centred at x 450, around which the figures of `show` are placed.
  const scene = () => [
    gradientShape("M0 0H624V300H0Z", { 0: sky[0], 100: sky[1] }),
    sunbeams(450, 170, 560, 20, "#FFF3C8"),
    mountainRange(
      "90 170 120, 300 150 90, 560 200 150",
      262,
      { color: mix(sky[0], "#FFFFFF", 0.3), haze: sky[1] },
      31,
    ),
    gradientShape("M0 256Q300 236 624 258V300H0Z", { 0: "#E8C48A", 100: "#8A5A3A" }),
    glow(450, 180, 170, 130, "#FFF6D0/85"),
    scatter("330 40 0.7, 580 34 0.8", lantern),
  ];
  return framed(624, 300, scene, show);
};

/**
 * The cords of the sign reach down to y 26, while the board starts at 20 and is drawn after them,
 * so it covers their ends.
 */
export const pictures: Record<string, SvgPicture> = {
  /** Hangs over the counter of the races' shop. */
  raceSign: sharpPicture(200, 104, () =>
    [
      line("M40 0V26M160 0V26", COLOR.ink, 5),
      place(
        0,
        20,
        box(200, 72, 2, 16, paint(verticalGradient(COLOR.lacquerLight, COLOR.lacquerDark), COLOR.ink, 4)),
      ),
      place(0, 20, box(200, 72, 8, 11, paint("none", "#FFE19A", 2))),
      place(14, 32, icon("laurelTwig", 48)),
    ].join(""),
  ),
};

/**
 * The backdrop moves stage and foot down by 160 together, so both use the same coordinates, and
 * the foot covers the stage's floor from y 596 on. ActivityType turns a race's type into the value
 * used in the file names; banners add `summon` where it is set. Icons leave it out: races of one
 * type share a path, and the last entry wins, which does no harm because their icons are drawn
 * alike.
 */
export const files: Record<string, SvgPicture> = {
  ...titlePictures(titles),
  "Bg/RankActivity.jpg": backdrop("#231A3E", "#2A0F14", () => [place(0, 160, ...stage(), ...foot())]),
  ...Object.fromEntries(
    allRaces.map((race) => [
      `UI/Activity/Info/banner_${ActivityType[race.type]}${race.summon ? `_${race.summon}` : ""}.png`,
      banner(race),
    ]),
  ),
  ...Object.fromEntries(
    allRaces.map(({ type }) => [
      `UI/Activity/Info/icon_${ActivityType[type]}.png`,
      sharpPicture(
        84,
        84,
        () =>
          ring(42, 42, 40, verticalGradient(COLOR.dusk, COLOR.night)) +
          place(18, 18, icon(BANNERS[type].icon, 48, "gold")),
      ),
    ]),
  ),
};
