/*
 * Plays one-shot animations of one skeleton, reusing an effect that has finished or making another
 * if none is idle.
 */
import type { SpineObj } from "#core";
import type { UIObject } from "#uikit";
import { addSkeleton } from "../UI/effectsAndFigures";

export class EffectPool {
  private readonly idle: SpineObj[] = [];

  constructor(
    private readonly holder: UIObject,
    private readonly name: string,
  ) {}

  /** Relative to the holder's upper left corner, with y downwards. */
  play(animation: string, x: number, y: number) {
    const effect = this.idle.pop() ?? this.make();
    effect.setPosition(x, -y);
    effect.setAnimation(0, animation, false);
  }

  private make() {
    const effect = addSkeleton(this.holder, `Spine/UI/${this.name}`);
    // Only finished effects return to the list, so overlapping plays never cut each other off.
    effect.setCompleteListener(() => this.idle.push(effect));
    return effect;
  }
}
