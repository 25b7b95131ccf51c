import { ItemConfiger, ModelManager, type ResEntry } from "#game";

/**
 * Seconds. `pause`: before and after a rare reward. `step`: between two common ones. `all`: maximum for all common ones
 * together.
 */
const TIME = { pause: 0.5, step: 0.01, all: 0.05 };
/** Minimum quality with a glow. */
export const SHINING_QUALITY = 4;

/** `at`: when it appears, in seconds. */
export interface RevealedReward {
  reward: ResEntry;
  quality: number;
  isFirst: boolean;
  isRare: boolean;
  at: number;
}

/**
 * The next automatic summon starts only when the reward with this index, or the last one if there are fewer, is shown.
 */
const NEXT_BATCH_INDEX = 20;

/** Also marks the rewards as known. */
export function planReveal(rewards: readonly ResEntry[]): RevealedReward[] {
  const { PackModel } = ModelManager;
  const step = Math.min(TIME.step, TIME.all / rewards.length);
  let before: RevealedReward | undefined;
  return rewards.map((reward) => {
    const quality = ItemConfiger.getQualityByCode(reward.code);
    const isFirst = PackModel.getIsFirstGetByCode(reward.code);
    PackModel.setIsFirstGetByCode(reward.code);
    const isRare = quality > SHINING_QUALITY || (quality === SHINING_QUALITY && isFirst);
    const at = before ? before.at + (isRare || before.isRare ? TIME.pause : step) : 0;
    return (before = { reward, quality, isFirst, isRare, at });
  });
}

/** In seconds. All rewards that are new to the player must be shown, too. */
export function nextBatchAt(all: readonly RevealedReward[]) {
  const awaited = all.filter(
    ({ isFirst }, index) => isFirst || index === Math.min(all.length - 1, NEXT_BATCH_INDEX),
  );
  return awaited.at(-1)?.at ?? 0;
}
