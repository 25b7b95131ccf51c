/*
 * Moves and fades objects over time. Each public tween method captures its start and end, then
 * hands run a step function that receives the eased share of the way and writes the result to the
 * target. The returned function stops the tween, and clearTween accepts it even when there is
 * none.
 */
import { type Ease, type EaseName, Node, type Point, tweenValue } from "#engine";
import { UIGraph, type UIObject } from "#uikit";
import { ColorUtil } from "./ColorUtil";

/** A UI object, a node, a skeleton. */
type Target = Point & { isValid?: boolean };

interface Options {
  /** Seconds. */
  time: number;
  ease?: Ease | EaseName;
  onComplete?(): void;
}

interface MoveOptions extends Options, Partial<Point> {
  onUpdate?(x: number, y: number): void;
}

/** Doesn't call `onComplete`. */
type Stop = () => void;

/** If its target is destroyed, a tween still calls `onComplete` at its end. */
export class TweenUtil {
  static to(target: Target, options: MoveOptions): Stop {
    // Overrides any start or end that the passed object carries, so the move begins where the
    // target is now and ends at x and y.
    return TweenUtil.moveTo(target, { ...options, from: undefined, to: undefined });
  }

  static moveTo(target: Target, options: MoveOptions & { from?: Point; to?: Point }): Stop {
    // Read once, when the tween is created: later steps count from here and overwrite whatever
    // else moves the target meanwhile.
    const { x, y } = options.from ?? target;
    // A coordinate that isn't given keeps its start value, so passing x alone moves sideways only.
    const end = options.to ?? { x: options.x ?? x, y: options.y ?? y };
    return run(options, (share) => {
      // Compared with false because the flag is optional: a target without it still moves.
      if (target.isValid === false) return;
      target.x = x + (end.x - x) * share;
      target.y = y + (end.y - y) * share;
      options.onUpdate?.(target.x, target.y);
    });
  }

  /** From 0 (transparent) to 1. For a plain shape only the fill fades. @published */
  static alphaTo(
    target: UIObject | Node,
    options: Options & { from: number; to: number; onUpdate?(): void },
  ): Stop {
    return run(options, (share) => {
      if (!target.isValid) return;
      const alpha = options.from + (options.to - options.from) * share;
      // The scales differ: a fill's alpha and a node's opacity go up to 255, the alpha of other UI
      // objects up to 1.
      if (target instanceof UIGraph) target.color = withAlpha(target.color, alpha);
      else if (target instanceof Node) target.opacity = 255 * alpha;
      else target.alpha = alpha;
      options.onUpdate?.();
    });
  }

  /** @published */
  static clearTween(stop?: Stop | null) {
    stop?.();
  }
}

function run({ time, ease = "quadOut", onComplete }: Options, onStep: (share: number) => void): Stop {
  // One share from 0 to 1 drives x and y together, so they stay in step under any easing.
  return tweenValue(0, 1, time, { onStep, onEnd: onComplete, ease });
}

function withAlpha(color: string, alpha: number) {
  // Reads just the six digits after the "#", so the alpha that the previous step appended is
  // replaced, not multiplied. "#102030" gives 16, 32 and 48.
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
  return ColorUtil.newColor(red, green, blue, 255 * alpha);
}
