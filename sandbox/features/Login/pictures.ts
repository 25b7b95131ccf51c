/*
 * Draws the pictures of the login screen and of the windows and notices that open above it. Two
 * sets leave here: `pictures`, small parts under a name with the prefix of their package, and
 * `files`, whole images under their path. The small ones mix copies of shared pictures with a few
 * made here, while the larger scenes are put together from strings of SVG markup, where later
 * strings are painted over earlier ones. Helpers add the prefixes, and others set up the roadside
 * views, so that those differ mainly in hour, size and what stands in the middle.
 */
import { scenes } from "../../art/backgrounds";
import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { clipped, face } from "../../art/portraits";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { postAt, roof, solid } from "../../art/scenery/buildingParts";
import { vista } from "../../art/scenery/framedLandscape";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange } from "../../art/scenery/landscapePainting";
import { house, lantern, lanternPost, pine, stone } from "../../art/scenery/props";
import { skyLantern } from "../../art/scenery/screenBackgrounds";
import { desk } from "../../art/scenery/writingDesk";
import { pictures as shared } from "../../art/sharedPictures";
import { COLOR, disc, line, mix, paint, place, scaled, verticalGradient } from "../../art/svg";
import { letter } from "../Email/pictures";
import { sparrow } from "../Gift/stallAndItemBackground";

/**
 * The login screen appears before the package with the shared pictures has loaded. "login" is for the first screen,
 * "gate" for the windows above it.
 */
const copiesOfShared = (prefix: string, names: string) =>
  Object.fromEntries(
    names
      .trim()
      .split(/\s+/)
      .map((name) => [`${prefix}_${name}`, shared[name]!]),
  );

/** Colours of a server's state. */
const HEALTH = { smooth: "#6FE09B", full: "#FF8A6E", fresh: "#FFD23E", closed: COLOR.stone };

/**
 * One dot for each state, such as `health_smooth`, with a darker rim mixed from its own colour. A
 * state added to `HEALTH` gets its picture in both packages without further changes.
 */
const lights = Object.fromEntries(
  Object.entries(HEALTH).map(([name, color]) => [
    `health_${name}`,
    sharpPicture(24, 24, disc(12, 12, 8, paint(color, mix(color, COLOR.ink, 0.6)))),
  ]),
);

/**
 * Lets one set serve both packages: `health_full` becomes `login_health_full` and
 * `gate_health_full`.
 */
const prefixed = (prefix: string, all: Record<string, SvgPicture>) =>
  Object.fromEntries(Object.entries(all).map(([name, one]) => [`${prefix}_${name}`, one]));

/** Answers the players' problem reports. */
const CLERK = { style: "scholar", robe: "#3E7A92", sash: "#E8C84A" } as const;

/**
 * The lists of names are split at any white space, so they can run over several lines. Each name
 * has to exist among the shared pictures; the type assertion in `copiesOfShared` keeps the
 * compiler from noticing one that doesn't. Where two entries have the same name, the later one
 * wins.
 */
export const pictures: Record<string, SvgPicture> = {
  ...copiesOfShared(
    "login",
    `button_primary button_secondary pill feature check checkOn popup popupTitle input round_close progress_28 progress_28_gold
    icon_notice icon_account icon_service`,
  ),
  ...prefixed("login", lights),
  login_skyLantern: pictureWithScale(148, 148, place(74, 74, skyLantern), 1),
  login_lantern: sharpPicture(168, 168, place(84, 50, lantern)),
  login_mist: pictureWithScale(480, 120, glow(240, 60, 240, 60, "#F7EBD0/70"), 0.5),
  login_shadow: pictureWithScale(
    120,
    24,
    `<ellipse cx="60" cy="12" rx="60" ry="12" fill="${COLOR.ink}" opacity=".28"/>`,
    1,
  ),
  login_night: pictureWithScale(
    16,
    240,
    gradientShape("M0 0H16V240H0Z", { 0: "#0E1A24/0", 100: "#0E1A24/90" }),
    1,
  ),

  ...copiesOfShared(
    "gate",
    `button_primary button_secondary popup popupTitle window windowTabs windowTitle card cardChosen darkPopup toast
    tab tabOpen chip chipChosen check checkOn round_close input portraitGround portraitRing
    icon_power paperMist`,
  ),
  ...prefixed("gate", lights),
  gate_letter: sharpPicture(56, 64, scaled(28, 32, 0.86, letter("red"))),
  gate_letterAnswered: sharpPicture(56, 64, scaled(28, 32, 0.86, letter("#2E8F7C"))),
  gate_clerk: sharpPicture(56, 56, () =>
    clipped(disc(28, 28, 27, ""), `${disc(28, 28, 28, `fill="#8DBDB6"`)}${face(hero(CLERK), 56, 0.44)}`),
  ),
};

/**
 * The origin is on the ground midway between the two posts, and everything else reaches upwards to
 * -148, so the board can stand in a banner like a house. The papers come last because they lie on
 * the board, and their strokes of writing lie on them.
 */
const noticeBoard = draw(`
  dot ink/22 0 0 92 7
  rod wood 6 M-70 0L-70 -128M70 0L70 -128
  shape #B07A44 M-76 -122L76 -122L76 -34L-76 -34Z
  shape #35505A M-100 -120Q-78 -126 -66 -148L66 -148Q78 -126 100 -120Z
  shape cream M-62 -110L-24 -110L-24 -50L-62 -50Z
  shape #D5452D M-16 -112L18 -112L18 -44L-16 -44Z
  shape cream M26 -106L62 -106L62 -60L26 -60Z
  line #9C9286 2.5 M-33 -100L-33 -62M-43 -100L-43 -70M-53 -100L-53 -78M52 -97L52 -70M44 -97L44 -76M36 -97L36 -82
  line cream 3 M1 -101L1 -90M1 -83L1 -73M1 -66L1 -55`);

/** Fills a window of any height: between its roof and its foot, it can stretch. The disc is for a word. */
const bigNoticeBoard = () => [
  gradientShape("M0 0H664V240H0Z", { 0: "#5F9AA4", 100: "#FBE3B4" }),
  mountainRange("600 210 220", 250, { color: "#8FBAB2", haze: "#F2E8CC" }, 12),
  gradientShape("M0 236H664V768H0Z", { 0: "#A8C47A", 100: "#5E8E52" }),
  solid("M30 180H634V740H30Z", "#8A5632", "#8A5632"),
  solid("M52 196H612V640H52Z", "#FFF8E6", "#FFF8E6"),
  [30, 634].map((x) => postAt(x, 752, 590, 30)),
  solid("M8 652H656V736H8Z", "#7E4732", "#4A2620"),
  line("M24 662H640", COLOR.bronze, 3),
  place(332, 166, roof({ eaves: 340, ridge: 190, height: 92, lift: 26, color: "#3E6A72", tiles: 6 })),
  disc(332, 112, 58, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3)),
  disc(332, 112, 47, paint("#2E8F7C")),
  scaled(474, 68, 1.1, sparrow),
];

/** With a speech bubble for a text of the screen. */
const writingDesk = () =>
  bystander(CLERK, -196, -8, 0.66, true) +
  scaled(-196, 6, 0.62, desk().join("")) +
  `<path d="M-104 -98L-74 -106V-140Q-74 -154 -60 -154H326Q340 -154 340 -140V-72Q340 -58 326 -58H-60Q-74 -58 -74 -72V-88Z" ${paint(COLOR.cream, COLOR.ink, 3)}/>`;

/**
 * Broad and low, for the middle of a banner.
 */
const inn = house({ levels: 2, width: 150, taper: 30, wall: "#A8683C", roof: "#35505A" });
/**
 * Twice as many levels on a narrower base, for the taller notice with the tower.
 */
const pagoda = house({ levels: 4, width: 84, taper: 12 });

/** At the top of a window or notice. */
const banner = (width: number, height: number, hour: "morning" | "dusk" | "night", things: string) => ({
  ...vista(width, height, hour, 0.78, () => scaled(width / 2, height - 20, height / 210, things)),
  scale: 1.25,
});

/**
 * The pine is painted before the middle and can be covered by it; the lantern post and the stone
 * come after it and stand in front. All share the ground line of the middle, with x measured from
 * its centre.
 */
const byTheRoad = (middle: string) =>
  place(-170, 2, pine("#2F6A54")) + middle + place(126, 2, lanternPost) + scaled(-104, 8, 0.7, stone);

/**
 * A banner scales its things by height / 210 and stands them 20 above the lower edge. For the
 * clerk's banner, 176 high, that is about 0.84: the speech bubble, which ends at 340, reaches x =
 * 308 + 285 = 593 of 616, and its top at -154 comes to about 27 below the upper edge. A wider
 * bubble or a higher banner can therefore run out of the picture. Where `scale` follows a spread,
 * it replaces the scale that the spread picture may bring along.
 */
export const files: Record<string, SvgPicture> = {
  "UI/notice/board.png": { ...framed(664, 768, bigNoticeBoard), scale: 0.9 },
  "UI/notice/servers.png": banner(616, 184, "dusk", byTheRoad(inn)),
  "UI/notice/clerk.png": banner(616, 176, "dusk", place(-330, 2, pine("#A8472E")) + writingDesk()),
  "UI/notice/smithy.png": banner(616, 308, "dusk", byTheRoad(inn)),
  "UI/notice/tower.png": banner(616, 308, "night", byTheRoad(pagoda)),
  "UI/notice/gift.png": banner(616, 308, "morning", byTheRoad(noticeBoard)),
  /** The client's build contains a copy, for the time before the content server's address is known. */
  "loading/loading_bg.jpg": { ...scenes.loading, scale: 1 },
};
