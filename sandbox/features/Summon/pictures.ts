/*
 * Draws the pictures of the summon screens as SVG. `pictures` holds frames, plates and effects by
 * name; `files` maps image paths to backgrounds, banners and the lower panel. `scene` feeds both
 * the full backgrounds and, cut out and scaled by `glimpse`, the banners, so a change to a scene
 * shows in both.
 */
import { rays } from "../../art/effects/effectElements";
import { pictureWithScale, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape } from "../../art/scenery/landscapePainting";
import { box, COLOR, line, mirrored, paint, place, scaled, verticalGradient } from "../../art/svg";
import { SUMMON_STILLS } from "./skeletons";
import { EFFECT_POSITION, SCENE, SCENES } from "./summonArt";

/**
 * The numbers are keys of `SCENES`, `TOPS` and `SUMMON_STILLS` and also part of the file names, so
 * a new one needs an entry in each.
 */
const types = [2, 3, 4] as const;
const scene = (type: keyof typeof SCENES) => SCENES[type]().flat().join("");

/**
 * At zoom 0.87 the banner shows about 630 by 276 units of the background, from 548 / 0.87 and 240
 * / 0.87.
 */
const AD = { width: 548, height: 240, zoom: 0.87 };
/** The y from which `glimpse` shows each background, so that no roof is cut through. */
const TOPS = { 2: 240, 3: 212, 4: 212 };

/** The middle of the background with a still picture of the animation, for `SummonVideoView`. */
const glimpse = (type: keyof typeof SCENES) =>
  `<clipPath id="glimpse">${box(AD.width, AD.height, 1, 12, "")}</clipPath><g clip-path="url(#glimpse)">
    ${scaled(0, -TOPS[type] * AD.zoom, AD.zoom, scene(type) + place(EFFECT_POSITION.x, EFFECT_POSITION.y, SUMMON_STILLS[type]()))}</g>` +
  box(AD.width, AD.height, 1.5, 12, paint("none", COLOR.bronzeDark, 3));

/**
 * Drawn for the upper left; the other three corners are reflections of it.
 */
const corner = `<path d="M1 1H38Q36 12 24 12Q12 12 12 24Q12 36 1 38Z" ${paint(verticalGradient(COLOR.bronzeLight, COLOR.bronze))}/>`;
/**
 * Covers the upper edge; `summonEdge` flips the same group for the lower one, where y = 1 becomes
 * 96 - 1 = 95.
 */
const corners = mirrored(96, corner);

/**
 * Some outlines are drawn twice to get a dark rim: bronze 3 wide over ink 6 wide leaves 1.5 of ink
 * on each side.
 */
export const pictures = {
  summonEdge: sharpPicture(
    96,
    96,
    () =>
      box(96, 96, 3, 2, paint("none", COLOR.ink, 6)) +
      box(96, 96, 3, 2, paint("none", COLOR.bronze, 3)) +
      corners +
      `<g transform="translate(0 96) scale(1 -1)">${corners}</g>`,
    [44, 44, 44, 44],
  ),
  summonPlate: sharpPicture(
    56,
    56,
    () => box(56, 56, 1, 16, `${paint(COLOR.night, COLOR.bronze)} fill-opacity=".8"`),
    [20, 20, 20, 20],
  ),
  summonKind: sharpPicture(
    56,
    88,
    () => box(56, 88, 1, 14, paint(verticalGradient("#2A1618", "#3A201E"), COLOR.lacquerLight)),
    [20, 20, 20, 20],
  ),
  summonKindChosen: sharpPicture(
    56,
    88,
    () => box(56, 88, 2, 14, paint(verticalGradient("#FBF2DF", "#EBD0A0"), COLOR.bronzeLight, 4)),
    [20, 20, 20, 20],
  ),
  summonBand: sharpPicture(
    720,
    96,
    () => {
      // Fades a colour in over the first quarter and out over the last. The id takes the colour
      // without its #, which would break the reference in `url`, and differs by colour so that
      // both gradients can share one picture.
      const across = (color: string, opacity: number) =>
        `<linearGradient id="band${color.slice(1)}"><stop stop-color="${color}" stop-opacity="0"/><stop offset=".25" stop-color="${color}" stop-opacity="${opacity}"/><stop offset=".75" stop-color="${color}" stop-opacity="${opacity}"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></linearGradient>`;
      // The gradients must be part of the drawing, since the fills refer to their ids. The dark
      // one fills the whole band, the bronze one two strips 3 high, at y 0 to 3 and 93 to 96.
      return `${across(COLOR.night, 0.94)}${across(COLOR.bronzeLight, 1)}<path d="M0 0H720V96H0Z" fill="url(#band${COLOR.night.slice(1)})"/>
      <path d="M0 0H720V3H0ZM0 93H720V96H0Z" fill="url(#band${COLOR.bronzeLight.slice(1)})"/>`;
    },
    [0, 8, 0, 8],
  ),
  /** Darkens the background behind the cards. */
  summonDusk: sharpPicture(
    32,
    584,
    () =>
      gradientShape("M0 0H32V584H0Z", { 0: "#101828/0", 14: "#101828/82", 29: "#142132", 100: "#1D3040" }),
    [8, 0, 8, 0],
  ),
  summonStep: sharpPicture(
    64,
    54,
    () =>
      box(64, 54, 1, 8, paint(verticalGradient("#3C566A", "#16242F"), COLOR.ink)) +
      line("M8 4H56", "#9CC4D0", 2.5),
    [16, 0, 16, 0],
  ),
  /** White, so that it can be tinted in the colour of a quality. */
  summonFlash: pictureWithScale(
    400,
    400,
    () => place(200, 200, rays("#FFFFFF", 400)[0].drawing, glow(0, 0, 130, 130, "#FFFFFF/90")),
    1,
  ),
  summonGem: sharpPicture(
    32,
    32,
    () => `<path d="M16 2L30 16L16 30L2 16Z" ${paint("#FFFFFF", COLOR.ink, 2.5)} stroke-linejoin="round"/>`,
  ),
};

/**
 * The banners are PNG because JPEG can't store the transparency outside their rounded corners.
 */
export const files = {
  ...Object.fromEntries(
    types.map((type) => [
      `UI/Summon/bg_${type}.jpg`,
      sharpPicture(SCENE.width, SCENE.height, () => scene(type)),
    ]),
  ),
  ...Object.fromEntries(
    types.map((type) => [`UI/Summon/ad_${type}.png`, sharpPicture(AD.width, AD.height, () => glimpse(type))]),
  ),
  "UI/Summon/bottomBg.png": sharpPicture(
    632,
    236,
    () =>
      gradientShape("M0 0H632V236H0Z", { 0: COLOR.lacquerLight, 12: COLOR.lacquer, 100: COLOR.lacquerDark }) +
      line("M0 3H632", COLOR.ink, 6) +
      line("M0 3H632", COLOR.bronze, 3),
  ),
};
