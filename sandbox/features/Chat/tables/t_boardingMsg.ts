/*
 * Serves the news templates as a table keyed by id.
 */
import { table } from "../../../table";
import { news } from "../newsTemplates";

export default table({ key: "id", rows: news });
