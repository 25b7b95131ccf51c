/*
 * Publishes the world map's points unchanged as rows with the key `id`.
 */
import { table } from "../../../table";
import { points } from "../worldMap";

export default table({ key: "id", rows: points });
