import { Dispatcher, UIPackageManager, UiKitUtil } from "#core";
import { KitEvent, type UIEvent, type UIRichText } from "#uikit";
import { type ChatLink, type ChatSource, type ChatTextStyle, readChatText } from "./chatMarkup";

declare global {
  interface EventNames {
    chat_clickLink: [link?: ChatLink];
  }
}

const TAP_TAG = 11;

export class ChatTextCell {
  /** Targets of the links. */
  _objData: ChatLink[] = [];
  /** Called if the text appears only after `setText`, because its emojis had to be loaded. */
  onLateText?: () => void;

  constructor(
    readonly view: UIRichText,
    readonly colorType = 0,
    private readonly style: Omit<ChatTextStyle, "colorType"> = {},
  ) {
    view.addEventListener(
      KitEvent.Link,
      (link: string, event: UIEvent) => {
        const target = this._objData[Number(link) - 1];
        this.onClickLink(target && { ...target, view });
        // The row around the text may react to taps too.
        event.stopPropagation();
      },
      TAP_TAG,
    );
  }

  /** `text` is as it was sent. `before` is markup, such as the sender's name. */
  setText(text: string, source?: ChatSource | false, before = "") {
    if (!text) return;
    const { markup, links } = readChatText(text, source || undefined, {
      ...this.style,
      colorType: this.colorType,
    });
    this._objData = links;
    this.view.underlineLinks = false;
    const hasEmojis = markup.includes("ui://Chat/");
    // The text may be shown outside the chat, so its emoji pictures must stay loaded when the chat closes.
    if (hasEmojis) UIPackageManager.keep(["Chat"]);
    const mustWait = hasEmojis && !UiKitUtil.hasPackage("Chat");
    this.view.text = mustWait ? "" : before + markup;
    if (mustWait)
      loadEmojis(() => {
        if (this._objData !== links) return;
        this.setText(text, source, before);
        this.onLateText?.();
      });
  }

  onClickLink(link?: ChatLink) {
    Dispatcher.dispatchEvent("chat_clickLink", link);
  }
}

function loadEmojis(onLoaded: () => void) {
  UiKitUtil.loadPackage(UiKitUtil.packagePath("Chat"), (error) => error || onLoaded());
}
