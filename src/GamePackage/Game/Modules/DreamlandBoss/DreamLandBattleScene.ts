import type { Point } from "#engine";
import { CrowdBattleScene } from "../Battle/Scene/CrowdBattleScene";

declare global {
  interface Binders {
    DreamLandBattle: DreamLandBattleScene;
  }
}

/** Rows on the ground, from the back; every other one is moved by half a step. */
const ROWS = { count: 5, first: 372, gap: 40 };
const COLUMNS = { count: 6, first: 44, gap: 56 };
/** The first to come stand around this place. */
const MIDDLE = { x: 230, y: 456 };

const spots = Array.from({ length: ROWS.count * COLUMNS.count }, (_, i) => {
  const row = Math.floor(i / COLUMNS.count);
  const x = COLUMNS.first + (i % COLUMNS.count) * COLUMNS.gap + (row % 2) * (COLUMNS.gap / 2);
  return { x, y: ROWS.first + row * ROWS.gap };
}).sort((a, b) => distance(a) - distance(b));

function distance({ x, y }: Point) {
  return Math.hypot(x - MIDDLE.x, 2 * (y - MIDDLE.y));
}

/** Where thirty of a guild stand before the dream. */
export class DreamLandBattleScene extends CrowdBattleScene {
  protected override readonly sizes = { own: 0.7, guest: 0.56 };

  override slotOf(name: string): Point {
    const place = Number(/^loader_player_(\d+)_left$/.exec(name)?.[1]);
    if (!place) return super.slotOf(name);
    const { x, y } = spots[place - 1];
    return { x, y: -y };
  }
}
