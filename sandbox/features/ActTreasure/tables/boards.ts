/*
 * Turns the hunt definitions in `boards` into table rows, one variant per board. `placesOf` merges
 * a board's groups into a single sequence, from which `t_Dunhuang` takes each prize's position
 * before sorting the rows back into their groups. Prize rows and odds rows both number the groups
 * from 1 by their order in `groups`, and that number is what links the two tables.
 */
import { BOARD_PRIZE_COUNT } from "../../../../src/GamePackage/Game/Modules/ActTreasure/sharedWithServer";
import { byPosition, checkOdds, tablePerVariant } from "../../../table";
import { TOKEN } from "../../EventParts/drawTokens";
import { weekOfTasks } from "../../EventParts/weekOfTasks";
import { type Board, boards, CERTAIN_AFTER } from "../treasureHuntPrizes";

/** In their order on the board: the grand prize first, rare ones spread evenly among the common ones. */
function placesOf({ groups }: Board) {
  const [grand, ...others] = groups.map(({ prizes }, group) => prizes.map((prize) => ({ group, prize })));
  // The last group counts as the common one. Whatever lies between it and the grand prize is rare.
  const [common = [], ...rare] = others.toReversed();
  const all = [...grand, ...common];
  const scarce = rare.flat();
  // With 15 places and 4 rare prizes, these land at indices 2, 6, 10 and 14. Inserting in
  // ascending order keeps the ones already placed from moving.
  for (const [i, one] of scarce.entries())
    all.splice(Math.round(((i + 0.6) * BOARD_PRIZE_COUNT) / scarce.length), 0, one);
  if (all.length !== BOARD_PRIZE_COUNT)
    throw new Error(`a treasure hunt board has ${all.length} prizes, but must have ${BOARD_PRIZE_COUNT}`);
  return all;
}

export const t_Dunhuang = tablePerVariant(boards, (board) => {
  const { figure, groups } = board;
  const places = placesOf(board).map(({ group, prize }, i) => ({
    group: group + 1,
    sort: i + 1,
    type: i === 0 ? 1 : 0,
    reward: [prize],
    max: 0,
    pic: "",
    model: i === 0 ? figure.model : "",
    scaleAndPos: [{ p1: 0, p2: figure.y, size: figure.size }],
    animationAndSkin: [{ s1: figure.animation, s2: "" }],
  }));
  // `sort` was set before this grouping, so it still gives the place on the whole board.
  return byPosition(groups.map((_, i) => places.filter(({ group }) => group === i + 1)));
});

export const t_DunhuangOddsshow = tablePerVariant(boards, ({ groups }) => {
  checkOdds(
    "a hunt",
    groups.map(({ odds }) => odds),
  );
  return byPosition(groups.map(({ name, odds }, i) => ({ type: i + 1, name, odds })));
});

/**
 * Integer keys are enumerated in ascending order, so the ids rise with the number of draws.
 */
export const t_DunhuangTimesReward = tablePerVariant(boards, ({ stages }) =>
  byPosition(Object.entries(stages).map(([time, reward], i) => ({ id: i + 1, time: Number(time), reward }))),
);

export const t_DunhuangTaskConfig = tablePerVariant(boards, () => byPosition(weekOfTasks(TOKEN.hunt)));

export const t_DunhuangConst = tablePerVariant(boards, () => ({ itemId: TOKEN.hunt, number: CERTAIN_AFTER }));
