import { type Picture, painted } from "../../art/Picture";
import { range, wash } from "../../art/scenery/painting";
import { house, pine } from "../../art/scenery/things";
import { box, disc, paint, scaled } from "../../art/svg";

const [WIDTH, HEIGHT] = [616, 176];

/** Peak behind peak, and on the last a tower. */
function banner() {
  const haze = "#F2E8CC";
  const view = [
    wash(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#5FA0A6", 100: "#FBE7BE" }),
    disc(440, 70, 34, 'fill="#FFFBEA"'),
    range("70 170 120, 220 150 80, 350 130 100, 600 150 160", HEIGHT + 10, { color: "#9CC3BC", haze }, 3),
    range("520 150 130", HEIGHT + 16, { color: "#5C9490", haze, tree: pine("#2F6A54") }, 21),
    scaled(520, 72, 0.3, house({ levels: 3, width: 64, taper: 10 })),
    range("130 330 56, 400 260 66, 620 200 60", HEIGHT + 14, { color: "#35706A", haze: "#7FA894" }, 9),
  ];
  const edge = (look: string) => box(WIDTH, HEIGHT, 1, 12, look);
  return `<clipPath id="card">${edge("")}</clipPath><g clip-path="url(#card)">${view.join("")}</g>${edge(paint("none"))}`;
}

export const pictures: Record<string, Picture> = {
  previewBanner: painted(WIDTH, HEIGHT, banner, 1.5),
};
