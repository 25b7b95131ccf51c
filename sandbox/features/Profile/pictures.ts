/*
 * Draws the board behind a comparison of two players. The coloured areas lie in a clipped group
 * that keeps them inside the rounded corners; the borders follow after it.
 */
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { box, COLOR, line, notchedLine, paint, verticalGradient } from "../../art/svg";

/** Behind two players who are compared: red for the other one, green for the player. */
const compareBoard = (width: number, height: number) =>
  [
    `<clipPath id="board">${box(width, height, 1.5, 14, "")}</clipPath><g clip-path="url(#board)">`,
    `<path d="M0 0H${width}V${height}H0Z" fill="${verticalGradient(COLOR.lacquer, COLOR.lacquerDark)}"/>`,
    `<path d="M174 0H362L330 ${height}H142Z" fill="${verticalGradient("#E8603C", "#9E2A20")}"/>`,
    `<path d="M362 0H${width}V${height}H330Z" fill="${verticalGradient("#3FA08E", "#185A52")}"/>`,
    line(`M174 0L142 ${height}M362 0L330 ${height}`, COLOR.bronzeLight, 3),
    "</g>",
    box(width, height, 1.5, 14, paint("none", COLOR.ink, 3)),
    notchedLine(width, height, 8, 8, "#FFE19A66"),
  ].join("");

/**
 * The slanted edges have fixed x positions (142 to 174 and 330 to 362), so a different width would
 * change the balance of the areas.
 */
export const pictures: Record<string, SvgPicture> = { compareBoard: sharpPicture(548, 128, compareBoard) };
