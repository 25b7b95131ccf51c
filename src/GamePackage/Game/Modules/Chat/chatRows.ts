import { BindManager, type ChatMessage, chatShares, ModelManager } from "#game";
import type { Part } from "#uikit";
import { showSender, showSystemMessage } from "./messageBubbles";

export type ChatRow = ChatMessage | { time: string };

/** Such as a fight. If it can't be read, the message is shown as plain text. */
function shareOf(message: ChatMessage) {
  const share = chatShares.get(message.shareType ?? 0);
  if (!share) return;
  try {
    const thing = share.read(message);
    return thing === undefined ? undefined : { ...share, thing };
  } catch {
    return;
  }
}

export function designOf(row: ChatRow) {
  if ("time" in row) return "ChatTime";
  if (row.contentId) return "com_chatNews";
  const side = ModelManager.ChatModel.isOwn(row) ? "Right" : "Left";
  return `${shareOf(row)?.rows ?? "com_chat"}${side}`;
}

/** `component` must have the design that belongs to the row. */
export function drawRow(row: ChatRow, component: object) {
  if ("time" in row) {
    (component as Part<"Chat/ChatTime">).ui.timeLabel.text = row.time;
    return;
  }
  if (row.contentId) return showSystemMessage(component as Part<"Chat/com_chatNews">, row);
  const share = shareOf(row);
  if (!share) return BindManager.bindNormalChatItem(component as Part<"Chat/com_chatLeft">).setData(row);
  showSender(component as Part<"Chat/com_chatLeft">, row);
  share.draw(component as never, share.thing, row);
}
