import { drawn, type Picture } from "../../art/Picture";
import { box, COLOR, fade, line, notchedLine, paint, place } from "../../art/svg";
import { DANS } from "./dans";
import { tablet } from "./tablets";

/** Two sides of a fight, which meet in the middle. */
const duel = (width: number, height: number) =>
  [
    box(width, height, 1.5, 14, paint(fade("#E8603C", "#9E2A20"), COLOR.ink, 3)),
    `<path d="M15 3H206L168 ${height - 3}H15Q3 ${height - 3} 3 ${height - 15}V15Q3 3 15 3Z" fill="${fade("#3FA08E", "#185A52")}"/>`,
    line(`M206 3L168 ${height - 3}`, COLOR.bronzeLight, 3),
    place(0, 0, notchedLine(width, height, 7, 8, "#FFE19A88")),
  ].join("");

export const pictures: Record<string, Picture> = {
  chatDuel: drawn(374, 132, duel),
};

export const files: Record<string, Picture> = Object.fromEntries(
  DANS.map((_, i) => [`UI/Arena/${i + 1}.png`, drawn(160, 176, () => tablet(i + 1))]),
);
