import { ItemConfiger, ModelManager, type ResEntry } from "#game";

/** Seconds: before and after a rare one; between two others at most; for all of those together at most. */
const TIME = { pause: 0.5, step: 0.01, all: 0.05 };
/** From this quality on a cell shines. It is rare above it, or when it is the player's first of its kind. */
export const SHINING_QUALITY = 4;

/** A line of a result, and the second at which it appears. */
export interface RevealedReward {
  line: ResEntry;
  quality: number;
  isFirst: boolean;
  isRare: boolean;
  at: number;
}

/** The next automatic batch is prepared when this card has appeared, or the last one. */
const LOOP_CARD = 20;

/** Lays a result out in time. What was news to the bags is so no longer. */
export function planReveal(rewards: readonly ResEntry[]): RevealedReward[] {
  const { PackModel } = ModelManager;
  const step = Math.min(TIME.step, TIME.all / rewards.length);
  let before: RevealedReward | undefined;
  return rewards.map((line) => {
    const quality = ItemConfiger.getQualityByCode(line.code);
    const isFirst = PackModel.getIsFirstGetByCode(line.code);
    PackModel.setIsFirstGetByCode(line.code);
    const isRare = quality > SHINING_QUALITY || (quality === SHINING_QUALITY && isFirst);
    const at = before ? before.at + (isRare || before.isRare ? TIME.pause : step) : 0;
    return (before = { line, quality, isFirst, isRare, at });
  });
}

/** When automatic summons may go on: nobody shall miss a newcomer behind the card that they wait for. */
export function nextBatchAt(all: readonly RevealedReward[]) {
  const awaited = all.filter(
    ({ isFirst }, place) => isFirst || place === Math.min(all.length - 1, LOOP_CARD),
  );
  return awaited.at(-1)?.at ?? 0;
}
