import { weekOfTasks } from "../../EventParts/tasks";
import { TOKEN } from "../../EventParts/tokens";
import { type Board, boards, CERTAIN_AFTER } from "../boards";

const ALL = 10_000;
const PLACES = 15;

/** A table for each variant of the hunt. */
const ofAll = <Rows>(rowsOf: (board: Board) => Rows): Record<number, Rows> =>
  Object.fromEntries(Object.entries(boards).map(([variant, board]) => [variant, rowsOf(board)]));

/** The first place is the grand prize's; the rare ones lie evenly between the others. */
function placesOf({ groups }: Board) {
  const [grand, ...others] = groups.map(({ prizes }, group) => prizes.map((prize) => ({ group, prize })));
  const [common = [], ...rare] = others.toReversed();
  const all = [...grand, ...common];
  const scarce = rare.flat();
  for (const [i, one] of scarce.entries())
    all.splice(Math.round(((i + 0.6) * PLACES) / scarce.length), 0, one);
  if (all.length !== PLACES) throw new Error(`a board has ${all.length} places in place of ${PLACES}`);
  return all;
}

/** By variant and group; the client looks for a place by its `sort`. */
export const t_Dunhuang = ofAll((board) => {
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
  return Object.fromEntries(
    groups.map((_, i) => [i + 1, places.filter(({ group }) => group === i + 1)] as const),
  );
});

export const t_DunhuangOddsshow = ofAll(({ groups }) => {
  if (groups.reduce((sum, { odds }) => sum + odds, 0) !== ALL)
    throw new Error("odds of a hunt don't make a whole");
  return Object.fromEntries(groups.map(({ name, odds }, i) => [i + 1, { type: i + 1, name, odds }] as const));
});

export const t_DunhuangTimesReward = ofAll(({ stages }) =>
  Object.fromEntries(
    Object.entries(stages).map(
      ([time, reward], i) => [i + 1, { id: i + 1, time: Number(time), reward }] as const,
    ),
  ),
);

export const t_DunhuangTaskConfig = ofAll(() =>
  Object.fromEntries(weekOfTasks(TOKEN.hunt).map((task) => [task.id, task] as const)),
);

export const t_DunhuangConst = ofAll(() => ({ itemId: TOKEN.hunt, number: CERTAIN_AFTER }));
