import { table } from "../../../table";
import { milestones } from "../road";

export default table({ key: "id", rows: milestones });
