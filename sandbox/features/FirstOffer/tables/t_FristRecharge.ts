/*
 * Numbers the entries of `afterDays` from day 1 in their order.
 */
import { table } from "../../../table";
import { afterDays } from "../packs";

export default table({ key: "day", rows: afterDays.map((reward, i) => ({ day: i + 1, reward })) });
