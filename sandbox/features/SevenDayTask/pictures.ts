/*
 * Draws the pictures for both weeks of tasks: chests in four metals and three states, the school
 * gate by morning and evening, two banners and some window parts. The banners and the large
 * backgrounds share the same scenes, and the banners show only a section of them. Chests are drawn
 * around the middle of their base and then placed, which lets one also stand in the evening
 * courtyard.
 */
import { draw } from "../../art/figures/figureNotation";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape } from "../../art/scenery/landscapePainting";
import { COLOR, paint, place, scaled, turned, verticalGradient } from "../../art/svg";
import { bannerOf } from "../Activity/banners";
import { titlePictures } from "../Appearance/titleArt";
import { EVENING, gateScene, MORNING, type Season } from "./schoolGateArt";
import { discipleTitle } from "./tasksOfFirstTwoWeeks";

/**
 * For each metal the colour of the box, then that of its bands and lock.
 */
const METALS = {
  wood: ["#A8683C", "#E2B96E"],
  copper: ["#B8603A", "#F0B27A"],
  silver: ["#8AA0B0", "#F2F8FA"],
  gold: ["#E0A02E", "#FFF0A8"],
};
/**
 * "ready" can be opened now, "shut" is still locked and "open" is already emptied.
 */
const STATES = ["ready", "shut", "open"] as const;

/** The middle of its base is at (0, 0). */
function chest([color, band]: string[], state: (typeof STATES)[number]) {
  const floor = draw("dot ink/30 0 0 44 7");
  const body = draw(`shape ${color} M-38 -30L38 -30L35 0L-35 0Z
    shape ${band} M-28 -30L-18 -30L-17 0L-26 0ZM18 -30L28 -30L26 0L17 0Z
    line ${color}-35 2 M-36 -15L36 -15`);
  // The raised lid and the dark inside come before the body, so they stand behind its front edge.
  if (state === "open")
    return (
      floor +
      draw(`shape ${color}-25 M-38 -30L-42 -66Q0 -80 42 -66L38 -30Z
        shape ${band}-15 M-28 -30L-31 -70L-20 -73L-18 -30ZM28 -30L31 -70L20 -73L18 -30Z
        patch #2A1A1C M-36 -32L36 -32L32 -42L-32 -42Z`) +
      body
    );
  // The closed lid serves both remaining states: "shut" adds a lock plate, "ready" tilts it.
  const lid = draw(`shape ${color} M-40 -30L-40 -42Q-38 -62 -18 -64L18 -64Q38 -62 40 -42L40 -30Z
    shape ${band} M-30 -30L-30 -52Q-28 -62 -20 -64L-18 -64L-18 -30ZM30 -30L30 -52Q28 -62 20 -64L18 -64L18 -30Z`);
  if (state === "shut")
    return floor + body + lid + draw(`shape ${band} M-9 -38L9 -38L9 -20L0 -14L-9 -20Z\ndot ink 0 -28 3 4`);
  // A bright strip for the gap under the tilted lid. It is drawn last, or the lid would cover part
  // of it.
  const light = draw("patch #FFFBD8 M-36 -32L38 -32L38 -39L-34 -34Z");
  const lifted = turned(-2, -8, -7, lid);
  return floor + glow(0, -34, 52, 50, "#FFF0A0/100") + body + lifted + light;
}

/**
 * `gateScene` may return nested lists, so they are flattened before joining.
 */
const scene = (season: Season) => pictureWithScale(720, 620, () => gateScene(season).flat().join(""), 1.5);

// Sections of the picture for the banners.
const GATE = { x: 60, y: 190, width: 640 };
/**
 * The section runs from x 250 to 720, the right edge of the scene, and so takes in the chest at
 * (592, 388).
 */
const COURT = { x: 250, y: 268, width: 470 };
/**
 * The chest is appended after the scene so that it stands in front of the courtyard.
 */
const courtScene = () => [...gateScene(EVENING), scaled(592, 388, 0.9, chest(METALS.gold, "ready"))];

export const files: Record<string, SvgPicture> = {
  ...bannerOf("SevenDayTask", "sevenDays", () => gateScene(MORNING), GATE),
  ...bannerOf("SecondWeekTask", "secondWeek", courtScene, COURT),
  "Bg/SevenDayTask.jpg": scene(MORNING),
  "Bg/SecondWeekTask.jpg": scene(EVENING),
  ...titlePictures([discipleTitle]),
};

/**
 * Four metals times three states give twelve chests, with names such as `weekChest_gold_ready`.
 */
export const pictures: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    Object.entries(METALS).flatMap(([metal, colors]) =>
      STATES.map((state) => [
        `weekChest_${metal}_${state}`,
        sharpPicture(104, 96, () => place(52, 84, chest(colors, state))),
      ]),
    ),
  ),
  /** Below the courtyard. */
  weekFoot: pictureWithScale(
    720,
    64,
    () =>
      gradientShape("M0 0H720V64H0Z", { 0: "#5A2F22", 100: "#3E2020" }) +
      `<path d="M0 0H720V4H0Z" fill="${COLOR.ink}"/><path d="M0 4H720V7H0Z" fill="${COLOR.bronze}"/>`,
    1,
  ),
  /** The master's speech bubble. */
  weekSpeech: sharpPicture(
    320,
    72,
    () =>
      `<path d="M18 2H302Q318 2 318 18V36Q318 52 302 52H246L226 70L220 52H18Q2 52 2 36V18Q2 2 18 2Z" ${paint(verticalGradient("#FFFFFF", "#FBE9CC"), COLOR.ink, 3)} stroke-linejoin="round"/>`,
  ),
};
