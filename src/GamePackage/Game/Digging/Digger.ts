import type { SpineObj } from "#core";
import { tween } from "#engine";
import type { UIObject } from "#uikit";
import { addSkeleton } from "../UI/effectsAndFigures";
import { CELL_SIZE } from "./GroundRenderer";

const SCALE = 0.23;
/** Distances of the digger's figure from the edges of the cell that is dug, in UI units. */
const [ABOVE, ASIDE, FOOT] = [6, 26, 8];

/** Seconds that the digger takes to fall into a dug cell. */
const FALL = 0.12;

/** The side of a cell on which the digger stands to dig it. */
export type DigDirection = "above" | "left" | "right" | "below";

/** The small character with the pickaxe. It moves to where the player digs. */
export class Digger {
  private figure?: SpineObj;

  constructor(private readonly holder: UIObject) {}

  /** Places the digger in a dug cell. */
  stand(x: number, y: number) {
    this.figure ??= this.make();
    this.figure.setScale(SCALE, SCALE);
    this.figure.setPosition(x + CELL_SIZE / 2, -(y + CELL_SIZE - FOOT));
    this.figure.setAnimation(0, "stand", true);
  }

  /** Plays a blow of the digger at a cell. `x` and `y` are the cell's upper left corner. */
  strike(x: number, y: number, from: DigDirection) {
    // In the leftmost column, the digger's figure only has room on the right side of the cell.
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

  /** Lets the digger fall into the cell that was dug. */
  fall(x: number, y: number) {
    if (!this.figure) return;
    const floor = -(y + CELL_SIZE - FOOT);
    tween(this.figure)
      .to(FALL, { x: x + CELL_SIZE / 2, y: floor }, "quadIn")
      .start();
  }

  private make() {
    const figure = addSkeleton(this.holder, "Spine/role/wakuangxiaoren");
    figure.setCompleteListener((animation) => {
      if (animation === "attack") figure.setAnimation(0, "stand", true);
    });
    return figure;
  }
}
