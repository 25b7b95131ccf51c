import { CHAPTERS, oneTo } from "../../balance";

/** Chapters lie in groups of ten on the points of the world map; after its last point the way begins anew. */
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
