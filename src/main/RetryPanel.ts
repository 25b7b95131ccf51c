/*
 * Draws a panel of 600 by 270 with a title, a line of advice and a retry button. The constructor
 * builds everything once from nested boxes and labels, each placed around the centre of its node.
 * A click goes two ways: `allowRestarts` sets the saved count of restarts back to 0, and
 * `retryNow` ends the pauses of `retryWithBackoff`, so that waiting attempts run at once.
 */
import { Label, Node, RoundedBox, TouchEvent } from "#engine";
import { allowRestarts } from "./importCode";
import { retryNow } from "./retryWithBackoff";
import { startupTexts } from "./startupTexts";

const [WIDTH, HEIGHT] = [600, 270];
const [BUTTON_WIDTH, BUTTON_HEIGHT] = [240, 72];
const INK = "#2A1A1C";
const BRONZE = "#CC8F42";
const NIGHT = "#15212B";
/** Upper edge, face and lower edge of the button. */
const CINNABAR = { light: "#F27A50", middle: "#D5452D", lip: "#84201A" };
const LIP = 6;
const PRESSED_SCALE = 0.94;

/** Tells players that the network fails. Drawn by code, because no UI package is loaded yet. */
export class RetryPanel extends Node {
  constructor() {
    super("retry");
    const texts = startupTexts();
    addBox(this, WIDTH, HEIGHT, 24, INK);
    // Widths of 600, 594 and 590 leave a dark rim of 3 and a bronze one of 2. The radii shrink by
    // the same 3 and 2, so the rims stay even around the corners.
    addBox(this, WIDTH - 6, HEIGHT - 6, 21, BRONZE);
    addBox(this, WIDTH - 10, HEIGHT - 10, 19, NIGHT);
    this.write(texts.trouble, 82, 34, "#FFE19A");
    this.write(texts.advice, 22, 24, "#FFF3D9");
    const button = this.addChild(new Node("button"));
    button.setPosition(0, -68);
    button.setSize(BUTTON_WIDTH, BUTTON_HEIGHT);
    button.hitSelf = (x, y) => button.contains(x, y);
    button.on(TouchEvent.Click, allowRestarts);
    button.on(TouchEvent.Click, retryNow);
    button.on(TouchEvent.Start, () => (button.scale = PRESSED_SCALE));
    // A cancelled touch must restore the size too, or the button would stay at 0.94.
    for (const event of [TouchEvent.End, TouchEvent.Cancel]) button.on(event, () => (button.scale = 1));
    // The box is 78 high and moved down by 3, so it spans -36 to 42: level with the button's top,
    // and 6 beyond its bottom.
    addBox(button, BUTTON_WIDTH, BUTTON_HEIGHT + LIP, 18, INK, -LIP / 2);
    addBox(button, BUTTON_WIDTH - 6, BUTTON_HEIGHT - 6 + LIP, 15, CINNABAR.lip, -LIP / 2);
    addBox(button, BUTTON_WIDTH - 6, BUTTON_HEIGHT - 6, 15, CINNABAR.light);
    // Spans -29 to 33 on a light box from -33 to 33, which leaves a light strip of 4 at the top.
    addBox(button, BUTTON_WIDTH - 6, BUTTON_HEIGHT - 10, 15, CINNABAR.middle, -2);
    this.write(texts.retry, 0, 30, "#FFF3D9", button);
  }

  private write(text: string, y: number, size: number, color: string, on: Node = this) {
    const label = on.addChild(new Label());
    // A tap on the button's word should reach the button.
    label.touchable = false;
    label.setText(text, { size, color, stroke: [INK, 5] });
    label.setPosition(0, y);
  }
}

/**
 * A negative `above` moves the box down.
 */
function addBox(node: Node, width: number, height: number, radius: number, fill: string, above = 0) {
  const box = new RoundedBox();
  box.draw(width, height, radius, fill);
  box.position.set(-width / 2, -height / 2 - above);
  node.addContent(box);
}
