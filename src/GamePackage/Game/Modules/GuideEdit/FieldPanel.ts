/*
 * Moves a guide record between its stored form and the text inputs of the editor's panel. `fill`
 * turns a record into text, and `readInto` turns the text back into values and writes them into a
 * record that the caller passes. The panel keeps no record itself, so nothing changes in the guide
 * until `readInto` is called.
 */
import { DynamicConfigData, RollTips } from "#game";
import type { Part } from "#uikit";
import { type GuideRecord, parseList } from "../Guide/guideTableTypes";

const AS_TYPED = ["view", "node", "pointNode"] as const;
const KINDS = ["nodeType", "pointType"] as const;
/** Stored as null if the input is empty; `NUMBERS` also if it is 0. */
const TEXTS = [
  "desc",
  "text",
  "textRect",
  "eventNode",
  "checkNext",
  "listParam",
  "func",
  "openView",
  "funcDesc",
  "funcType",
  "soundSrc",
  "directNode",
] as const;
const NUMBERS = ["waitView", "waitNode", "delay", "onceTime", "isWeak", "lockTime", "reportId"] as const;

type Field =
  | (typeof AS_TYPED | typeof KINDS | typeof TEXTS | typeof NUMBERS)[number]
  | ("step" | "index" | "ed" | "level" | "tounchDelegate" | "winRect");

export class FieldPanel {
  constructor(readonly view: Part<"GuideEdit/FieldPanel">) {
    const { descAuto135, descAuto136, descAuto137, descAuto138 } = DynamicConfigData.Desc;
    view.ui.$winRectType.setItems([descAuto135, descAuto136, descAuto137, descAuto138], ["1", "2", "3", "4"]);
    view.ui.btn_close.addClickListener(() => this.hide());
    view.draggable = true;
  }

  get(field: Field) {
    return this.view.ui[`$${field}`].ui.input.text;
  }

  /**
   * Null and undefined empty the input, while 0 is shown as "0".
   */
  set(field: Field, value?: string | number | null) {
    this.view.ui[`$${field}`].ui.input.text = String(value ?? "");
  }

  show(mode: "editing" | "adding", step: number, index: number) {
    this.view.visible = true;
    this.view.setPages({ c1: mode });
    this.set("step", step);
    this.set("index", index);
  }

  hide() {
    this.view.visible = false;
  }

  fill(record: GuideRecord) {
    // The first value goes to the selection and the rest to the input: "1,0,0,1,1" becomes "1" and
    // "0,0,1,1". `readInto` joins them again.
    const [holeKind, ...shares] = parseList(record.winRect);
    for (const field of [...AS_TYPED, ...KINDS, ...TEXTS, ...NUMBERS]) this.set(field, record[field]);
    this.set("ed", record.ed ?? 0);
    this.set("level", record.level ?? 1);
    this.set("tounchDelegate", record.noclick ? "0" : record.tounchDelegate);
    this.set("winRect", shares.join(","));
    this.view.ui.$winRectType.value = holeKind ?? "1";
    this.view.ui.title.text = "-";
  }

  /**
   * Returns false before it has changed anything if a text lacks the size of its speech bubble.
   * Otherwise it overwrites the record in place.
   */
  readInto(record: GuideRecord) {
    if (this.get("text") && !this.get("textRect")) {
      RollTips.show("textRect == null ");
      return false;
    }
    for (const field of AS_TYPED) record[field] = this.get(field);
    for (const field of KINDS) record[field] = Number(this.get(field));
    for (const field of TEXTS) record[field] = this.get(field) || null;
    // Text that isn't a number gives NaN, which is stored as null too.
    for (const field of NUMBERS) record[field] = Number(this.get(field)) || null;
    if (!record.text) record.textRect = null;
    record.ed = this.get("ed") === "1" ? 1 : null;
    // The default replaces only an empty input: "0" is a non-empty string, so it stays 0.
    record.level = Number(this.get("level") || 1);
    record.winRect = `${this.view.ui.$winRectType.value},${this.get("winRect")}`;
    // "0" is kept as `noclick`, and `fill` turns it back into "0".
    record.noclick = this.get("tounchDelegate") === "0" || null;
    if (!record.noclick) record.tounchDelegate = this.get("tounchDelegate") || null;
    return true;
  }
}
