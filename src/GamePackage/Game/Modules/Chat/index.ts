/*
 * Makes the chat known to the game when this module is loaded: its models, controller, views and
 * binders, and the way shared skill and pet plans are shown in a chat row.
 */
import { addChatShare, BindManager, ChatShareType, registerFeature } from "#game";
import { BroadcastModel, BroadcastView } from "./BroadcastView";
import { ChatController } from "./ChatController";
import { ChatFaceView } from "./ChatFaceView";
import { ChatModel } from "./ChatModel";
import { ChatNameItem } from "./ChatNameItem";
import { ChatNewsComponent } from "./ChatNewsComponent";
import { ChatPlanView } from "./ChatPlanView";
import { ChatView } from "./ChatView";
import { NormalChatItem, readPlan, SkillShareChatItem } from "./messageBubbles";
import { PrivateChatView } from "./PrivateChatView";
import { ChatPlayTipsView, ChatSettingView } from "./settingsAndProfileViews";

const views = { BroadcastView, ChatPlanView, ChatPlayTipsView, ChatSettingView, ChatView };

/**
 * Derives the types from `views`, so a view added to that object is typed without a second entry.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { BroadcastModel, ChatModel },
  controllers: { ChatController },
  views,
  binders: {
    ChatFaceView,
    ChatNameItem,
    ChatNewsComponent,
    NormalChatItem,
    PetShareChatItem: SkillShareChatItem,
    PrivateChatView,
    SkillShareChatItem,
  },
});

// Both kinds share one design, to which `designOf` adds "Left" or "Right". Whether skills or pets
// are drawn is decided later from the message's `shareType`. If `readPlan` returns nothing, the
// row falls back to a normal message.
for (const kind of [ChatShareType.SkillShare, ChatShareType.PetShare])
  addChatShare(kind, {
    rows: "com_chatSkillShare",
    read: readPlan,
    draw: (row, plan, message) => BindManager.bindSkillShareChatItem(row).setData(message, plan),
  });
