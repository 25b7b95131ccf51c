/*
 * Keeps the last accepted chat messages and draws the newest on one line, cut until it fits.
 * Changes to the list end in `show`, which redraws the line and switches the parts around it.
 * `write` also runs by itself when the line changes size or the text cell reports late text, since
 * the cut has to be worked out again then. `onOneLine` is shared with the list of private
 * conversations.
 */
import {
  type ChatMessage,
  ChatTextCell,
  ChatTypeI,
  ColorUtil,
  cutChatText,
  DynamicConfigData,
  displayName,
  GMethodUtil,
  ModelManager,
} from "#game";
import { KitEvent, type Part } from "#uikit";
import { channelNames } from "./channelNames";

/**
 * The second message is a reserve: if `removeBlocked` drops the newest, the one before it is shown
 * instead.
 */
const MAX_MESSAGES = 2;
const [CHANNEL_COLOR, SENDER_COLOR] = ["#C89F5A", "#6ae5FF"];
const LIGHT_TEXT = 1;
/** Approximate, in UI units. */
const CHARACTER_WIDTH = 20;

/** One line with the newest message: its channel, sender and text. */
export class MainMsgBoard {
  /** Oldest first. */
  private messages: ChatMessage[] = [];
  private showType?: ChatTypeI;
  private readonly text: ChatTextCell;

  constructor(private readonly view: Part<"MainUI/MessageBoard">) {
    this.text = new ChatTextCell(view.ui.line.ui.txt_msg, LIGHT_TEXT, { hasSmallEmojis: true });
    this.text.onLateText = () => this.write();
    view.ui.line.addEventListener(KitEvent.SizeChanged, () => this.write());
    this.show();
  }

  /** By default the world channel. */
  setShowType(type?: ChatTypeI) {
    this.showType = type;
    // The kept messages were accepted for the previous type, so they must not remain on the board.
    this.messages = [];
    this.show();
  }

  onNewMsg1(message: ChatMessage) {
    const { chatType, content } = message;
    // Without a type, or with a type of 0, two channels are accepted.
    const channels = this.showType ? [this.showType] : [ChatTypeI.NotUse, ChatTypeI.World];
    if (!content || onOneLine(message) === "<None>" || !channels.includes(chatType)) return;
    this.messages = [...this.messages, message].slice(-MAX_MESSAGES);
    this.show();
  }

  removeBlocked() {
    this.messages = this.messages.filter((message) => !ModelManager.ChatModel.isBlocked(message));
    this.show();
  }

  channelName({ chatType }: ChatMessage) {
    // The names are functions, called at each use. A channel without an entry gets the general
    // name.
    const name = channelNames[chatType as ChatTypeI]?.() ?? DynamicConfigData.Desc.chatView_str4;
    return `${ColorUtil.formatColorString(name, CHANNEL_COLOR)} `;
  }

  private show() {
    const newest = this.messages.at(-1);
    const { txt_quiet, loader_type } = this.view.ui;
    this.write();
    txt_quiet.visible = !newest;
    loader_type.visible = newest?.chatType !== ChatTypeI.SceneBoss;
  }

  /** Shortened with "..." if the message is too long. */
  private write() {
    const newest = this.messages.at(-1);
    const { line } = this.view.ui;
    const { txt_msg } = line.ui;
    if (!newest) {
      txt_msg.text = "";
      return;
    }
    const text = onOneLine(newest);
    const speaker = this.channelName(newest) + senderOf(newest);
    // `excess` starts at 1 so that the text is drawn and measured at least once. A line that is 45
    // units too wide gives ceil(45 / 20) = 3, so the next try has 3 letters fewer. Each further
    // try drops at least one letter, so the loop ends.
    for (let letters = text.length, excess = 1; excess > 0 && letters > 0; letters -= excess) {
      this.text.setText(cutChatText(text, letters), newest, speaker);
      excess = Math.ceil((txt_msg.textWidth - line.width) / CHARACTER_WIDTH);
    }
  }
}

function senderOf({ chatType, fromPlayer }: ChatMessage) {
  if (!fromPlayer?.name || chatType === ChatTypeI.System) return "";
  return `[color=${SENDER_COLOR}]${displayName(fromPlayer)}[/color]:`;
}

/**
 * A sticker becomes its wording, or a general text if its id is unknown. Otherwise a non-empty
 * `content1` takes precedence over `content`.
 */
export function onOneLine({ content = "", content1 }: ChatMessage) {
  const [isSticker, stickerId] = GMethodUtil.isfacesetURL(content);
  if (isSticker)
    return (
      ModelManager.ChatModel.faceConfigTable[String(stickerId)]?.emojiLanguage ??
      DynamicConfigData.Desc.MainUI_desc8
    );
  return (content1 || content).replace(/\n|<br>/g, "").replaceAll("\t", " ");
}
