import type { Point } from "#engine";
import { SharedBossScene } from "../Battle/Scene/SharedBossScene";

declare global {
  interface Binders {
    DreamLandBattle: DreamLandBattleScene;
  }
}

/** Grid of the players' positions, from back to front. */
const ROWS = { count: 5, first: 372, gap: 41 };
const COLUMNS = { count: 6, first: 92, gap: 49 };
/** Vertical distances count this many times as much, because the ground is wider than it is deep. */
const DEPTH = 1.8;

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, DEPTH * (a.y - b.y));

/**
 * Each position is as far as possible from all earlier ones, so that even a few players are spread over the whole
 * ground.
 */
function spread(places: readonly Point[]) {
  const [first, ...left] = places;
  const taken = [first];
  const nearestDistance = (place: Point) => Math.min(...taken.map((other) => distance(place, other)));
  while (left.length > 0) {
    const next = left.reduce((best, place) =>
      nearestDistance(place) > nearestDistance(best) ? place : best,
    );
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

/** Up to thirty guild members fight the boss. */
export class DreamLandBattleScene extends SharedBossScene {
  protected override readonly sizes = { own: 0.72, guest: 0.58 };
  protected override readonly addsOthersDamage = true;

  override slotOf(name: string): Point {
    const place = Number(/^loader_player_(\d+)_left$/.exec(name)?.[1]);
    if (!place) return super.slotOf(name);
    const { x, y } = spots[place - 1];
    return { x, y: -y };
  }
}
