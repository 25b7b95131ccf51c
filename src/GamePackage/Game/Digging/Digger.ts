import type { SpineObj } from "#core";
import { tween } from "#engine";
import type { UIObject } from "#uikit";
import { SpineUtil } from "../Utils/SpineUtil";
import { CELL_SIZE } from "./GroundRenderer";

const SCALE = 0.23;
/** How far from the edge of the cell that is dug. */
const [ABOVE, ASIDE, FOOT] = [6, 26, 8];

/** Seconds. */
const FALL = 0.12;

/** From where a cell is dug. */
export type DigDirection = "above" | "left" | "right" | "below";

/** The small figure with the pickaxe. It is where the finger is. */
export class Digger {
  private figure?: SpineObj;

  constructor(private readonly holder: UIObject) {}

  /** Stands in a dug cell. */
  stand(x: number, y: number) {
    this.figure ??= this.make();
    this.figure.setScale(SCALE, SCALE);
    this.figure.setPosition(x + CELL_SIZE / 2, -(y + CELL_SIZE - FOOT));
    this.figure.setAnimation(0, "stand", true);
  }

  /** `x` and `y` are the upper left corner of the cell that is dug. */
  strike(x: number, y: number, from: DigDirection) {
    // Over the left column there is room only on the right.
    const looksLeft = from === "right" || (x === 0 && from !== "left");
    const besideMiddle = x + CELL_SIZE / 2 + (looksLeft ? ASIDE : -ASIDE);
    const feet = {
      above: { x: besideMiddle, y: y + ABOVE },
      left: { x: x - ASIDE, y: y + CELL_SIZE - FOOT },
      right: { x: x + CELL_SIZE + ASIDE, y: y + CELL_SIZE - FOOT },
      below: { x: besideMiddle, y: y + 2 * CELL_SIZE - FOOT },
    }[from];
    this.figure ??= this.make();
    this.figure.setPosition(feet.x, -feet.y);
    this.figure.setScale(looksLeft ? -SCALE : SCALE, SCALE);
    this.figure.setAnimation(0, "attack", false);
  }

  /** The cell has given way: down into it. */
  fall(x: number, y: number) {
    if (!this.figure) return;
    const floor = -(y + CELL_SIZE - FOOT);
    tween(this.figure)
      .to(FALL, { x: x + CELL_SIZE / 2, y: floor }, "quadIn")
      .start();
  }

  private make() {
    const figure = SpineUtil.createSpineObj(
      this.holder,
      { x: 0, y: 0 },
      null,
      "Spine/role",
      "wakuangxiaoren",
    );
    figure.setCompleteListener((animation) => {
      if (animation === "attack") figure.setAnimation(0, "stand", true);
    });
    return figure;
  }
}
