import type { SpineObj } from "#core";
import type { UIObject } from "#uikit";
import { SpineUtil } from "../Utils/SpineUtil";

/** The upper left corner of what holds a skeleton; designs give such holders no size. */
const ORIGIN = { x: 0, y: 0 };

const effects = new WeakMap<UIObject, SpineObj>();

/** Plays an effect of the interface on a holder, which keeps its skeleton for the next time. `path` has no ending. */
export function playEffect(holder: UIObject, path: string, animation: string, loop = false) {
  const cut = path.lastIndexOf("/");
  const [folder, name] = [path.slice(0, cut), path.slice(cut + 1)];
  let effect = effects.get(holder);
  if (!effect?.isValid) {
    effect = SpineUtil.createSpineObj(holder, ORIGIN, null, folder, name);
    effects.set(holder, effect);
  }
  effect.setAnimation(0, animation, loop);
  return effect;
}

/** Rays that turn and stars that twinkle on the one holder, petals that fall on the other; without end. */
export function celebrate(behind: UIObject, inFront?: UIObject) {
  const loop = (holder: UIObject, animation: string) =>
    SpineUtil.createSpineObj(holder, ORIGIN, animation, "Spine/UI", "gongxihuode_texiao");
  loop(behind, "animation");
  loop(behind, "animation2");
  if (inFront) loop(inFront, "petals");
}
