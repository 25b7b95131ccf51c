import type { UIButton, UIComponent, UILabel, UIText } from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { View, type ViewArgs } from "../FMVC/View";
import { ViewManager } from "../FMVC/ViewManager";
import { UiKitUtil } from "../Utils/UiKitUtil";

export interface AlertOptions {
  text: string;
  title?: string;
  /** One button or two. */
  type?: "ok" | "yes_no";
  okText?: string;
  yesText?: string;
  noText?: string;
  /** These learn whether the box was ticked. */
  onOk?(isTicked: boolean): void;
  onYes?(isTicked: boolean): void;
  onNo?(isTicked: boolean): void;
  onClose?(): void;
  /** Shows a box to tick. */
  check?: boolean;
  /** Only its buttons close it. */
  lock?: boolean;
  /** Anything but "no" takes the frame without a close button. */
  noClose?: string;
  align?: "left" | "center";
  _rootDepth?: LayerDepth;
  /** An alert that is open already is not opened a second time. */
  id?: number;
}

/** So far the title reaches into the frame. */
const TITLE = 36;
/** Between title, text and buttons, at least. */
const MARGIN = 16;

/** What the login package and the common one offer alike. */
interface AlertParts {
  closeButton: UIComponent;
  checkBox: UIButton;
  frame: UILabel;
  label: UIText;
  text_left: UIText;
  okBtn: UIButton;
  yesBtn: UIButton;
  noBtn: UIButton;
}

/** A question or a notice that stands above everything else, also before the game is loaded. */
export class AlerSystView extends View {
  declare ui: AlertParts;
  declare _args: AlertOptions & ViewArgs;

  override init({ _rootDepth = LayerDepth.Alert }: AlertOptions) {
    const isCommonLoaded = ["UIPublic_Window", "Window2", "common"].every(UiKitUtil.hasPackage);
    this._packName = isCommonLoaded ? "UIPublic_Window" : "LoginPackage";
    this._compName = isCommonLoaded ? "AlertView" : "LoginAlertView";
    this._rootDepth = _rootDepth;
  }

  override _initUI() {
    const { title, check = false, lock, noClose = "no" } = this._args;
    const { frame, closeButton, checkBox } = this.ui;
    if (title) frame.text = title;
    const page = frame.getController("c3");
    if (page) page.selectedIndex = noClose === "no" ? 0 : 1;
    frame.getChild("closeButton")?.addClickListener(() => this.closeView());
    if (!lock) closeButton.addClickListener(() => this.closeView());
    checkBox.visible = check;
    this.showText();
    this.showButtons();
  }

  private showText() {
    const { text, align } = this._args;
    const { label, text_left } = this.ui;
    label.text = text_left.text = text;
    label.visible = align !== "left";
    text_left.visible = align === "left";
    this.makeRoomFor(label.visible ? label : text_left);
  }

  /** Puts the text in the middle between title and buttons. These stay at the frame's foot when it grows. */
  private makeRoomFor(text: UIText) {
    const { frame, okBtn } = this.ui;
    const top = () => frame.y + TITLE;
    const excess = text.height + 2 * MARGIN - (okBtn.y - top());
    if (excess > 0) {
      frame.height += excess;
      frame.y -= excess / 2;
    }
    text.y += (top() + okBtn.y - text.height) / 2 - text.top;
  }

  private showButtons() {
    const { type = "ok", okText, yesText, noText, onOk, onYes, onNo } = this._args;
    const { okBtn, yesBtn, noBtn } = this.ui;
    this.setButton(okBtn, type === "ok", okText, onOk);
    this.setButton(yesBtn, type === "yes_no", yesText, onYes);
    this.setButton(noBtn, type === "yes_no", noText, onNo);
  }

  private setButton(
    button: UIButton,
    isShown: boolean,
    text?: string,
    onPress?: (isTicked: boolean) => void,
  ) {
    if (isShown) button.visible = true;
    if (text) button.text = text;
    button.addClickListener(() => {
      onPress?.(this.ui.checkBox.selected);
      this.closeView();
    });
  }

  /** It is about the battle that has just ended. */
  battle_end() {
    this.closeView();
  }

  override closeView() {
    if (this._isClosing) return;
    super.closeView();
    this._args.onClose?.();
  }

  override _closeCallBack() {
    ViewManager.hadShowCloseTips = false;
  }
}
