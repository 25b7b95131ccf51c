import type { SpineObj } from "#core";
import { later, type Point } from "#engine";
import type { UIObject } from "#uikit";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { type SpineDepth, type SpineHolder, SpineUtil } from "../Utils/SpineUtil";

interface SkeletonOptions {
  animation?: string;
  loops?: boolean;
  /** From the holder's upper left corner, or from its middle with `isCentered`; y points up. */
  at?: Point;
  isCentered?: boolean;
  /** A negative scale makes a figure face left. */
  scale?: number;
  order?: SpineDepth;
}

/** `path` has no file extension. */
export function addSkeleton(
  holder: SpineHolder | undefined,
  path: string,
  { animation = "", loops, at = { x: 0, y: 0 }, isCentered, scale = 1, order }: SkeletonOptions = {},
) {
  const cut = path.lastIndexOf("/");
  const [folder, name] = [path.slice(0, cut), path.slice(cut + 1)];
  const skeleton = SpineUtil.createSpineObj(
    holder,
    at,
    animation,
    folder,
    name,
    name,
    loops,
    isCentered,
    order,
  );
  skeleton.setScale(scale, Math.abs(scale));
  return skeleton;
}

/** Milliseconds. */
const EFFECT_PAUSE = 200;

const effects = new WeakMap<UIObject, SpineObj>();

/** The skeleton stays there for the next time, which must have the same `path`. */
export function playEffect(holder: UIObject, path: string, animation: string, loop = false) {
  let effect = effects.get(holder);
  if (!effect?.isValid) {
    effect = addSkeleton(holder, path);
    effects.set(holder, effect);
  }
  effect.setAnimation(0, animation, loop);
  return effect;
}

export function throttleEffect(show: () => void) {
  let last = Number.NEGATIVE_INFINITY;
  return () => {
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    if (now - last < EFFECT_PAUSE) return;
    last = now;
    show();
  };
}

export const playLevelUpGlow = (holder: UIObject) => playEffect(holder, "Spine/UI/juese_shengji", "sj_up");

export function flashQuality(holder: UIObject, quality: number) {
  holder.visible = quality > 1;
  if (quality > 1) playEffect(holder, "Spine/UI/kuang_texiao", `g${quality - 1}`);
}

/** Rays and stars behind, falling petals in front, in an endless loop. */
export function playCelebration(behind: UIObject, inFront?: UIObject) {
  // One after the other, so that they don't slow down the frames in which the screen is built and first drawn.
  const loop = (holder: UIObject, animation: string, delay: number) =>
    later(delay, () => {
      if (holder.isValid) addSkeleton(holder, "Spine/UI/gongxihuode_texiao", { animation });
    });
  loop(behind, "animation", 0.1);
  loop(behind, "animation2", 0.2);
  if (inFront) loop(inFront, "petals", 0.3);
}

const figures = new WeakMap<UIObject, { path: string; figure: SpineObj }>();

export function setFigure(holder: UIObject, path: string | undefined) {
  const shown = figures.get(holder);
  if (shown?.path === path) return shown?.figure;
  shown?.figure.destroy();
  figures.delete(holder);
  if (!path) return undefined;
  const figure = addSkeleton(holder, path);
  figures.set(holder, { path, figure });
  return figure;
}

export function showFigure(holder: UIObject, path: string | undefined, scale: number, animation = "stand") {
  const figure = setFigure(holder, path);
  figure?.setScale(scale, Math.abs(scale));
  if (figure?.getAniName() !== animation) figure?.setAnimation(0, animation, true);
  return figure;
}
