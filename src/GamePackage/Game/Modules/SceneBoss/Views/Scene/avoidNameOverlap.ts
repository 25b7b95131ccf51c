/*
 * Keeps the names on the boss map readable. Bosses' names are placed first, each shifted out from
 * under the panels, and the areas they end up in are collected. Players' names then claim what
 * room is left, in order of importance, and those without room are hidden. Everything is computed
 * anew on each call.
 */
import { clamp } from "#game";
import type { MapPoint } from "../../SceneBossSceneModel";
import type { PlayerSceneBoss } from "./PlayerSceneBoss";
import type { PlayerScenePlayer } from "./PlayerScenePlayer";

export interface MapArea {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** What covers parts of the map, in coordinates of the screen. */
export interface Panels {
  above: MapArea;
  left: readonly MapArea[];
  right: readonly MapArea[];
}

const MAX_SIDEWAYS = 130;
const MAX_DOWN = 160;
const EDGE = 8;

const overlaps = (a: MapArea, b: MapArea) =>
  a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;

/** Moves bosses' names away from panels, and hides players' names that would cover others. */
export function avoidNameOverlap(
  screen: MapArea,
  panels: Panels,
  bosses: readonly PlayerSceneBoss[],
  players: readonly PlayerScenePlayer[],
) {
  const taken = bosses.map((boss) => {
    const { label } = boss;
    const shift = shiftFor(label, screen, panels);
    boss.shiftLabel(shift);
    return { ...label, x: label.x + shift.x, y: label.y + shift.y };
  });
  const named = players.filter(({ showsName }) => showsName);
  // The player's own name comes first, then those lower on the screen. `filter` has made a new
  // array, so sorting doesn't disturb the caller's.
  for (const player of named.sort((a, b) => Number(b.isOwn) - Number(a.isOwn) || b.view.y - a.view.y)) {
    const box = player.nameBox;
    const hasRoom = player.isOwn || !taken.some((other) => overlaps(other, box));
    player.showName(hasRoom);
    if (hasRoom) taken.push(box);
  }
}

function shiftFor(
  { x, y, width, height }: MapArea,
  screen: MapArea,
  { above, left, right }: Panels,
): MapPoint {
  const [screenX, screenY] = [x - screen.x, y - screen.y];
  // A panel that ends at 80 pushes a name at 50 down by 80 + 8 - 50 = 38; a name already below it
  // stays.
  const below = (panel: MapArea) => clamp(panel.y + panel.height + EDGE - screenY, 0, MAX_DOWN);
  const shiftAt = (shiftY: number): MapPoint => {
    const top = screenY + shiftY;
    const isBeside = (panel: MapArea) => top < panel.y + panel.height && top + height > panel.y;
    const minX = Math.max(0, ...left.filter(isBeside).map((panel) => panel.x + panel.width)) + EDGE;
    const maxX = Math.min(screen.width, ...right.filter(isBeside).map((panel) => panel.x)) - EDGE - width;
    return { x: clamp(screenX, minX, maxX) - screenX, y: shiftY };
  };
  const least = below(above);
  const lower = [...left, ...right].map(below).filter((shiftY) => shiftY > least);
  const shifts = [least, ...lower.sort((a, b) => a - b)].map(shiftAt);
  // Takes the smallest drop that needs little sideways movement. Beside a panel 150 wide, a name
  // at 10 would have to move by 148, so a place below that panel is tried next.
  const { x: shiftX, y: shiftY } = shifts.find((shift) => Math.abs(shift.x) <= MAX_SIDEWAYS) ?? shifts[0];
  return { x: clamp(shiftX, -MAX_SIDEWAYS, MAX_SIDEWAYS), y: shiftY };
}
