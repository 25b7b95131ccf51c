import { CHAPTERS } from "../../balance";

/** Chapters lie in groups of ten on the points of the world map. */
const PER_POINT = 10;

export const chapters = Array.from({ length: CHAPTERS }, (_, i) => ({
  id: i + 1,
  point: Math.floor(i / PER_POINT) + 1,
  num: (i % PER_POINT) + 1,
  fight: 1001 + i,
}));

/** The client finds a chapter's boss by adding this to its fight. */
export const BOSS_FIGHT = 10_000_000;
