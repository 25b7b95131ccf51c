/** Rewards that the last main task of some chapters pays instead of diamonds. */
import { CHAPTERS, oneTo } from "../../balance";
import type { ResourceAmount } from "../../currenciesAndMaterials";
import { rowsFromFeatures } from "../../rowsFromFeatures";

/** Listed by features in `rows/mainTaskPrizes.ts`. */
export type TaskPrize =
  /** For example what the player needs to try a newly unlocked feature. */
  | { chapter: number; reward: ResourceAmount[] }
  /**
   * Collectibles of a feature, such as companions or appearances. The features take turns, this one from chapter `from`
   * on. `onlyOnce`: duplicates are worth nothing, so none is paid.
   */
  | { from: number; inTurn: ResourceAmount[]; onlyOnce?: true };

const CHAPTERS_PER_COLLECTIBLE = 5;

/**
 * By chapter. A feature that has paid all of its collectibles starts again with the first (duplicates upgrade a
 * collectible), but only after those that take turns with it by then have paid all of theirs.
 */
export function schedule(prizes: TaskPrize[]) {
  const byChapter = new Map<number, ResourceAmount[]>();
  const add = (chapter: number, reward: ResourceAmount[]) =>
    byChapter.set(chapter, [...(byChapter.get(chapter) ?? []), ...reward]);
  for (const prize of prizes) if ("chapter" in prize) add(prize.chapter, prize.reward);

  const collections = prizes.flatMap((prize) =>
    "inTurn" in prize && prize.inTurn.length > 0 ? [{ ...prize, paid: 0, lastAt: 0 }] : [],
  );
  const round = ({ paid, inTurn }: (typeof collections)[number]) => Math.floor(paid / inTurn.length);
  for (const chapter of oneTo(CHAPTERS / CHAPTERS_PER_COLLECTIBLE - 1).map(
    (n) => n * CHAPTERS_PER_COLLECTIBLE,
  )) {
    const [next] = collections
      .filter(({ from, onlyOnce, paid, inTurn }) => from <= chapter && !(onlyOnce && paid >= inTurn.length))
      .sort((a, b) => round(a) - round(b) || a.lastAt - b.lastAt);
    if (!next) continue;
    add(chapter, [next.inTurn[next.paid++ % next.inTurn.length]]);
    next.lastAt = chapter;
  }
  return byChapter;
}

export const prizesByChapter = async () => schedule(await rowsFromFeatures<TaskPrize>("mainTaskPrizes"));
