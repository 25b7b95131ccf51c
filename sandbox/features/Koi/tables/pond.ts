/*
 * Turns the event's prize lists into its configuration tables, all under the key 1 and with rows
 * numbered from 1 in list order. Loading fails unless the odds of the draws add up to 10,000.
 */
import { TOKEN } from "../../EventParts/drawTokens";
import { counts, draws, lines, rankingPrizes, tasks } from "../lampBingoPrizes";

const HUNDRED_PERCENT = 10_000;
if (draws.reduce((sum, { odds }) => sum + odds, 0) !== HUNDRED_PERCENT)
  throw new Error(`lamp pond: the odds of the draws must add up to ${HUNDRED_PERCENT}`);

const numbered = <Row>(rows: readonly Row[]) =>
  Object.fromEntries(rows.map((row, i) => [i + 1, row] as const));

export const t_KoiDrawConfig = {
  1: numbered(draws.map(({ odds, reward }, i) => ({ id: i + 1, odds, reward: [reward] }))),
};

/** `showodds`: every line is complete once all lamps are lit. */
export const t_KoiLigatureConfig = {
  1: numbered(lines.map(({ reward }) => ({ reward: [reward], showodds: HUNDRED_PERCENT }))),
};

/**
 * Players' claims are stored by `number`, so reordering the counts changes what they refer to. The
 * highest count has to stay last.
 */
export const t_KoiTimesRewardConfig = {
  1: numbered(counts.map(([time, reward], i) => ({ time, number: i + 1, reward }))),
};

export const t_KoiTaskConfig = { 1: numbered(tasks) };

export const t_KoiDrawConstConfig = {
  1: { itemId: TOKEN.lamp, itemId1: rankingPrizes.lucky, itemId2: rankingPrizes.unlucky },
};
