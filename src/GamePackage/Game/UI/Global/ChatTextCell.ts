import { Dispatcher, UIPackageManager, UiKitUtil } from "#core";
import { KitEvent, type UIEvent, type UIRichText } from "#uikit";
import { type ChatLink, type ChatSource, readChatText } from "./chatMarkup";

declare global {
  interface EventNames {
    /** Something that a chat text names was tapped. */
    chat_clickLink: [link?: ChatLink];
  }
}

const TAP_TAG = 11;

/** Shows what players and the server say. */
export class ChatTextCell {
  /** By the number of their link, less one. */
  _objData: ChatLink[] = [];

  /** `colorType` is 1 for light letters on the landscape. */
  constructor(
    readonly view: UIRichText,
    readonly colorType = 0,
  ) {
    view.addEventListener(
      KitEvent.Link,
      (link: string, event: UIEvent) => {
        const target = this._objData[Number(link) - 1];
        this.onClickLink(target && { ...target, view });
        // The row that holds the text doesn't take the tap for its own.
        event.stopPropagation();
      },
      TAP_TAG,
    );
  }

  /** Takes the text as it was sent. `before` is markup of the game's own, such as who said it. */
  setText(text: string, source?: ChatSource | false, before = "") {
    if (!text) return;
    const { markup, links } = readChatText(text, source || undefined, this.colorType);
    this._objData = links;
    this.view.underlineLinks = false;
    const hasFaces = markup.includes("ui://Chat/");
    // It may stand outside the chat, long after that has closed.
    if (hasFaces) UIPackageManager.keep(["Chat"]);
    const mustWait = hasFaces && !UiKitUtil.hasPackage("Chat");
    this.view.text = mustWait ? "" : before + markup;
    if (mustWait) loadFaces(() => this._objData === links && this.setText(text, source, before));
  }

  onClickLink(link?: ChatLink) {
    Dispatcher.dispatchEvent("chat_clickLink", link);
  }
}

function loadFaces(onLoaded: () => void) {
  UiKitUtil.loadPackage(UiKitUtil.packagePath("Chat"), (error) => error || onLoaded());
}
