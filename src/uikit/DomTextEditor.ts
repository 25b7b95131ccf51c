import { Clock, FramePhase, font } from "#engine";
import { ALIGNMENT_FRACTION } from "./alignment";
import type { TextEditor, UIInput } from "./UIInput";
import { UIRoot } from "./UIRoot";

/** `keyCode` of keys that an input method (IME) handles, for example while typing Chinese. */
const IME_KEY_CODE = 229;

/** Places an HTML text field exactly over the input that is being edited. */
export class DomTextEditor implements TextEditor {
  constructor(private readonly canvas: HTMLCanvasElement) {
    // The tap on the canvas that has just opened the field would take the focus away from it.
    canvas.addEventListener("mousedown", (event) => event.preventDefault());
  }

  open(input: UIInput) {
    const field = document.createElement(isSingleLine(input) ? "input" : "textarea");
    field.value = input.text;
    if (field instanceof HTMLInputElement && input.password) field.type = "password";
    if (input.numeric) field.inputMode = "numeric";
    if (input.verbatim) {
      field.autocapitalize = "none";
      field.setAttribute("autocorrect", "off");
    }
    const report = () => {
      input.typed(field.value);
      if (field.value === input.text) return;
      // The game may have shortened the text. If the player deletes a part of an emoji's code, for example, the whole
      // emoji is deleted.
      const afterCaret = field.value.length - (field.selectionEnd ?? field.value.length);
      field.value = input.text;
      const caret = Math.max(0, input.text.length - afterCaret);
      field.setSelectionRange(caret, caret);
    };
    let isUnfinished = false;
    field.addEventListener("input", (event) => {
      isUnfinished = (event as InputEvent).isComposing;
      if (!isUnfinished) report();
    });
    field.addEventListener("compositionend", () => {
      isUnfinished = false;
      report();
    });
    field.addEventListener("keydown", (event) => {
      event.stopPropagation();
      const { key, isComposing, keyCode } = event as KeyboardEvent;
      // When a key ends the composition of a character, Safari reports the key only afterwards. Then `isComposing` is
      // false, but `keyCode` still is `IME_KEY_CODE`.
      if (isComposing || keyCode === IME_KEY_CODE) return;
      if (key === "Escape") input.loseFocus();
      if (key !== "Enter") return;
      input.submitted();
      if (isSingleLine(input)) input.loseFocus();
    });
    const leave = () => input.loseFocus();
    field.addEventListener("blur", leave);
    this.canvas.addEventListener("pointerdown", leave);
    const place = () => void Object.assign(field.style, this.styleOf(input));
    const stopPlacing = UIRoot.instance.stage.onFit(place);
    place();
    // A window may move the input to make room for the keyboard.
    let { x, y } = input.localToGlobal();
    const stopFollowing = Clock.onFrame(() => {
      const now = input.localToGlobal();
      if (now.x === x && now.y === y) return;
      ({ x, y } = now);
      place();
    }, FramePhase.LateUpdate);
    this.canvas.parentElement!.append(field);
    field.focus();
    // So that typing replaces the number.
    if (input.numeric) field.select();
    return {
      close: () => {
        // On phones, the last word is often still being composed.
        if (isUnfinished) report();
        stopPlacing();
        stopFollowing();
        this.canvas.removeEventListener("pointerdown", leave);
        field.remove();
      },
    };
  }

  private styleOf(input: UIInput): Partial<CSSStyleDeclaration> {
    const { stage } = UIRoot.instance;
    const page = this.canvas.getBoundingClientRect();
    const unit = page.width / stage.width;
    const start = input.localToGlobal();
    const end = input.localToGlobal(input.width, input.height);
    const scale = (unit * (end.y - start.y)) / input.height;
    const { size, color, weight } = input.letterStyle;
    // Browsers centre the text of single-line fields vertically.
    const share = isSingleLine(input) ? 0 : ALIGNMENT_FRACTION[input.valign];
    const paddingTop = share * Math.max(0, input.height - size * font.leading);
    const cssFont = `${weight} ${size * scale}px/${font.leading} ${font.family}`;
    const baselineOffset = this.baselineOf(cssFont) - font.ascent * size * scale;
    return {
      position: "fixed",
      left: `${page.left + (start.x + stage.root.x) * unit}px`,
      top: `${page.top + start.y * unit - baselineOffset}px`,
      width: `${(end.x - start.x) * unit}px`,
      height: `${(end.y - start.y) * unit}px`,
      font: cssFont,
      color,
      textAlign: input.align,
      background: "none",
      border: "none",
      outline: "none",
      resize: "none",
      padding: `${paddingTop * scale}px 0 0`,
      margin: "0",
      boxSizing: "border-box",
    };
  }

  /** Distance from the top of a line, in the HTML field. */
  private baselineOf(cssFont: string) {
    const context = document.createElement("canvas").getContext("2d")!;
    context.font = cssFont;
    const { fontBoundingBoxAscent: ascent, fontBoundingBoxDescent: descent } = context.measureText("国");
    const lineHeight = Number.parseFloat(cssFont.split(" ")[1]!) * font.leading;
    return (lineHeight + ascent - descent) / 2;
  }
}

const isSingleLine = (input: UIInput) => input.singleLine || input.password;
