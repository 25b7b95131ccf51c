/*
 * Methods with a push as second argument hand its data to ChatModel, which keeps the chat's state;
 * this class holds none. Where a message or purchase was added, an event then tells listeners to
 * refresh. chat_clickLink goes the other way, from a tapped link to the window that its type
 * selects.
 */
import { Controller, Dispatcher, ViewManager } from "#core";
import { type ChatLink, ChatObjType, ItemCell, ModelManager, ModuleId, ModuleUtil } from "#game";

/** Passes the server's chat messages to the model, and opens what a tapped link in a text refers to. */
export class ChatController extends Controller {
  Chat_ChatMsg(_event: string, { infos }: Pushes["Chat_ChatMsg"]) {
    const { ChatModel, ServerTimeModel } = ModelManager;
    for (const message of infos) {
      // Sorting and the search for the newest message count a missing time as 0, so without this
      // stamp the message would rank as the oldest.
      message.receiveMs ??= ServerTimeModel.getServerTimeMS();
      // Until the history has arrived, messages wait in a queue. takeHistory sorts them in with
      // the older ones and passes them on as not live.
      if (ChatModel.loginHistoryState) ChatModel.reviceData(message);
      else ChatModel.loginHistoryInfoMap.push(message);
    }
    Dispatcher.dispatchEvent("update_chatInfo");
  }

  /** Older messages, such as those from before the login. */
  Chat_LoginHistoryMsg(_event: string, { infos }: Pushes["Chat_LoginHistoryMsg"]) {
    ModelManager.ChatModel.takeHistory(infos);
    Dispatcher.dispatchEvent("update_chatInfo");
  }

  Chat_SendBanChatState(_event: string, { tarPlayerId }: Pushes["Chat_SendBanChatState"]) {
    // An undefined id would match messages without a sender, and removeSpeaker would drop those.
    // Private conversations stay in either case.
    if (tarPlayerId) ModelManager.ChatModel.removeSpeaker(tarPlayerId);
  }

  /** Private messages have arrived while the player was offline or hadn't unlocked the chat. */
  Chat_SendHadOfflinePrivateMsg() {
    ModelManager.ChatModel.showPrivateRedDot();
  }

  Chat_ResponseDropRecord() {
    console.log("Chat_ResponseDropRecord");
  }

  Shop_SendChatWoldMsg(_event: string, purchase: Pushes["Shop_SendChatWoldMsg"]) {
    ModelManager.ChatModel.pushChatData(purchase);
    Dispatcher.dispatchEvent("update_chat");
  }

  chat_clickLink(_event: string, link?: ChatLink) {
    if (!link) return;
    const { type, itemType = 0, itemCode = 0, amount = 0, view, playerId, serverId, moduleId = 0 } = link;
    switch (type) {
      case ChatObjType.ITEM:
      case ChatObjType.ITEMLIST:
        return ItemCell.showClickItem({ type: itemType, code: itemCode, amount }, view);
      case ChatObjType.PLAYER:
        return ModelManager.PlayerModel.openPlayerInfo(serverId, playerId);
      case ChatObjType.MODULE:
        // This module is not opened from a link; the tips of the player's worn piece of type 1
        // appear instead.
        if (moduleId === ModuleId.EquipWash.id) return showFirstPiece();
        return void ModuleUtil.openModule(moduleId, true);
      case ChatObjType.MOUDLEOPEN:
        return void ModuleUtil.openModule(moduleId, true);
    }
  }
}

function showFirstPiece() {
  const { EquipModel, PlayerModel } = ModelManager;
  ViewManager.open("EquipNewTipsView", {
    isMe: true,
    data: EquipModel.getWearEquipByType(1),
    careerId: PlayerModel.getCareerId(),
  });
}
