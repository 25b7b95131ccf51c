/** Chooses the steps of automatic digging: down by the quickest way, or with detours for prizes. */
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

/** Prizes that are still in open rooms. `place`: the room's last cell. */
export const openSlots = (ground: Ground) =>
  ground.flatMap((cell, index) =>
    isRoom(cell) && cell.flag && roomAt(ground, index).anchor === index
      ? prizesOf(cell.id).flatMap((_, i) => (cell.rewards?.[i + 1] ? [] : { place: index, slot: i + 1 }))
      : [],
  );

export interface DigStep {
  place: number;
  tool: MineItemType;
}

const PLACES = Array.from({ length: GROUND_CELLS }, (_, place) => place);

/** Hits with the shovel that the cell still needs. */
const costOf = ({ id, flag, times = 0 }: Ground[number]) =>
  flag || isRoom({ id }) ? 0 : id === HARD_BRICK ? 2 - times : 1;

/** To each visible cell: the cost in hits, and the first brick on the way. */
function cheapestPaths(ground: Ground) {
  const paths: { price: number; first: number }[] = PLACES.map((place) =>
    ground[place].flag ? { price: 0, first: place } : { price: Number.POSITIVE_INFINITY, first: place },
  );
  for (const place of PLACES)
    if (!ground[place].flag && ground[place].dig)
      paths[place] = { price: costOf(ground[place]), first: place };
  for (let isBetter = true; isBetter; ) {
    isBetter = false;
    for (const place of PLACES)
      for (const near of neighboursOf(place)) {
        const price = paths[near].price + costOf(ground[place]);
        if (price >= paths[place].price) continue;
        paths[place] = { price, first: paths[near].price === 0 ? place : paths[near].first };
        isBetter = true;
      }
  }
  return paths;
}

/** Undefined if no usable tool is left. */
export function nextDigStep(
  ground: Ground,
  has: (tool: MineItemType) => boolean,
  takesFinds: boolean,
): DigStep | undefined {
  for (const tool of [BOMB, ROCKET].filter(has)) {
    const freed = (place: number) => reachOf(tool, place).filter((at) => !ground[at].flag).length;
    const [place] = PLACES.filter((at) => !digRefusal(ground, at, tool)).sort((a, b) => freed(b) - freed(a));
    if (place !== undefined) return { place, tool };
  }
  if (!has(SHOVEL)) return undefined;
  const paths = cheapestPaths(ground);
  const finds = PLACES.filter((at) => !ground[at].flag && worthOf(ground[at].id) >= paths[at].price);
  const goals = takesFinds && finds.length > 0 ? finds : PLACES.slice(-GROUND_COLUMNS);
  const [goal] = goals.sort((a, b) => paths[a].price - paths[b].price);
  return { place: paths[goal].first, tool: SHOVEL };
}
