/*
 * Paints three backgrounds as layers of SVG markup: a bamboo clearing, a room with a round window,
 * and pale hills that fade out at the bottom. The first two pass `framed` a function that returns
 * their layers, while the hills are joined into a plain string. Layers run from back to front, so
 * their order decides what covers what. Most vertical positions are shares of the height. The clip
 * path, mask and gradient are found by id, so an id must be changed together with its url(#...)
 * reference.
 */
import { draw } from "../figures/figureNotation";
import { mirrored, place, scaled } from "../svg";
import { framed } from "./framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "./landscapePainting";
import { bamboo, crane, lantern, stone } from "./props";

const whole = (width: number, height: number) => `M0 0H${width}V${height}H0Z`;

const tuft = (color: string) => draw(`line ${color} 2.5 M0 0L-5 -10M0 0L0 -14M0 0L6 -9`);

/** In a bamboo forest, for pets. */
export const glade = (width: number, height: number) =>
  framed(width, height, () => [
    gradientShape(whole(width, height), { 0: "#8CBE9C", 55: "#E4EEC4", 100: "#F6F0C8" }),
    scatter(`96 ${height} 0.8, ${width - 104} ${height} 0.8`, bamboo("#A4CCA0")),
    glow(width / 2, height * 0.42, height * 0.7, height * 0.6, "#FFFDEA/95"),
    gradientShape(
      `M0 ${height * 0.74}Q${width / 2} ${height * 0.64} ${width} ${height * 0.74}V${height}H0Z`,
      {
        0: "#B8D484",
        100: "#64A060",
      },
    ),
    scatter(`18 ${height} 0.9, ${width - 22} ${height} 0.9`, bamboo("#5C9C68")),
    scatter(`86 ${height - 14} 0.9, ${width - 92} ${height - 20} 0.7`, stone),
    times(10, (i) => place(40 + i * (width / 10.5), height - 10 - ((i * 23) % 44), tuft("#4C8850"))),
  ]);

const blossom = draw("dot #F8B8C0 0 0 7 7\ndot #FFF3D9 0 0 2.5 2.5");

/** Without lanterns there is room for text at the sides. */
export const dressingRoom = (width: number, height: number, hasLanterns = true) =>
  framed(width, height, () => {
    // At height 400 the window's centre is at 176, its radius 156 and the floor at 320. The circle
    // thus reaches down to 332, and the floor, painted later, covers its lowest 12.
    const [x, y, radius, floor] = [width / 2, height * 0.44, height * 0.39, height * 0.8];
    const moon = `cx="${x}" cy="${y}" r="${radius}"`;
    // The mountains stand on the circle's lowest point. The branch grows inwards from its right
    // edge and scales with the radius, so both fit a window of any size.
    const view = [
      gradientShape(whole(width, height), { 0: "#A8CCC8", 70: "#FFF6DC" }),
      ...mountainRange(
        `${x - radius * 0.8} 130 ${radius * 0.9}, ${x + radius * 0.8} 150 ${radius * 1.2}`,
        y + radius,
        { color: "#A4C4BC", haze: "#FFF6DC" },
        12,
      ),
      scaled(
        x + radius,
        y - radius * 0.5,
        radius / 170,
        draw("line #6E4A40 5 M0 10Q-50 -4 -96 -44M-40 -4Q-60 10 -84 8M-66 -22L-62 -56") +
          scatter("-96 -46 1, -84 8 1, -62 -58 0.9, -34 -12 1.1, -76 -28 0.8, -58 12 0.8", blossom),
      ),
    ];
    // Upright bars at 14, 36, 58 and 80, and a crossbar every 44. Rounding the count down keeps
    // the last one above the floor: for 320 there are 7, ending at 294.
    const screen = times(4, (i) => `M${14 + i * 22} 0L${14 + i * 22} ${floor}`).concat(
      times(Math.floor(floor / 44), (i) => `M0 ${30 + i * 44}L80 ${30 + i * 44}`),
    );
    // The ring is drawn after the clipped group, so its stroke keeps its full width.
    return [
      gradientShape(whole(width, height), { 0: "#E8C8A4", 80: "#F8E8C8" }),
      mirrored(width, draw(`line #D2AC80 2.5 ${screen.join("")}`)),
      `<clipPath id="moon"><circle ${moon}/></clipPath><g clip-path="url(#moon)">${view.join("")}</g>`,
      `<circle ${moon} fill="none" stroke="#A8683C" stroke-width="8"/>`,
      gradientShape(`M0 ${floor}H${width}V${height}H0Z`, { 0: "#C8905C", 100: "#96603C" }),
      draw(`line #7E4732 3 M0 ${floor}L${width} ${floor}`),
      hasLanterns
        ? mirrored(
            width,
            draw(`line #7E4732 2 M47 ${height * 0.3}L47 ${height * 0.44}`) +
              scaled(47, height * 0.42, height / 480, lantern),
          )
        : "",
    ];
  });

/** For the bottom of a window's panel, where a short list leaves space. */
export const sheetHills = (width: number, height: number) => {
  const ink = (color: string) => ({ color, haze: "#F0E1C2" });
  // In a mask white shows and black hides, so the hills are complete down to 60% of the height and
  // then fade to nothing at the bottom.
  const fading = `<linearGradient id="foot" x2="0" y2="1"><stop offset=".6" stop-color="#fff"/><stop offset="1" stop-color="#000"/></linearGradient>`;
  // The opacity applies to the group as a whole, so hills that overlap don't show through one
  // another.
  return [
    `${fading}<mask id="hills"><path d="${whole(width, height)}" fill="url(#foot)"/></mask><g mask="url(#hills)" opacity=".6">`,
    `<circle cx="${width * 0.6}" cy="${height * 0.36}" r="${height * 0.2}" fill="#FFFDF4"/>`,
    ...mountainRange(
      `${width * 0.14} 150 ${height * 0.8}, ${width * 0.36} 130 ${height * 0.5}, ${width * 0.7} 140 ${height * 0.58}, ${width * 0.86} 150 ${height * 0.92}`,
      height,
      ink("#D8C096"),
      58,
    ),
    scatter(
      `${width * 0.42} ${height * 0.2} 0.5, ${width * 0.48} ${height * 0.3} 0.36`,
      crane.replaceAll("#FFFFFF", "#D2B88C"),
    ),
    "</g>",
  ].join("");
};
