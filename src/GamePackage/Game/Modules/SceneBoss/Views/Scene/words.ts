import { clamp } from "#game";
import type { Place } from "../../SceneBossSceneModel";
import type { PlayerSceneBoss } from "./PlayerSceneBoss";
import type { PlayerScenePlayer } from "./PlayerScenePlayer";

/** On the map. */
export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** What stands on the screen before the map: the valley's name above, the beasts' faces on the left, the doors on the right. */
const HEADER = 84;
const PANELS = { faces: { top: 80, bottom: 490, width: 150 }, doors: { top: 70, bottom: 316, width: 104 } };
/** A beast's name comes so far to the side to be read, and no further. */
const SWAY = 130;
const SINK = 160;
const EDGE = 8;

const meets = (a: Box, b: Box) =>
  a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;

/** Names on the map never lie on one another: the beasts' come first, then one's own, then those in front. */
export function keepWordsApart(
  screen: Box,
  bosses: readonly PlayerSceneBoss[],
  players: readonly PlayerScenePlayer[],
) {
  const taken = bosses.map((boss) => {
    const { label } = boss;
    const shift = shiftFor(label, screen);
    boss.shiftLabel(shift);
    return { ...label, x: label.x + shift.x, y: label.y + shift.y };
  });
  const named = players.filter(({ showsName }) => showsName);
  for (const player of named.sort((a, b) => Number(b.isOwn) - Number(a.isOwn) || b.view.y - a.view.y)) {
    const box = player.nameBox;
    const hasRoom = player.isOwn || !taken.some((other) => meets(other, box));
    player.showName(hasRoom);
    if (hasRoom) taken.push(box);
  }
}

function shiftFor({ x, y, width, height }: Box, screen: Box): Place {
  const left = x - screen.x;
  const sunk = clamp(HEADER - (y - screen.y), 0, SINK);
  const top = y - screen.y + sunk;
  const isBeside = (panel: { top: number; bottom: number }) => top < panel.bottom && top + height > panel.top;
  const least = isBeside(PANELS.faces) ? PANELS.faces.width : EDGE;
  const most = screen.width - width - (isBeside(PANELS.doors) ? PANELS.doors.width : EDGE);
  return { x: clamp(clamp(left, least, most) - left, -SWAY, SWAY), y: sunk };
}
