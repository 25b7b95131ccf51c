import { WELCOME_NEWS_ID } from "../../../src/GamePackage/Game/Modules/Chat/sharedWithServer";

/**
 * What the server says in the chat. Each "%s" takes a value. Players are never among these: "<MsgObj>PLAYER,1</MsgObj>"
 * names the first that `announce` is given, and "<MsgObj>ITEMLIST</MsgObj>" the things.
 */
interface News extends Record<string, unknown> {
  id: number;
  content: string;
  /** A shorter wording for places with one line. */
  content2?: string;
  /** As its makers know it. */
  channelname: string;
  /** 1 also runs across the screen. */
  viewType: 0 | 1;
}

/** Above every conversation with a fellow. */
export const BOT_NOTICE = 1010010;

/** The id of each, and after it that of the same for all to see. */
export const MILESTONE_NEWS = { chapter: 1010020, floor: 1010022, quality: 1010024 };
export type Milestone = keyof typeof MILESTONE_NEWS;

const SOMEBODY = "<MsgObj>PLAYER,1</MsgObj>";
const greatNews: Record<Milestone, string> = {
  chapter: `${SOMEBODY}闯过了第%s关`,
  floor: `${SOMEBODY}登上试炼塔%s层，<MsgObj>MOUDLEOPEN,1</MsgObj>`,
  quality: `${SOMEBODY}穿上了一件%s装备`,
};

export const news: News[] = [
  {
    id: WELCOME_NEWS_ID,
    content: "欢迎来到江湖。各处的消息，都会写在这里。",
    channelname: "新闻",
    viewType: 0,
  },
  {
    id: BOT_NOTICE,
    content: "这位同道由电脑扮演，只会回一两句",
    content2: "由电脑扮演",
    channelname: "私聊",
    viewType: 0,
  },
  ...Object.entries(MILESTONE_NEWS).flatMap(([name, id]) =>
    ([0, 1] as const).map((viewType) => ({
      id: id + viewType,
      content: greatNews[name as Milestone],
      channelname: "新闻",
      viewType,
    })),
  ),
];
