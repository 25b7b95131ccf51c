/*
 * Draws the guild feature's images as SVG and lists them in two tables, one by short name and one
 * by file path. Small helpers return markup around a local origin, and the table entries move that
 * origin to the right place in a picture of fixed size. Size and offset therefore belong together:
 * changing one without the other cuts the drawing off or shifts it. The emblem and help pictures
 * are generated from lists, so a new list entry brings its own files.
 */
import { figureMarkup, unarmed } from "../../art/figures/figure";
import { WEAPON_ROOM } from "../../art/figures/weapons";
import { HEROES } from "../../art/heroes";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { brackets, flat, lattice, postAt, solid, stroke } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow } from "../../art/scenery/landscapePainting";
import { boardHead } from "../../art/scenery/noticeBoard";
import { popupScene } from "../../art/scenery/signboard";
import { plaque } from "../../art/skin/framesAndPanels";
import { type IconName, icon } from "../../art/skin/icons";
import { COLOR, disc, paint, place, scaled } from "../../art/svg";
import {
  burst,
  cauldron,
  hall,
  library,
  market,
  portal,
  smoke,
  stamp,
  trialGate,
  vortex,
} from "./art/buildings";
import { COURT, court, gate } from "./art/court";
import { cloth, crest, EMBLEMS, type Emblem, flag } from "./art/emblems";
import {
  audience,
  bannerBearers,
  bannerTerrace,
  newGate,
  noticeWall,
  noticeWriters,
  offeringYard,
  pineScroll,
  rabbits,
  signWorkshop,
  signWriter,
  visitorsWay,
} from "./art/popupScenes";
import {
  archive,
  chroniclers,
  deliverers,
  delivery,
  forge,
  gatekeeper,
  helpers,
  neighbour,
  visitors,
} from "./art/windowBackgrounds";

/** In the order of the numbers by which guilds store them. */
const emblems = Object.keys(EMBLEMS) as Emblem[];
/**
 * File numbers start at 1, so the first emblem's flag is UI/Guild/flag_1.png. The number comes
 * from the position among the keys of EMBLEMS: inserting or moving a key there changes the picture
 * behind every later number.
 */
const eachEmblem = (name: string, make: (emblem: Emblem) => SvgPicture) =>
  Object.fromEntries(emblems.map((emblem, i) => [`UI/Guild/${name}_${i + 1}.png`, make(emblem)]));

/**
 * The size of the cloth alone. The picture is 32 wider and 44 higher, that is 244 x 564. The
 * origin lies at x = 122, its middle, and 30 below the top, where the cords begin. The knobs reach
 * 119 to either side, so they just fit.
 */
const [BANNER_WIDTH, BANNER_HEIGHT] = [212, 520];

/** In the list of guilds. */
const banner = (emblem: Emblem) =>
  place(
    BANNER_WIDTH / 2 + 16,
    30,
    ...[-76, 76].map((x) => stroke(`M${x} -30V4`, COLOR.ink, 5) + stroke(`M${x} -30V4`, "#E0B45E", 2.2)),
    cloth(emblem, BANNER_WIDTH, BANNER_HEIGHT),
    solid(
      `M${-BANNER_WIDTH / 2 - 5} -7H${BANNER_WIDTH / 2 + 5}V7H${-BANNER_WIDTH / 2 - 5}Z`,
      "#C98A4A",
      "#6A3C26",
    ),
    ...[-1, 1].map((side) => disc(side * (BANNER_WIDTH / 2 + 5), 0, 8, paint("#D8A050", COLOR.ink, 2.6))),
    place(0, 94, crest(emblem, 68)),
  );

/**
 * The origin is the foot of the pole, at (16, 196) in a picture of 32 x 204. The ball on top
 * reaches up to y = 12, and the base ends at y = 198.
 */
const pole = () =>
  place(
    16,
    196,
    solid("M-4 0V-176H4V0Z", "#A8683C", "#5E3324", 2.6),
    solid("M-10 2L-7 -8H7L10 2Z", "#C9CBBB", "#87948F", 2.4),
    disc(0, -178, 6, paint("#E0B45E", COLOR.ink, 2.4)),
  );

/** Inside the great hall. */
const chamber = (width: number, height: number) =>
  [
    solid(`M0 0H${width}V${height}H0Z`, "#6A2C24", "#8A3A28", 0),
    spread(6, width).map((x) => lattice(x - 44, 34, 88, height - 96, 3, 4)),
    glow(width / 2, height / 2, width * 0.6, height * 0.6, "#FFE9B0/50"),
    solid(`M0 ${height - 50}H${width}V${height}H0Z`, "#5A2F22", "#33181A", 0),
    spread(7, width + width / 6).map((x) => postAt(x - width / 12, height - 16, height - 16, 18)),
    brackets(width, 0, 20),
  ]
    .flat()
    .join("");

/**
 * The centres of `count` equal parts of the width. For six windows in 616 they are about 51, 154
 * and so on up to 565. The chamber's posts use seven parts of a width that is one sixth larger,
 * moved left by a twelfth: they stand at 0, 103, 205 and so on up to 616, between the windows and
 * on both edges.
 */
const spread = (count: number, width: number) =>
  Array.from({ length: count }, (_, i) => ((i + 0.5) * width) / count);

/**
 * SVG paints in the order of the markup. In the picture of the roll, the last and largest of the
 * three figures therefore stands in front of the other two.
 */
const disciple = (name: string, x: number, y: number, size: number) =>
  scaled(x, y, size, figureMarkup(unarmed(HEROES[name]())));

/**
 * The paper comes first, so that the rollers cover its edges: the left one spans x = 5 to 31, and
 * the paper begins at 30. The rollers form a nested array, which has to be flattened before
 * joining, or commas would end up in the markup.
 */
const scroll = (width: number, height: number) =>
  [
    solid(`M30 18H${width - 30}V${height - 18}H30Z`, "#FFF9E8", "#EEDDBC", 2.4),
    stroke(`M52 30H${width - 52}V${height - 30}H52Z`, "#C9AB7B", 1.6),
    [18, width - 18].map((x) =>
      [
        solid(`M${x - 7} 2h14v${height - 4}h-14Z`, "#E0B45E", "#84501F", 2.4),
        solid(`M${x - 13} 12h26v${height - 24}h-26Z`, "#A8553A", "#6A2C24", 2.8),
      ].join(""),
    ),
  ]
    .flat()
    .join("");

/** A scroll on two cords, for words instead of the guilds' banners. */
const notice = (width: number, height: number) => {
  // `y` is the top of the golden bar. The darker sleeve is 16 shorter at each end, so the bar's
  // tips show, and 3 higher and lower. With y = 42 it covers 39 to 65 and hides the paper's upper
  // edge at 50.
  const rod = (y: number) =>
    solid(`M6 ${y}h${width - 12}v20h-${width - 12}Z`, "#E0B45E", "#84501F", 2.4) +
    solid(`M22 ${y - 3}h${width - 44}v26h-${width - 44}Z`, "#A8553A", "#6A2C24", 2.8);
  // The cords are drawn first and end at 46, behind the upper rod. Their places, 110 and 410, are
  // symmetrical only for a width of 520, the one guildNotice uses, so another width needs other
  // numbers.
  return [
    stroke("M110 0V46M410 0V46", COLOR.ink, 9) + stroke("M110 0V46M410 0V46", "#E0B45E", 4),
    solid(`M36 50H${width - 36}V${height - 18}H36Z`, "#FBF2DF", "#EEDDBC", 2.8),
    rod(42),
    rod(height - 28),
  ].join("");
};

/** `below`: pixels below its foot. */
const building = (width: number, height: number, below: number, drawing: () => string) =>
  pictureWithScale(width, height, () => place(width / 2, height - below, drawing()), 1.5);

/**
 * The keys become parts of file names. Each entry yields two pictures of the same icon, such as
 * help_furnace.png with 72 pixels and ask_furnace.png with 96.
 */
const helpIcons: Record<string, IconName> = { furnace: "furnace", research: "meditation", manor: "manor" };

/**
 * Functions given by name, such as `notice` and `scroll`, draw for the width and height that stand
 * before them. The others have their size built in: the seal reaches 60 from its centre at 66,
 * which leaves a margin of 6.
 */
export const pictures: Record<string, SvgPicture> = {
  courtSign: sharpPicture(132, 48, plaque),
  guildSeal: sharpPicture(132, 132, () =>
    scaled(
      66,
      66,
      1,
      `${solid("M-57 -60L24 -58L56 -60L60 -54L58 14L60 56L54 60L-14 58L-55 60L-60 54L-58 -20L-60 -56Z", "#D8402C", "#B82818", 0)}
      <path d="M-50 -50H50V50H-50Z" fill="none" stroke="#FFF3D9" stroke-width="3"/>`,
    ),
  ),
  guildNotice: sharpPicture(520, 376, notice),
  guildBurst: sharpPicture(260, 260, () => place(130, 130, burst())),
  courtLeaf: sharpPicture(
    24,
    24,
    place(
      12,
      12,
      `<g transform="rotate(30) scale(1 .6)">${flat("M0 -11Q11 -3 0 12Q-11 -3 0 -11Z", "#D8682E", 0.95)}</g>`,
    ),
  ),
  guildScroll: sharpPicture(616, 176, scroll, [60, 40, 60, 40]),
};

/**
 * The keys are paths. The court and the gate are moved down by COURT.above, so that what they draw
 * above y = 0 still lies inside the picture. Scenes name their height twice, once for the frame
 * and once for the drawing, and both numbers have to change together. The generated entries come
 * last and would replace an earlier one with the same path.
 */
export const files: Record<string, SvgPicture> = {
  "Bg/guild_bg.png": pictureWithScale(
    COURT.width,
    COURT.above + 1280 + COURT.below,
    () => place(0, COURT.above, court()),
    1,
  ),
  "Bg/guild_gate.jpg": pictureWithScale(720, COURT.above + 1152, () => place(0, COURT.above, gate()), 1.5),
  "UI/Guild/hall.png": building(552, 500, 12, () => hall("")),
  "UI/Guild/library.png": building(300, 340, 16, library),
  "UI/Guild/trialGate.png": building(300, 300, 16, trialGate),
  "UI/Guild/market.png": building(304, 230, 16, market),
  "UI/Guild/portal.png": building(320, 280, 36, () => portal("")),
  "UI/Guild/vortex.png": pictureWithScale(140, 140, () => place(70, 70, vortex()), 1.5),
  "UI/Guild/cauldron.png": building(124, 124, 12, cauldron),
  "Icon/module/guildDonate.png": sharpPicture(88, 88, () => icon("guildCoin", 88)),
  "Icon/module/guildDream.png": sharpPicture(88, 88, () => icon("monster", 88)),
  "Icon/module/guildShop.png": sharpPicture(88, 88, () => icon("shop", 88)),
  "Icon/module/guildTrial.png": sharpPicture(88, 88, () => icon("bell", 88)),
  "UI/Guild/chamber.png": framed(616, 336, () => [chamber(616, 336)]),
  "UI/Guild/chamberDay.png": framed(616, 240, () => [chamber(616, 240)]),
  "UI/Guild/newGate.png": popupScene(640, () => newGate(640)),
  "UI/Guild/signWorkshop.png": popupScene(
    540,
    () => signWorkshop(540),
    () => signWriter(),
  ),
  "UI/Guild/bannerTerrace.png": popupScene(
    560,
    () => bannerTerrace(560),
    () => bannerBearers(560),
  ),
  "UI/Guild/pineScroll.png": popupScene(
    790,
    () => pineScroll(790),
    () => noticeWriters(790),
  ),
  "UI/Guild/offeringYard.png": popupScene(724, () => offeringYard(724)),
  "UI/Guild/noticeWall.png": popupScene(740, () => noticeWall(740)),
  "UI/Guild/visitorsWay.png": popupScene(
    720,
    () => visitorsWay(720),
    () => gatekeeper(303, 238),
  ),
  "UI/Guild/audience.png": popupScene(700, () => audience(700)),
  "UI/Guild/archive.png": framed(
    616,
    964,
    () => archive(616, 964),
    () => chroniclers(616, 964),
  ),
  "UI/Guild/delivery.png": framed(
    616,
    520,
    () => delivery(616, 520),
    () => deliverers(616, 520),
  ),
  "UI/Guild/forge.png": boardHead(
    () => [forge(664, 264), helpers(664, 248)],
    [{ style: "shaven", robe: "#56744A", sash: "#C9702E", x: 490 }],
  ),
  "UI/Guild/rollBoard.png": boardHead(() => [chamber(664, 264)], []),
  "UI/Guild/rabbits.png": sharpPicture(300, 200, rabbits),
  "UI/Guild/visitors.png": sharpPicture(548, 170, visitors),
  "UI/Guild/hands.png": sharpPicture(130, 124, () => place(4, 0, icon("friends", 122))),
  "UI/Guild/roll.png": sharpPicture(130, 124, () =>
    [
      disciple("jianke", 45, 104, 0.36),
      disciple("nvxia", 100, 104, 0.38),
      disciple("shanke", 72, 118, 0.46),
    ].join(""),
  ),
  "UI/Guild/smoke.png": pictureWithScale(90, 300, () => place(45, 296, smoke(90, 290)), 1),
  "UI/Guild/pole.png": sharpPicture(32, 204, pole),
  // The figure holds the seal like a weapon.
  "UI/Guild/stamp.png": sharpPicture(WEAPON_ROOM.width, WEAPON_ROOM.height, () =>
    place(WEAPON_ROOM.left, WEAPON_ROOM.top, stamp()),
  ),
  ...eachEmblem("banner", (emblem) =>
    pictureWithScale(BANNER_WIDTH + 32, BANNER_HEIGHT + 44, () => banner(emblem), 1.5),
  ),
  ...eachEmblem("neighbour", (emblem) => framed(616, 313, () => neighbour(emblem, 616, 313))),
  ...eachEmblem("flag", (emblem) => sharpPicture(100, 134, () => place(50, 12, flag(emblem, 76, 116)))),
  ...eachEmblem("crest", (emblem) => sharpPicture(136, 136, () => place(68, 68, crest(emblem, 66)))),
  ...Object.fromEntries(
    Object.entries(helpIcons).flatMap(([name, sign]) => [
      [`UI/Guild/help_${name}.png`, sharpPicture(72, 72, () => icon(sign, 72))],
      [`UI/Guild/ask_${name}.png`, sharpPicture(96, 96, () => icon(sign, 96))],
    ]),
  ),
};
