/*
 * Adds the title from the last chest of the first week to the appearance table.
 */
import { discipleTitleRow } from "../tasksOfFirstTwoWeeks";

export default [discipleTitleRow];
