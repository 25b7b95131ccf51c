/*
 * Draws a dressing room in which three heroes are reflected in mirrors. `dressingRoom` paints the
 * room and the empty glass, and `reflections` adds the figures, the shine and the frames. Both
 * place their parts with `inMirrors`, so whatever belongs to a mirror is drawn around x 0.
 */
import { figureMarkup, unarmed } from "../../art/figures/figure";
import { HEROES } from "../../art/heroes";
import { ellipse, solid, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, times } from "../../art/scenery/landscapePainting";
import { lanternPost } from "../../art/scenery/props";
import { inscription, popupScene } from "../../art/scenery/signboard";
import { box, COLOR, mirrored, paint, place, scaled, verticalGradient } from "../../art/svg";

/** In the order of the choices. */
const REFLECTIONS = ["jianke", "nvxia", "gunseng"];
/**
 * The centres are 119, 303 and 487, with the middle mirror at half of the scene's width of 606.
 */
const inMirrors = (draw: (i: number) => string) =>
  REFLECTIONS.map((_, i) => place(119 + i * 184, 0, draw(i))).join("");

/**
 * The shadow, the stand and the crest come first, because the glass covers their inner ends. It
 * reaches from -80 to 80 and from 62 to 332, and the frame below has to keep to the same box.
 */
const glass = [
  ellipse(0, 338, 84, 12, `fill="${COLOR.ink}" fill-opacity=".4"`),
  solid("M-70 346L-54 322H54L70 346Z", "#A8683C", "#5E3324"),
  solid("M-26 70Q-20 50 0 48Q20 50 26 70Z", "#FFE19A", "#A8703A"),
  place(-80, 62, box(160, 270, 7, 20, `fill="${verticalGradient("#D8F0EC", "#7FB4BC")}"`)),
  glow(0, 180, 66, 110, "#FFFFFF/80"),
  gradientShape("M-70 286H70V320H-70Z", { 0: "#A88A84", 100: "#7A5A5C" }),
].join("");

/** It hides where the reflection ends. */
const mirrorFrame = place(
  -80,
  62,
  box(160, 270, 7, 21, paint("none", "#D89C48", 12)),
  box(160, 270, 1.5, 26, paint("none", COLOR.ink, 3)),
  box(160, 270, 13, 16, paint("none", COLOR.ink, 3)),
);

const dressingRoom = () => [
  gradientShape("M0 0H606V352H0Z", { 0: "#3A1E3C", 100: "#8A4658" }),
  stroke(times(13, (i) => `M${i * 50 + 3} 0V352`).join(""), "#2A142C", 3, 0.5),
  glow(303, 170, 330, 190, "#FFB878/60"),
  gradientShape("M0 344H606V590H0Z", { 0: "#B8744A", 100: "#4A2420" }),
  stroke("M0 344H606M0 400H606M0 474H606", "#4A2420", 3, 0.6),
  inMirrors(() => glass),
  inMirrors(() => inscription(0, 366, 132)),
  inscription(303, 426, 300),
  mirrored(606, scaled(56, 548, 0.9, lanternPost)),
];

/**
 * The two streaks lie over the figure, which makes it appear to be behind glass. The frame has to
 * come last to cover the figure's edge.
 */
const reflections = () =>
  inMirrors(
    (i) =>
      scaled(11, 308, 0.84, figureMarkup(unarmed(HEROES[REFLECTIONS[i]]()))) +
      stroke("M-54 150L-22 92M-54 182L2 84", "#FFFFFF", 6, 0.5) +
      mirrorFrame,
  );

export const files = {
  "UI/Player/mirrors.png": popupScene(576, dressingRoom, reflections),
};
