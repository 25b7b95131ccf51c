/*
 * Shows the private messages as a list of conversations, a list of friends, or the header of one
 * open conversation. The buttons and rows don't switch the page themselves but ask the chat model
 * for a tab; `setSelectTab` then applies a tab to the view. Both lists share one list component:
 * `refreshHistory` builds rows of the same shape from the models, and `showRow` draws them. The
 * update methods for messages and friends end in that same refresh.
 */
import {
  BindManager,
  binderOf,
  ChatTextCell,
  cutChatText,
  displayName,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RelationshipType,
  showPlayerHead,
  textOf,
} from "#game";
import type { Part } from "#uikit";
import type { ChatPlayer } from "./ChatHistory";
import type { PrivateTab } from "./ChatModel";
import { showTitleMedal } from "./ChatNameItem";
import { onOneLine } from "./MainMsgBoard";
import { PrivateChatType } from "./PrivateChatType";

declare global {
  interface Binders {
    PrivateChatView: PrivateChatView;
  }
}

/** A conversation with its last message, or a friend. */
interface Row {
  player: ChatPlayer & { combat?: string };
  since: string;
  /**
   * Missing for a friend, and `showRow` tells the two kinds of row apart by that. An empty string
   * still means a conversation.
   */
  lastMessage?: string;
  /**
   * Sorts the conversations. Friends have 0 here, because they keep the order of the friend
   * model's key list.
   */
  receiveMs: number;
}

/** For players without friends. */
const toFriends = () => ({
  title: textOf("chat_findFriends"),
  go: () => void ModuleUtil.openModule(ModuleId.friend, true, { page: "FriendRecommendView" }),
});
const SUMMARY_LENGTH = 9;
const NAME_GAP = 10;

/** The list of conversations, the list of friends, and the header of an open conversation. */
export class PrivateChatView extends binderOf("Chat/PrivateChat") {
  readonly contactType = RelationshipType.Contact;
  tabType = PrivateChatType.k_history;
  chatMini: PrivateTab = { tabIndex: PrivateChatType.k_history };
  private readonly model = ModelManager.ChatModel;

  override _initOnce() {
    const { btn_history, btn_friend } = this.ui;
    const open = (tabIndex: PrivateChatType) => this.model.openPrivateTab({ tabIndex });
    btn_history.addClickListener(() => open(PrivateChatType.k_history));
    // Works as a toggle: a tap while the friends are shown leads back to the conversations.
    btn_friend.addSingleTapListener(() =>
      open(this.tabType === PrivateChatType.k_friend ? PrivateChatType.k_history : PrivateChatType.k_friend),
    );
  }

  setSelectTab(tab: PrivateTab) {
    // A tab beyond the three pages is ignored, and the current page and `chatMini` stay as they
    // are.
    if (tab.tabIndex > PrivateChatType.k_chat_content) return;
    this.chatMini = tab;
    this.tabType = tab.tabIndex;
    this.setPages({ tabCtrl: this.tabType });
    const { btn_history, btn_friend } = this.ui;
    btn_history.setPages({ isOpen: this.tabType === PrivateChatType.k_history ? "yes" : "no" });
    btn_friend.setPages({ isOpen: this.tabType === PrivateChatType.k_friend ? "yes" : "no" });
    // An open conversation has no list to fill, so the hint for an empty list is hidden here;
    // `refreshHistory` would leave it as it was.
    if (this.tabType === PrivateChatType.k_chat_content) {
      this.ui.nobody.visible = false;
      this.ui.txt_name.text = displayName(tab);
    } else this.refreshHistory();
  }

  refreshHistory() {
    if (this.tabType === PrivateChatType.k_chat_content) return;
    const isFriends = this.tabType === PrivateChatType.k_friend;
    const rows = isFriends ? friends() : this.conversations();
    // An empty list only counts as "nobody" once its data has arrived. Otherwise the hint would
    // claim that there are no friends or letters while they are still loading.
    this.ui.nobody.visible = rows.length === 0 && this.isListLoaded;
    BindManager.bindEmptyList(this.ui.nobody).setData(
      textOf(isFriends ? "chat_noFriends" : "chat_noLetters"),
      isFriends ? toFriends() : undefined,
    );
    this.ui.list_friend.fill(rows, (row, entry) => this.showRow(row, entry));
  }

  /** Conversations are only requested if there are contacts. */
  private get isListLoaded() {
    const { FriendModel } = ModelManager;
    if (this.tabType === PrivateChatType.k_friend) return FriendModel.isListLoaded(RelationshipType.Friend);
    // With three contacts loaded but no messages yet, the result is false and the hint stays
    // hidden. With no contacts there is nothing to wait for, so the loaded contact list is enough.
    const hasContacts = FriendModel.getPlayerKeyList(this.contactType).length > 0;
    return FriendModel.isListLoaded(this.contactType) && (this.model.hasPrivateMessages || !hasContacts);
  }

  chat_private_chat_msg_update() {
    this.refreshHistory();
  }

  friend_updatList(_event: string, kind: RelationshipType) {
    const { FriendModel } = ModelManager;
    const contacts = FriendModel.getPlayerKeyList(this.contactType);
    // Request no conversations before the contact list has been loaded: until then it may contain only a new chat
    // partner, and the others would be missing.
    if (kind === this.contactType && FriendModel.isListLoaded(kind) && contacts.length > 0)
      this.model.reqPrivateMsgStr(contacts);
    // Runs for changes of any kind of relationship, as names and online states in the rows come
    // from the friend data too.
    this.refreshHistory();
  }

  tryReqInfo() {
    const { FriendModel } = ModelManager;
    FriendModel.reqFriendInfo(this.contactType);
    FriendModel.reqFriendInfo();
  }

  /**
   * A conversation is represented by its last message that isn't blocked. It gets no row if all
   * its messages are blocked or its partner is unknown.
   */
  private conversations() {
    const rows = Object.entries(this.model.privateChatMsgDic).flatMap(([id, messages]): Row[] => {
      const last = messages.findLast((message) => !this.model.isBlocked(message));
      const player = this.model.partnerOf(Number(id));
      if (!last || !player) return [];
      const { receiveMs = 0 } = last;
      return [{ player, lastMessage: onOneLine(last), receiveMs, since: sinceWhen(receiveMs, false) }];
    });
    // Newest first. A message without a time counts as 0 and so goes to the end.
    return rows.sort((a, b) => b.receiveMs - a.receiveMs);
  }

  private showRow(row: Part<"Chat/LetterRow">, { player, lastMessage, since }: Row) {
    const { playerHead, chatLoader, msgLabel, txt_name, txt_powerOrTip, txt_last_oneline, medal } = row.ui;
    const { name, level = 1, combat = "0", serverId, playerId, useAppearance, onlineFlag } = player;
    // Compared with `undefined` rather than tested for truth, so that a conversation whose last
    // message is empty isn't taken for a friend.
    const isFriend = lastMessage === undefined;
    const talk = () =>
      this.model.openPrivateTab({ tabIndex: PrivateChatType.k_chat_content, name, serverId, playerId });
    row.setPages({ onLinestate: onlineFlag ? "online" : "offline", c1: isFriend ? "friends" : "letters" });
    showPlayerHead(playerHead, { head: player.head, miniPlayer: player });
    BindManager.bindPlayerCell(playerHead).setPlayer(serverId, playerId);
    chatLoader.addClickListener(talk);
    // If this component showed a conversation before, its listener would otherwise remain on a
    // friend's row, where only `chatLoader` opens the chat.
    row.removeClickListener();
    if (!isFriend) row.addClickListener(talk);
    txt_name.text = displayName(player) + (isFriend ? `  Lv.${level}` : "");
    txt_powerOrTip.text = MathUtil.toShortBigStr(combat);
    msgLabel.text = "";
    new ChatTextCell(msgLabel, 0, { hasSmallEmojis: true }).setText(
      cutChatText(lastMessage ?? "", SUMMARY_LENGTH),
    );
    txt_last_oneline.text = since;
    showTitleMedal(medal, useAppearance);
    // Must follow the assignment of the name, whose width it depends on. A name at x = 100 that is
    // 80 wide puts the medal at 190.
    medal.x = txt_name.x + txt_name.width + NAME_GAP;
  }
}

/**
 * Keeps the order of the key list and skips ids for which no player data is there. A missing
 * logout time counts as 0 and a missing online flag as offline.
 */
function friends(): Row[] {
  const { FriendModel } = ModelManager;
  const all = FriendModel.getPlayerDic(RelationshipType.Friend);
  const ids = FriendModel.getPlayerKeyList(RelationshipType.Friend);
  return ids.flatMap((id) => {
    const player = all[Number(id)]?.playerInfo;
    if (!player) return [];
    return { player, receiveMs: 0, since: sinceWhen(player.logoutMS ?? 0, player.onlineFlag ?? false) };
  });
}

const sinceWhen = (ms: number, isOnline: boolean) => ModelManager.FriendModel.getTimeFormat(ms, isOnline);
