/*
 * Lends out skeletons and UI components and takes them back, so that battles needn't create them
 * anew. `getObject` prefers a free object from the pool of its key and creates one only if none is
 * left; `recoveryObject` puts it away under the same key. Both renew the key's time stamp, by
 * which `onOrganizeObj` finds pools that have been idle for long.
 */
import { LayerDepth, SpineObj, UiKitUtil, ViewManager } from "#core";
import { monotonicNow } from "#engine";
import type { DesignPath, Part, UIComponent } from "#uikit";
import { BattleResObjType } from "../Const/enums";

const PACKAGE = "BattleScene";
/**
 * Turns a path such as `BattleScene/Name` into `Name`, so that only components of this package are
 * accepted.
 */
type ComponentName = DesignPath extends infer Each
  ? Each extends `BattleScene/${infer Name}`
    ? Name
    : never
  : never;

export class BattleSpine extends SpineObj {
  /** Stays in place while the ground scrolls. */
  isFollow = false;
  /** In percent of the ground's speed; 0 means 100. */
  effectMoveSpeed = 0;
  startSkillAnimation?: () => void = undefined;
}

type Pooled = BattleSpine | UIComponent;

/** Skeletons and UI components that all battles reuse. */
export class BattleObjPoolUtil {
  static readonly maxObjNumber = 20;
  /** Milliseconds until unused ones are destroyed. */
  static readonly organizeObjIntervalTime = 30 * 60_000;
  /** Those that are free now, by the skeleton's path or the component's name. */
  static readonly objTable = new Map<string, Pooled[]>();
  private static readonly objRefreshTimeTable = new Map<string, number>();

  static getObject(kind: BattleResObjType.SPINE, path: string): BattleSpine;
  static getObject<Name extends ComponentName>(
    kind: BattleResObjType.UiKit,
    name: Name,
  ): Part<Extract<DesignPath, `BattleScene/${Name}`>>;
  static getObject(kind: BattleResObjType, key: string): Pooled | null {
    const pool = BattleObjPoolUtil.poolOf(key);
    let object = pool.pop();
    // Objects can be destroyed while they lie in the pool; those are dropped here.
    while (object && !object.isValid) object = pool.pop();
    if (!object)
      return kind === BattleResObjType.SPINE ? createSpine(key) : UiKitUtil.createObjectByView(PACKAGE, key);
    // Undoes the pause from `putAway`.
    if (object instanceof BattleSpine) object.resume();
    else {
      object.removeFromParent();
      object.visible = true;
      object.setScale(1);
      object.setPosition(0, 0);
      object.node.setPosition(0, 0);
    }
    return object;
  }

  static recoveryObject(kind: BattleResObjType.SPINE, spine: BattleSpine | undefined): void;
  static recoveryObject(kind: BattleResObjType.UiKit, component: UIComponent | undefined): void;
  static recoveryObject(_kind: BattleResObjType, object: Pooled | undefined) {
    if (!object?.isValid) return;
    // Must equal the key passed to `getObject`, or the object ends up in a pool where nobody looks
    // for it.
    const key = object instanceof BattleSpine ? object.getSpinePath() : (object.packageItem?.name ?? "");
    const pool = BattleObjPoolUtil.poolOf(key);
    // If an object returned twice were stored twice, two borrowers would later share it.
    if (pool.includes(object)) return;
    // With 20 free objects under this key, the next one returned is destroyed instead.
    if (pool.length >= BattleObjPoolUtil.maxObjNumber) return object.destroy();
    if (object instanceof BattleSpine) putAway(object);
    else {
      object.visible = false;
      ViewManager.getParentLayer(LayerDepth.Zero)?.addChild(object);
    }
    pool.push(object);
  }

  static takeSpine(path: string) {
    return BattleObjPoolUtil.getObject(BattleResObjType.SPINE, path);
  }

  static returnSpine(spine: BattleSpine | undefined) {
    BattleObjPoolUtil.recoveryObject(BattleResObjType.SPINE, spine);
  }

  static onOrganizeObj() {
    for (const [key, time] of BattleObjPoolUtil.objRefreshTimeTable) {
      if (monotonicNow() - time <= BattleObjPoolUtil.organizeObjIntervalTime) continue;
      // `splice(0)` empties the array in place, so it stays registered for later use. Objects that
      // are lent out aren't in it and survive.
      for (const object of BattleObjPoolUtil.objTable.get(key)?.splice(0) ?? []) object.destroy();
    }
  }

  private static poolOf(key: string) {
    // Taking and returning both pass through here, so a key in regular use never becomes due.
    BattleObjPoolUtil.objRefreshTimeTable.set(key, monotonicNow());
    let pool = BattleObjPoolUtil.objTable.get(key);
    if (!pool) BattleObjPoolUtil.objTable.set(key, (pool = []));
    return pool;
  }
}

function createSpine(path: string) {
  const spine = new BattleSpine();
  spine.belong = "Battle";
  spine.creater(path);
  return spine;
}

function putAway(spine: BattleSpine) {
  // Clears what the last borrower set, so that the next one doesn't inherit its scrolling or its
  // callback.
  spine.isFollow = false;
  spine.effectMoveSpeed = 0;
  spine.startSkillAnimation = undefined;
  spine.removeFromParent();
  spine.reset();
  spine.skeleton.paused = true;
}
