/*
 * Distributes the home screen's buttons over four areas according to their table rows and cuts the
 * grid area into pages. Folded buttons are taken out first, then the rest are placed and sorted.
 * Of the buttons that share a `place`, one keeps its spot and the others move to later pages.
 * Nothing is stored between calls.
 */
import { DynamicConfigData, type HomeButton } from "#game";

/** Values of `location` in a module's table row. */
enum Location {
  Side = 1,
  Grid = 2,
  Fixed = 3,
  Center = 4,
}

export const COLUMNS = 3;
/** More would hide the monsters. */
const ROWS = 3;

export const moduleRowOf = (button: HomeButton) => DynamicConfigData.t_module[button.configId ?? button.id];

const orderOf = (button: HomeButton) => moduleRowOf(button)?.iconSort ?? 0;

/**
 * Finds the losers for each `place`: an urgent button wins (0 sorts before 1), then the lowest
 * `iconSort`. Buttons without a `place` are not displaced.
 */
function displacedButtons(buttons: HomeButton[]) {
  const urgencyOrder = (button: HomeButton) => Number(!button.isUrgent?.());
  const holder = (place: HomeButton["place"]) =>
    buttons
      .filter((button) => button.place === place)
      .sort((a, b) => urgencyOrder(a) - urgencyOrder(b) || orderOf(a) - orderOf(b))[0];
  return buttons.filter((button) => button.place && button !== holder(button.place));
}

/**
 * Ten buttons give ceil(10 / 9) = 2 pages, of 9 and 1. An empty list gives no page.
 */
const pagesOf = (buttons: HomeButton[]) =>
  Array.from({ length: Math.ceil(buttons.length / (ROWS * COLUMNS)) }, (_, page) =>
    buttons.slice(page * ROWS * COLUMNS, (page + 1) * ROWS * COLUMNS),
  );

/**
 * `grid`: the current page, which may have empty cells. `hidden`: buttons that are folded away or on another page.
 * Displaced buttons follow on further pages.
 */
export function arrangeHomeButtons(buttons: HomeButton[], isFolded: boolean, page: number) {
  const folds = (button: HomeButton) => {
    const row = moduleRowOf(button);
    return isFolded && (!row || (Boolean(row.shrinkAndExtend) && row.location === Location.Grid));
  };
  const placeOf = (button: HomeButton) => {
    const location = moduleRowOf(button)?.location ?? Location.Side;
    // A numeric enum also has its values as keys, so this catches numbers that are not in the
    // enum.
    return location in Location ? location : Location.Side;
  };
  const at = (location: Location) =>
    buttons.filter((button) => !folds(button) && placeOf(button) === location);
  const sorted = (list: HomeButton[]) => list.sort((a, b) => orderOf(a) - orderOf(b));
  const gridded = sorted(at(Location.Grid));
  const displaced = displacedButtons(buttons);
  // Displaced buttons start a new page even if the last regular one has room.
  const pages = [false, true].flatMap((isDisplaced) =>
    pagesOf(gridded.filter((button) => displaced.includes(button) === isDisplaced)),
  );
  const lastPage = Math.max(0, pages.length - 1);
  const inGrid = pages[Math.min(page, lastPage)] ?? [];
  return {
    side: sorted(at(Location.Side)),
    grid: fromTheBottom(inGrid),
    fixed: at(Location.Fixed),
    center: at(Location.Center),
    hidden: [...buttons.filter(folds), ...gridded.filter((button) => !inGrid.includes(button))],
    isLastPage: page >= lastPage,
  };
}

/**
 * Four buttons become [3, empty, empty, 0, 1, 2]: the first three fill the bottom row.
 */
function fromTheBottom(buttons: HomeButton[]): (HomeButton | undefined)[] {
  if (buttons.length <= COLUMNS) return buttons;
  const rows = Math.ceil(buttons.length / COLUMNS);
  return Array.from({ length: rows * COLUMNS }, (_, place) => {
    const row = rows - 1 - Math.floor(place / COLUMNS);
    return buttons[row * COLUMNS + (place % COLUMNS)];
  });
}
