import type { Touch, TouchKind } from "#engine";
import { KitEvent } from "./events";
import type { ChildData } from "./packageFormat";
import { UIText } from "./UIText";

/**
 * For example an HTML text field. Calls `typed` on the input for each change, except while an input method is composing
 * characters.
 */
export interface TextEditor {
  open(input: UIInput): { close(): void };
}

export const editing: { editor: TextEditor | null; input?: UIInput } = { editor: null };

export class UIInput extends UIText {
  /** Shown while the text is empty and isn't being edited. */
  private _prompt = "";
  maxLength = 0;
  numeric = false;
  password = false;
  /** The keyboard neither corrects the text nor capitalises its first letter. */
  verbatim = false;
  private session?: { close(): void };

  constructor() {
    super();
    this.touchable = true;
  }

  override onTouch(kind: TouchKind, touch: Touch) {
    if (kind === "click") this.requestFocus();
    super.onTouch(kind, touch);
  }

  get prompt() {
    return this._prompt;
  }
  set prompt(value: string) {
    this._prompt = value;
    this.arrange();
  }

  get focused() {
    return !!this.session;
  }

  requestFocus() {
    if (this.session || !editing.editor) return;
    // Before the keyboard opens, because listeners may still change the text.
    this.emit(KitEvent.EditingBegan, this);
    this.session = editing.editor.open(this);
    editing.input = this;
    this.arrange();
  }

  loseFocus() {
    const { session } = this;
    if (!session) return;
    this.session = editing.input = undefined;
    session.close();
    this.arrange();
    this.emit(KitEvent.EditingEnded, this);
  }

  override onActive(active: boolean) {
    super.onActive(active);
    if (!active) this.loseFocus();
  }

  typed(value: string) {
    const text = this.maxLength > 0 ? [...value].slice(0, this.maxLength).join("") : value;
    if (text === this.source) return;
    this.text = text;
    this.emit(KitEvent.TextChange, this);
  }

  submitted() {
    this.emit(KitEvent.Submit, this);
  }

  protected override runs() {
    // An HTML text field shows the text meanwhile.
    if (this.focused) return [];
    if (this.source === "") return [{ text: this._prompt, style: this.style, alpha: 0.5 }];
    return [{ text: this.password ? "●".repeat([...this.source].length) : this.source, style: this.style }];
  }

  protected override arrange() {
    this.box = { ...this.box, clips: true };
    super.arrange();
  }

  get letterStyle() {
    return this.style;
  }

  override setup(data: ChildData) {
    const { prompt = "", maxLength = 0, numeric = false, password = false } = data.input ?? {};
    Object.assign(this, { _prompt: prompt, maxLength, numeric, password });
    super.setup(data);
    this.touchable = data.touchable ?? true;
  }

  /** Never hidden: it couldn't be tapped, on slow devices for a second or more. */
  override defer() {}

  override dispose() {
    this.loseFocus();
    super.dispose();
  }

  setInputEventLister(callback: (kind: "begin" | "end") => void) {
    this.addEventListener(KitEvent.EditingBegan, () => callback.call(this, "begin"));
    this.addEventListener(KitEvent.EditingEnded, () => callback.call(this, "end"));
  }
}
