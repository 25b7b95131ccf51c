/*
 * Fills the line above a chat message with the sender's name, grade badge, title medal and rank.
 * The content and visibility of the parts are set first and the positions last, because the layout
 * measures widths and leaves out hidden parts.
 */
import {
  type Appearance,
  AppearanceType,
  BindManager,
  binderOf,
  type ChatMessage,
  ModelManager,
  PathConfiger,
  wornAppearanceIcon,
} from "#game";
import { escapeMarkup, type Part } from "#uikit";

declare global {
  interface Binders {
    ChatNameItem: ChatNameItem;
  }
}

const GAP = 8;
const NO_GRADE = -1;

export function showTitleMedal(medal: Part<"Chat/TitleMedal">, worn?: Appearance) {
  const icon = wornAppearanceIcon(worn, AppearanceType.Title);
  medal.visible = Boolean(icon);
  medal.ui.designation.url = icon ? PathConfiger.getApperanceIcon(`medal_${icon}`) : "";
}

export class ChatNameItem extends binderOf("Chat/ChatName") {
  setData(message: ChatMessage, isOnRight = false) {
    const { gradeTitle, title } = this.ui;
    const { grade } = message.fromPlayer ?? {};
    title.text = escapeMarkup(ModelManager.ChatModel.getMsgChatName(message));
    // Only -1 hides the badge. A message without a sender or grade, or with grade 0, shows it as
    // grade 1.
    gradeTitle.visible = grade !== NO_GRADE;
    BindManager.bindDutyName(gradeTitle).setData(grade || 1);
    this.setPages({ sizeType: this.updateRankTxt(message) ? "ranked" : "plain" });
    this.setupDesignation(message);
    this.arrange(isOnRight);
  }

  updateRankTxt(message: ChatMessage) {
    const rank = ModelManager.ChatModel.getMsgChatRank(message);
    this.ui.txt_rank.text = rank;
    return rank !== "";
  }

  setupDesignation({ fromPlayer }: ChatMessage) {
    showTitleMedal(this.ui.medal, fromPlayer?.useAppearance);
  }

  private arrange(isOnRight: boolean) {
    const { title, gradeTitle, medal, txt_rank } = this.ui;
    const parts = [title, gradeTitle, medal, txt_rank].filter(({ internalVisible }) => internalVisible);
    let end = 0;
    for (const part of isOnRight ? parts.toReversed() : parts) {
      part.x = end;
      end += part.width + GAP;
    }
    // Moves the row to the right edge; `end` includes one gap too many. With widths 100 and 40 in
    // an item 300 wide, `end` is 156 and the shift 152, so the first part spans 200 to 300.
    if (isOnRight) for (const part of parts) part.x += this.getWidth() - end + GAP;
  }
}
