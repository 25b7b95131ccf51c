import { type UIButton, UIComponent, type UILabel, type UIObject, type UIText } from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { animateIn } from "../FMVC/screenTransitions";
import { View } from "../FMVC/View";
import { UiKitUtil } from "../Utils/UiKitUtil";

export interface AlertOptions {
  text: string;
  title?: string;
  /** With any other text, the alert has no buttons. */
  type?: "ok" | "yes_no" | (string & {});
  okText?: string;
  yesText?: string;
  noText?: string;
  onOk?(isTicked?: boolean): void;
  onYes?(isTicked?: boolean): void;
  onNo?(isTicked?: boolean): void;
  onClose?(): void;
  /** Shows a checkbox. Only in alerts with nothing but text. */
  check?: boolean;
  /** The back key, and a tap beside the alert, don't close it. */
  lock?: boolean;
  /** Any text except "no" selects the design without a close button. */
  noClose?: string;
  align?: "left" | "center";
  _rootDepth?: LayerDepth;
  /** If an alert with this id is already open, it isn't opened again. */
  id?: number | string;
}

/** A button, by the callback that it calls. */
export type AlertAnswer = "onOk" | "onYes" | "onNo";

/** In the designs of all alerts. */
export interface AlertParts {
  /** The dark background behind the frame. */
  closeButton: UIComponent;
  frame: UILabel;
  label: UIText;
  text_left: UIText;
  okBtn: UIButton;
  yesBtn: UIButton;
  noBtn: UIButton;
  /** At the lower edge of the text, while there is more below. */
  more?: UIObject;
}

const TITLE_HEIGHT = 48;
/** Minimum distance between title, text and buttons. */
const MARGIN = 16;
/** So that alerts with short texts aren't too flat. */
const MIN_TEXT_HEIGHT = 84;
/** Minimum, above and below the frame. */
const SCREEN_MARGIN = 140;

/** A message in a frame that adapts to its length, with up to two buttons. */
export class AlertBase extends View {
  declare ui: AlertParts;
  declare _args: AlertOptions;

  override init({ _rootDepth = LayerDepth.Alert }: AlertOptions) {
    this._rootDepth = _rootDepth;
  }

  override _initUI() {
    const { title, type = "ok", okText, yesText, noText } = this._args;
    const { frame, okBtn, yesBtn, noBtn } = this.ui;
    if (title) frame.text = title;
    const page = frame.getController("c3");
    if (page) page.selectedIndex = this.hasCloseButton ? 0 : 1;
    frame.getChild("closeButton")?.addClickListener(() => this.closeView());
    this.setButton(okBtn, type === "ok", okText, "onOk");
    this.setButton(yesBtn, type === "yes_no", yesText, "onYes");
    this.setButton(noBtn, type === "yes_no", noText, "onNo");
    this.showMessage();
    if (this.view) animateIn(this.view, this.ui.closeButton, "popup");
  }

  override closeView() {
    if (this._isClosing) return;
    super.closeView();
    this._args.onClose?.();
  }

  override goBack() {
    if (!this._args.lock) this.closeView();
  }

  protected get hasCloseButton() {
    return (this._args.noClose ?? "no") === "no";
  }

  protected get message() {
    return this._args.text;
  }

  protected get belowMessage(): UIObject {
    return this.ui.okBtn;
  }

  protected answer(button: AlertAnswer) {
    this.closeView();
    this._args[button]?.();
  }

  private setButton(button: UIButton, isShown: boolean, text: string | undefined, answer: AlertAnswer) {
    button.visible = isShown;
    if (text) button.text = text;
    button.addClickListener(() => this.answer(answer));
  }

  private showMessage() {
    const { label, text_left } = this.ui;
    const [shown, hidden] = this._args.align === "left" ? [text_left, label] : [label, text_left];
    shown.visible = true;
    hidden.visible = false;
    shown.text = this.message;
    this.makeRoomFor(shown);
  }

  /** What is below the text stays at the frame's bottom. */
  private makeRoomFor(text: UIText) {
    const { frame } = this.ui;
    const maxHeight = UiKitUtil.getRootViewHeight() - 2 * SCREEN_MARGIN;
    const top = () => frame.y + TITLE_HEIGHT + MARGIN;
    const availableHeight = () => this.belowMessage.top - MARGIN - top();
    const needed = Math.max(text.height, Math.min(availableHeight(), MIN_TEXT_HEIGHT));
    const growth = Math.min(needed - availableHeight(), maxHeight - frame.height);
    frame.height += growth;
    frame.y -= growth / 2;
    if (text.height > availableHeight() + 1) scrollWithin(text, top(), availableHeight(), this.ui.more);
    else text.y += top() + (availableHeight() - text.height) / 2 - text.top;
  }
}

function scrollWithin(text: UIText, top: number, height: number, more?: UIObject) {
  const scrollArea = new UIComponent();
  scrollArea.name = "opening";
  scrollArea.setSize(text.width, height);
  scrollArea.setPosition(text.left, top);
  scrollArea.setOverflow("scroll", { direction: "vertical" });
  text.parent?.addChild(scrollArea);
  for (const relation of text.relations) relation.end();
  text.setPivot(0, 0, false);
  scrollArea.addChild(text).setPosition(0, 0);
  if (!more) return;
  text.parent?.parent?.addChild(more).setPosition(scrollArea.x, top + height - more.height);
  scrollArea.setArrow({ bottomArrowp: more });
}
