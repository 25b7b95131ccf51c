/*
 * Draws the pictures of the seven-day sign-in as SVG: a small lantern in three states, a large one
 * for the seventh day, its rays, a post, the backdrop and the icon of the prize frame. The shapes
 * are drawn around their own origin, and `place` then moves them onto a canvas of fixed size.
 * `files` is keyed by image path and `pictures` by picture name.
 */
import { rays } from "../../art/effects/effectElements";
import { draw } from "../../art/figures/figureNotation";
import { picturesByKey, pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { backdrop } from "../../art/scenery/framedPainting";
import { glow } from "../../art/scenery/landscapePainting";
import { COLOR, disc, line, mix, paint, place, verticalGradient } from "../../art/svg";
import { FRAME_SIZE, HEAD_FRAMES } from "../Appearance/avatarFrameArt";
import { mountain } from "./lanternPathArt";
import { lanternFrame } from "./prizes";

/** Top and bottom of the silk, then of the round pane. */
const SILK = {
  signed: ["#F7A04E", "#D9562E", "#FFE9AE", "#F9B75A"],
  today: ["#FFB454", "#F0502A", "#FFFCE4", "#FFD978"],
  later: ["#7E8CA6", "#4A5878", "#D3D9DC", "#96A3B4"],
};
/**
 * Taken from the keys of `SILK`, so a new colour set there also adds a state and a `signLantern`
 * picture.
 */
type State = keyof typeof SILK;

/** The day's prize is shown in its pane. */
function lantern(state: State) {
  // The order must match the rows of `SILK`: the first two colour the silk, the last two the pane.
  const [top, low, glass, deep] = SILK[state];
  // "signed" and "today" both count as lit and differ only in their colours and glow. "later" has
  // no glow, and its tassels and metal turn grey.
  const isLit = state !== "later";
  // Later parts cover earlier ones, so the glow comes first. The metal bands come last because
  // they hide the edges of the silk: it ends at y -46 and 46, and the bands span -52 to -43 and 43
  // to 52.
  return [
    isLit ? glow(0, 0, 88, 88, state === "today" ? "#FFD878/100" : "#FFB650/70") : "",
    draw(`line ink 4 M0 -66L0 -48
      line ${isLit ? "#F0603C" : "#8A8A94"} 4 M-5 54L-7 74M0 54L0 80M5 54L7 74`),
    `<path d="M-30 -46H30C56 -40 56 40 30 46H-30C-56 40 -56 -40 -30 -46Z" ${paint(verticalGradient(top, low), COLOR.ink, 4)}/>`,
    line("M-24 -44Q-48 0 -24 44M24 -44Q48 0 24 44", mix(top, "#FFFFFF", 0.4), 2),
    disc(0, 0, 36, paint(verticalGradient(glass, deep), COLOR.ink, 3)),
    draw(`shape ${isLit ? "bronze" : "#A89A7C"} M-26 -52L26 -52L26 -43L-26 -43ZM-26 43L26 43L26 52L-26 52Z`),
  ].join("");
}

/**
 * The cords start at y 126, inside the lower bronze bar (116 to 134), which is drawn after them
 * and hides their ends.
 */
const tassels = [-58, 58]
  .map((x) =>
    place(
      x,
      0,
      draw(`rod #E8452E 4 M0 126L0 146
        shape #E8452E M-7 146L7 146L10 184L-10 184Z
        line #FFD98A 2 M-3 150L-5 181M3 150L5 181`),
    ),
  )
  .join("");

/** The large lantern for the seventh day. */
const sun = [
  draw("line ink 5 M0 -176L0 -128"),
  tassels,
  `<path d="M-74 -120H74C152 -104 152 104 74 120H-74C-152 104 -152 -104 -74 -120Z" ${paint(verticalGradient("#FFB25A", "#E0452A"), COLOR.ink, 5)}/>`,
  line(
    "M-60 -118Q-128 0 -60 118M60 -118Q128 0 60 118M-90 -112Q-160 0 -90 112M90 -112Q160 0 90 112",
    "#FFD98A",
    2.5,
  ),
  draw(`shape bronze M-70 -134L70 -134L78 -116L-78 -116ZM-78 116L78 116L70 134L-70 134Z
    line #84501F 2.5 M-60 -125L60 -125M-60 125L60 125
    shape bronze M-16 -134Q0 -158 16 -134Z`),
  disc(0, -6, 96, paint(verticalGradient("#FFFDF0", "#FFDB8C"), COLOR.ink, 4)),
  disc(0, -6, 88, paint("none", "#E8A848", 2.5)),
].join("");

/**
 * One picture serves all three icon folders in `files`.
 */
const frame = sharpPicture(FRAME_SIZE, FRAME_SIZE, HEAD_FRAMES.lanterns);

export const files: Record<string, SvgPicture> = {
  "Bg/SevenDaySign.jpg": backdrop("#243560", "#33584E", () => [place(0, 160, ...mountain().flat())]),
  ...Object.fromEntries(
    ["appearance", "item", "HeadFrame"].map((folder) => [`Icon/${folder}/${lanternFrame.icon}.png`, frame]),
  ),
};

/**
 * An offset has to leave room for the whole shape. The sun reaches from y -176 to 184, so at 184
 * on a canvas 380 high it covers 8 to 368.
 */
export const pictures: Record<string, SvgPicture> = {
  ...picturesByKey("signLantern", Object.keys(SILK) as State[], (state) =>
    sharpPicture(180, 180, () => place(90, 84, lantern(state))),
  ),
  signPost: sharpPicture(80, 190, () =>
    place(
      20,
      182,
      draw(`dot ink/35 0 2 18 5
        rod #8A5230 6 M0 0L0 -168
        rod #8A5230 5 M-12 -160L46 -160
        line #C98A52 2 M-1 -8L-1 -166`),
    ),
  ),
  signSun: sharpPicture(320, 380, () => place(160, 184, sun)),
  signRays: pictureWithScale(600, 600, () => place(300, 300, scaledRays(600)), 0.6),
};

/**
 * Only the first element that `rays` returns is used. A size of 600 enlarges its drawing by 600 /
 * 400 = 1.5.
 */
function scaledRays(size: number) {
  return `<g transform="scale(${size / 400})">${rays("#FFEDB4", size)[0].drawing}</g>`;
}
