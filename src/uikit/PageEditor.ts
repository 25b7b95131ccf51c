import { font } from "#engine";
import type { TextEditor, UIInput } from "./UIInput";
import { UIRoot } from "./UIRoot";

/** Heights of a line, in sizes of its letters. */
const LINE = 1.3;

/** Lets players type in a browser: a field of the page lies exactly over the input that is being edited. */
export class PageEditor implements TextEditor {
  constructor(private readonly canvas: HTMLCanvasElement) {
    // A tap on the canvas would take the focus from the field that it has just opened.
    canvas.addEventListener("mousedown", (event) => event.preventDefault());
  }

  open(input: UIInput) {
    const isLine = input.singleLine || input.password;
    const field = document.createElement(isLine ? "input" : "textarea");
    field.value = input.text;
    if (field instanceof HTMLInputElement && input.password) field.type = "password";
    if (input.numeric) field.inputMode = "numeric";
    const report = () => {
      input.typed(field.value);
      // What was too long does not stay.
      if (field.value !== input.text) field.value = input.text;
    };
    // Letters that are still being put together are no text yet.
    field.addEventListener("input", (event) => (event as InputEvent).isComposing || report());
    field.addEventListener("compositionend", report);
    field.addEventListener("keydown", (event) => {
      event.stopPropagation();
      const { key, isComposing } = event as KeyboardEvent;
      if (key !== "Enter" || isComposing) return;
      input.submitted();
      if (isLine) input.loseFocus();
    });
    const leave = () => input.loseFocus();
    field.addEventListener("blur", leave);
    this.canvas.addEventListener("pointerdown", leave);
    const place = () => void Object.assign(field.style, this.styleOf(input));
    const stopPlacing = UIRoot.instance.stage.onFit(place);
    place();
    this.canvas.parentElement!.append(field);
    field.focus();
    return {
      close: () => {
        stopPlacing();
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
    const { size, color, weight, letterSpacing } = input.letterStyle;
    const room = { top: 0, middle: 0.5, bottom: 1 }[input.valign] * Math.max(0, input.height - size * LINE);
    return {
      position: "fixed",
      left: `${page.left + (start.x + stage.root.x) * unit}px`,
      top: `${page.top + start.y * unit}px`,
      width: `${(end.x - start.x) * unit}px`,
      height: `${(end.y - start.y) * unit}px`,
      font: `${weight} ${size * scale}px/${LINE} ${font.family}`,
      letterSpacing: `${letterSpacing * scale}px`,
      color,
      textAlign: input.align,
      background: "none",
      border: "none",
      outline: "none",
      resize: "none",
      padding: `${room * scale}px 0 0`,
      margin: "0",
      boxSizing: "border-box",
    };
  }
}
