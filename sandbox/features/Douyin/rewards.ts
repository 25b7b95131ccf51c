/** One-time rewards for using the platform's functions, such as its side bar. */
import type { Reason } from "#rules";
import { diamonds } from "../Gift/giftFormat";

/**
 * The keys have to be names in `ActivityType`, by which the rules find a reward. They also mark
 * what a player has claimed, so a renamed key would count as unclaimed. The ids become the table's
 * keys.
 */
export const rewards = {
  Douyin: { id: 1, reward: [diamonds(50)], reason: "Douyin_GetReward" },
  Facebook: { id: 2, reward: [diamonds(50)], reason: "Facebook_GetReward" },
  Douyin1: { id: 3, reward: [diamonds(50)], reason: "Douyin1_GetReward" },
  Douyin2: { id: 4, reward: [diamonds(30)], reason: "Douyin2_GetReward" },
  GoogleScore: { id: 5, reward: [diamonds(50)], reason: "GoogleScore_GetReward" },
} satisfies Record<string, { id: number; reward: unknown[]; reason: Reason }>;

export type PlatformRewardName = keyof typeof rewards;
