import { ColorUtil, DynamicConfigData, GMethodUtil } from "#game";
import { escapeMarkup, type Part } from "#uikit";

export enum ChatChannel {
  None = 0,
  World = 1,
  Guild = 2,
  System = 16,
  SceneBoss = 32,
}

declare global {
  interface EventNames {
    /** A message that the main screen may show. */
    chat_newMsg: [message: ChatMessage];
  }
}

/** A chat message, as far as the main screen reads it. */
export interface ChatMessage {
  chatType: number;
  content?: string;
  /** In place of `content`, where it is there. */
  content1?: string;
  fromPlayer?: { name?: string; playerId?: number };
  /** The server's milliseconds when it came. */
  receiveMs?: number;
}

const KEPT = 2;
const [CHANNEL_COLOR, SENDER_COLOR] = ["#C89F5A", "#6ae5FF"];

/** One line with the newest chat message: its channel, who said it, and what. */
export class MainMsgBoard {
  /** The last lines, oldest first. */
  private lines: { text: string; message: ChatMessage }[] = [];
  private showType?: number;

  constructor(private readonly view: Part<"MainUI/MessageBoard">) {
    this.show();
  }

  /** Only this channel is shown; without one, the world. */
  setShowType(type?: number) {
    this.showType = type;
  }

  onNewMsg1(message: ChatMessage) {
    const { chatType, content, content1 } = message;
    const channels = this.showType ? [this.showType] : [ChatChannel.None, ChatChannel.World];
    const said = content1 || content;
    if (!content || !said || said === "<None>" || !channels.includes(chatType)) return;
    const text =
      this.channelName(message) + wordsOf(message, said.replace(/\n|<br>/g, "").replaceAll("\t", " "));
    this.lines = [...this.lines, { text, message }].slice(-KEPT);
    this.show();
  }

  clear() {
    this.lines = [];
    this.show();
  }

  channelName({ chatType }: ChatMessage) {
    const { chatView_str4: news, chatView_str5: world, chatView_str6: guild } = DynamicConfigData.Desc;
    const name = chatType === ChatChannel.World ? world : chatType === ChatChannel.Guild ? guild : news;
    return `${ColorUtil.formatColorString(name, CHANNEL_COLOR)} `;
  }

  private show() {
    const newest = this.lines.at(-1);
    this.view.ui.line.ui.txt_msg.text = newest?.text ?? "";
    this.view.ui.txt_quiet.visible = !newest;
    this.view.ui.loader_type.visible = newest?.message.chatType !== ChatChannel.SceneBoss;
  }
}

/** Name and words are another player's, so neither may hold markup. */
function wordsOf({ chatType, fromPlayer }: ChatMessage, said: string) {
  if (!fromPlayer?.name || chatType === ChatChannel.System) return escapeMarkup(said);
  const [isSticker] = GMethodUtil.isfacesetURL(said);
  const words = isSticker ? DynamicConfigData.Desc.MainUI_desc8 : escapeMarkup(said);
  return `[color=${SENDER_COLOR}]${escapeMarkup(fromPlayer.name)}[/color]:${words}`;
}
