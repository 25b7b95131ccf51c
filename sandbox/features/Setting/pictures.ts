/*
 * Paints the landscapes and house scenes of the settings and of the resting screen. Most come from
 * `lodge`, which sets one group of objects into a `vista` and varies it by hour, size and zoom.
 * `ownDoor` is a separate scene, a list of layers from back to front that `popupScene` turns into
 * a picture. The results leave in two groups: `pictures` by short names, `files` by the path of
 * the image.
 */
import { sharpPicture } from "../../art/SvgPicture";
import { brackets, lamp, lattice, postAt, roof, solid, steps } from "../../art/scenery/buildingParts";
import { vista } from "../../art/scenery/framedLandscape";
import { glow, gradientShape, scatter, stars } from "../../art/scenery/landscapePainting";
import { bamboo, crane, house, lanternPost, maple, pine, stone } from "../../art/scenery/props";
import { inscription, popupScene, signboard } from "../../art/scenery/signboard";
import { place, scaled } from "../../art/svg";

/**
 * The keys are also handed to `vista` as the hour, so a new one must be an hour that it knows.
 */
const HOURS = {
  morning: { tree: pine("#2F6A54"), wall: "#B4533A", roof: "#35505A" },
  dusk: { tree: maple("#B8472E"), wall: "#C9805A", roof: "#4A3446" },
  night: { tree: pine("#1F4C50"), wall: "#6A5148", roof: "#1F3440" },
};

function lodge(width: number, height: number, hour: keyof typeof HOURS, zoom: number) {
  // Within this function `roof` is a colour and hides the imported function of the same name.
  const { tree, wall, roof } = HOURS[hour];
  // Coordinates are relative to the foot of the house, and later objects cover earlier ones, so
  // the tree stands behind the house.
  const objects = [
    place(-150, 0, tree),
    house({ levels: 2, width: 150, taper: 30, wall, roof }),
    place(130, 4, lanternPost),
    scaled(-96, 10, 0.7, stone),
    place(220, 4, bamboo(hour === "night" ? "#27594F" : "#4F8A52")),
  ];
  // The group's origin is at 44% of the width and 24 above the lower edge, and `zoom` scales
  // around it. At 616 x 400 that is (271, 376), and with zoom 1.1 the tree at -150 lands near x =
  // 106. No crane flies at night.
  return vista(
    width,
    height,
    hour,
    0.76,
    () =>
      scaled(width * 0.44, height - 24, zoom, objects.join("")) +
      (hour === "night" ? "" : scaled(width * 0.4, height * 0.2, 0.7, crane)),
  );
}

/** The player's own door at night, with room for them on the threshold. */
const ownDoor = () => [
  gradientShape("M0 0H606V650H0Z", { 0: "#16283E", 60: "#3E6470" }),
  stars(606, 90, 30),
  scatter("12 470 1.1, 596 470 1.1", bamboo("#27594F")),
  solid("M62 110H544V462H62Z", "#E8C89A", "#B88A62"),
  lattice(84, 236, 104, 150, 3, 4),
  lattice(418, 236, 104, 150, 3, 4),
  solid("M214 220H392V462H214Z", "#FFF3C0", "#F8B24E"),
  glow(303, 350, 130, 150, "#FFFBE0/90"),
  [62, 204, 402, 544].map((x) => postAt(x, 466, 356, 20, "#8A5230")),
  place(303, 0, brackets(262, 92, 18, "#8A5230")),
  place(303, 92, roof({ eaves: 316, ridge: 210, height: 66, lift: 24, color: "#3A4E62", tiles: 14 })),
  gradientShape("M0 462H606V650H0Z", { 0: "#4E6A62", 100: "#24383E" }),
  place(303, 462, steps(120, 11, 18, 10)),
  glow(303, 476, 200, 50, "#FFD88A/70"),
  inscription(303, 500, 300),
  place(303, 122, signboard(372, 88, "#5A2F22", "#33181A")),
  [78, 528].map((x) => place(x, 112, lamp(1.3))),
];

export const pictures = {
  settingLodge: lodge(616, 400, "morning", 1.1),
  settingLodgeDusk: lodge(616, 400, "dusk", 1.1),
  settingPeaks: vista(616, 216, "morning", 0.8, () => ""),
  restingLodge: lodge(640, 440, "night", 1.15),
  restingDark: sharpPicture(16, 16, () => `<path d="M0 0H16V16H0Z" fill="#0A1117"/>`, [4, 4, 4, 4]),
};

/**
 * Number 0 is dusk and 1 is morning, not in the order of `HOURS`.
 */
export const files = {
  "UI/Setting/ownDoor.png": popupScene(650, ownDoor),
  "UI/MainUI/setting_0.png": lodge(548, 220, "dusk", 0.68),
  "UI/MainUI/setting_1.png": lodge(548, 220, "morning", 0.68),
};
