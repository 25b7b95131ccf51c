import { createObjectFromURL, type UIObject } from "#uikit";

export interface PoolDescription {
  name: string;
  /** The address of what it holds. */
  url: string;
}

/** UI objects of one kind that wait for their next use, without a limit. */
export class SinglePool {
  private idle: UIObject[] = [];

  /** @published */
  initialize({ url }: Pick<PoolDescription, "url">, count = 0) {
    this.clearPool();
    this.idle = Array.from({ length: count }, () => createObjectFromURL(url) ?? []).flat();
  }

  /** The one that has waited longest, or a new one. */
  getObject(url: string) {
    return this.idle.shift() ?? createObjectFromURL(url);
  }

  returnObject(object: UIObject) {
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
