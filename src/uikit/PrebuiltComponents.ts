import { buildFor, createItem, factory, findItem } from "./factory";
import type { PackageItem } from "./packages";
import { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";
import { UIText } from "./UIText";

/** Components that are built ahead, one by one and from the inside out, for a screen that would take too long at once. */
export class PrebuiltComponents {
  private readonly parts = new Map<PackageItem, UIObject[]>();

  constructor(private readonly owner: string) {}

  /** Builds a component and those in it, and pauses after each. */
  *prepare(item: PackageItem | null): Generator<void> {
    if (item?.data.type !== "component") return;
    // What somebody else makes needs no parts from here.
    for (const { type, src } of factory.extensions.has(item.url) ? [] : item.data.children)
      if (type === "component" && src) yield* this.prepare(findItem(src, item.owner));
    // Its twins are set aside, or the kit would take one of them.
    const twins = this.parts.get(item) ?? [];
    this.parts.delete(item);
    this.parts.set(item, [...twins, this.use(() => buildFor(this.owner, () => createItem(item)))]);
    yield;
  }

  take(item: PackageItem) {
    const part = this.parts.get(item)?.shift();
    if (part && UIText.deferredTexts) deferTexts(part);
    return part;
  }

  /** Meanwhile the kit takes these parts instead of building new ones. */
  use<Result>(build: () => Result) {
    const before = factory.prepared;
    factory.prepared = this;
    try {
      return build();
    } finally {
      factory.prepared = before;
    }
  }

  /** Disposes of those that nobody has taken. */
  dispose() {
    for (const part of [...this.parts.values()].flat()) part.dispose();
    this.parts.clear();
  }
}

function deferTexts(object: UIObject) {
  if (object instanceof UIText) object.defer();
  else if (object instanceof UIComponent) object.children.forEach(deferTexts);
}
