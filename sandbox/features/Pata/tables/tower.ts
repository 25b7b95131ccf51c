import { CHAPTERS, chapterAtMinute, MINUTES_A_DAY, minutesUntil, oneTo } from "../../../balance";
import { table } from "../../../table";
import { floors, floorsAt, placesOpenAfter } from "../floors";

/** `reward` is the daily one of whoever stands before the floor; `display` the prize among its `firstReward`. */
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

/** Places 1 to 3 are the heroes', 4 to 6 the pets'. Each is open above its `layer`. */
export const t_PataPosLock = table({
  key: "pos",
  rows: placesOpenAfter.map((layer, i) => ({ pos: i + 1, layer })),
});

/** Floors that the keen may be ahead of a player on time. */
const LEAD = 20;

/** By the server's day: the floor from which monsters grow stronger. Later days have no such floor. */
export const t_PataLonely = table({
  key: "day",
  rows: oneTo(minutesUntil(CHAPTERS) / MINUTES_A_DAY).map((day) => ({
    day,
    layer: floorsAt(chapterAtMinute(day * MINUTES_A_DAY)) + LEAD,
  })),
});
