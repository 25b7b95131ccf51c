import { DynamicConfigData, type HomeButton } from "#game";

/** Where a home button is shown: the values of `location` in a module's table row. */
enum Location {
  Side = 1,
  Grid = 2,
  Fixed = 3,
  Center = 4,
}

export const COLUMNS = 3;
/** Maximum number of rows of home buttons; more would hide the monsters. */
const ROWS = 3;

export const moduleRowOf = (door: HomeButton) => DynamicConfigData.t_module[door.configId ?? door.id];

const orderOf = (door: HomeButton) => moduleRowOf(door)?.iconSort ?? 0;

/**
 * Returns the home buttons that give way to another one. Buttons with the same `place` share one position, which goes
 * to an urgent button, or else to the first in the table's order.
 */
function givingWay(doors: HomeButton[]) {
  const isPatient = (door: HomeButton) => Number(!door.isUrgent?.());
  const holder = (place: HomeButton["place"]) =>
    doors
      .filter((door) => door.place === place)
      .sort((a, b) => isPatient(a) - isPatient(b) || orderOf(a) - orderOf(b))[0];
  return doors.filter((door) => door.place && door !== holder(door.place));
}

const pagesOf = (doors: HomeButton[]) =>
  Array.from({ length: Math.ceil(doors.length / (ROWS * COLUMNS)) }, (_, page) =>
    doors.slice(page * ROWS * COLUMNS, (page + 1) * ROWS * COLUMNS),
  );

/**
 * Distributes the home buttons over the home screen's four lists. `grid`: the current page of the grid, which may have
 * empty cells. `hidden`: the buttons that aren't visible. If several buttons share one position, only one of them gets
 * it; the others are on the grid's last page.
 */
export function arrangeHomeButtons(doors: HomeButton[], isFolded: boolean, page: number) {
  const folds = (door: HomeButton) => {
    const row = moduleRowOf(door);
    return isFolded && (!row || (Boolean(row.shrinkAndExtend) && row.location === Location.Grid));
  };
  const placeOf = (door: HomeButton) => {
    const location = moduleRowOf(door)?.location ?? Location.Side;
    return location in Location ? location : Location.Side;
  };
  const at = (location: Location) => doors.filter((door) => !folds(door) && placeOf(door) === location);
  const sorted = (list: HomeButton[]) => list.sort((a, b) => orderOf(a) - orderOf(b));
  const gridded = sorted(at(Location.Grid));
  const behind = givingWay(doors);
  const pages = [false, true].flatMap((isBehind) =>
    pagesOf(gridded.filter((door) => behind.includes(door) === isBehind)),
  );
  const lastPage = Math.max(0, pages.length - 1);
  const inGrid = pages[Math.min(page, lastPage)] ?? [];
  return {
    side: sorted(at(Location.Side)),
    grid: fromTheBottom(inGrid),
    fixed: at(Location.Fixed),
    center: at(Location.Center),
    hidden: [...doors.filter(folds), ...gridded.filter((door) => !inGrid.includes(door))],
    isLastPage: page >= lastPage,
  };
}

/** Arranges the home buttons in rows that are filled from the bottom up. */
function fromTheBottom(doors: HomeButton[]): (HomeButton | undefined)[] {
  if (doors.length <= COLUMNS) return doors;
  const rows = Math.ceil(doors.length / COLUMNS);
  return Array.from({ length: rows * COLUMNS }, (_, place) => {
    const row = rows - 1 - Math.floor(place / COLUMNS);
    return doors[row * COLUMNS + (place % COLUMNS)];
  });
}
