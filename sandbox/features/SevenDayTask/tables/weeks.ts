/*
 * Publishes the tasks and chests of both weeks under the table names that the rules look up.
 */
import { firstChests, firstWeek, secondChests, secondWeek } from "../tasksOfFirstTwoWeeks";

export const t_SevenTask = firstWeek;
export const t_SevenStage = firstChests;
export const t_SecondWeekTask = secondWeek;
export const t_SecondWeekStage = secondChests;
