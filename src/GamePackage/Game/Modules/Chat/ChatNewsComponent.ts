import { binderOf } from "#game";
import { KitEvent, type UIComponent } from "#uikit";
import type { ChatRow } from "./chatRows";

declare global {
  interface Binders {
    ChatNewsComponent: ChatNewsComponent;
  }
}

/** If the list is scrolled up by more pixels, the player is reading older messages, and new ones don't scroll it. */
const READING_DISTANCE = 70;

export class ChatNewsComponent extends binderOf("Chat/ChatNews") {
  private rows: ChatRow[] = [];
  private atEnd?: () => void;

  override _initOnce() {
    this.ui.list.addEventListener(KitEvent.Scroll, () => this.isReadingOlder || this.atEnd?.());
  }

  /** `provider` returns the address of the row's design. */
  setItemProvider(provider: (row: ChatRow) => string) {
    this.ui.list.setItemProvider((index) => this.rows[index] && provider(this.rows[index]));
  }

  setItemRenderer(renderer: (row: ChatRow, component: UIComponent) => void) {
    this.ui.list.setItemRenderer((index, component) => {
      if (this.rows[index]) renderer(this.rows[index], component);
    });
  }

  /** Called when the list scrolls, also by itself, unless the player is reading older messages. */
  onAtEnd(callback: () => void) {
    this.atEnd = callback;
  }

  get isReadingOlder() {
    const { scrollPane } = this.ui.list;
    return !!scrollPane && scrollPane.maxY - scrollPane.posY > READING_DISTANCE;
  }

  setData(rows: readonly ChatRow[] = []) {
    this.rows = [...rows];
    this.ui.list.setNumItems(rows.length);
    this.scrollToEnd();
  }

  scrollToEnd(animated = false) {
    this.ui.list.scrollToView(this.rows.length - 1, animated);
  }

  /** @published */
  clearAllCell() {
    this.setData([]);
  }

  /** Null if the message isn't visible. */
  rowOf(msgId: number) {
    const index = this.rows.findIndex((row) => "msgId" in row && row.msgId === msgId);
    return index < 0 ? null : this.ui.list.getItem(index);
  }
}
