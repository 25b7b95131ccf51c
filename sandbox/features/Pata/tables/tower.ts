import { CHAPTERS, chapterAtMinute, MINUTES_A_DAY, minutesUntil, oneTo } from "../../../balance";
import { table } from "../../../table";
import { floors, floorsAt, placesOpenAfter } from "../towerBalance";

/**
 * `reward`: the daily reward for players whose next floor is this one. `display`: the special reward, which is also
 * part of `firstReward`.
 */
export const t_Pata = table({
  key: "level",
  refers: { fightId: "t_fight" },
  rows: floors.map(({ level, fightId, daily, first, display }) => ({
    level,
    fightId,
    display,
    reward: daily,
    firstReward: first,
  })),
});

/**
 * Places 1 to 3 of the squad are for heroes, 4 to 6 for pets. `layer`: the floor that must be won; 0 for places that
 * are always open.
 */
export const t_PataPosLock = table({
  key: "pos",
  rows: placesOpenAfter.map((layer, i) => ({ pos: i + 1, layer })),
});

/** Floors ahead of normal progress. */
const LEAD = 20;

/**
 * For each day since the server opened: the floor above which monsters are stronger than usual. After the last day,
 * none are.
 */
export const t_PataLonely = table({
  key: "day",
  rows: oneTo(minutesUntil(CHAPTERS) / MINUTES_A_DAY).map((day) => ({
    day,
    layer: floorsAt(chapterAtMinute(day * MINUTES_A_DAY)) + LEAD,
  })),
});
