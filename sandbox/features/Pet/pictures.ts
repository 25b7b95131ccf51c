import { draw } from "../../art/figures/notation";
import { drawn } from "../../art/Picture";
import { glow, range, scatter, wash } from "../../art/scenery/painting";
import { bamboo, house, stone } from "../../art/scenery/things";
import { box, COLOR, fade, paint, scaled } from "../../art/svg";

const [WIDTH, HEIGHT] = [616, 220];

const pawPrint = draw(`
  dot #8A6A3A/45 0 0 6 3
  dot #8A6A3A/45 9 -3 2.4 1.4
  dot #8A6A3A/45 11 0 2.4 1.4
  dot #8A6A3A/45 9 3 2.4 1.4`);

/** The clearing where the pets wait, behind their five places. */
function clearing() {
  const view = [
    wash(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#6FB0A0", 45: "#D4E8C0", 70: "#F8F0C8" }),
    glow(350, 60, 200, 110, "#FFFBEA/90"),
    range("120 200 120, 300 150 80, 500 220 130", 150, { color: "#7CB094", haze: "#EAF0C8" }, 310),
    wash(`M0 118Q160 88 330 106T${WIDTH} 100V${HEIGHT}H0Z`, { 0: "#A8CC74", 100: "#4C8858" }),
    scaled(336, 108, 0.8, house({ levels: 1, width: 46, taper: 0, wall: "#C89858", roof: "#8A6A3A" })),
    wash(`M0 186Q300 170 ${WIDTH} 188V${HEIGHT}H0Z`, { 0: "#EEDCA8", 100: "#D4B880" }),
    scatter(
      "70 212 1, 130 209 1, 196 213 1, 258 209 1, 320 213 1, 384 209 1, 446 213 1, 508 209 1",
      pawPrint,
    ),
    scatter("12 200 0.56, 604 200 0.56", bamboo("#2F7444")),
    scatter("20 214 0.7, 596 216 0.8", stone),
  ];
  return `<clipPath id="clearing">${box(WIDTH, HEIGHT, 1, 12, "")}</clipPath><g clip-path="url(#clearing)">${view.flat().join("")}</g>
    ${box(WIDTH, HEIGHT, 1.5, 12, paint("none", COLOR.bronzeDark, 3))}`;
}

export const pictures = {
  petClearing: drawn(WIDTH, HEIGHT, clearing),
  petKind: drawn(88, 40, () => box(88, 40, 1, 19, paint(fade(COLOR.jadeLight, COLOR.jade)))),
};
