/*
 * Lists the rewards by id for the table, without their reasons.
 */
import { table } from "../../../table";
import { rewards } from "../rewards";

export default table({
  key: "id",
  rows: Object.values(rewards).map(({ id, reward }) => ({ id, reward })),
});
