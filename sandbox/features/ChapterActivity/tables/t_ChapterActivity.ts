/*
 * Builds the milestone table, keyed by `id`, from the shared rewards.
 */
import { table } from "../../../table";
import { milestones } from "../chapterRewards";

export default table({ key: "id", rows: milestones });
