/**
 * Backgrounds of shop windows: a shopkeeper behind the counter, and below it the case for the goods. `GoodsCell` adds
 * its shelves.
 */
import { type Figure, figureMarkup, unarmed } from "../figures/figure";
import { draw } from "../figures/figureNotation";
import { pictureWithScale, type SvgPicture } from "../SvgPicture";
import { box, COLOR, line, mirrored, mix, notchedLine, paint, place, scaled, verticalGradient } from "../svg";
import { glow, gradientShape, scatter, times } from "./landscapePainting";
import { lantern } from "./props";

const WIDTH = 696;
const HEIGHT = 1104;
/**
 * Heights that the head and the case share. The head is painted over the case, so both have to use
 * the same values.
 */
const [AWNING_BOTTOM, COUNTER_TOP, CASE_TOP] = [128, 258, 296];
/**
 * Odd, so that both outer stripes have the colour of the cloth.
 */
const STRIPES = 11;

export interface Keeper {
  /** Of the awning. */
  cloth: string;
  /**
   * Passed through `unarmed` and cut off at the counter's top, so only the upper part is seen.
   */
  figure: Figure;
  /** On the counter beside the shopkeeper, drawn around x = 0. */
  wares?: string;
  /**
   * A new entry in `COUNTERS` is allowed here at once, because the type is taken from its keys.
   */
  counter: keyof typeof COUNTERS;
  /** What is behind the shopkeeper, between y = 60 and 258; a lit wall by default. */
  back?: string[];
}

/**
 * 52: the front reaches 14 below the top of the case and hides that edge. It ends at 310, within
 * the 312 of `shopHead`.
 */
const FRONT_HEIGHT = CASE_TOP + 14 - COUNTER_TOP;
/**
 * `COUNTERS` calls this and `along` while the module loads, so both, and the constants they use,
 * have to stay above it.
 */
const front = (top: string, bottom: string) =>
  place(4, 0, box(WIDTH - 8, FRONT_HEIGHT, 0, 4, paint(verticalGradient(top, bottom), COLOR.ink, 3)));
/**
 * Repeats a drawing made around (0, 0) in the middle of equal parts. With 9 parts they are about
 * 77 apart and the first is at x = 38.7, so a wider drawing would overlap its neighbours.
 */
const along = (count: number, drawing: (i: number) => string) =>
  times(count, (i) => place(((i + 0.5) * WIDTH) / count, FRONT_HEIGHT / 2 + 5, drawing(i))).join("");

/** Drawn from the counter's top down. */
const COUNTERS = {
  /** As in a pharmacy. */
  drawers:
    front("#A8743E", "#6E4426") +
    along(9, () =>
      draw(`
        shape #C08A50 M-32 -14L32 -14L32 14L-32 14Z
        oval bronze 0 -2 5
        line ink 2 M-5 1Q0 9 5 1`),
    ),
  scrolls:
    front("#3E5E86", "#263C5C") +
    along(10, (i) =>
      draw(`
        shape #1C2A40 M-29 -14L29 -14L29 15L-29 15Z
        oval #F6E6C4 -15 5 9
        oval ${["#E8B7A0", "#B9D8C8", "#F3DDB4"][i % 3]} 3 5 9
        oval #F6E6C4 20 6 8
        dot #8A5230 -15 5 3 3
        dot #8A5230 3 5 3 3
        dot #8A5230 20 6 2.6 2.6`),
    ),
  /** For the arena's shop. */
  lacquer:
    front("#C8442E", "#7E221C") +
    along(6, () =>
      draw(`
        line bronze 4 M-46 -12L-14 -12L-14 8L-34 8L-34 -1M46 -12L14 -12L14 8L34 8L34 -1
        oval bronze 0 0 7`),
    ),
  stones:
    front("#8A939A", "#59636C") +
    along(8, (i) =>
      draw(`
        shape #A5AEB2 M-40 ${i % 2 ? -14 : -8}Q-22 -18 4 -13L8 14L-38 15Z
        shape #8E989E M12 -14Q30 -16 42 -9L40 15L14 14Z
        patch #7A9C5A M-36 -12Q-20 -20 0 -14Q-12 -6 -24 -9Q-30 -4 -36 -12Z`),
    ),
  swags:
    front("#F3DDB4", "#D8B680") +
    along(5, () =>
      draw(`
        shape #C03A34 M-69 -18L69 -18Q44 16 0 16Q-44 16 -69 -18Z
        line #FFD76A 3.5 M-56 -14Q-36 8 0 8Q36 8 56 -14
        shape #FFD76A M64 -18L74 -18L76 10L62 10Z`),
    ),
  willow:
    front("#D2A25A", "#97682E") +
    along(24, (i) =>
      draw(`
        line #F0CB86 6 M-13 ${i % 2 ? -8 : -1}L13 ${i % 2 ? -8 : -1}M-13 ${i % 2 ? 8 : 14}L13 ${i % 2 ? 8 : 14}
        line #7A5024 3 M-14 -14L-14 16`),
    ),
  /** With lotus lamps, for festivals on the river. */
  waves:
    front("#2F6E92", "#1B3F62") +
    along(7, () =>
      draw(`
        line #8FD0DC 3 M-48 8Q-36 -4 -24 8Q-12 -4 0 8Q12 -4 24 8Q36 -4 48 8
        shape #F7A9BE M-20 -4Q-10 -18 0 -6Q10 -18 20 -4Q10 8 0 8Q-10 8 -20 -4Z
        dot #FFE9A0 0 -6 5 6`),
    ),
};

function awning(cloth: string) {
  // Stripes are about 57.8 wide at the top and 63.3 at the bottom, so the awning spreads from
  // 30..666 to the full width.
  const [top, low] = [(WIDTH - 60) / STRIPES, WIDTH / STRIPES];
  return times(STRIPES, (i) => {
    const [from, to] = [30 + top * i, low * i];
    // The straight sides end at y = 104. The control point at 142 makes each scallop hang down to
    // 123.
    const shape = `M${from} 34L${from + top} 34L${to + low} ${AWNING_BOTTOM - 24}Q${to + low / 2} ${AWNING_BOTTOM + 14} ${to} ${AWNING_BOTTOM - 24}Z`;
    // Even stripes take the cloth's colour, odd ones are cream.
    const color =
      i % 2
        ? verticalGradient(COLOR.cream, COLOR.paperShade)
        : verticalGradient(mix(cloth, "#FFFFFF", 0.2), cloth);
    return `<path d="${shape}" ${paint(color, COLOR.ink, 3)} stroke-linejoin="round"/>`;
  }).join("");
}

/**
 * The same rectangle as the clip `room` in `head`, so it fills the whole view behind the
 * shopkeeper.
 */
const litWall = () => [
  `<path d="M22 60H${WIDTH - 22}V${COUNTER_TOP}H22Z" fill="${verticalGradient("#F3AE52", "#FFE3A0")}"/>`,
];

/**
 * From back to front. The figure stands 72 below the counter's top and is clipped there, and the
 * wares come after it. The counter's ledge is painted over the wares from y = 244 down, so they
 * seem to stand behind its edge. The awning hides the upper ends of the wall and the posts, and
 * the lanterns hang in front of it.
 */
const head = ({ cloth, figure, wares = "", counter, back = litWall() }: Keeper) => [
  `<clipPath id="room"><path d="M22 60H${WIDTH - 22}V${COUNTER_TOP}H22Z"/></clipPath>
    <g clip-path="url(#room)">${back.join("")}</g>`,
  glow(WIDTH / 2, 200, 220, 110, "#FFF6D0/80"),
  `<clipPath id="counter"><path d="M0 0H${WIDTH}V${COUNTER_TOP}H0Z"/></clipPath>
    <g clip-path="url(#counter)">${scaled(WIDTH / 2, COUNTER_TOP + 72, 0.92, figureMarkup(unarmed(figure)))}</g>`,
  place(WIDTH / 2, COUNTER_TOP - 12, wares),
  mirrored(WIDTH, draw(`rod wood 9 M16 60L16 ${COUNTER_TOP}`)),
  place(0, COUNTER_TOP, COUNTERS[counter]),
  draw(`
    shape #B07A44 M2 ${COUNTER_TOP - 14}L694 ${COUNTER_TOP - 14}L694 ${COUNTER_TOP + 4}L2 ${COUNTER_TOP + 4}Z
    line #E8B878 3 M8 ${COUNTER_TOP - 8}L688 ${COUNTER_TOP - 8}`),
  awning(cloth),
  mirrored(WIDTH, scatter(`52 ${AWNING_BOTTOM - 14} 0.9`, lantern)),
];

const wareCase = () => {
  // Seven seams divide the width between 24 and 672 into eight boards of 81, the first seam at x =
  // 105.
  const seams = times(7, (i) => `M${24 + ((WIDTH - 48) * (i + 1)) / 8} ${CASE_TOP}V${HEIGHT - 16}`).join("");
  // The posts have the same x and thickness as those in `head`, but run on to the bottom, so the
  // two pairs join when the head lies over the case.
  return [
    place(
      0,
      40,
      box(WIDTH, HEIGHT - 40, 1.5, 20, paint(verticalGradient("#7A4A2E", "#4A2A20"), COLOR.ink, 3)),
    ),
    gradientShape(`M14 ${CASE_TOP}H${WIDTH - 14}V${HEIGHT - 16}H14Z`, {
      0: "#6E4430",
      40: "#583426",
      100: "#40241E",
    }),
    line(seams, `${COLOR.ink}30`, 3),
    glow(WIDTH / 2, CASE_TOP + 40, 380, 220, "#FFB860/45"),
    mirrored(WIDTH, draw(`rod wood 9 M16 60L16 ${HEIGHT - 10}`)),
    place(
      12,
      HEIGHT - 26,
      box(WIDTH - 24, 24, 0, 8, paint(verticalGradient("#8A5A36", "#5A3628"), COLOR.ink, 3)),
    ),
    place(24, CASE_TOP + 18, notchedLine(WIDTH - 48, HEIGHT - CASE_TOP - 54, 0, 12, `${COLOR.bronze}88`)),
  ];
};

/** The case alone, which shops with different shopkeepers share. */
export const shopCase = (): SvgPicture => pictureWithScale(WIDTH, HEIGHT, () => wareCase().join(""), 1.5);

/** Drawn over `shopCase`. */
export const shopHead = (keeper: Keeper): SvgPicture =>
  pictureWithScale(WIDTH, CASE_TOP + 16, () => head(keeper).join(""), 1.5);

/**
 * The case has to come first, because the head covers its upper part. Size and scale match
 * `shopCase`, so both ways of building a shop line up.
 */
export const shopFront = (keeper: Keeper): SvgPicture =>
  pictureWithScale(WIDTH, HEIGHT, () => [...wareCase(), ...head(keeper)].join(""), 1.5);

/** The front edge with its shadow. */
export const shelf = () =>
  `<path d="M0 18H16V30H0Z" fill="${COLOR.ink}" opacity=".3"/><path d="M0 0H16V20H0Z" fill="${COLOR.ink}"/>
    <path d="M0 2H16V18H0Z" fill="${verticalGradient("#C08A50", "#7E5230")}"/><path d="M0 3H16V6H0Z" fill="#E8B878"/>`;

/**
 * The notched line is inset by 6, so a tag has to be clearly larger than 12 each way.
 */
export const priceTag = (width: number, height: number) =>
  box(width, height, 1.5, 10, paint(verticalGradient(COLOR.paper, COLOR.paperShade), COLOR.ink, 3)) +
  notchedLine(width, height, 6, 5, COLOR.paperEdge);
