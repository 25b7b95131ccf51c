import { binderOf } from "#game";
import { KitEvent, type UIComponent } from "#uikit";
import type { ChatRow } from "./chatRows";

declare global {
  interface Binders {
    ChatNewsComponent: ChatNewsComponent;
  }
}

/** Who has scrolled up further than this reads there, and isn't disturbed. */
const READING = 70;

/** What was said, the newest at the foot. It keeps to its end, unless the player reads further up. */
export class ChatNewsComponent extends binderOf("Chat/ChatNews") {
  private rows: ChatRow[] = [];
  private atEnd?: () => void;

  override _initOnce() {
    this.ui.list.addEventListener(KitEvent.Scroll, () => this.isReadingUp || this.atEnd?.());
  }

  /** Which design shows a row. */
  setItemProvider(provider: (row: ChatRow) => string) {
    this.ui.list.setItemProvider((index) => this.rows[index] && provider(this.rows[index]));
  }

  setItemRenderer(renderer: (row: ChatRow, component: UIComponent) => void) {
    this.ui.list.setItemRenderer((index, component) => {
      if (this.rows[index]) renderer(this.rows[index], component);
    });
  }

  /** Called while the list is scrolled and its end is in sight. */
  onAtEnd(callback: () => void) {
    this.atEnd = callback;
  }

  get isReadingUp() {
    const { scrollPane } = this.ui.list;
    return !!scrollPane && scrollPane.maxY - scrollPane.posY > READING;
  }

  /** The oldest first. */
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

  /** The row of a message, if it is in sight. */
  rowOf(msgId: number) {
    const index = this.rows.findIndex((row) => "msgId" in row && row.msgId === msgId);
    return index < 0 ? null : this.ui.list.getItem(index);
  }
}
