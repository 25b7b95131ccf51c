import { type ChildData, factory, UIComponent, UILoader, type UIObject } from "#uikit";

interface Shelf {
  /** The most that are kept. */
  max: number;
  /** Holds them, out of sight; there since the start. */
  parent?: UIComponent;
}

/** Keeps components that have done their work for the next screen that needs one, by their address. */
export class UiKitNodePool {
  /** Only addresses that stand here when the pool starts are kept. */
  static saveNodeTabel: Record<string, Shelf> = {};

  static init(layer: UIComponent) {
    for (const [address, shelf] of Object.entries(UiKitNodePool.saveNodeTabel)) {
      shelf.parent = layer.addChild(new UIComponent());
      shelf.parent.name = `Pool_${address}`;
      shelf.parent.visible = false;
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

  /** Disposes of what is too much, and of what no controller was bound to. */
  static put(address: string, object: UIObject) {
    const shelf = UiKitNodePool.saveNodeTabel[address];
    const binder = object.bindObj;
    if (!shelf?.parent || !binder || shelf.parent.numChildren >= shelf.max) return object.dispose();
    binder.clearByPool();
    shelf.parent.addChild(object);
    binder.__onExit();
    object.bindObj = undefined;
    object.externalDispose = undefined;
    dropPictures(object);
    restore(object);
    object.setPosition(0, 0);
    object.setScale(1);
    if (!(object instanceof UIComponent)) return;
    for (const child of object.children) {
      restore(child);
      if (child.setupData) child.setup(child.setupData as ChildData);
    }
    markPooled(object, true);
  }

  static clear(address: string, count = Number.POSITIVE_INFINITY) {
    const holder = holderOf(address);
    for (let left = Math.min(count, holder?.numChildren ?? 0); left > 0; left--)
      holder!.removeChildAt(0, true);
  }
}

const holderOf = (address: string) => UiKitNodePool.saveNodeTabel[address]?.parent;

/** Pooled loaders take no pictures. */
function markPooled(object: UIObject, isPooled: boolean) {
  object.IsInPool = isPooled;
  if (object instanceof UIComponent) for (const child of object.children) markPooled(child, isPooled);
}

/** Loaded pictures are freed with the screen that had them loaded; the next one brings its own. */
function dropPictures(object: UIObject) {
  if (object instanceof UILoader && !object.url.startsWith("ui://")) object.setURL("");
  if (object instanceof UIComponent) for (const child of object.children) dropPictures(child);
}

function restore(object: UIObject) {
  object.removeEventListeners();
  object.visible = true;
  if (object instanceof UIComponent)
    for (const controller of object.controllers) controller.selectedIndex = 0;
}
