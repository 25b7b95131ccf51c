/*
 * Builds the dungeon feature's images as two maps, one keyed by output path and one by name.
 * `files` starts with fixed entries and then merges in one object for each dungeon of `copies`, so
 * a dungeon added there gets its pictures without a change here. Scenes and overlays are handed
 * over as functions, and the landscape cards share one popup size.
 */
import { mapFiles, panorama } from "../../art/backgrounds";
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { mount } from "../../art/figures/mounts";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { groundShadow, postAt, solid } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow } from "../../art/scenery/landscapePainting";
import { ICON_NAMES, icon } from "../../art/skin/icons";
import { flipped, place, scaled } from "../../art/svg";
import { goods } from "../../currenciesAndMaterials";
import { bossPortrait, landscapeCard, nextRowFrame, rowFiles, rowMist } from "./dungeonArt";
import { copies, trial } from "./dungeons";
import { signpost, signpostBoard } from "./signpost";
import { treasureAltar } from "./treasureAltar";

/**
 * Width and height. `as const` keeps this a tuple, which TypeScript needs to spread it into the
 * parameters of `landscapeCard`.
 */
const POPUP = [548, 240] as const;

/**
 * The icon is 160 wide and shifted by -80, so its middle lies on the popup's centre at 274, 120. A
 * name that isn't in ICON_NAMES falls back to the ticket icon.
 */
const shining = (name: string) => () =>
  place(
    POPUP[0] / 2,
    POPUP[1] / 2,
    glow(0, 0, 190, 150, "#FFF3C4"),
    place(-80, -80, icon(ICON_NAMES.find((each) => each === name) ?? "ticket", 160)),
  );

/** Where a rider chooses skills between two waves. The screen hangs banners from the beam. */
const ridersGate = () => [
  scaled(-646, -214, 1.7, panorama("pasture")),
  [20, 586].map((x) => postAt(x, 560, 530, 18, "#C2432E")),
  solid("M-10 48H616V66H-10Z", "#E0603C", "#9E2A20"),
];

/**
 * The index pairs each animal with its x, so both arrays must keep the same order and length.
 */
const mounts = () =>
  [figureMarkup(mount("tiger")), figureMarkup(mount("ox")), flipped(figureMarkup(mount("deer")))]
    .map((animal, i) => place([112, 288, 500][i], 586, groundShadow(64, 8), scaled(0, 0, 0.7, animal)))
    .join("");

/**
 * For the trial dungeon the condition gives `false`, and spreading `false` adds no keys, so it
 * gets neither a scene nor an ad card.
 */
export const files: Record<string, SvgPicture> = Object.assign(
  {
    "UI/Copy/skillBanners.png": framed(606, 698, ridersGate, mounts),
    "UI/Copy/signpost.png": signpost,
    "UI/Copy/treasureAltar.png": treasureAltar,
    "UI/Copy/banner.png": landscapeCard(trial.encounter.landscape, ...POPUP),
    [`UI/Copy/copyType_${trial.id}.png`]: bossPortrait(trial.chief),
  },
  ...copies.map(({ id, chief, ticket, encounter: { landscape } }) => ({
    ...mapFiles(landscape),
    ...rowFiles(id, landscape, chief),
    ...(id !== trial.id && {
      [`UI/Copy/copyScene_${id}.png`]: landscapeCard(landscape, ...POPUP),
      [`UI/Summon/ad_copy_${id}.png`]: landscapeCard(landscape, ...POPUP, shining(goods[ticket].icon)),
    }),
  })),
);

/**
 * `signpostBoard` works out its shape from the width and height it is given. The skill banner's
 * coordinates are fixed for 176 by 400 and wouldn't follow another size.
 */
export const pictures: Record<string, SvgPicture> = {
  dungeonMist: rowMist,
  nextDungeon: nextRowFrame,
  signpostBoard: sharpPicture(128, 112, signpostBoard, [24, 4, 48, 4]),
  skillBanner: sharpPicture(176, 400, () =>
    draw(`
      line ink 6 M30 0L30 20M146 0L146 20
      shape #FFF3D9 M8 20L168 20L168 392L88 366L8 392Z
      patch #4FB09C M10 22L166 22L166 40L10 40Z
      line #2E8F7C 3 M17 50L17 374L88 350L159 374L159 50
      shape bronze M2 12L174 12L174 24L2 24Z`),
  ),
};
