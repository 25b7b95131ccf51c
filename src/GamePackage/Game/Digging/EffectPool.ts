import type { SpineObj } from "#core";
import type { UIObject } from "#uikit";
import { SpineUtil } from "../Utils/SpineUtil";

/** Plays effects of one skeleton at several places at once. Finished ones are reused. */
export class EffectPool {
  private readonly idle: SpineObj[] = [];

  constructor(
    private readonly holder: UIObject,
    private readonly name: string,
  ) {}

  /** Plays an effect. `x` and `y` are relative to the holder's upper left corner, with y downwards. */
  play(animation: string, x: number, y: number) {
    const effect = this.idle.pop() ?? this.make();
    effect.setPosition(x, -y);
    effect.setAnimation(0, animation, false);
  }

  private make() {
    const effect = SpineUtil.createSpineObj(this.holder, { x: 0, y: 0 }, null, "Spine/UI", this.name);
    effect.setCompleteListener(() => this.idle.push(effect));
    return effect;
  }
}
