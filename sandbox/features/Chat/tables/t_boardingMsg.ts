import { table } from "../../../table";
import { news } from "../newsTemplates";

/** Templates of the server's messages. */
export default table({ key: "id", rows: news });
