import type { SpineObj } from "#core";
import { tween } from "#engine";
import type { UIObject } from "#uikit";
import { addSkeleton } from "../UI/effectsAndFigures";
import { CELL_SIZE } from "./GroundRenderer";

const SCALE = 0.23;
/** Distances of the figure's feet from the edges or the middle of a cell, in UI units. */
const [ABOVE, ASIDE, FOOT] = [6, 26, 8];

const FALL_SECONDS = 0.12;

/** The side of the cell on which the digger stands. */
export type DigDirection = "above" | "left" | "right" | "below";

export class Digger {
  private figure?: SpineObj;

  constructor(private readonly holder: UIObject) {}

  /** `x` and `y` are the upper left corner of a cell, here and below. */
  stand(x: number, y: number) {
    this.figure ??= this.make();
    this.figure.setScale(SCALE, SCALE);
    this.figure.setPosition(x + CELL_SIZE / 2, -(y + CELL_SIZE - FOOT));
    this.figure.setAnimation(0, "stand", true);
  }

  strike(x: number, y: number, from: DigDirection) {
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

  fall(x: number, y: number) {
    if (!this.figure) return;
    const floor = -(y + CELL_SIZE - FOOT);
    tween(this.figure)
      .to(FALL_SECONDS, { x: x + CELL_SIZE / 2, y: floor }, "quadIn")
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
