/**
 * Backgrounds of shop windows, 696 x 1104: a shopkeeper under an awning behind the counter, and below it shelves for
 * the goods.
 */
import { type Figure, figureMarkup, unarmed } from "../figures/figure";
import { draw } from "../figures/figureNotation";
import { pictureWithScale, type SvgPicture } from "../SvgPicture";
import { box, COLOR, line, mirrored, mix, notchedLine, paint, place, scaled, verticalGradient } from "../svg";
import { glow, gradientShape, scatter, times } from "./landscapePainting";
import { lantern } from "./props";

const WIDTH = 696;
const HEIGHT = 1104;
/** y of the lower edge of a shop's awning, and of the top of its counter. */
const [AWNING_BOTTOM, COUNTER_TOP] = [128, 296];
const STRIPES = 11;

export interface Keeper {
  /** Colour of the shop's awning. */
  cloth: string;
  figure: Figure;
  /** Goods on the counter beside the shopkeeper, drawn around x = 0. */
  wares?: string;
}

function awning(cloth: string) {
  const [top, low] = [(WIDTH - 60) / STRIPES, WIDTH / STRIPES];
  return times(STRIPES, (i) => {
    const [from, to] = [30 + top * i, low * i];
    const shape = `M${from} 34L${from + top} 34L${to + low} ${AWNING_BOTTOM - 24}Q${to + low / 2} ${AWNING_BOTTOM + 14} ${to} ${AWNING_BOTTOM - 24}Z`;
    const color =
      i % 2
        ? verticalGradient(COLOR.cream, COLOR.paperShade)
        : verticalGradient(mix(cloth, "#FFFFFF", 0.2), cloth);
    return `<path d="${shape}" ${paint(color, COLOR.ink, 3)} stroke-linejoin="round"/>`;
  }).join("");
}

const head = ({ cloth, figure, wares = "" }: Keeper) => [
  `<path d="M22 60H${WIDTH - 22}V${COUNTER_TOP}H22Z" fill="${verticalGradient("#F3AE52", "#FFE3A0")}"/>`,
  glow(WIDTH / 2, 210, 300, 140, "#FFF6D0/80"),
  `<clipPath id="counter"><path d="M0 0H${WIDTH}V${COUNTER_TOP}H0Z"/></clipPath>
    <g clip-path="url(#counter)">${scaled(WIDTH / 2, COUNTER_TOP + 70, 0.98, figureMarkup(unarmed(figure)))}</g>`,
  place(WIDTH / 2, COUNTER_TOP - 12, wares),
  mirrored(WIDTH, draw(`rod wood 9 M16 60L16 ${COUNTER_TOP}`)),
  draw(`
    shape #B07A44 M2 ${COUNTER_TOP - 14}L694 ${COUNTER_TOP - 14}L694 ${COUNTER_TOP + 10}L2 ${COUNTER_TOP + 10}Z
    line #E8B878 3 M8 ${COUNTER_TOP - 8}L688 ${COUNTER_TOP - 8}`),
  awning(cloth),
  mirrored(WIDTH, scatter(`52 ${AWNING_BOTTOM - 14} 0.9`, lantern)),
];

const wareCase = () => {
  const seams = times(7, (i) => `M${24 + ((WIDTH - 48) * (i + 1)) / 8} ${COUNTER_TOP}V${HEIGHT - 16}`).join(
    "",
  );
  return [
    place(
      0,
      40,
      box(WIDTH, HEIGHT - 40, 1.5, 20, paint(verticalGradient("#7A4A2E", "#4A2A20"), COLOR.ink, 3)),
    ),
    gradientShape(`M14 ${COUNTER_TOP}H${WIDTH - 14}V${HEIGHT - 16}H14Z`, {
      0: "#6E4430",
      40: "#583426",
      100: "#40241E",
    }),
    line(seams, `${COLOR.ink}30`, 3),
    glow(WIDTH / 2, COUNTER_TOP + 40, 380, 220, "#FFB860/45"),
    mirrored(WIDTH, draw(`rod wood 9 M16 60L16 ${HEIGHT - 10}`)),
    place(
      12,
      HEIGHT - 26,
      box(WIDTH - 24, 24, 0, 8, paint(verticalGradient("#8A5A36", "#5A3628"), COLOR.ink, 3)),
    ),
    place(
      24,
      COUNTER_TOP + 18,
      notchedLine(WIDTH - 48, HEIGHT - COUNTER_TOP - 54, 0, 12, `${COLOR.bronze}88`),
    ),
  ];
};

/** A picture of a shop's shelves alone, which shops with different shopkeepers share. */
export const shopCase = (): SvgPicture => pictureWithScale(WIDTH, HEIGHT, () => wareCase().join(""), 1.5);

/** A picture of only the upper part of a shop: the shopkeeper behind the counter. */
export const shopHead = (keeper: Keeper): SvgPicture =>
  pictureWithScale(WIDTH, COUNTER_TOP + 16, () => head(keeper).join(""), 1.5);

/** Draws a whole shop: the shopkeeper behind the counter, and the shelves below. */
export const shopFront = (keeper: Keeper): SvgPicture =>
  pictureWithScale(WIDTH, HEIGHT, () => [...wareCase(), ...head(keeper)].join(""), 1.5);

/** Draws the edge of a shop's shelf with its shadow. */
export const shelf = () =>
  `<path d="M0 18H16V30H0Z" fill="${COLOR.ink}" opacity=".3"/><path d="M0 0H16V20H0Z" fill="${COLOR.ink}"/>
    <path d="M0 2H16V18H0Z" fill="${verticalGradient("#C08A50", "#7E5230")}"/><path d="M0 3H16V6H0Z" fill="#E8B878"/>`;

/** Draws a paper price tag that hangs from the shelf. */
export const priceTag = (width: number, height: number) =>
  box(width, height, 1.5, 10, paint(verticalGradient(COLOR.paper, COLOR.paperShade), COLOR.ink, 3)) +
  notchedLine(width, height, 6, 5, COLOR.paperEdge);
