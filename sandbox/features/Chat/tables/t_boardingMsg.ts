import { table } from "../../../table";
import { news } from "../newsTemplates";

/** What the server says in the chat. */
export default table({ key: "id", rows: news });
