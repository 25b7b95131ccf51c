/*
 * Collects the skeletons directly below a watched node when that node is about to be destroyed,
 * and hands them out again by path. `watch` hooks into the node, `put` stores what the capacity
 * allows, and `take` removes a skeleton from the store before returning it.
 */
import { SpineObj } from "#core";
import { type Node, published } from "#engine";

/**
 * Written in lower case, because paths are lowered before the lookup.
 */
const FREQUENT_PATHS = new Set([
  "spine/ui/shouchong_texiao",
  "spine/ui/gq_texiao",
  "spine/7p_tongrong_texiao",
  "spine/role/jianke",
]);
const MAX_POOLED = 30;

/** Keeps some skeletons of closed screens for reuse. */
export class SpinePool {
  private static readonly idle = new Map<string, SpineObj[]>();
  private static readonly watched = new WeakSet<Node>();

  static take(path: string): SpineObj | undefined {
    if (published("LoadingConfig")?.isCloseCache()) return undefined;
    const spines = SpinePool.idle.get(path.toLowerCase()) ?? [];
    for (let spine = spines.shift(); spine; spine = spines.shift()) {
      // Skipped skeletons also leave the pool, since `shift` has already removed them.
      if (!spine.isValid || spine.parent) continue; // Destroyed, or still used by other code.
      spine.reset();
      return spine;
    }
    return undefined;
  }

  static watch(holder: Node) {
    if (SpinePool.watched.has(holder)) return;
    SpinePool.watched.add(holder);
    const before = holder.onPreDestroy;
    holder.onPreDestroy = () => {
      before?.call(holder);
      // Iterates over a copy, because `put` takes children away from the holder during the loop.
      for (const child of [...holder.children]) if (child instanceof SpineObj) SpinePool.put(child);
    };
  }

  private static put(spine: SpineObj) {
    const path = spine.getSpinePath().toLowerCase();
    const spines = SpinePool.idle.get(path) ?? [];
    // Beyond the capacity, the skeleton simply stays with its holder.
    if (spines.length >= capacityOf(path)) return;
    spine.removeFromParent();
    SpinePool.idle.set(path, [...spines, spine]);
  }

  static clear() {
    for (const spine of [...SpinePool.idle.values()].flat()) spine.release();
    SpinePool.idle.clear();
  }
}

/**
 * The limit holds for each path, not for the whole pool. With 0, nothing is kept.
 */
function capacityOf(path: string) {
  const config = published("LoadingConfig");
  if (config?.isCloseCache()) return 0;
  if (FREQUENT_PATHS.has(path)) return MAX_POOLED;
  return config?.isWxMiniGame() ? 1 : 0;
}
