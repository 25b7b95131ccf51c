import { Graphics } from "pixi.js";
import { Label, Node, TouchEvent } from "#engine";
import { firstWords } from "./firstWords";
import { retryNow } from "./persist";

const [WIDTH, HEIGHT] = [600, 270];
const [BUTTON_WIDTH, BUTTON_HEIGHT] = [240, 72];
const INK = "#2A1A1C";

/** Tells that the network fails, and lets players try again at once. No design is there yet, so it is drawn here. */
export class RetryPanel extends Node {
  constructor() {
    super("retry");
    const words = firstWords();
    this.addContent(
      box(WIDTH, HEIGHT, 24).fill({ color: "#15212B", alpha: 0.92 }).stroke({ color: "#CC8F42", width: 2 }),
    );
    this.write(words.trouble, 82, 34, "#FFE19A");
    this.write(words.advice, 22, 24, "#FFF3D9");
    const button = this.addChild(new Node("button"));
    button.setPosition(0, -68);
    button.setSize(BUTTON_WIDTH, BUTTON_HEIGHT);
    button.hitSelf = (x, y) => button.contains(x, y);
    button.on(TouchEvent.Click, retryNow);
    button.addContent(box(BUTTON_WIDTH, BUTTON_HEIGHT, 18).fill("#D5452D").stroke({ color: INK, width: 3 }));
    this.write(words.retry, -68, 30, "#FFF3D9");
  }

  private write(text: string, y: number, size: number, color: string) {
    const label = this.addChild(new Label());
    label.touchable = false;
    label.setText(text, { size, color, stroke: [INK, 5] });
    label.setPosition(0, y);
  }
}

function box(width: number, height: number, radius: number) {
  return new Graphics().roundRect(-width / 2, -height / 2, width, height, radius);
}
