/** Automatic digging in the mine: straight down, or by way of valuable finds. */
import {
  BOMB,
  digRefusal,
  GROUND_CELLS,
  GROUND_COLUMNS,
  type Ground,
  HARD_BRICK,
  isRoom,
  type MineItemType,
  neighboursOf,
  ROCKET,
  reachOf,
  roomAt,
  SHOVEL,
} from "../../../src/GamePackage/Game/Digging/groundRules";
import { prizesOf, worthOf } from "./buriedPrizes";

/**
 * Returns each prize that is still in an open room of the mine: the place of the room's last cell, and the prize's slot
 * in the room.
 */
export const openSlots = (ground: Ground) =>
  ground.flatMap((cell, place) =>
    isRoom(cell) && cell.flag && roomAt(ground, place).anchor === place
      ? prizesOf(cell.id).flatMap((_, i) => (cell.rewards?.[i + 1] ? [] : { place, slot: i + 1 }))
      : [],
  );

export interface Blow {
  place: number;
  tool: MineItemType;
}

const PLACES = Array.from({ length: GROUND_CELLS }, (_, place) => place);

/** Returns how many hits with the shovel a cell of the mine still needs. */
const costOf = ({ id, flag, times = 0 }: Ground[number]) =>
  flag || isRoom({ id }) ? 0 : id === HARD_BRICK ? 2 - times : 1;

/**
 * Returns the cheapest way to dig to each visible cell of the mine: its cost in hits, and the first brick on the way.
 */
function waysIn(ground: Ground) {
  const ways: { price: number; first: number }[] = PLACES.map((place) =>
    ground[place].flag ? { price: 0, first: place } : { price: Number.POSITIVE_INFINITY, first: place },
  );
  for (const place of PLACES)
    if (!ground[place].flag && ground[place].dig)
      ways[place] = { price: costOf(ground[place]), first: place };
  for (let isBetter = true; isBetter; ) {
    isBetter = false;
    for (const place of PLACES)
      for (const near of neighboursOf(place)) {
        const price = ways[near].price + costOf(ground[place]);
        if (price >= ways[place].price) continue;
        ways[place] = { price, first: ways[near].price === 0 ? place : ways[near].first };
        isBetter = true;
      }
  }
  return ways;
}

/**
 * Chooses the next place to dig in the mine, and the tool. Returns undefined if no tool is left. With `takesFinds` it
 * makes detours for finds that are worth the hits.
 */
export function nextBlow(
  ground: Ground,
  has: (tool: MineItemType) => boolean,
  takesFinds: boolean,
): Blow | undefined {
  for (const tool of [BOMB, ROCKET].filter(has)) {
    const freed = (place: number) => reachOf(tool, place).filter((at) => !ground[at].flag).length;
    const [place] = PLACES.filter((at) => !digRefusal(ground, at, tool)).sort((a, b) => freed(b) - freed(a));
    if (place !== undefined) return { place, tool };
  }
  if (!has(SHOVEL)) return undefined;
  const ways = waysIn(ground);
  const finds = PLACES.filter((at) => !ground[at].flag && worthOf(ground[at].id) >= ways[at].price);
  const goals = takesFinds && finds.length > 0 ? finds : PLACES.slice(-GROUND_COLUMNS);
  const [goal] = goals.sort((a, b) => ways[a].price - ways[b].price);
  return { place: ways[goal].first, tool: SHOVEL };
}
