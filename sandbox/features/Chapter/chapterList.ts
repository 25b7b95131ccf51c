import { CHAPTERS, oneTo } from "../../balance";

/** Chapters at each point of the world map. */
const PER_POINT = 10;
const POINTS = 10;

export const chapters = oneTo(CHAPTERS).map((id) => {
  const place = Math.floor((id - 1) / PER_POINT);
  return {
    id,
    round: Math.floor(place / POINTS) + 1,
    point: (place % POINTS) + 1,
    num: ((id - 1) % PER_POINT) + 1,
    fight: 1000 + id,
  };
});
