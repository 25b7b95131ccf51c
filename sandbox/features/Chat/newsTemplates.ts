import { WELCOME_NEWS_ID } from "../../../src/GamePackage/Game/Modules/Chat/sharedWithServer";

/**
 * Each "%s" is replaced by a value. Players and items have placeholders of their own: "<MsgObj>PLAYER,1</MsgObj>" is
 * the first player given to `announce`, and "<MsgObj>ITEMLIST</MsgObj>" the items given to it.
 */
interface News extends Record<string, unknown> {
  id: number;
  content: string;
  /** A short form, for previews of the chat. */
  content2?: string;
  /** Players don't see it. */
  channelname: string;
  /** 1: also appears in the news ticker. */
  viewType: 0 | 1;
}

/** The first message of every conversation with a bot. */
export const BOT_NOTICE = 1010010;

/** For each one, the id plus 1 has the same text, but also appears in the news ticker. */
export const MILESTONE_NEWS = { chapter: 1010020, floor: 1010022, quality: 1010024 };
export type Milestone = keyof typeof MILESTONE_NEWS;

const SOMEBODY = "<MsgObj>PLAYER,1</MsgObj>";
const milestoneTexts: Record<Milestone, string> = {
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
      content: milestoneTexts[name as Milestone],
      channelname: "新闻",
      viewType,
    })),
  ),
];
