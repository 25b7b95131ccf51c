import { draw } from "../figures/figureNotation";
import { line } from "../svg";

/** 72 x 80, with the fingertip near the upper left corner. */
export const hand = () =>
  draw(`
    shape #FFF3E2>#F6CFA8 M5 8C9 2 15 3 19 8L33 26C37 21 43 21 46 26C51 23 56 25 58 30C63 29 67 33 68 40C70 54 66 62 58 69C48 77 34 76 24 68L10 56C4 50 11 43 18 47L24 50L6 17C4 14 3 11 5 8Z`) +
  line("M34 28l6 9M47 28l5 8M58 32l3 6", "#C99468", 2.5);
