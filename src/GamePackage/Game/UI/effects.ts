import type { SpineObj } from "#core";
import { later } from "#engine";
import type { UIObject } from "#uikit";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { SpineUtil } from "../Utils/SpineUtil";

/** The upper left corner of what holds a skeleton; designs give such holders no size. */
const ORIGIN = { x: 0, y: 0 };

/** Milliseconds between two effects of a row of purchases. */
const EFFECT_PAUSE = 200;

const effects = new WeakMap<UIObject, SpineObj>();

/** Plays an effect of the interface on a holder, which keeps its skeleton for the next time. `path` has no ending. */
export function playEffect(holder: UIObject, path: string, animation: string, loop = false) {
  let effect = effects.get(holder);
  if (!effect?.isValid) {
    effect = SpineUtil.createSpineObj(holder, ORIGIN, null, ...splitPath(path));
    effects.set(holder, effect);
  }
  effect.setAnimation(0, animation, loop);
  return effect;
}

/** An effect that is left out when it has just been shown. */
export function throttleEffect(show: () => void) {
  let last = Number.NEGATIVE_INFINITY;
  return () => {
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    if (now - last < EFFECT_PAUSE) return;
    last = now;
    show();
  };
}

/** The light that rises around what has gained a level. */
export const playLevelUpGlow = (holder: UIObject) => playEffect(holder, "Spine/UI/juese_shengji", "sj_up");

/** A flash around a cell in the colour of its quality; the lowest has none. */
export function flashQuality(holder: UIObject, quality: number) {
  holder.visible = quality > 1;
  if (quality > 1) playEffect(holder, "Spine/UI/kuang_texiao", `g${quality - 1}`);
}

/** Rays that turn and stars that twinkle on the one holder, petals that fall on the other; without end. */
export function playCelebration(behind: UIObject, inFront?: UIObject) {
  // One after the other, once the frames that build and first draw the screen are over.
  const loop = (holder: UIObject, animation: string, delay: number) =>
    later(delay, () => {
      if (holder.isValid)
        SpineUtil.createSpineObj(holder, ORIGIN, animation, "Spine/UI", "gongxihuode_texiao");
    });
  loop(behind, "animation", 0.1);
  loop(behind, "animation2", 0.2);
  if (inFront) loop(inFront, "petals", 0.3);
}

const figures = new WeakMap<UIObject, { path: string; figure: SpineObj }>();

/** The skeleton on a holder. It stays for as long as it is the same, else another takes its place; none empties it. */
export function setFigure(holder: UIObject, path: string | undefined) {
  const shown = figures.get(holder);
  if (shown?.path === path) return shown?.figure;
  shown?.figure.destroy();
  figures.delete(holder);
  if (!path) return undefined;
  const figure = SpineUtil.createSpineObj(holder, ORIGIN, null, ...splitPath(path));
  figures.set(holder, { path, figure });
  return figure;
}

/** Lets a figure stand on a holder. Below 0 the scale makes it look left. */
export function showFigure(holder: UIObject, path: string | undefined, scale: number, animation = "stand") {
  const figure = setFigure(holder, path);
  figure?.setScale(scale, Math.abs(scale));
  if (figure?.getAniName() !== animation) figure?.setAnimation(0, animation, true);
  return figure;
}

function splitPath(path: string): [folder: string, name: string] {
  const cut = path.lastIndexOf("/");
  return [path.slice(0, cut), path.slice(cut + 1)];
}
