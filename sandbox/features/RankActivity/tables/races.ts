/*
 * Publishes the races' tasks, round rewards and rank bands under table names.
 */
import { bands, roundRewards, tasks } from "../races";

export const t_RankTask = tasks;
export const t_RankTaskReward = roundRewards;
export const t_RankReward = bands;
