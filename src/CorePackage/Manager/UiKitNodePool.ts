/*
 * Keeps unused UI components under invisible holders, so that they can be shown again instead of
 * being built anew. `init` creates a holder for each registered URL and installs the class as the
 * factory's pool. `put` strips an object of everything tied to its last use before it is kept, and
 * `get` hands it out again. Before `init` there are no holders: `get` returns null and `put`
 * disposes of the object.
 */
import { type ChildData, factory, UIComponent, UILoader, type UIObject } from "#uikit";

interface ComponentPool {
  /** Of unused objects. */
  max: number;
  /**
   * Set by `init`. Its children are the pooled objects, so their number is compared with `max`.
   */
  parent?: UIComponent;
}

export class UiKitNodePool {
  /** By the components' URLs. Currently empty. Components must be added before `init` is called. */
  static saveNodeTabel: Record<string, ComponentPool> = {};

  static init(layer: UIComponent) {
    for (const [address, pool] of Object.entries(UiKitNodePool.saveNodeTabel)) {
      pool.parent = layer.addChild(new UIComponent());
      pool.parent.name = `Pool_${address}`;
      pool.parent.visible = false;
    }
    factory.pool = UiKitNodePool;
  }

  static isPut(address: string) {
    return address in UiKitNodePool.saveNodeTabel;
  }

  static get(address: string): UIObject | null {
    const object = holderOf(address)?.removeChildAt(0) ?? null;
    if (!object) return null;
    markPooled(object, false);
    object.visible = true;
    return object;
  }

  /**
   * Takes over the object: without a holder or a binder, or with `max` objects already kept, it is
   * disposed of. With a `max` of 1, a second one isn't kept.
   */
  static put(address: string, object: UIObject) {
    const pool = UiKitNodePool.saveNodeTabel[address];
    const binder = object.bindObj;
    if (!pool?.parent || !binder || pool.parent.numChildren >= pool.max) return object.dispose();
    binder.clearByPool();
    pool.parent.addChild(object);
    binder.__onExit();
    object.bindObj = undefined;
    object.externalDispose = undefined;
    dropPictures(object);
    reset(object);
    object.setPosition(0, 0);
    object.setScale(1);
    if (!(object instanceof UIComponent)) return;
    for (const child of object.children) {
      reset(child);
      if (child.setupData) child.setup(child.setupData as ChildData);
    }
    markPooled(object, true);
  }

  /**
   * Without `count`, or with one above the number kept, the pool is emptied. An unknown address
   * gives 0 rounds, so `holder` exists inside the loop.
   */
  static clear(address: string, count = Number.POSITIVE_INFINITY) {
    const holder = holderOf(address);
    for (let left = Math.min(count, holder?.numChildren ?? 0); left > 0; left--)
      holder!.removeChildAt(0, true);
  }
}

const holderOf = (address: string) => UiKitNodePool.saveNodeTabel[address]?.parent;

/** Loaders in the pool don't load pictures. */
function markPooled(object: UIObject, isPooled: boolean) {
  object.IsInPool = isPooled;
  if (object instanceof UIComponent) for (const child of object.children) markPooled(child, isPooled);
}

/** Loaded pictures are freed together with the screen that requested them. */
function dropPictures(object: UIObject) {
  if (object instanceof UILoader && !object.url.startsWith("ui://")) object.setURL("");
  if (object instanceof UIComponent) for (const child of object.children) dropPictures(child);
}

function reset(object: UIObject) {
  // Otherwise listeners of the previous user would still be called at the next use.
  object.removeEventListeners();
  object.visible = true;
  if (object instanceof UIComponent)
    for (const controller of object.controllers) controller.selectedIndex = 0;
}
