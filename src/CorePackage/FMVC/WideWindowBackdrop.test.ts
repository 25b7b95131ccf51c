/*
 * Taps the same spot beside the game area three times: with only a screen open, with a pop-up over
 * it, and after the pop-up has closed. While no veil is visible, the covers at the sides take the
 * tap. An open veil accepts it at any x, which closes the pop-up. `taps` stays empty only if the
 * cart under that spot is never hit.
 */
import { expect, test } from "vitest";
import { LayerDepth } from "../Consts/LayerDepthType";
import { addPackage, advance, component, startScreens } from "./testScreens";
import { View } from "./View";
import { ViewManager } from "./ViewManager";

const taps: string[] = [];

class YardView extends View {
  override _packName = "Sides";
  override _compName = "Yard";
  protected override touchBlockSeconds = 0;
  override _initUI() {
    this.view!.getChild("cart")!.addClickListener(() => taps.push("cart"));
  }
}

class QuestionView extends YardView {
  override _compName = "Question";
  override _rootDepth = LayerDepth.PopWindow;
  override _initUI() {
    this.view!.getChild("ground")!.addClickListener(() => this.closeView());
  }
}

test("a tap beside the game area closes the pop-up, and doesn't hit anything else outside the area", () => {
  const stage = startScreens(1280, 720);
  addPackage("Sides", {
    Yard: component("0001", [{ type: "component", name: "cart", xy: [760, 0], size: [400, 1280] }]),
    Dark: component("0002", [], { role: "veil" }),
    Question: component("0003", [
      { type: "component", src: "Dark", name: "ground", xy: [0, 0], size: [720, 1280] },
    ]),
  });
  ViewManager.register({ YardView, QuestionView });
  // With a game area 720 wide in the middle, 500 right of the centre is x = 860 within it: outside
  // the area, but on the cart, which spans 760 to 1160.
  const tapBeside = () => {
    const x = stage.width / 2 + 500;
    stage.touches.begin(1, x, 600);
    stage.touches.end(1, x, 600);
  };
  const isAsking = () => ViewManager.isOpenView<string>("QuestionView");

  ViewManager.openByName("YardView");
  tapBeside();
  ViewManager.openByName("QuestionView");
  expect(isAsking()).toBe(true);
  tapBeside();
  expect(isAsking()).toBe(false);
  advance(0.1);
  tapBeside();
  expect(taps).toEqual([]);
});
