import { rowsOf } from "../../../rows";
import { table } from "../../../table";
import { type News, ownNews } from "../news";

/** What the server says in the chat. */
export default table<News>({ key: "id", rows: [...ownNews, ...(await rowsOf<News>("t_boardingMsg"))] });
