import { table } from "../../../table";
import { CELL_ROWS } from "../contents";

/** `slotIcon` is the picture of a prize, or the skeleton of a beast; `slotHP` the blows that it takes. */
export default table({ key: "id", rows: CELL_ROWS });
