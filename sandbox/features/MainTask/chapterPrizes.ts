/** What the last task of a chapter pays besides diamonds. */
import { CHAPTERS, oneTo } from "../../balance";
import type { ResourceAmount } from "../../catalogue";
import { rowsFromFeatures } from "../../rowsFromFeatures";

/** An entry of a feature's `rows/taskPrizes.ts`. */
export type TaskPrize =
  /** What an opening needs for its first try: paid for winning just this chapter. */
  | { chapter: number; reward: ResourceAmount[] }
  /** Senior companions, looks, figures: from this chapter on, every fifth pays one of these, the features in turn. */
  | { from: number; inTurn: ResourceAmount[] };

const EVERY = 5;

/** The prizes by chapter. A collection that has been paid out begins again, for its stars, once all others have. */
export function schedule(prizes: TaskPrize[]) {
  const byChapter = new Map<number, ResourceAmount[]>();
  const add = (chapter: number, lines: ResourceAmount[]) =>
    byChapter.set(chapter, [...(byChapter.get(chapter) ?? []), ...lines]);
  for (const prize of prizes) if ("chapter" in prize) add(prize.chapter, prize.reward);

  const collections = prizes.flatMap((prize) =>
    "inTurn" in prize && prize.inTurn.length > 0 ? [{ ...prize, paid: 0, lastAt: 0 }] : [],
  );
  const round = ({ paid, inTurn }: (typeof collections)[number]) => Math.floor(paid / inTurn.length);
  for (const chapter of oneTo(CHAPTERS / EVERY - 1).map((n) => n * EVERY)) {
    const [next] = collections
      .filter(({ from }) => from <= chapter)
      .sort((a, b) => round(a) - round(b) || a.lastAt - b.lastAt);
    if (!next) continue;
    add(chapter, [next.inTurn[next.paid++ % next.inTurn.length]]);
    next.lastAt = chapter;
  }
  return byChapter;
}

export const prizesByChapter = async () => schedule(await rowsFromFeatures<TaskPrize>("taskPrizes"));
