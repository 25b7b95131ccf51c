/*
 * Shows one tab for each set in `t_Emoji` and fills a list with the pictures of the chosen set. A
 * tap on a picture closes the panel through the callback from addCloseFunc and announces the
 * picture's number as an event, so the panel needs no knowledge of the input field.
 */
import { Dispatcher } from "#core";
import { binderOf, DynamicConfigData, textOf } from "#game";
import type { Part } from "#uikit";

declare global {
  interface EventNames {
    /** The player has chosen an emoji or a sticker for the chat: the number of its picture. */
    update_chatFace: [face: number];
    chatFaceViewClose_evet: [];
  }
  interface Binders {
    ChatFaceView: ChatFaceView;
  }
}

type Emoji = Tables["t_Emoji"][number];

const TAB_TITLES = ["chat_faces", "chat_stickers", "chat_more"];

/** Emoji are inserted into the text; stickers are sent as messages of their own. */
export class ChatFaceView extends binderOf("Chat/FacePanel") {
  private close?: () => void;

  override _initUI() {
    const { list_type, closeButton } = this.ui;
    const sets = Object.values(DynamicConfigData.t_Emoji);
    list_type.fill(sets, (tab, set, place) => {
      // Sets beyond the third share the last title: place 4 gives min(4, 2) = 2, "chat_more".
      tab.text = textOf(TAB_TITLES[Math.min(place, TAB_TITLES.length - 1)]);
      tab.addClickListener(() => this.showSet(set, place));
    });
    list_type.selectedIndex = 0;
    closeButton.addClickListener(() => this.closeView());
    this.showSet(sets[0], 0);
  }

  override _exit() {
    Dispatcher.dispatchEvent("chatFaceViewClose_evet");
  }

  /**
   * Until this has been called, closeView does nothing.
   */
  addCloseFunc(close: () => void) {
    this.close = close;
  }

  closeView() {
    this.close?.();
  }

  private showSet(set: readonly Emoji[], place: number) {
    const { list_face, list_face1 } = this.ui;
    // Only the first set counts as emoji; those at place 1 and above use the sticker page and its
    // own list, with a caption under each picture.
    this.setPages({ c1: place === 0 ? "faces" : "stickers" });
    if (place === 0) list_face.fill(set, (cell, emoji) => this.showEmoji(cell, emoji));
    else
      list_face1.fill(set, (cell, emoji) => {
        this.showEmoji(cell, emoji);
        cell.text = emoji.emojiLanguage;
      });
  }

  private showEmoji(cell: Part<"Chat/FaceCell" | "Chat/StickerCell">, { emojiRes }: Emoji) {
    cell.ui.icon.url = `ui://Chat/${emojiRes}`;
    cell.addClickListener(() => {
      // The owner's callback runs before listeners receive the choice. ChatModel's faceConfigTable
      // uses the same number as its key.
      this.closeView();
      Dispatcher.dispatchEvent("update_chatFace", emojiRes);
    });
  }
}
