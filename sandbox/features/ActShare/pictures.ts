/*
 * Paints one scene, a house with guests arriving under a low sun, and offers it in two sizes under
 * their file paths. `welcome` builds the list of SVG parts from the width and height it is given,
 * so both pictures share all their details. `framed` takes that list as it is, while
 * `pictureWithScale` needs it joined into one string.
 */
import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { pet } from "../../art/figures/pets";
import { pictureWithScale, type SvgPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { crane, house, lantern, maple, pine, stone } from "../../art/scenery/props";
import { scaled } from "../../art/svg";

/**
 * The sun, cranes and mountains move with the width, but the house and people have fixed x
 * positions up to 540, so a much narrower picture would cut people off.
 */
const welcome = (width: number, height: number) => {
  // Ground line: y 196 at height 250 and y 260 at 314. Extra height therefore goes to the sky.
  const foot = height - 54;
  // Painted from back to front.
  return [
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#6FAFAE", 60: "#FBE7BE" }),
    glow(width * 0.62, foot - 60, 190, 130, "#FFFBEA/80"),
    `<circle cx="${width * 0.62}" cy="${foot - 66}" r="46" fill="#FFFDF0"/>`,
    mountainRange(
      `${width * 0.4} 170 110, ${width * 0.82} 180 130`,
      foot,
      { color: "#9CC3BC", haze: "#F6E6C4" },
      411,
    ),
    mountainRange(
      `${width - 6} 150 80`,
      foot + 4,
      { color: "#5C9490", haze: "#D8DCC0", tree: pine("#2F6A54") },
      431,
    ),
    scatter(`${width * 0.44} 44 0.44, ${width * 0.5} 62 0.34`, crane),
    gradientShape(`M0 ${foot - 4}Q${width / 2} ${foot - 16} ${width} ${foot - 2}V${height}H0Z`, {
      0: "#A9C27E",
      100: "#7FA06A",
    }),
    draw(
      `patch #F1D9A4 M120 ${foot + 2}L210 ${foot + 2}L${width} ${foot + 18}L${width} ${height}L60 ${height}Z`,
    ),
    scaled(104, foot + 8, 1.26, house({ levels: 2, width: 92, taper: 16 })),
    scatter(`34 ${foot - 66} 0.6, 176 ${foot - 66} 0.6`, lantern),
    scaled(256, foot + 6, 0.62, maple("#E0743E")),
    scatter(`300 ${height - 12} 0.6, ${width - 20} ${height - 8} 0.7`, stone),
    bystander({ style: "flowing", robe: "#C04A62", sash: "#E8C84A" }, 196, height - 18, 0.72, true),
    bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 378, height - 20, 0.7),
    bystander({ style: "buns", robe: "#7A52B0", sash: "#E0607A" }, 458, height - 14, 0.62),
    bystander({ style: "scholar", robe: "#3E7A92", sash: "#E8C84A" }, 540, height - 22, 0.72),
    scaled(300, height - 14, 0.6, figureMarkup(pet("rabbit"))),
  ].flat();
};

export const files: Record<string, SvgPicture> = {
  "UI/ActShare/bg.png": framed(616, 250, () => welcome(616, 250)),
  "Share/fb_share.jpg": pictureWithScale(600, 314, () => welcome(600, 314).join(""), 1),
};
