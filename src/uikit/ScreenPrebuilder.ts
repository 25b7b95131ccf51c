import { buildFor, createItem, factory, findItem } from "./factory";
import type { PackageItem } from "./packages";
import { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";
import { UIText } from "./UIText";

/**
 * Builds the parts of a screen one by one, inner parts first, so that a large screen needn't be built in a single
 * frame.
 */
export class ScreenPrebuilder {
  private readonly parts = new Map<PackageItem, UIObject[]>();

  constructor(private readonly owner: string) {}

  /** Builds a component after the components inside it, and pauses after each. */
  *prepare(item: PackageItem | null): Generator<void> {
    if (item?.data.type !== "component") return;
    // Don't prebuild the parts of a component that has its own factory function, because that function returns a
    // finished component.
    for (const { type, src } of factory.extensions.has(item.url) ? [] : item.data.children)
      if (type === "component" && src) yield* this.prepare(findItem(src, item.owner));
    // Set components of the same kind aside that were already built, because `createItem` would return one of them.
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

  /** While `build` runs, the UI kit uses these components instead of building new ones. */
  use<Result>(build: () => Result) {
    const before = factory.prepared;
    factory.prepared = this;
    try {
      return build();
    } finally {
      factory.prepared = before;
    }
  }

  /** Disposes of the prebuilt components that weren't used. */
  dispose() {
    for (const part of [...this.parts.values()].flat()) part.dispose();
    this.parts.clear();
  }
}

function deferTexts(object: UIObject) {
  if (object instanceof UIText) object.defer();
  else if (object instanceof UIComponent) object.children.forEach(deferTexts);
}
