import { DynamicConfigData, type MainDoor } from "#game";

/** The `location` of a module's row. */
enum Location {
  Side = 1,
  Grid = 2,
  Fixed = 3,
  Center = 4,
}

export const COLUMNS = 3;
const ROWS = 7;

export const rowOf = (door: MainDoor) => DynamicConfigData.t_module[door.configId ?? door.id];

/** Sorts the doors into the four lists, and those that are folded away. A place of the grid may be blank. */
export function arrangeDoors(doors: MainDoor[], isFolded: boolean) {
  const folds = (door: MainDoor) => {
    const row = rowOf(door);
    return isFolded && (!row || (Boolean(row.shrinkAndExtend) && row.location === Location.Grid));
  };
  const placeOf = (door: MainDoor) => {
    const location = rowOf(door)?.location ?? Location.Side;
    return location in Location ? location : Location.Side;
  };
  const at = (location: Location) => doors.filter((door) => !folds(door) && placeOf(door) === location);
  const sorted = (list: MainDoor[]) =>
    list.sort((a, b) => (rowOf(a)?.iconSort ?? 0) - (rowOf(b)?.iconSort ?? 0));
  return {
    side: sorted(at(Location.Side)),
    grid: fromTheBottom(sorted(at(Location.Grid))),
    fixed: at(Location.Fixed),
    center: at(Location.Center),
    folded: doors.filter(folds),
  };
}

/** More than one row of doors fill the whole grid, from its lowest row upward. */
function fromTheBottom(doors: MainDoor[]): (MainDoor | undefined)[] {
  if (doors.length <= COLUMNS) return doors;
  return Array.from({ length: ROWS * COLUMNS }, (_, place) => {
    const row = ROWS - 1 - Math.floor(place / COLUMNS);
    return doors[row * COLUMNS + (place % COLUMNS)];
  });
}
