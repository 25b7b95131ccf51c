/*
 * Draws the pictures of the furnace's screens and exports them by name or by file path. Small
 * rooms come from `smithy`, which fits any size and takes optional furnishing, while the large
 * hall is imported and used both alone and as a background. Every furnace here is the resting
 * figure of its kind at another scale, so icons and scenes match.
 */
import { figureMarkup } from "../../art/figures/figure";
import { FURNACE_KINDS, type FurnaceKind, furnaceAtRest } from "../../art/figures/furnace";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { countingScene, TABLE, woodenTable } from "../../art/scenery/countingTable";
import { glow, gradientShape } from "../../art/scenery/landscapePainting";
import { lantern } from "../../art/scenery/props";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, mirrored, paint, place, scaled, verticalGradient } from "../../art/svg";
import { showroom } from "./art/showroom";
import { beam, edge, FLOOR, HEIGHT, rack, smithyHall, WIDTH } from "./art/smithy";

/**
 * The furnishing is drawn inside the clipped group, after wall and bench: it stands in front of
 * them but can't stick out of the rounded corners. The frame follows after the group, on top of
 * everything.
 */
function smithy(width: number, height: number, furnishing = () => "") {
  const [middle, bench] = [width / 2, height - 36];
  // At a height of 200 the bench starts at 164 and the radius is 88. The window's centre lies 0.72
  // radii above the bench, at about 101, so its lowest part is hidden by the bench painted later.
  const radius = 0.44 * height;
  return sharpPicture(width, height, () =>
    [
      `<clipPath id="room">${box(width, height, 1, 12, "")}</clipPath><g clip-path="url(#room)">`,
      gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#3C2628", 100: "#321A1C" }),
      glow(middle, bench - radius, middle, height * 0.7, "#A8502C/55"),
      disc(
        middle,
        bench - 0.72 * radius,
        radius,
        paint(verticalGradient("#16283C", "#3F6F78"), COLOR.bronzeDark, 6),
      ),
      disc(middle, bench - 0.72 * radius, radius - 4, paint("none", COLOR.bronze, 2)),
      mirrored(width, line("M64 0V20", COLOR.bronzeDark, 3) + place(64, 18, lantern)),
      gradientShape(`M0 ${bench}H${width}V${height}H0Z`, { 0: "#96593A", 100: "#5E3324" }),
      line(`M0 ${bench}H${width}`, COLOR.bronze, 2),
      furnishing(),
      "</g>",
      box(width, height, 1, 12, paint("none", COLOR.bronzeDark)),
    ].join(""),
  );
}

/**
 * `rack` and `edge` are passed without being called and get the width and height as arguments, so
 * they adapt to the size given here. `beam` takes none and is drawn for `WIDTH`, so its 616 has to
 * match that.
 */
export const pictures: Record<string, SvgPicture> = {
  /** Behind a quality that the furnace can make from its next level on. */
  newOdds: sharpPicture(
    40,
    32,
    () => box(40, 32, 1, 10, paint(verticalGradient("#FFF0C2", "#FFD98A"), "#E0962E", 2)),
    [12, 12, 12, 12],
  ),
  /** Behind the furnace and the button for automatic refining. The screens tint it. */
  nicheLight: pictureWithScale(236, 236, () => glow(118, 118, 118, 118, "#FFFFFF/90"), 0.5),
  smithyBeam: sharpPicture(616, 40, beam),
  smithyEdge: sharpPicture(40, 40, edge, [16, 16, 16, 16]),
  smithyRack: sharpPicture(616, 104, rack),
  smithySmall: smithy(548, 200),
};

/**
 * `x` is the middle of the furnace and `y` the height at which it stands, such as 110 in an icon
 * 112 high.
 */
const standing = (kind: FurnaceKind, x: number, y: number, size: number) =>
  scaled(x, y, size, figureMarkup(furnaceAtRest(kind)));

/**
 * In the haste picture, the hall is 616 wide and the scene 606, so a shift by -5 centres it.
 * `TABLE - FLOOR` moves the hall's floor edge to the height of the table, which is drawn later and
 * covers what lies below.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    FURNACE_KINDS.flatMap((kind) => {
      // One picture serves both paths, so a furnace looks the same as an appearance and as an
      // item.
      const whole = sharpPicture(112, 112, () => standing(kind, 56, 110, 0.41));
      return ["appearance", "item"].map((folder) => [`Icon/${folder}/${kind}.png`, whole]);
    }),
  ),
  "UI/Stove/showroom.png": showroom,
  "UI/Stove/smithy.png": pictureWithScale(WIDTH, HEIGHT, smithyHall, 1.5),
  "UI/Stove/haste.png": countingScene(() => [
    place(-5, TABLE - FLOOR, smithyHall()),
    standing("ronglu", 303, TABLE + 4, 0.98),
    woodenTable(606, TABLE, 706, "#8A5A4A", "#33181A"),
    glow(303, TABLE + 20, 330, 150, "#FF9A4A/70"),
  ]),
  // For the offer to shorten the furnace's upgrade for a video.
  "UI/Summon/ad_act_8.png": smithy(
    548,
    240,
    () => standing("ronglu", 274, 226, 0.8) + place(384, 112, icon("time", 104)),
  ),
};
