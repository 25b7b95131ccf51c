/*
 * Keeps unused skeletons so that they can be handed out again. A pool remembers the name under
 * which it created each one; getObject looks for a waiting skeleton of that name before creating
 * another, and returnObject takes it back. PoolManager creates the named pools at the first
 * request and shares them. Removing a pool clears it and forgets it, so the next request makes a
 * new pool, while the old one destroys what is still returned to it.
 */
import type { SpineObj } from "#core";
import { type PoolDescription, SinglePool } from "./SinglePool";
import { SpineManager } from "./SpineManager";

/** Unused skeletons. When there are too many, the one returned first is destroyed. */
export class SkeletonPool {
  /**
   * Weak, so that skeletons that are never returned can be garbage collected. An entry also shows
   * that this pool created the skeleton.
   */
  private readonly names = new WeakMap<SpineObj, string>();
  private idle: SpineObj[] = [];
  private isCleared = false;

  constructor(
    private readonly limit: number,
    private readonly folder = "",
  ) {}

  get size() {
    return this.idle.length;
  }

  getObject(name: string): SpineObj {
    const waiting = this.idle.find((spine) => this.names.get(spine) === name);
    if (waiting) {
      this.idle = this.idle.filter((spine) => spine !== waiting);
      waiting.reset();
      return waiting;
    }
    const spine = SpineManager.createByPath(this.folder, name, name, undefined, undefined, false);
    this.names.set(spine, name);
    return spine;
  }

  /** @published */
  returnObject(spine: SpineObj) {
    // Refuses destroyed skeletons, those of other pools and those already waiting.
    if (!spine.isValid || !this.names.has(spine) || this.idle.includes(spine)) return;
    if (this.isCleared) return spine.destroy();
    spine.removeFromParent();
    this.idle.push(spine);
    if (this.idle.length > this.limit) this.idle.shift()?.destroy();
  }

  clearPool() {
    this.isCleared = true;
    for (const spine of this.idle.splice(0)) spine.destroy();
  }
}

const makers: Record<string, () => SkeletonPool> = {
  HeroSpine: () => new SkeletonPool(20),
  LiHuiSpine: () => new SkeletonPool(20, "lihui"),
  CommonEffectSpine: () => new SkeletonPool(60),
  FlyEffectSpine: () => new SkeletonPool(60),
  BoomEffectSpine: () => new SkeletonPool(120),
};

/** Pools that all screens share: of skeletons, and of UI objects if a patch script registers one. */
export class PoolManager {
  private static readonly pools = new Map<string, SkeletonPool>();
  private static readonly registered = new Map<string, SinglePool>();

  static getPoolByName(name: string): SkeletonPool | undefined {
    // A name without a maker gives undefined, and pools from registerPool aren't looked up here.
    const known = PoolManager.pools.get(name) ?? makers[name]?.();
    if (known) PoolManager.pools.set(name, known);
    return known;
  }

  /** @published */
  static registerPool(description: PoolDescription) {
    PoolManager.removePool(description);
    const pool = new SinglePool();
    PoolManager.registered.set(description.name, pool);
    return pool;
  }

  static removePool({ name }: Pick<PoolDescription, "name">) {
    for (const pools of [PoolManager.pools, PoolManager.registered]) {
      pools.get(name)?.clearPool();
      pools.delete(name);
    }
  }

  static clearPool() {
    // The names are copied first because removePool deletes from these maps.
    for (const name of [...PoolManager.pools.keys(), ...PoolManager.registered.keys()])
      PoolManager.removePool({ name });
  }
}
