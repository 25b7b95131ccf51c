import { rowsOf } from "../../../rows";
import { table } from "../../../table";
import { type News, WELCOME } from "../news";

/** What the server says in the chat. */
export default table<News>({
  key: "id",
  rows: [
    {
      id: WELCOME,
      content: "欢迎来到江湖。各处的消息，都会写在这里。",
      channelname: "新闻",
      viewType: 0,
    },
    ...(await rowsOf<News>("t_boardingMsg")),
  ],
});
