import { type UIButton, UIComponent, type UILabel, type UIObject, type UIText } from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { animateIn } from "../FMVC/screenTransitions";
import { View } from "../FMVC/View";
import { UiKitUtil } from "../Utils/UiKitUtil";

export interface AlertOptions {
  text: string;
  title?: string;
  /** One button or two; any other word shows none. */
  type?: "ok" | "yes_no" | (string & {});
  okText?: string;
  yesText?: string;
  noText?: string;
  /** These learn whether the box was ticked, where there is one. */
  onOk?(isTicked?: boolean): void;
  onYes?(isTicked?: boolean): void;
  onNo?(isTicked?: boolean): void;
  onClose?(): void;
  /** Shows a box to tick. */
  check?: boolean;
  /** The back key leaves it open. */
  lock?: boolean;
  /** Anything but "no" takes the frame without a close button. */
  noClose?: string;
  align?: "left" | "center";
  _rootDepth?: LayerDepth;
  /** An alert that is open already is not opened a second time. */
  id?: number | string;
}

/** A button, by the option that it calls. */
export type AlertAnswer = "onOk" | "onYes" | "onNo";

/** What the designs of all alerts offer alike. */
export interface AlertParts {
  /** The ground behind the frame. */
  closeButton: UIComponent;
  frame: UILabel;
  label: UIText;
  text_left: UIText;
  okBtn: UIButton;
  yesBtn: UIButton;
  noBtn: UIButton;
  /** Stands at the foot of a text that scrolls, while there is more of it. */
  more?: UIObject;
}

/** So far the title reaches into the frame. */
const TITLE = 48;
/** Between title, text and buttons, at least. */
const MARGIN = 16;
/** A short text has so much room, more than it needs. */
const LEAST_ROOM = 84;
/** What the highest frame leaves free of the screen, above and below. */
const SCREEN_MARGIN = 140;

/** A message in a frame that fits it, and up to two buttons to answer with. */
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

  /** What stands next below the message. */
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

  /** The frame fits the text as far as the screen allows; what follows the text keeps to the frame's foot. */
  private makeRoomFor(text: UIText) {
    const { frame } = this.ui;
    const highest = UiKitUtil.getRootViewHeight() - 2 * SCREEN_MARGIN;
    const top = () => frame.y + TITLE + MARGIN;
    const room = () => this.belowMessage.top - MARGIN - top();
    const needed = Math.max(text.height, Math.min(room(), LEAST_ROOM));
    const growth = Math.min(needed - room(), highest - frame.height);
    frame.height += growth;
    frame.y -= growth / 2;
    if (text.height > room() + 1) scrollWithin(text, top(), room(), this.ui.more);
    else text.y += top() + (room() - text.height) / 2 - text.top;
  }
}

/** Moves a text into an opening of this height, behind which it scrolls. */
function scrollWithin(text: UIText, top: number, height: number, more?: UIObject) {
  const opening = new UIComponent();
  opening.name = "opening";
  opening.setSize(text.width, height);
  opening.setPosition(text.left, top);
  opening.setOverflow("scroll", { direction: "vertical" });
  text.parent?.addChild(opening);
  for (const relation of text.relations) relation.end();
  text.setPivot(0, 0, false);
  opening.addChild(text).setPosition(0, 0);
  if (!more) return;
  text.parent?.parent?.addChild(more).setPosition(opening.x, top + height - more.height);
  opening.setArrow({ bottomArrowp: more });
}
