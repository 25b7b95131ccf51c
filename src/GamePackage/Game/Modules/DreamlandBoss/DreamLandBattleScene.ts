import type { Point } from "#engine";
import { CrowdBattleScene } from "../Battle/Scene/CrowdBattleScene";

declare global {
  interface Binders {
    DreamLandBattle: DreamLandBattleScene;
  }
}

/** Rows on the ground, from the back; every other one is moved by half a step. */
const ROWS = { count: 5, first: 372, gap: 41 };
const COLUMNS = { count: 6, first: 92, gap: 49 };
/** What is behind one another hides more than what is beside. */
const DEPTH = 1.8;

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, DEPTH * (a.y - b.y));

/** Each place is as far from those before it as can be, so that few fill the ground as many do. */
function spread(places: readonly Point[]) {
  const [first, ...left] = places;
  const taken = [first];
  const room = (place: Point) => Math.min(...taken.map((other) => distance(place, other)));
  while (left.length > 0) {
    const next = left.reduce((best, place) => (room(place) > room(best) ? place : best));
    taken.push(next);
    left.splice(left.indexOf(next), 1);
  }
  return taken;
}

const spots = spread(
  Array.from({ length: ROWS.count * COLUMNS.count }, (_, i) => {
    const row = Math.floor(i / COLUMNS.count);
    const x = COLUMNS.first + (i % COLUMNS.count) * COLUMNS.gap + (row % 2) * (COLUMNS.gap / 2);
    return { x, y: ROWS.first + row * ROWS.gap };
  }),
);

/** Where thirty of a guild stand before the dream. */
export class DreamLandBattleScene extends CrowdBattleScene {
  protected override readonly sizes = { own: 0.72, guest: 0.58 };
  protected override readonly gathersBlows = true;

  override slotOf(name: string): Point {
    const place = Number(/^loader_player_(\d+)_left$/.exec(name)?.[1]);
    if (!place) return super.slotOf(name);
    const { x, y } = spots[place - 1];
    return { x, y: -y };
  }
}
