import { font } from "#engine";
import type { TextEditor, UIInput } from "./UIInput";
import { UIRoot } from "./UIRoot";

/** Lets players type in a browser: a field of the page lies exactly over the input that is being edited. */
export class PageEditor implements TextEditor {
  constructor(private readonly canvas: HTMLCanvasElement) {}

  open(input: UIInput) {
    const field = document.createElement(input.singleLine || input.password ? "input" : "textarea");
    field.value = input.text;
    if (field instanceof HTMLInputElement) field.type = input.password ? "password" : "text";
    if (input.numeric) field.inputMode = "numeric";
    Object.assign(field.style, this.styleOf(input));
    field.addEventListener("input", () => {
      input.typed(field.value);
      // What was too long does not stay.
      if (field.value !== input.text) field.value = input.text;
    });
    field.addEventListener("keydown", (event) => {
      event.stopPropagation();
      if ((event as KeyboardEvent).key === "Enter" && !(event as KeyboardEvent).isComposing)
        input.submitted();
    });
    field.addEventListener("blur", () => input.loseFocus());
    this.canvas.parentElement!.append(field);
    // The tap that opened the field is not over yet, and would take the focus back.
    setTimeout(() => field.focus());
    return { close: () => field.remove() };
  }

  private styleOf(input: UIInput): Partial<CSSStyleDeclaration> {
    const { stage, x } = UIRoot.instance;
    const box = this.canvas.getBoundingClientRect();
    const scale = box.width / stage.width;
    const place = input.localToGlobal();
    const left = place.x + x + (stage.width - stage.designWidth) / 2;
    const { size, color, weight } = input.letterStyle;
    return {
      position: "absolute",
      left: `${box.left + left * scale}px`,
      top: `${box.top + place.y * scale}px`,
      width: `${input.width * scale}px`,
      height: `${input.height * scale}px`,
      font: `${weight} ${size * scale}px ${font.family}`,
      color,
      textAlign: input.align,
      background: "none",
      border: "none",
      outline: "none",
      resize: "none",
      padding: "0",
      margin: "0",
      boxSizing: "border-box",
    };
  }
}
