import { Dispatcher } from "#core";
import { escapeMarkup, KitEvent, type UIInput, type UIText } from "#uikit";
import { GlobalUtil } from "../../Utils/GlobalUtil";
import { removeUntypable } from "../../Utils/typedTextRules";
import { Widget } from "./Widget";

declare global {
  interface EventNames {
    input_change: [text: string];
  }
}

interface Children {
  txt_input: UIInput;
  /** Placeholder. */
  title: UIText;
  /** The entered text, shown while the player isn't typing. */
  txt_show: UIText;
  txt_showCenter?: UIText;
}

/** In UI units. */
const KEYBOARD_HEIGHT = 500;

/**
 * Raises "input_start" when the player begins to type in a field that an on-screen keyboard would cover, and
 * "input_end" when the player has finished typing in any field.
 */
export class TextInput extends Widget<Children> {
  private written = "";
  /** Players may type what looks like markup. */
  private toMarkup = escapeMarkup;
  private endsOnEnter = false;
  private changed?: (text: string) => void;
  private began?: () => void;
  private ended?: () => void;

  override _initUI() {
    const { txt_input, title } = this.ui;
    for (const text of [txt_input, ...this.copies]) text.fontSize = title.fontSize;
    this.setColor(title.color);
    for (const copy of this.copies) copy.clips = true;
    // Other texts show its content.
    txt_input.alpha = 0;
    txt_input.addEventListener(KitEvent.TextChange, () => this.typed());
    txt_input.setInputEventLister((kind) => (kind === "begin" ? this.begin() : this.end()));
  }

  /** Without characters that can't be typed, which may come from the clipboard. */
  getText() {
    return removeUntypable(this.written);
  }

  /** For the text that is shown while the field has no focus. */
  setMarkupConverter(toMarkup: (text: string) => string) {
    this.toMarkup = toMarkup;
  }

  setText(text: string) {
    this.ui.txt_input.text = text;
    this.show(text);
  }

  setMaxLength(letters: number) {
    this.ui.txt_input.maxLength = letters;
  }

  setEnterExit(endsOnEnter: boolean) {
    this.endsOnEnter = endsOnEnter;
  }

  setColor(color: string) {
    for (const text of [this.ui.txt_input, ...this.copies]) text.color = color;
  }

  setEnabled(isEnabled: boolean) {
    this.ui.txt_input.touchable = isEnabled;
  }

  /** Switches from the number keyboard back to the normal one. @published */
  unRigisterEdibox() {
    this.ui.txt_input.numeric = false;
  }

  onChanged(callback: (text: string) => void) {
    this.changed = callback;
  }

  onInputBegin(callback: () => void) {
    this.began = callback;
  }

  onInputEnd(callback: () => void) {
    this.ended = callback;
  }

  onEnter(callback: () => void) {
    this.ui.txt_input.addEventListener(KitEvent.Submit, callback);
  }

  private get copies() {
    const { txt_show, txt_showCenter } = this.ui;
    return txt_showCenter ? [txt_show, txt_showCenter] : [txt_show];
  }

  private show(text: string) {
    this.written = text;
    this.ui.title.visible = text === "";
    for (const copy of this.copies) copy.text = this.toMarkup(text);
  }

  private begin() {
    const { txt_input, title } = this.ui;
    for (const text of [title, ...this.copies]) text.visible = false;
    txt_input.text = this.getText();
    if (txt_input.localToGlobal().y > GlobalUtil.display.height - KEYBOARD_HEIGHT)
      Dispatcher.dispatchEvent("input_start");
    Dispatcher.dispatchEvent("input_change", this.getText());
    this.began?.();
  }

  private typed() {
    const { txt_input } = this.ui;
    if (this.endsOnEnter && txt_input.text.includes("\n")) {
      txt_input.text = txt_input.text.replace("\n", "").replace("\\n", "");
      txt_input.loseFocus();
    }
    const { text } = txt_input;
    this.show(text);
    Dispatcher.dispatchEvent("input_change", text);
    this.changed?.(text);
  }

  private end() {
    const { text } = this.ui.txt_input;
    for (const copy of this.copies) copy.visible = true;
    this.show(text);
    Dispatcher.dispatchEvent("input_change", text);
    Dispatcher.dispatchEvent("input_end");
    this.ended?.();
  }
}
