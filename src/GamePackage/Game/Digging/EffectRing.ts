import type { SpineObj } from "#core";
import type { UIObject } from "#uikit";
import { SpineUtil } from "../Utils/SpineUtil";

/** As many as a bomb sets off at once. */
const SIZE = 14;

/** Plays effects of one skeleton, several at a time; the oldest gives way. */
export class EffectRing {
  private readonly effects: SpineObj[] = [];
  private next = 0;

  constructor(
    private readonly holder: UIObject,
    private readonly name: string,
  ) {}

  /** `x` and `y` count from the holder's upper left corner, y down. */
  play(animation: string, x: number, y: number) {
    const place = this.next++ % SIZE;
    this.effects[place] ??= SpineUtil.createSpineObj(this.holder, { x, y }, null, "Spine/UI", this.name);
    this.effects[place].setPosition(x, -y);
    this.effects[place].setAnimation(0, animation, false);
  }
}
