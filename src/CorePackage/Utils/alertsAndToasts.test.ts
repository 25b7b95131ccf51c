/*
 * Opens real alerts and toasts on a small fake UI package and checks what a player would see.
 * `beforeAll` registers the package and the texts once; the tests then open views, send clicks or
 * events, and move time on with `advance` instead of waiting. Views and toasts are static state,
 * so `afterEach` must clear both.
 */
import { afterEach, beforeAll, expect, test } from "vitest";
import type { ChildData } from "#uikit";
import type { AlerSystView } from "../Extends/AlerSystView";
import { RollTipsView } from "../Extends/RollTipsView";
import { Dispatcher } from "../FMVC/Dispatcher";
import { addPackage, advance, component, startScreens, text } from "../FMVC/testScreens";
import { ViewManager } from "../FMVC/ViewManager";
import { AlertUtil } from "./AlertUtil";
import { RollTipsUtil } from "./RollTipsUtil";
import { StringUtil } from "./StringUtil";

/**
 * Places another component of the package, named by `src`, as a child. `more` overrides the
 * default position and size.
 */
const part = (name: string, src: string, more: Partial<ChildData> = {}): ChildData => ({
  type: "component",
  name,
  src,
  xy: [0, 0],
  size: [200, 64],
  ...more,
});

beforeAll(() => {
  startScreens();
  StringUtil.Desc = { common_tips: "Notice" } as Texts;
  addPackage("UIPublic_Window", {
    Button: component("0001", [text("title")], { role: "button", size: [200, 64] }),
    Check: component("0002", [], {
      role: "button",
      size: [200, 64],
      button: { mode: "check" },
      controllers: [{ name: "button", pages: ["up", "selected"] }],
    }),
    Frame: component("0003", [text("title"), part("closeButton", "Button")], {
      role: "label",
      size: [638, 344],
      controllers: [{ name: "c3", pages: ["close", "plain"] }],
    }),
    AlertView: component("0004", [
      part("closeButton", "Button"),
      part("frame", "Frame", { xy: [41, 468], size: [638, 344] }),
      text("label"),
      text("text_left"),
      part("checkBox", "Check"),
      ...["okBtn", "yesBtn", "noBtn"].map((name) =>
        part(name, "Button", {
          xy: [260, 728],
          visible: false,
          relations: [{ target: "frame", sides: ["bottom-bottom"] }],
        }),
      ),
    ]),
    RollTipsView: component("0005", [text("title")]),
  });
  addPackage("UIPublic", {});
  addPackage("Window2", {});
  addPackage("common", {});
});
afterEach(() => {
  ViewManager.clear();
  // `RollTipsUtil` keeps its own list of toasts; entries left there would count towards the
  // maximum in the next test.
  RollTipsUtil.closeAll();
});

const show = (alert: Parameters<typeof AlertUtil.show>[0]) => AlertUtil.show(alert)[0] as AlerSystView;
/**
 * Sorted, so that the order of the parts in the package doesn't matter.
 */
const shown = ({ ui }: AlerSystView) =>
  Object.entries(ui)
    .filter(([, part]) => part.visible)
    .map(([name]) => name)
    .sort();

test("an alert from a text has one button, and a tap beside it closes it", () => {
  const alert = show("Saved");
  expect(shown(alert)).toEqual(["closeButton", "frame", "label", "okBtn"]);
  expect([alert.ui.frame.text, alert.ui.label.text]).toEqual(["Notice", "Saved"]);
  alert.ui.closeButton.dispatchEvent("uikit_click");
  expect(AlertUtil.isShowView()).toBe(false);
});

test("the answer's callback gets the state of the checkbox, and the alert is closed then", () => {
  const calls: unknown[] = [];
  const alert = show({
    text: "Sell it?",
    type: "yes_no",
    yesText: "Sell",
    check: true,
    lock: true,
    onYes: (isTicked) => calls.push("yes", isTicked),
    // Records whether an alert is still open at this moment; false proves that it is closed before
    // `onClose` runs.
    onClose: () => calls.push("closed", AlertUtil.isShowView()),
  });
  expect(shown(alert)).toEqual(["checkBox", "closeButton", "frame", "label", "noBtn", "yesBtn"]);
  // With `lock`, neither a tap beside the alert nor closing the top view may end it. Only an
  // answer does.
  alert.ui.closeButton.dispatchEvent("uikit_click");
  ViewManager.closeTopView();
  expect(AlertUtil.isShowView()).toBe(true);
  alert.ui.checkBox.selected = true;
  alert.ui.yesBtn.dispatchEvent("uikit_click");
  expect([alert.ui.yesBtn.text, calls]).toEqual(["Sell", ["yes", true, "closed", false]]);
});

test("only one alert with the same id can be open, however the last one was closed", () => {
  const first = show({ text: "first", id: 5 });
  expect(show({ text: "second", id: 5 })).toBe(first);
  // Closes the alert without `AlertUtil`, after which its id must be free again: the next alert
  // shows its own text.
  ViewManager.closeAll();
  const next = show({ text: "third", id: 5 });
  expect(next.ui.label.text).toBe("third");
  Dispatcher.dispatchEvent("battle_end");
  expect(AlertUtil.isShowView()).toBe(false);
});

test("a long text makes the frame higher, and stays between title and buttons", () => {
  const { frame, text_left, okBtn } = show({ text: Array(12).fill("line").join("\n"), align: "left" }).ui;
  expect(frame.height).toBeGreaterThan(344);
  expect(frame.y + frame.height / 2).toBe(640);
  // The text starts 16 below the frame's upper 48 units and must end 16 above the buttons.
  const above = text_left.top - frame.y - 48;
  const below = okBtn.y - text_left.top - text_left.height;
  expect([above, below]).toEqual([16, 16]);
});

/**
 * Toasts move up to negative heights, so the sign is turned: the newest ends at 70 and each older
 * one 70 higher.
 */
const tips = () =>
  ViewManager.viewsOf(RollTipsView).map(({ ui, view }) => [ui.title.text, Math.round(-view!.y)]);

test("at most five toasts are visible, one above the other, and each disappears after its time", () => {
  // The empty text and 0 are ignored. Of the six others, the last one pushes out "1", the oldest.
  for (const text of ["", 0, 1, 2, 3, 4, 5, 6]) {
    RollTipsUtil.show(text);
    advance(0.05);
  }
  advance(1);
  expect(tips()).toEqual([
    ["2", 350],
    ["3", 280],
    ["4", 210],
    ["5", 140],
    ["6", 70],
  ]);
  // The newest toast lasts 0.5 + 1 + 1 = 2.5 seconds. This check comes 2.55 seconds after it was
  // shown; the older ones have ended before.
  advance(1.5);
  expect(tips()).toEqual([]);
});

test("a toast rises, stays and fades, and a new one extends its time a little", () => {
  RollTipsUtil.show("alone");
  advance(0.5);
  expect(tips()).toEqual([["alone", 70]]);
  // Now at 2.4 of its 2.5 seconds, so it is almost transparent but still open. The next step
  // reaches 2.6.
  advance(1.9);
  expect(tips()).toHaveLength(1);
  advance(0.2);
  expect(tips()).toEqual([]);

  RollTipsUtil.show("first");
  advance(1);
  RollTipsUtil.show("second");
  // "first" would have ended at 2.5 seconds. Being pushed up at 1 gave it another second and a
  // fade, until 3, so it is still there at 2.8. "second" lasts until 3.5.
  advance(1.8);
  expect(tips()).toEqual([
    ["first", 140],
    ["second", 70],
  ]);
  advance(1);
  expect(tips()).toEqual([]);
});
