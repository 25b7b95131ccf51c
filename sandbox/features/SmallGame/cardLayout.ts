/** Layer 0 is the lowest. */
interface Place {
  x: number;
  y: number;
  layer: number;
}

const CARD = { width: 94, height: 102 };
const STEP = { x: 104, y: 108, heap: 44 };
/** Two cards may overlap by this distance without one covering the other. */
const SLACK = 4;
/** Centre of the stacked layers. */
const MIDDLE = { x: 360, y: 230 };
/**
 * Two heaps farther down on the screen, whose cards become free one by one. `x` and `y`: the left heap's lowest card.
 */
const HEAP = { x: 92, y: 524, cards: 5 };

const layer = (columns: number, rows: number, height: number) =>
  Array.from({ length: columns * rows }, (_, i): Place => {
    const [column, row] = [i % columns, Math.floor(i / columns)];
    return {
      x: MIDDLE.x + (column - (columns - 1) / 2) * STEP.x,
      y: MIDDLE.y + (row - (rows - 1) / 2) * STEP.y,
      layer: height,
    };
  });

const heaps = Array.from({ length: HEAP.cards }, (_, i): Place[] => {
  const x = HEAP.x + i * STEP.heap;
  return [x, 2 * MIDDLE.x - x].map((at) => ({ x: at, y: HEAP.y, layer: i }));
}).flat();

const places = [...layer(5, 4, 0), ...layer(4, 3, 1), ...layer(3, 2, 2), ...heaps].sort(
  (a, b) => a.layer - b.layer,
);

const covers = (upper: Place, lower: Place) =>
  upper.layer > lower.layer &&
  Math.abs(upper.x - lower.x) < CARD.width - SLACK &&
  Math.abs(upper.y - lower.y) < CARD.height - SLACK;

export const slots = places.map(({ x, y }, i) => ({
  index: i + 1,
  x,
  y,
  upperIndexs: places.flatMap((upper, at) => (covers(upper, places[i]) ? [at + 1] : [])),
}));
