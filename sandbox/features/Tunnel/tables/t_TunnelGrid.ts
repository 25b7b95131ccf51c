import { table } from "../../../table";
import { CELL_ROWS } from "../kindsOfAnimalsAndPrizes";

/**
 * What a cell can contain. `slotIcon`: the picture of a prize, or the skeleton of an animal. `slotHP`: the hits that
 * the animal takes.
 */
export default table({ key: "id", rows: CELL_ROWS });
