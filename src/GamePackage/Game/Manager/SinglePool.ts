/*
 * Hands out idle UI objects before it creates new ones. Objects in use aren't tracked, so clearing
 * disposes only the idle ones.
 */
import { createObjectFromURL, type UIObject } from "#uikit";

export interface PoolDescription {
  name: string;
  url: string;
}

/** Unused UI objects of one kind. Their number isn't limited. */
export class SinglePool {
  private idle: UIObject[] = [];

  /** @published */
  initialize({ url }: Pick<PoolDescription, "url">, count = 0) {
    this.clearPool();
    this.idle = Array.from({ length: count }, () => createObjectFromURL(url) ?? []).flat();
  }

  getObject(url: string) {
    // `url` matters only if nothing is idle, so one pool must serve a single address.
    return this.idle.shift() ?? createObjectFromURL(url);
  }

  /** @published */
  returnObject(object: UIObject) {
    // A second return is ignored; otherwise two callers could get the same object.
    if (!object.isValid || this.idle.includes(object)) return;
    object.removeFromParent();
    this.idle.push(object);
  }

  clearAll() {
    this.clearPool();
  }

  clearPool() {
    for (const object of this.idle.splice(0)) object.dispose();
  }
}
