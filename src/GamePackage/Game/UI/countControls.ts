/*
 * Lets a player change a count with two buttons or by typing. The number itself stays with the
 * caller, reached only through the callbacks.
 */
import { KitEvent, type UIObject } from "#uikit";
import { HoldToRepeat } from "./HoldToRepeat";

/** Seconds until a held button starts to repeat. */
const DELAY = 0.1;

export function bindPlusMinus(
  { btn_add, btn_sub }: Record<"btn_add" | "btn_sub", UIObject>,
  changeBy: (by: number) => void,
) {
  const step = (by: number) => () => {
    changeBy(by);
    return true;
  };
  new HoldToRepeat(btn_add, { step: step(1), delay: DELAY });
  new HoldToRepeat(btn_sub, { step: step(-1), delay: DELAY });
}

/** The invisible text field covers the label. */
export function bindCountInput(
  { txt_input: field, txt_num: label }: Pick<Screens["Research/UseItemView"], "txt_input" | "txt_num">,
  count: { read(): number; write(count: number): void },
) {
  field.setInputEventLister((kind) => {
    label.visible = kind === "end";
    // Editing starts from the current count. Afterwards "12a" gives 12, while 0 or text that
    // doesn't start with a number gives 1.
    if (kind === "begin") field.text = String(count.read());
    else count.write(Number.parseInt(field.text, 10) || 1);
  });
  field.addEventListener(KitEvent.TextChange, () => {
    // A line break ends the input: it is cut out, so that it never stays in the number, and the
    // field gives up the focus.
    if (!field.text.includes("\n")) return;
    field.text = field.text.replaceAll("\n", "");
    field.loseFocus();
  });
}
